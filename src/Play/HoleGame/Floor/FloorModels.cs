/*
 * Builds the scene objects that a floor is laid from: ground, mud, ice, belts, platforms, caution
 * lines, gates and chests. All maps a surface type and a shape to a factory, so a piece is built
 * when a caller runs its factory. The factories here choose mesh, walls and trigger, then go
 * through Piece or straight to Assemble, which joins renderer, static body, trigger, outline and
 * view in one object. Colours reach the ground meshes through PaintOf, which reads materials by
 * position: top, side, water. Bend changes the mesh of a main piece that is already built.
 */
using Common.ScenarioEditor;
using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.ConveyorBelt.Data;
using Modules.HoleGame.Runtime.ConveyorBelt.View;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Look;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Makes the pieces of every kind of floor.</summary>
public static class FloorModels
{
    /// <summary>The theme of gates that look like a curtain.</summary>
    public const string Curtain = "curtain";

    private const float Cell = ModularSurfaceConst.UnitSize, Half = ModularSurfaceConst.HalfUnitSize;

    /// <summary>
    /// Must stand before All: static initializers run from top to bottom, and Set walks this list
    /// while All is being built.
    /// </summary>
    private static readonly Kind[] Shapes = [Kind.Full, Kind.Solo, Kind.Side, Kind.OutCorner, Kind.OutCornerTwo, Kind.SidesTwo, Kind.OutCornerRound];
    /// <summary>
    /// Grass, Soil and Shore carry three, two and two paints, the seven that PaintOf reads. They
    /// are also the fallback when a floor has no materials of its own.
    /// </summary>
    private static readonly BoardMaterial Grass = new("grass", GroundPaint.Grass.Top, GroundPaint.Grass.Rim, GroundPaint.Grass.RimSide);
    private static readonly BoardMaterial Soil = new("soil", GroundPaint.Grass.Soil, GroundPaint.Grass.Earth);
    private static readonly BoardMaterial Shore = new("shore", GroundPaint.Grass.Shallow, GroundPaint.Grass.Foam);
    private static readonly BoardMaterial Mud = new("mud", Paint.Ground(Color.Hex("A06B42"), GroundPattern.Mud), GroundPaint.Plain("84532F"));
    private static readonly BoardMaterial Ice = new("ice", Paint.Ground(Color.Hex("B9ECFF"), GroundPattern.Ice), GroundPaint.Plain("F2FDFF"));

    /// <summary>
    /// Main floor and platforms also get the inner corner, a shape their factories treat apart.
    /// Chests have one shape. Mud and ice share PatchPiece and differ in material and friction body
    /// settings, and the curtain theme is a second full set of gate pieces.
    /// </summary>
    public static HoleGameModularSurfaceConfig All { get; } = new(
    [
        Set(ModularSurfaceType.Main, MainPiece, Kind.InCorner),
        Set(ModularSurfaceType.Mud, type => PatchPiece(type, ModularSurfaceType.Mud, SurfaceMaterialType.Mud, Mud)) with
        {
            PhysicMaterial = new PhysicMaterial(0.9f),
        },
        Set(ModularSurfaceType.Ice, type => PatchPiece(type, ModularSurfaceType.Ice, SurfaceMaterialType.Ice, Ice)) with
        {
            PhysicMaterial = new PhysicMaterial(0.02f),
        },
        Set(ModularSurfaceType.Gate, BarrierPieces.Gate) with
        {
            ThemeItems = [new(Curtain, Set(ModularSurfaceType.Gate, BarrierPieces.Curtain).DefaultItems)],
        },
        Set(ModularSurfaceType.CautionLines, LinesPiece),
        Set(ModularSurfaceType.ConveyorBelt, BeltPiece),
        Set(ModularSurfaceType.MovingPlatform, PlatformPiece, Kind.InCorner),
        new(ModularSurfaceType.Chest, [new(Kind.Full, BarrierPieces.Chest)]),
    ]);

    /// <summary>An islet with the same ground as the floor beside it.</summary>
    public static PieceRenderer Islet(float radius, HoleGameSurfaceMaterialsConfig? materials) => new(
        $"islet {radius}", paints => FloorMesh.Islet(radius, PaintOf(paints)),
        materials?.GetMaterial(SurfaceMaterialType.TopSurface, 0) ?? Grass,
        materials?.GetMaterial(SurfaceMaterialType.SideSurface, 0) ?? Soil,
        Shore);

    /// <summary>Returns the colours of the shore, for a hole that is wider than its bridge.</summary>
    public static Brink BrinkOf(HoleGameSurfaceMaterialsConfig? materials)
    {
        // The order top, side, shore is what PaintOf expects. A null config and a missing material
        // both fall back to grass or soil.
        var paint = PaintOf([
            materials?.GetMaterial(SurfaceMaterialType.TopSurface, 0) ?? Grass,
            materials?.GetMaterial(SurfaceMaterialType.SideSurface, 0) ?? Soil,
            Shore]);
        return new Brink(paint.Rim, paint.RimSide, paint.Soil, paint.Earth, paint.Foam);
    }

