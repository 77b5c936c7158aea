/*
 * Checks floor pieces, their addons and board meshes on hand-built scene objects. Three of the
 * tests never touch the game host; only the mesh test needs its board renderer and world. Each
 * test attaches its component to a scene object first and only then asks it for a result.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class PieceTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(0, 0, 0.5f, false)]
    [InlineData(1, 7, 0.5f, true)]
    [InlineData(0.5f, 0, 1, false)]
    [InlineData(0.5f, 0, 0, true)]
    public void AnEdgeBelongsToOneSideOnly(float x, float y, float z, bool inside)
    {
        // The outline is the unit square in x and z, and height plays no part: the point at y = 7
        // still counts. The edges at x = 1 and z = 0 belong to it, those at x = 0 and z = 1 do
        // not, so a point on the seam of two adjoining squares is counted once.
        var outline = new PointContainer(new(0, 0, 0), new(1, 0, 0), new(1, 0, 1), new(0, 0, 1));
        new SceneObject("outline").Add(outline);
        Assert.Equal(inside, outline.IsPointInPolygon(new Vector3(x, y, z)));
    }

    [Fact]
    public void ATurnedPieceClosesTheSideThatWasAskedFor()
    {
        var east = new HoleGameSurfaceBordersView(Direction.East, [new Collider(new ColliderShape.Box(Vector3.One))]);
        var north = new HoleGameSurfaceBordersView(Direction.North, [new Collider(new ColliderShape.Box(Vector3.One))]);
        var piece = new HoleGameModularSurfaceItemView { CollidersBorders = [north, east] };
        new SceneObject("piece").Add(piece);
        piece.Initialize(ModularSurfaceItemConfigType.Side, null, 90, default, 0);
        // The piece is turned by 90 degrees, so the border built for East now lies in the north
        // and must answer for it.
        Assert.Same(east, piece.GetBorderView(Direction.North));
        piece.SetBorderScale(Direction.North, 0.01f);
        Assert.False(east.borders[0].Enabled);
        Assert.True(north.borders[0].Enabled);
        // A scale of 0.01 switches the collider off and 0.02 switches it on again, so the limit
        // lies between them.
        piece.SetBorderScale(Direction.North, 0.02f);
        Assert.True(east.borders[0].Enabled);
        Assert.Equal(0.02f, east.borders[0].Scale.Z);
    }

    [Fact]
    public void AFifthOfThePiecesGetsAChosenAddonAndTheRestTheUsualOne()
    {
        SceneObject Make(string name) => new(name);
        var materials = new HoleGameSurfaceMaterialsConfig
        {
            Addons =
            [
                new()
                {
                    HideAddonsOnCautionLines = true,
                    Items = [new(ModularSurfaceItemConfigType.Full)
                    {
                        AddonsTemplates = [new("rare", () => Make("rare"))], DefaultAddonTemplate = new("usual", () => Make("usual")),
                    }],
                },
            ],
        };
        List<Coordinates2Int> cells = [.. Enumerable.Range(0, 7).Select(x => new Coordinates2Int(x, 0))];
        List<string> Choose(HashSet<Coordinates2Int> lines) =>
            [
                .. HoleGameSurfaceAddonsView.Choose(cells, cell => (ModularSurfaceItemConfigType.Full, cell), materials, 3, lines)
                    .Select(choice => $"{choice.Place} {choice.Template.Name}"),
            ];
        var chosen = Choose([]);
        // A fifth of seven cells is 1.4, which must come out as one rare addon.
        Assert.Equal(1, chosen.Count(name => name.EndsWith("rare")));
        Assert.Equal(7, chosen.Count);
        Assert.Equal(chosen, Choose([]));
        // A caution line on cell 2,0 may only remove that cell's entry. The other choices must not
        // shift because of it.
        Assert.Equal(chosen.Where(name => !name.StartsWith("2,0")), Choose([new(2, 0)]));
    }

    [Fact]
    public void ABeltsPatternFollowsItsObject()
    {
        var board = _host.Part<BoardRenderer>();
        board.AddShape("test", new MeshBuilder().Ball(1, Engine.Color.White).Build());
        var item = new SceneObject("item");
        var mesh = item.Add(new BoardMesh { Shape = "test" });
        _host.World.Add(item);
        // The object moves after the mesh has joined the world, and no frame runs before the
        // bounds are read.
        item.Transform.Position = new Vector3(5, 0, 0);
        Assert.Equal(5, mesh.Bounds.Center.X, 0.01f);
    }
}
