/*
 * Checks how belts find their paths and how they carry items and the hole. The first test gives
 * the cells of a circular belt straight to ConveyorBeltPathSplitter; the others build a
 * CarryingStage with a belt around cell 30,30 and run HoleGameConveyorBeltController on it.
 * Contacts are either reported by hand through Touch or left to the physics while the host runs.
 * Items that should lie on the belt from the beginning are added before Start, which lays the
 * floor, starts the level and links the views.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.ConveyorBelt.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Items;
using Way = Modules.HoleGame.Runtime.Data.ConveyorBeltDirection;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ConveyorBeltTests
{
    private const string Ring = "0,0 1,0 2,0 2,1 2,2 1,2 0,2 0,1";

    /// <summary>
    /// Right leads from 0,0 to 0,1 and Down from 0,0 to 1,0, so they run round the same ring in
    /// opposite ways. The last case has two separate rings in one group, with a semicolon between
    /// the expected paths.
    /// </summary>
    [Theory]
    [InlineData(Ring, Way.Right, "0,0 0,1 0,2 1,2 2,2 2,1 2,0 1,0")]
    [InlineData(Ring, Way.Down, "0,0 1,0 2,0 2,1 2,2 1,2 0,2 0,1")]
    [InlineData("0,0 1,0 1,1 0,1 5,5 6,5 6,6 5,6", Way.Up, "0,0 0,1 1,1 1,0; 5,5 5,6 6,6 6,5")]
    public void ACircularBeltRunsRoundEachOfItsRings(string cells, Way direction, string expected)
    {
        var belt = new ConveyorBeltGroupData { BeltCells = [.. CarryingStage.Cells(cells)], Direction = direction, IsCircular = true };
        ConveyorBeltPathSplitter.SplitIntoPaths(belt);
        foreach (var ring in expected.Split("; ").Select(CarryingStage.Cells))
        {
            for (var i = 0; i < ring.Count; i++)
            {
                // The modulo closes the ring. In the first case cell 0,0 has 1,0 before it and 0,1
                // after it; the steps -1,0 and 0,1 differ, so it is a corner. Cell 0,1 is entered
                // and left by the same step and is none.
                var (previous, cell, next) = (ring[(i + ring.Count - 1) % ring.Count], ring[i], ring[(i + 1) % ring.Count]);
                Assert.Equal((previous, next), (belt.PathDirections[cell].PreviousCoordinates, belt.PathDirections[cell].NextCoordinates));
                Assert.Equal(next - cell != cell - previous, belt.PathDirections[cell].IsCorner);
            }
        }
    }

    /// <summary>
    /// Up moves towards +Z, and a surface turned by 90 degrees makes that +X. The lower-case "down"
    /// goes to +X and not to -Z, so it isn't taken as Down. It gets the same way as null data,
    /// whose +X becomes -Z after the turn.
    /// </summary>
    [Theory]
    [InlineData("""{"direction": "Up"}""", 0, 0, 1)]
    [InlineData("""{"direction": "Up"}""", 90, 1, 0)]
    [InlineData("""{"direction": "down"}""", 0, 1, 0)]
    [InlineData("null", 90, 0, -1)]
    public void ABeltTakesItemsAndHoleAlong(string data, int surfaceRotation, float x, float z)
    {
        using var level = new CarryingStage(CarryingStage.Blocker(ModularSurfaceType.ConveyorBelt, "30,30 31,30 30,31 31,31 29,30 30,29", data));
        level.Layout.SurfaceRotation = surfaceRotation;
        var belts = Start(level);
        var item = level.AddItem(Vector3.Zero);
        Touch(level, item, true);
        level.Touch(ModularSurfaceType.ConveyorBelt, level.Hole.Collider, true, "30,30");
        // The hole touches two pieces of one belt now, but must still go 3 units in a second and
        // not 6.
        level.Touch(ModularSurfaceType.ConveyorBelt, level.Hole.Collider, true, "31,30");
        level.Run(1, belts);
        AssertNear(new Vector3(x, 0, z) * 3, item.Transform.Position);
        AssertNear(new Vector3(x, 0, z) * 3, level.Hole.PlayerPosition);
        level.Clock.IsTimerActive.Value = false;
        level.Run(1, belts);
        AssertNear(new Vector3(x, 0, z) * 3, level.Hole.PlayerPosition);
        belts.DeinitializeLevel();
    }

    [Fact]
    public void AnItemIsOnTheBeltUntilItHasLeftTheLastPiece()
    {
        using var level = new CarryingStage(CarryingStage.Blocker(ModularSurfaceType.ConveyorBelt, "30,30 31,30", "{}"));
        var belts = Start(level);
        var (item, asleep) = (level.AddItem(Vector3.Zero), level.AddItem(Vector3.Zero));
        asleep.FreezeRigidbody();
        Touch(level, asleep, true);
        // After two entries and one exit the item still touches a piece, so it stays on the belt.
        // The frozen one isn't taken up at all, although its contact was reported too.
        foreach (var enters in (bool[])[true, true, false])
            Touch(level, item, enters);
        Assert.Equal([item.ItemIndex], level.Items.Marks.Keys);
        Touch(level, item, false);
        Assert.Empty(level.Items.Marks);
        Assert.Empty(belts.BeltGroups[1].Items);
        belts.DeinitializeLevel();
    }

    [Fact]
    public void ABeltMovesTheItemsThatLieOnItFromTheStart()
    {
        using var level = new CarryingStage(CarryingStage.Blocker(ModularSurfaceType.ConveyorBelt, "30,30 31,30", "{}"));
        // The second item lies one cell aside, off the belt. No contact is reported by hand here,
        // so the belt has to notice the first one by itself.
        var (on, _) = (level.AddItem(Vector3.Zero), level.AddItem(new Vector3(0, 0, CarryingStage.Cell)));
        var belts = Start(level);
        level.Host.Run(0.1f);
        Assert.Equal([on.ItemIndex], belts.BeltGroups[1].Items);
        belts.DeinitializeLevel();
    }

    /// <summary>The item lies on two pieces when it is woken, and must not be left behind on the second.</summary>
    [Fact]
    public void AnItemBetweenTwoBeltPiecesIsCarriedToTheEnd()
    {
        using var level = new CarryingStage(CarryingStage.Blocker(ModularSurfaceType.ConveyorBelt, "30,30 31,30 32,30", "{}"));
        // This is the seam between the first two pieces. The three pieces have their middles at 0,
        // 1 and 2 cells, so the 2.5 expected below is the far end of the last one.
        var item = level.AddItem(new Vector3(CarryingStage.Cell / 2, 0, 0));
        item.FreezeRigidbody();
        var belts = Start(level);
        level.Host.Run(0.1f);
        item.UnfreezeRigidbody();
        level.Run(5, belts);
        Assert.InRange(item.Transform.Position.X, 2.4f * CarryingStage.Cell, 2.6f * CarryingStage.Cell);
        level.Host.Run(0.1f);
        belts.DeinitializeLevel();
    }

    /// <summary>
    /// The 3x3 ring has other ground in its middle, so its four bends show an inner edge. The 3x2
    /// ring closes without a gap and shows none.
    /// </summary>
    [Theory]
    [InlineData("30,30 31,30 32,30 32,31 32,32 31,32 30,32 30,31", 4)]
    [InlineData("30,30 31,30 32,30 32,31 31,31 30,31", 0)]
    public void ABeltHasAnEdgeInsideItsBendsOnlyAroundOtherGround(string cells, int expected)
    {
        using var level = new CarryingStage(CarryingStage.Blocker(ModularSurfaceType.ConveyorBelt, cells, """{"isCircular": true}"""));
        var belts = Start(level);
        var lips = belts.BeltGroups[1]
            .Views.OfType<HoleGameConveyorBeltItemView>()
            .SelectMany(static view => view.arrows)
            .Select(static way => way.Lip)
            .Distinct();
        Assert.Equal(expected, lips.Count(static lip => lip?.ActiveInHierarchy == true));
        belts.DeinitializeLevel();
    }

    private static HoleGameConveyorBeltController Start(CarryingStage level)
    {
        var belts = new HoleGameConveyorBeltController(level.Clock, level.Settings, level.Logger);
        level.LayFloor();
        belts.StartLevel(level, level.Layout, level.State);
        belts.LinkViews(level.Floor);
        return belts;
    }

    private static void Touch(CarryingStage level, HoleGameItemView item, bool enters) =>
        level.Touch(ModularSurfaceType.ConveyorBelt, item.Body.Colliders[0], enters);

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.15f, $"{actual} is not {expected}");
}