    /// <summary>
    /// Pairs each shape with a factory that calls make for that shape, so make must handle the
    /// common shapes and whatever is passed in more.
    /// </summary>
    private static HoleGameModularSurfaceItemsConfig Set(
        ModularSurfaceType type, Func<Kind, HoleGameModularSurfaceItemView> make, params Kind[] more) =>
        new(type, [.. Shapes.Concat(more).Select(shape => new HoleGameModularSurfaceItemConfig(shape, () => make(shape)))]);

    private static HoleGameModularSurfaceItemView MainPiece(Kind type)
    {
        // The neighbours draw the bend.
        if (type == Kind.InCorner)
            return Assemble(new HoleGameModularSurfaceItemView(), look: null, [], trigger: null, Kind.Full);
        // These three materials are defaults. They stand in the same order as the slots given to
        // Piece below, and PaintOf relies on that order.
        var look = new PieceRenderer($"floor {type}", materials => FloorMesh.Piece(type, PaintOf(materials)), Grass, Soil, Shore);
        var borders = Borders(type, BoardLayers.HoleGameLevelBounds);
        // One unit high and centred at -0.5, so the top of the ground lies at y = 0.
        var ground = new Collider(new ColliderShape.Box(new Vector3(Cell, 1, Cell)), new Vector3(0, -0.5f, 0)) { Layer = BoardLayers.HoleGameWorld };
        return Piece(
            look, [SurfaceMaterialType.TopSurface, SurfaceMaterialType.SideSurface, SurfaceMaterialType.Water],
            borders, type, ModularSurfaceType.Main, ground);
    }

    public static void Bend(HoleGameModularSurfaceItemView piece, List<(int Right, int Far)> corners)
    {
        // A piece without bends keeps its first mesh, and an inner corner has no renderer to
        // change. The corners are part of the model's name, so that pieces of one type with
        // different bends get different names, such as "floor Full (1, 1)".
        if (corners.Count > 0)
            piece.SurfaceRenderer?.SetModel(
                $"floor {piece.Type} {string.Join(' ', corners)}", materials => FloorMesh.Piece(piece.Type, PaintOf(materials), corners));
    }

    /// <summary>
    /// Flattens three materials into the seven paints of the ground. The list must hold top, side
    /// and water in this order, with at least three, two and two paints.
    /// </summary>
    private static GroundPaint PaintOf(IReadOnlyList<BoardMaterial> materials)
    {
        var (top, side, water) = (materials[0].Paints, materials[1].Paints, materials[2].Paints);
        return new GroundPaint(top[0], top[1], top[2], side[0], side[1], water[0], water[1]);
    }

    private static HoleGameModularSurfaceItemView PatchPiece(Kind type, ModularSurfaceType surface, SurfaceMaterialType slot, BoardMaterial material)
    {
        // A thin rug on another one must still cover it.
        const float height = LaidRugs.OverPatches + 0.008f;
        // A patch has a single slot, so its material is at index 0, and that material needs two
        // paints: these are the ones handed to the mesh.
        var look = new PieceRenderer(
            $"{surface} {type}", materials => PieceShapes.Patch(type, height, materials[0].Paints[0], materials[0].Paints[1]), material);
        return Piece(look, [slot], [], type, surface);
    }

    private static HoleGameModularSurfaceItemView BeltPiece(Kind type)
    {
        var look = new PieceRenderer($"belt {type}", _ => CautionMesh.Belt(type));
        // The list holds twelve entries: four ways out, each with a straight run, a right bend and
        // a left bend. The view later picks the one whose two directions match the path.
        var view = new HoleGameConveyorBeltItemView { SurfaceRenderer = look, arrows = [.. ArrowsOf(type)] };
        var piece = Assemble(view, look, [], TriggerOf(ModularSurfaceType.ConveyorBelt), type);
        // The entries of a bend share one holder across the four ways, so twelve entries have six
        // holders. Distinct keeps a shared holder from being added again.
        foreach (var holder in view.arrows.Select(way => way.holder!).Distinct())
            piece.SceneObject.Add(holder);
        return piece;
    }

