/*
 * Checks how floors are laid out from lists of cells and how ways over them are found. Most tests
 * write cells as text, which Cells parses, build a layout, a LandMap or a platform's data from
 * them and compare pieces, angles or places. Two tests need a running scene and lay their floor in
 * a CarryingStage instead. SubtractiveRandom is also compared with the platform's own seeded
 * generator.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.Tests.HoleGame;

public class FloorLayoutTests
{
    /// <summary>
    /// The expected text names the pieces in layout order: one for each cell as listed, then the
    /// inner corners. In the stepped shape of the last two rows, rounding replaces both OutCorner
    /// pieces by round ones and the two InCorner pieces disappear.
    /// </summary>
    [Theory]
    [InlineData("0,0", false, "Solo 0")]
    [InlineData("0,0 0,1 1,0 1,1", false, "OutCorner 180, OutCorner 270, OutCorner 90, OutCorner 0")]
    [InlineData("0,0 1,0 0,1", false, "OutCorner 180, OutCornerTwo 90, OutCornerTwo 0, InCorner 0")]
    [InlineData("0,0 1,0 0,1", true, "OutCornerRound 180, OutCornerTwo 90, OutCornerTwo 0, InCorner 0")]
    [InlineData("0,0 1,0 1,1 2,1", false, "OutCornerTwo 270, OutCorner 90, OutCorner 270, OutCornerTwo 90, InCorner 270, InCorner 90")]
    [InlineData("0,0 1,0 1,1 2,1", true, "OutCornerTwo 270, OutCornerRound 90, OutCornerRound 270, OutCornerTwo 90")]
    public void EachCellGetsThePieceThatFitsItsNeighbours(string cells, bool rounded, string pieces)
    {
        var layout = new ModularSurfaceViewData(Cells(cells), 60, 60, rounded);
        // Water comes last in each layout, so it is appended here and not repeated in the rows.
        Assert.Equal(pieces + ", Water 0", string.Join(", ", layout.Items.Select(item => $"{item.Type} {item.Angle}")));
    }

    /// <summary>Each corner is drawn by the pieces on both sides of it, which are turned differently.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APoolIsRoundInAllItsCorners(bool isRounded)
    {
        // Eight cells around the free cell 30,30, which is the pool.
        var layout = new ModularSurfaceViewData(Cells("29,29 30,29 31,29 29,30 31,30 29,31 30,31 31,31"), 60, 60, isRounded);
        // Takes the raised vertices of the shore, turns and moves them as their piece is placed,
        // and measures them from the middle of the pool. Only points inside the pool's cell count,
        // with a margin of 0.05 that leaves out those on its border.
        var shore = from piece in layout.Items
                    where piece.Type is not (ModularSurfaceItemConfigType.InCorner or ModularSurfaceItemConfigType.Water)
                    let turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, piece.Angle * MathF.PI / 180)
                    from vertex in FloorMesh.Piece(piece.Type, GroundPaint.Grass, layout.BendsOf(piece)).Vertices
                    where vertex.Position.Y > 0.1f
                    select Vector3.Transform(vertex.Position, turn) + piece.LocalPosition - layout.PositionOf(new(30, 30)) into point
                    where MathF.Max(MathF.Abs(point.X), MathF.Abs(point.Z)) < ModularSurfaceConst.HalfUnitSize - 0.05f
                    select point;
        // The signs of X and Z tell the corner. Absolute values fold the four corners onto each
        // other, and rounding to two digits hides the small errors of turning.
        var corners = shore.ToLookup(
            static point => (point.X > 0, point.Z > 0),
            static point => (MathF.Round(MathF.Abs(point.X), 2), MathF.Round(MathF.Abs(point.Z), 2)));
        Assert.Equal(4, corners.Count);
        // Neighbouring triangles and pieces repeat vertices, so the sets are compared without
        // duplicates and in order.
        Assert.All(corners, corner => Assert.Equal(corners.First().Distinct().Order(), corner.Distinct().Order()));
    }

    /// <summary>
    /// Halves go to the even neighbour, so 2.5 becomes 2 but 3.5 becomes 4. Rounding halves up
    /// would give 3 for the first row.
    /// </summary>
    [Theory]
    [InlineData(2.5f, 2)]
    [InlineData(3.5f, 4)]
    public void HalfwayBetweenTwoCellsItIsTheEvenOne(float column, int expected)
    {
        var layout = new ModularSurfaceViewData(null, 0, 0, false);
        Assert.Equal(expected, layout.CellAt(new Vector3(column * layout.CellSize, 0, 0)).X);
    }

    /// <summary>When a level is played again, its new floor is built while the old one is still there.</summary>
    [Fact]
    public void PaintedGroundIsForgottenWithTheLastFloorThatHasIt()
    {
        using var level = new CarryingStage();
        var board = level.Host.Part<BoardRenderer>();
        // The rug must be in the data before the floor is laid, because its piece is looked up in
        // the finished floor.
        level.Layout.ModularSurfaceData!.Rugs = [new LaidRug { Name = "pond", Points = [0, 0], Width = 4, Length = 4 }];
        level.LayFloor("29,29 29,30 30,29 30,30");
        level.Host.Run(0.1f);
        // This shape belongs to the first floor. The same cells and rug are then laid again, and
        // the board must still know the shape although the floor that brought it has been
        // replaced.
        var shape = level.Floor.SceneObject.GetAllInChildren<PieceRenderer>().Single(static piece => piece.SceneObject.Name == "pond").Mesh.Shape!;
        level.LayFloor("29,29 29,30 30,29 30,30");
        level.Host.Run(0.1f);
        Assert.True(board.HasShape(shape));
        // Hiding the floor takes the shape off the board at once and showing it brings it back,
        // with no time run in between.
        level.Floor.SceneObject.Active = false;
        Assert.False(board.HasShape(shape));
        level.Floor.SceneObject.Active = true;
        Assert.True(board.HasShape(shape));
        level.Floor.ClearSurface();
        level.Host.Run(0.1f);
        Assert.False(board.HasShape(shape));
    }

    [Fact]
    public void TheScriptedHandFindsItsWayOverATurnedFloor()
    {
        using var level = new CarryingStage();
        level.Layout.SurfaceRotation = 90;
        level.LayFloor("30,30 31,30 32,30 33,30");
        // The map gets the same rotation as the floor. Cells in a row along X then lie along Z in
        // the world, which the distance of more than 10 proves, and both must agree on where cell
        // 33,30 is.
        var map = new LandMap(level.Layout.ModularSurfaceData!, level.Layout.SurfaceRotation, static (_, _) => null);
        var (start, end) = (level.Floor.CoordinatesToWorldPosition(new(30, 30)), level.Floor.CoordinatesToWorldPosition(new(33, 30)));
        Assert.True(MathF.Abs(end.Z - start.Z) > 10);
        Assert.True(map.IsFree(start, end));
        Assert.Equal(0, Vector3.Distance(end, map.PlaceOf(new(33, 30))), 0.01f);
    }

    /// <summary>On both sides of a bay, things across the water are only near in a straight line.</summary>
    [Fact]
    public void TheNearestIsWhatHasTheShortestWayOverLand()
    {
        // Two arms of four cells, joined only at 1,0. From 0,3 the cell 2,3 is two cells away in a
        // straight line but eight over land, while 0,0 is three cells away either way. So index 1,
        // the place behind, must win.
        var floor =
            new ModularSurfaceData { Rows = 60, Columns = 60, SelectedCells = Cells("0,0 0,1 0,2 0,3 1,0 2,0 2,1 2,2 2,3"), SurfacesBlockers = [] };
        var map = new LandMap(floor, 0, static (_, _) => null);
        var (hole, across, behind) = (map.PlaceOf(new(0, 3)), map.PlaceOf(new(2, 3)), map.PlaceOf(new(0, 0)));
        Assert.Equal((1, behind, false), map.TowardNearest(hole, [across, behind], 1.5f));
        var place = hole;
        // Follows the way leg by leg. The limit of four legs also ends the loop if the way never
        // arrives.
        for (var leg = 0; place != across; leg++)
        {
            var next = map.TowardNearest(place, [across], 1.5f)!.Value.Place;
            Assert.True(leg < 4 && map.IsFree(place, next));
            place = next;
        }
        // No cell exists at 5,5, so there is no way and the result is null.
        Assert.Null(map.TowardNearest(hole, [map.PlaceOf(new(5, 5))], 1.5f));
    }

    /// <summary>A way that goes along the shore first would be blocked by the ferry's corner.</summary>
    [Fact]
    public void ThePointerLeadsOntoAFerry()
    {
        // Columns 0 and 4 are the shores. The ferry covers columns 1 to 3, but only in rows 1 and
        // 2, so the goals in rows 0 and 3 lie beside its path.
        var floor = new ModularSurfaceData
        {
            Rows = 60,
            Columns = 60,
            SelectedCells = Cells("0,0 0,1 0,2 0,3 4,0 4,1 4,2 4,3"),
            SurfacesBlockers = [new() { Type = ModularSurfaceType.MovingPlatform, GroupId = 1, SelectedCells = Cells("1,1 2,1 3,1 1,2 2,2 3,2") }],
        };
        var map = new LandMap(floor, 0, static (_, _) => null) { Clearance = 1.5f };
        var (shore, ferry) = (map.PlaceOf(new(0, 2)), map.PlaceOf(new(1, 2)));
        for (var row = 0; row < 4; row++)
        {
            // Starts 40% of the way from the shore cell to the ferry cell. The next place must be
            // beyond the halfway line, on the ferry's side, and not somewhere along the shore.
            var way = map.TowardNearest(Vector3.Lerp(shore, ferry, 0.4f), [map.PlaceOf(new(4, row))], 1.5f)!.Value;
            Assert.True(way.NeedsFerry && way.Place.X > (shore.X + ferry.X) / 2, $"row {row}: {way}");
        }
    }

    [Theory]
    [InlineData("Right", 90)]
    [InlineData("Left", 270)]
    [InlineData(null, 0)]
    public void AChestStandsInTheMiddleOfItsCells(string? direction, int angle)
    {
        var chest = new ModularSurfaceChestViewData(Cells("2,2 2,3 3,2 3,3"), new ModularSurfaceData { Rows = 60, Columns = 60 }, direction);
        var piece = Assert.Single(chest.Items);
        Assert.Equal(angle, piece.Angle);
        // The middle of two by two cells is half a cell beyond the middle of the first one, in X
        // and in Z.
        Assert.Equal(chest.PositionOf(new(2, 2)) + new Vector3(0.5f, 0, 0.5f) * chest.CellSize, piece.LocalPosition);
    }

    /// <summary>
    /// The first list is the platform's cells, the second argument below is the single cell 1,1.
    /// Neighbours on two opposite sides give SidesTwo, one neighbour gives Side, and three give
    /// OutCornerTwo.
    /// </summary>
    [Theory]
    [InlineData("0,1 2,1", "SidesTwo 0")]
    [InlineData("1,0", "Side 0")]
    [InlineData("1,0 0,1 2,1", "OutCornerTwo 0")]
    public void LinesRunWhereAPlatformPasses(string platform, string line)
    {
        var lines = new ModularSurfaceCautionLinesData(Cells(platform), Cells("1,1"), new ModularSurfaceData { Rows = 60, Columns = 60 });
        Assert.Equal(line, string.Join(", ", lines.Items.Select(item => $"{item.Type} {item.Angle}")));
    }

    [Fact]
    public void PlatformsJoinWhatTheyTouchAndCornersDont()
    {
        var pieces = Cells("0,0 2,0 3,1").ToDictionary(cell => cell, Piece);
        // The platform at 1,0 has 0,0 and 2,0 beside it. The piece at 3,1 meets 2,0 only at a
        // corner, so it must not be reached through it.
        var data = new ModularSurfaceConnectedData(pieces, Cells("1,0"), new(0, 0), 60, 60);
        Assert.Equal(["0,0", "2,0"], data.ReachablePoints.Select(piece => piece.Coordinates.ConvertToString()).Order());
        // Without platform cells and with no piece at the start 9,9, nothing is reachable, and
        // null is accepted for the cells.
        Assert.Empty(new ModularSurfaceConnectedData(pieces, null, new(9, 9), 60, 60).ReachablePoints);
    }

    [Fact]
    public void TheSeedAloneDecidesTheNumbers()
    {
        // A seeded Random repeats its sequence, so equal numbers mean the same algorithm and
        // state. The draw with a limit comes after 200 others and would also reveal a state that
        // has drifted.
        var (ours, known) = (new SubtractiveRandom(1234), new Random(1234));
        for (var i = 0; i < 200; i++)
            Assert.Equal(known.Next(), ours.Next());
        Assert.Equal(known.Next(17), ours.Next(17));
    }

    private static HoleGameModularSurfaceItemView Piece(Coordinates2Int cell)
    {
        var piece = new HoleGameModularSurfaceItemView();
        new Engine.Scenes.SceneObject("piece").Add(piece);
        piece.Initialize(ModularSurfaceItemConfigType.Full, null, 0, cell, 0);
        return piece;
    }

    /// <summary>
    /// Reads pairs such as "2,0" separated by single spaces. An empty text or a double space makes
    /// int.Parse throw.
    /// </summary>
    private static List<Coordinates2Int> Cells(string text) =>
        [.. text.Split(' ').Select(cell => cell.Split(',')).Select(parts => new Coordinates2Int(int.Parse(parts[0]), int.Parse(parts[1])))];
}
