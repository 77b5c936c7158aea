/*
 * Lets a platform travel along a row of five cells and checks its path, its pauses, its borders
 * and what it carries. Start builds a stage with the platform's cells, creates the controller and
 * links both through Link; Run then advances the stage together with the controller. Touch reports
 * which colliders are on the platform, as the floor would. The middle cell, 30,30, lies at the
 * world's origin, so a platform's X is also its distance from there.
 */
using System.Numerics;
using Core.Analytics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class MovingPlatformTests : IDisposable
{
    /// <summary>Five cells from left to right, in random order.</summary>
    private const string Way = "31,30 28,30 30,30 29,30 32,30";

    private readonly FakeBlockers _blockers = new();
    /// <summary>
    /// Start sets the stage and the controller, so a test has to call it before anything else.
    /// Dispose relies on both as well.
    /// </summary>
    private CarryingStage _level = null!;
    private HoleGameMovingPlatformController _platforms = null!;

    public void Dispose()
    {
        // The controller lets go of the level while the stage still exists.
        _platforms.DeinitializeLevel();
        _level.Dispose();
    }

    /// <summary>
    /// The path holds the places of the platform's first cell. One that is two cells wide stops at
    /// column 31, because its second cell is then at 32. A platform that begins at an end first
    /// waits there for 2 seconds.
    /// </summary>
    [Theory]
    [InlineData("30,30", "28 29 30 31 32", false)]
    [InlineData("28,30", "28 29 30 31 32", true)]
    [InlineData("30,30 31,30", "28 29 30 31", false)]
    public void ThePlatformMovesFromEndToEnd(string body, string columns, bool startsPaused)
    {
        var platform = Start(body);
        var points = platform.PathWorldPositions.Select(point => _level.Floor.GetCoordinatesFromWorldPosition(point).X).ToList();
        // The path may run either way, so it is turned round if necessary. List has a Reverse of
        // its own that returns nothing, hence the call through Enumerable.
        Assert.Equal(columns, string.Join(' ', points[0] < points[^1] ? points : Enumerable.Reverse(points)));
        Assert.Equal(startsPaused ? 2 : 0, platform.CurrentPauseTimer);
        Assert.Equal(_level.Floor.CoordinatesToWorldPosition(platform.DisplayCells[0]), platform.ParentObject!.Transform.Position);
    }

    [Fact]
    public void ThePlatformCarriesTheHoleAndItemsAndRestsAtTheEnd()
    {
        var platform = Start("30,30");
        var item = _level.AddItem(Vector3.Zero);
        _level.Touch(ModularSurfaceType.MovingPlatform, item.Body.Colliders[0], true);
        _level.Touch(ModularSurfaceType.MovingPlatform, _level.Hole.Collider, true);
        // At 5.5 units a second, two cells take 2.1 seconds.
        Run(2.6f);
        var end = platform.ParentObject!.Transform.Position;
        // The first direction isn't fixed, so only the distance from the middle is compared.
        Assert.Equal(2 * CarryingStage.Cell, MathF.Abs(end.X), 0.01f);
        Assert.Equal(end.X, _level.Hole.PlayerPosition.X, 0.01f);
        Assert.Equal(end.X, item.Body.Position.X, 0.1f);
        Assert.Equal("platform", _level.Items.Marks[item.ItemIndex]);
        // The platform arrives after 2.1 seconds and rests for 2, so it leaves at about 4.1. At
        // 5.1 seconds it has been on its way back for one second, or 5.5 units.
        Run(2.5f);
        Assert.True(MathF.Abs(platform.ParentObject.Transform.Position.X) < MathF.Abs(end.X) - 1);
    }

    [Fact]
    public void ItemsArentPushedOntoTheRail()
    {
        Start("30,30");
        var item = _level.AddItem(Vector3.Zero);
        item.UnfreezeRigidbody();
        for (var i = 0; i < 60; i++)
        {
            // The speed is set again in each frame because the rail would otherwise stop the item
            // for good. In one second it would get 4 units far, well past the cell's edge.
            item.Body.Velocity = new Vector3(0, 0, 4);
            // Only the host runs, without the controller, so the platform stays in place and the
            // rail alone is tested.
            _level.Host.Run(1 / 60f);
        }
        Assert.InRange(item.Body.Position.Z, 1, CarryingStage.Cell / 2 - 0.8f);
    }

    [Fact]
    public void TurningItemsDontSlipOffThePlatform()
    {
        var platform = Start("30,30");
        var cannon = _level.AddItem(Vector3.Zero);
        _level.Touch(ModularSurfaceType.MovingPlatform, cannon.Body.Colliders[0], true);
        for (var i = 0; i < 70; i++)
        {
            // The turn is written to the transform while the platform moves the body. If that
            // write brought back an older position, the cannon would fall behind.
            cannon.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, i / 20f);
            _level.Run(0, _platforms);
            _platforms.Tick();
        }
        Assert.InRange(MathF.Abs(platform.ParentObject!.Transform.Position.X), 4, 20);
        Assert.Equal(platform.ParentObject.Transform.Position.X, cannon.Body.Position.X, 0.3f);
    }

    [Fact]
    public void ThePlatformNeverLeavesAHoleThatIsHalfOnTheFloor()
    {
        var platform = Start("30,30");
        // The hole touches the floor and the platform at the same time. The flag stays set to the
        // end, so it is the hole's leaving the platform that releases it.
        _blockers.IsPlayerOnSurface = true;
        _level.Touch(ModularSurfaceType.MovingPlatform, _level.Hole.Collider, true);
        Run(1);
        Assert.Equal(0, platform.ParentObject!.Transform.Position.X);
        _level.Touch(ModularSurfaceType.MovingPlatform, _level.Hole.Collider, false);
        Run(1);
        Assert.NotEqual(0, platform.ParentObject.Transform.Position.X);
    }

    [Fact]
    public void ThePlatformBlinksBeforeItLeaves()
    {
        var platform = Start("28,30");
        // Counts the different mesh shapes seen in steps of 0.1 seconds. The odd 0.05 in the
        // arguments keeps rounding from adding or dropping a step: 1.65 gives 17 of them.
        int LooksDuring(float seconds)
        {
            var looks = new HashSet<string?>();
            for (var left = seconds; left > 0; left -= 0.1f)
            {
                Run(0.1f);
                looks.Add(platform.Views[0].SurfaceRenderer!.Mesh.Shape);
            }
            return looks.Count;
        }
        // The tuple is evaluated from left to right, so this covers the first 0.1 seconds of the
        // pause and then the next 1.7. The shape must change before the 2 seconds are over.
        Assert.Equal((1, 2), (LooksDuring(0.05f), LooksDuring(1.65f)));
        // This leads past the departure, after which the platform must keep one look.
        Run(0.5f);
        Assert.Equal(1, LooksDuring(0.95f));
    }

    [Fact]
    public void WhoWaitsAshoreSeesWhenThePlatformWillBeBack()
    {
        var platform = Start("28,30");
        var end = platform.CurrentPathIndex;
        // Collects a value every 0.1 seconds for as long as the platform is there, or away. The
        // state is tested before each value is taken, so none belongs to the other phase.
        List<float> Presence(bool isThere)
        {
            var seen = new List<float>();
            for (; platform.IsMooredAt(end) == isThere; Run(0.1f))
                seen.Add(platform.PresenceAt(end));
            return seen;
        }
        // The order matters: the second call starts where the first one has left the platform.
        var (leaving, away) = (Presence(isThere: true), Presence(isThere: false));
        Assert.Equal(leaving.Order().Reverse(), leaving);
        Assert.Equal(1, leaving[0]);
        Assert.Equal(0, leaving[^1], 0.05f);
        // The share grows evenly over the whole absence, including the rest at the other end. With
        // 50 values, the tenth would be 0.2.
        Assert.All(away, (share, i) => Assert.Equal((i + 1f) / away.Count, share, 0.02f));
    }

    [Theory]
    [InlineData("33,30", Direction.West)]
    [InlineData("27,30", Direction.East)]
    public void TheBorderOpensWhereItTouchesTheFloor(string floor, Direction side)
    {
        var platform = Start(floor == "33,30" ? "32,30" : "28,30", floor);
        // The floor's side towards the platform has the opposite name.
        var (here, there) = ((Direction)(((int)side + 180) % 360), _level.Floor.GetSurfaceItemView(CarryingStage.Cells(floor)[0])!);
        var (ours, theirs) = (platform.Views[0].GetBorderView(here)!, there.GetBorderView(here)!);
        // While the platform is moored, the way between it and the floor must be free. The border
        // on its far side stays closed.
        Assert.False(ours.borders[0].Enabled || theirs.borders[0].Enabled);
        Assert.True(platform.Views[0].GetBorderView(side)!.borders[0].Enabled);
        // After the pause of 2 seconds the platform travels half a cell, and the floor's border
        // has then grown to half its size.
        Run(2 + CarryingStage.Cell / 2 / 5.5f);
        Assert.Equal(0.5f, theirs.borders[0].Scale.Z, 0.05f);
        Assert.True(ours.borders[0].Enabled && theirs.borders[0].Enabled);
    }

    [Fact]
    public void HiddenItemsOnThePlatformMoveWithItWhenTheyBecomeVisible()
    {
        HoleGameItemView? item = null;
        // The item must be hidden before the level starts, so this is done in the callback that
        // runs ahead of Link.
        var platform = Start("30,30", prepare: level =>
        {
            item = level.AddItem(Vector3.Zero);
            level.Items.Hidden.Add(item.ItemIndex);
        });
        Run(0.2f);
        Assert.Equal(0, item!.Body.Position.X, 0.3f);
        _level.Items.Hidden.Clear();
        Run(0.5f);
        Assert.NotEqual(0, item.Body.Position.X, 1f);
        // The item joins late and keeps that gap: it is carried along but doesn't jump to the
        // platform's middle.
        Assert.True(MathF.Abs(platform.ParentObject!.Transform.Position.X) > MathF.Abs(item.Body.Position.X));
    }

    [Fact]
    public void ItemsPlacedRandomlyOnTheLandStayThere()
    {
        HoleGameItemView? tile = null;
        var platform = Start("30,30", prepare: level =>
        {
            tile = level.AddItem(Vector3.Zero);
            // The item's planned cell is on the platform, but its real place will be on land. The
            // controller must not carry it because of the plan.
            level.State.Items[tile.ItemIndex].ShouldRandomizePosition = true;
        });
        var place = tile!.Body.Position = new Vector3(0, 0, 20);
        Run(1);
        Assert.NotEqual(0, platform.ParentObject!.Transform.Position.X, 1f);
        Assert.Equal(place, tile.Body.Position);
    }

    [Fact]
    public void ABrokenOffLevelGoesOnWithThePlatformWhereItWas()
    {
        const string bank = "27,30";
        Start("28,30", bank);
        // After the pause, 1.5 seconds of travel make about 8.25 units, so the platform is saved
        // between two cells and not at a stop.
        Run(3.5f);
        var saved = _platforms.GetMovingPlatformRecoveryData();
        var place = saved!.PlatformGroups![1].PlatformPosition;
        var cells = _platforms.PlatformCoordinates.Order(Comparer<Coordinates2Int>.Create((a, b) => a.X - b.X)).ToList();
        _platforms.DeinitializeLevel();
        // The saved state is restored before the level is started and linked again, so that the
        // new views are built in the right place.
        _platforms.RestoreMovingPlatformState(saved);
        Link(bank);
        Assert.Equal(place, _platforms.PlatformGroups[1].ParentObject!.Transform.Position);
        Assert.Equal(cells, _platforms.PlatformCoordinates.Order(Comparer<Coordinates2Int>.Create((a, b) => a.X - b.X)));
        var gangway = _platforms.PlatformGroups[1].ParentObject!.Find("gangway")!;
        // Away from the bank the gangway is turned upside down, and this has to hold right after
        // restoring too.
        Assert.Equal(-1, Vector3.Transform(Vector3.UnitY, gangway.Transform.Rotation).Y, 0.01f);
        Run(1 / 60f);
        // One frame moves the platform by about 0.09. A larger distance would mean that it jumped
        // when it went on.
        Assert.True(Vector3.Distance(place, _platforms.PlatformGroups[1].ParentObject!.Transform.Position) < 0.2f);
    }

    private MovingPlatformGroupData Start(string body, string floor = "", Action<CarryingStage>? prepare = null)
    {
        // With two dollar signs, single braces are JSON and double ones insert a value. "30,30
        // 31,30" becomes two objects separated by a comma.
        var cells = string.Join(',', body.Split(' ').Select(cell => $$"""{"X": {{cell.Split(',')[0]}}, "Y": {{cell.Split(',')[1]}}}"""));
        _level = new CarryingStage(CarryingStage.Blocker(ModularSurfaceType.MovingPlatform, Way, $$"""{"displayCells": [{{cells}}]}"""));
        _platforms = new HoleGameMovingPlatformController(_blockers, _level.Clock, _level.Settings, _level.Logger);
        prepare?.Invoke(_level);
        Link(floor);
        return _platforms.PlatformGroups[1];
    }

    private void Link(string floor = "")
    {
        // The level starts before the floor is laid, and the views are linked last because they
        // need the cells of both.
        _platforms.StartLevel(_level, _level.Layout, _level.State);
        _level.LayFloor(floor);
        _platforms.LinkViews(_level.Floor);
    }

    private void Run(float seconds) => _level.Run(seconds, _platforms);

    /// <summary>
    /// Only the flag for standing on the floor can be set. The others are false, so mud and ice
    /// have no influence.
    /// </summary>
    private sealed class FakeBlockers : IHoleGameSurfaceBlockerController
    {
        public bool IsPlayerOnSurface { get; set; }
        public bool IsPlayerInMud => false;
        public bool IsPlayerOnIce => false;
        public bool IsPlayerOnMovingPlatform => false;
        public bool IsItemOnIce(HoleGameItemView item) => false;
        public bool IsItemInMud(HoleGameItemView item) => false;
        public void DecorateEvent(IAnalyticsEvent analyticsEvent) { }
        public void DecorateInteractions(IAnalyticsEvent analyticsEvent) { }
    }
}