    /// <summary>Creates the arrows of a belt's piece. They follow the bend of a corner, and stop before the belt's ends.</summary>
    private static IEnumerable<ConveyorBeltArrowsViewData> ArrowsOf(Kind type)
    {
        // Each bend is made once and reused below: "with" copies the record but keeps the same
        // holder, lip and animator. Only the directions and the angle differ.
        var (right, left) = (BentArrows(isRight: true), BentArrows(isRight: false));
        foreach (var (way, x, z) in ((int, int, int)[])[(0, 0, 1), (90, 1, 0), (180, 0, -1), (270, -1, 0)])
        {
            // Arrows run to the cell's edge where the neighbour on that side is joined, and stop
            // 0.6 short of it at an open side. Side -1 looks back along the way, side 1 ahead.
            float Reach(int side) => PieceShapes.IsJoined(type, x * side, z * side) ? Half : Half - 0.6f;
            yield return StraightArrows(Reach(-1), Reach(1)) with { Direction = way, PreviousDirection = way, angle = way };
            // The previous direction is the way minus the turn, kept within 0 to 359. Leaving at 0
            // by the right bend gives (0 - 90 + 360) % 360 = 270, with the holder turned by -90.
            foreach (var (bend, turn) in ((ConveyorBeltArrowsViewData, int)[])[(right, 90), (left, -90)])
                yield return bend with { Direction = way, PreviousDirection = (way - turn + 360) % 360, angle = way - turn };
        }
    }

    private static ConveyorBeltArrowsViewData StraightArrows(float near, float far) =>
        Arrows(new PieceRenderer($"belt arrows {near} {far}", _ => CautionMesh.Arrows(near, far)), Vector3.Zero);

    private static ConveyorBeltArrowsViewData BentArrows(bool isRight)
    {
        // The pivot of a bend is the cell's back corner, on the right or left. The lip is an
        // object of its own under the holder, so it turns with the arrows yet can be hidden alone
        // when the belt also fills the inside of the bend.
        var (lip, corner) = (new SceneObject("lip"), new Vector3(isRight ? Half : -Half, 0, -Half));
        lip.Transform.LocalPosition = corner;
        lip.Add(new PieceRenderer($"belt lip {isRight}", _ => CautionMesh.BentLip(isRight)));
        var arrows = Arrows(new PieceRenderer($"belt bend {isRight}", _ => CautionMesh.BentArrows(isRight)), corner);
        arrows.holder!.Add(lip);
        return arrows with { Lip = lip };
    }

    /// <summary>The arrows are hidden until their animation plays.</summary>
    private static ConveyorBeltArrowsViewData Arrows(PieceRenderer strip, Vector3 place)
    {
        // Two levels are needed: the holder stays at the cell's middle and takes the turn, while
        // the inner object carries the offset. With the offset on the holder itself, a bend would
        // turn about its own corner and leave its place.
        var (holder, middle) = (new SceneObject("arrows") { Active = false }, new SceneObject("middle"));
        middle.Transform.LocalPosition = place;
        middle.Add(strip);
        holder.Add(middle);
        // Shows the holder when the view plays this entry. Entries that are not played stay
        // hidden.
        Scenario appear = [Call(() => holder.Active = true)];
        return new ConveyorBeltArrowsViewData(Direction: 0, PreviousDirection: 0, appear, holder.Add(new BeltArrows(strip.Mesh)), angle: 0, holder);
    }

    /// <summary>
    /// Has no slots, borders, trigger or ground, so Assemble gives it no body: the lines are there
    /// to be seen and collide with nothing.
    /// </summary>
    private static HoleGameModularSurfaceItemView LinesPiece(Kind type) =>
        Piece(new PieceRenderer($"lines {type}", _ => CautionMesh.Lines(type)), [], []);

    private static HoleGameModularSurfaceItemView PlatformPiece(Kind type)
    {
        // The renderer sits on a root of its own below the piece, and the view gets both. That is
        // why Assemble is given no look here: it would add the renderer to the piece as well.
        var (root, look) = (new SceneObject("root"), new PieceRenderer($"platform {type}", _ => CautionMesh.Raft(type, 0)));
        root.Add(look);
        if (type == Kind.InCorner)
        {
            // An inner corner of a platform has its mesh but no walls, ground, trigger or outline.
            var corner = Assemble(
                new HoleGameMovingPlatformItemView(root, look) { SurfaceRenderer = look }, look: null, [], trigger: null, outline: null);
            corner.SceneObject.Add(root);
            return corner;
        }
        // With turned at 180 a wall is named after the side across from it: a side of value 270
        // becomes (270 + 180) % 360 = 90. The wall's position does not change.
        var borders = Borders(type, BoardLayers.HoleGameLevelBounds, turned: 180);
        // Both lists come from the same open sides in the same order, so Zip pairs a wall with the
        // rail of its own side. Each border then owns two colliders on different layers, the rail
        // set inward by RaftEdge.
        foreach (var (border, rail) in borders.Zip(Borders(type, BoardLayers.Rail, turned: 180, inset: CautionMesh.RaftEdge)))
            border.borders.AddRange(rail.borders);
        var ground = new Collider(new ColliderShape.Box(new Vector3(Cell, 1, Cell)), new Vector3(0, -0.5f, 0)) { Layer = BoardLayers.HoleGameWorld };
        var view = new HoleGameMovingPlatformItemView(root, look) { SurfaceRenderer = look, CollidersBorders = borders };
        // The walls are flattened after the rails were merged, so the body gets both. Taken
        // earlier, the list would lack the rails.
        Assemble(view, look: null, [.. borders.SelectMany(border => border.borders), ground], TriggerOf(ModularSurfaceType.MovingPlatform), type)
            .SceneObject.Add(root);
        return view;
    }

