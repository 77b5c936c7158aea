/*
 * Runs a shipped level for half a minute and checks that its racers drive along the track without
 * leaving it. The dynamic controller is started with the layout before the board, and then the
 * host runs second by second. Each racer is measured twice: against an ellipse, and by how far it
 * gets from its start.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class RaceTrackTests : IDisposable
{
    private const int Level = 17;

    /// <summary>The track is nearly an ellipse around the middle of the board. These are half its axes.</summary>
    private static readonly Vector2 Track = new(19.5f, 15.5f);

    private readonly ItemsFixture _board = new();
    private readonly HoleGameDynamicController _controller;

    public RaceTrackTests() => _controller = new HoleGameDynamicController(_board.Catalogue, IdleService.Of<IHoleGameConfigService>());

    public void Dispose()
    {
        _controller.DeinitializeLevel();
        _board.Dispose();
    }

    /// <param name="isBare">Whether the hole has already eaten everything else.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void RacersStayOnTheirTrack(bool isBare)
    {
        GameRandom.Shared.Seed(1);
        var layout = ShippedLevelsTests.LayoutOf(Level);
        // Without the other items nothing is left to bump into or lean on, and the racers must
        // still keep to the track.
        if (isBare)
            layout.Elements.RemoveAll(static element => element.ItemId != "racer");
        _controller.StartLevel(null!, layout, _board.State);
        _board.Start(layout);
        var racers = _board.State.Items.Values.Where(static item => item.Id == "racer").ToList();
        Assert.NotEmpty(racers);
        var (starts, ways) = (racers.ConvertAll(racer => _board.Items.GetItemPosition(racer.Index)), new float[racers.Count]);
        for (var second = 1; second <= 30; second++)
        {
            _board.Host.Run(1);
            Assert.All(racers, (racer, number) =>
            {
                var place = _board.Items.GetItemPosition(racer.Index);
                // Divided by the half axes, a point on the ellipse has length 1. Along the x axis
                // the range allows 15.6 to 23.4.
                Assert.InRange((new Vector2(place.X, place.Z) / Track).Length(), 0.8f, 1.2f);
                // The largest distance counts, since a racer that finishes a lap is close to its
                // start again.
                ways[number] = MathF.Max(ways[number], Vector3.Distance(place, starts[number]));
            });
        }
        // A racer that stands still would pass the check of the track, but it fails here.
        Assert.All(ways, static way => Assert.InRange(way, 10, float.MaxValue));
    }
}
