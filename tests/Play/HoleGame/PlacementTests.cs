/*
 * Checks the places that items get when the board starts, either at random over the floor or
 * around the hole. Each test adds its items with the fitting flag, starts the fixture and then
 * reads the spawn positions. Everything that influences placement, such as the seed, the crates
 * and the hole's position, must be set before the start.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>Where items are placed that no designer has placed.</summary>
public sealed class PlacementTests : IDisposable
{
    private readonly ItemsFixture _board = new();

    public void Dispose() => _board.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void NoneLiesInAnotherOneOrBesideTheFloor(int seed)
    {
        GameRandom.Shared.Seed(seed);
        // The crates form a grid with steps of 4, ten in a row. Crate 37 lies at x = 7 * 4 - 20 =
        // 8 and z = 3 * 4 - 20 = -8.
        for (var i = 0; i < 60; i++)
            _board.Add("crate", new Vector3(i % 10 * 4 - 20, 0, i / 10 * 4 - 20));
        // ToList makes the items join the board here, before it starts, and only once.
        var homeless = Enumerable.Range(0, 40)
            .Select(i => _board.Add(i % 2 == 0 ? "ball" : "cookie", default, item => item.ShouldRandomizePosition = true))
            .ToList();
        _board.Start();
        Assert.All(
            homeless,
            item => Assert.True(_board.Floor.IsValidPosition(item.SpawnPosition) && item.SpawnPosition.Length() >= 5, $"{item.SpawnPosition}"));
        // Boxes shrink by one percent so that mere touching is no overlap. The list is read by
        // item index below, so the items must come in index order.
        var boxes = _board.State.Items.Values.Select(item => _board.Items.GetItemBounds(item.Index))
            .Select(static box => box with { Size = box.Size * 0.99f })
            .ToList();
        // Items must not hang over the water, either.
        Assert.All(
            homeless,
            item => Assert.True(
                _board.Floor.IsValidPosition(boxes[item.Index].Min) && _board.Floor.IsValidPosition(boxes[item.Index].Max),
                $"{boxes[item.Index]}"));
        foreach (var item in homeless)
            Assert.DoesNotContain(boxes.Where((_, i) => i != item.Index), boxes[item.Index].Overlaps);
        // Both heights must occur: some items end up raised, others on the floor.
        Assert.Contains(homeless, static item => item.SpawnPosition.Y > 1);
        Assert.Contains(homeless, static item => MathF.Abs(item.SpawnPosition.Y) < 0.1f);
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(400, false)]
    public void AroundTheHoleItIsNearOrWhereAnotherOneLies(float hole, bool isNear)
    {
        _board.Marker.PlayerPosition = new Vector3(hole, 0, 0);
        var crate = _board.Add("crate", new Vector3(-20, 0, 7));
        // The cookie starts about 31 units from the near hole, so only a real move brings it into
        // the range.
        var cookie = _board.Add("cookie", crate.SpawnPosition, item => item.ShouldRandomizeAroundPlayer = true);
        _board.Start();
        if (isNear)
            Assert.InRange(Vector3.Distance(cookie.SpawnPosition, _board.Marker.PlayerPosition), 1.49f, 5.1f);
        else
            Assert.Equal((-20, 7), (cookie.SpawnPosition.X, cookie.SpawnPosition.Z));
    }
}