    /// <summary>Walls beyond the open sides, with their z across the side. Platforms name each after the opposite one.</summary>
    private static List<HoleGameSurfaceBordersView> Borders(Kind type, int layer, int turned = 0, float inset = 0) =>
    [
        .. from side in PieceShapes.OpenSides(type)
           select new HoleGameSurfaceBordersView((Direction)(((int)side.Name + turned) % 360),
           [
               new Collider(new ColliderShape.Box(new Vector3(Cell, 8, 0.6f)), new Vector3(side.Way.X, 0, side.Way.Y) * (Half + 0.3f - inset))
               {
                   // The box is long along x, which fits sides that face along z. Sides that face
                   // along x need a quarter turn. Its centre lies 0.3 beyond the edge and it is
                   // 0.6 thick, so the inner face meets the cell's edge, less the inset.
                   Layer = layer,
                   Rotation = side.Way.X == 0 ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2),
               },
           ]),
    ];

    /// <summary>
    /// Wraps a renderer for the plain kinds of piece. The slots say which of the floor's materials
    /// the renderer takes; with none, it keeps to its own colours. Without a surface there is no
    /// trigger, and without an outline no points.
    /// </summary>
    private static HoleGameModularSurfaceItemView Piece(
        PieceRenderer look, List<SurfaceMaterialType> slots, List<HoleGameSurfaceBordersView> borders,
        Kind? outline = null, ModularSurfaceType? surface = null, Collider? ground = null)
    {
        var view = new HoleGameModularSurfaceItemView
        {
            SurfaceRenderer = look,
            SurfaceMaterialsView = [new HoleGameSurfaceMaterialView(slots, look)],
            CollidersBorders = borders,
        };
        // A new list, because Assemble adds the trigger's collider to the one it is given.
        List<Collider> walls = [.. borders.SelectMany(border => border.borders)];
        if (ground != null)
            walls.Add(ground);
        return Assemble(view, look, walls, surface is { } kind ? TriggerOf(kind) : null, outline);
    }

    /// <summary>
    /// Makes a trigger as wide as the cell. Its collider is not yet part of a body; Assemble puts
    /// it into the piece's own.
    /// </summary>
    internal static HoleGameModularSurfaceTrigger TriggerOf(ModularSurfaceType surface) =>
        new(surface, new Collider(new ColliderShape.Box(new Vector3(Cell, 1.2f, Cell)))
        {
            IsTrigger = true,
            Layer = BoardLayers.HoleGameWorld,
            // Plain floor does nothing to items, and there is much of it.
            LooksAround = surface is not (ModularSurfaceType.Main or ModularSurfaceType.Gate),
        });

    /// <summary>
    /// Joins the parts of a piece and returns the view that was passed in. It changes walls, so
    /// callers must hand over a list they don't use elsewhere.
    /// </summary>
    internal static HoleGameModularSurfaceItemView Assemble(
        HoleGameModularSurfaceItemView view, PieceRenderer? look, List<Collider> walls, HoleGameModularSurfaceTrigger? trigger, Kind? outline)
    {
        var piece = new SceneObject("piece");
        if (look != null)
            piece.Add(look);
        // The trigger's collider goes in before the count is checked, so a piece with a trigger
        // but no walls still gets a body.
        if (trigger != null)
            walls.Add(trigger.Collider);
        if (walls.Count > 0)
        {
            // The list is read when the callback runs, not here, so it must not be changed after
            // this call.
            piece.Add(new BodyView(body =>
            {
                body.Kind = BodyKind.Static;
                body.Add([.. walls]);
            }));
        }
        if (trigger != null)
            piece.Add(trigger);
        // The outline is flat: the shape's second coordinate becomes z, and y is 0. An inner
        // corner of the main floor passes Full here, so it counts as a whole cell though it draws
        // nothing.
        if (outline is { } shape)
            piece.Add(new PointContainer([.. PieceShapes.Outline(shape).Select(point => new Vector3(point.X, 0, point.Y))]));
        // Belongs to pieces with borders. Patches and belts pass none and go without it.
        if (view.CollidersBorders.Count > 0)
            piece.Add(new HoleGameWallBounciness());
        piece.Add(view);
        return view;
    }
}
