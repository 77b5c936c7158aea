/*
 * Puts item shapes on the shared board as meshes and shows a portrait of each on a canvas above.
 * Of builds a table that holds both the canvas and this component, and OnWake then registers the
 * shapes, lays the floor, places each item with Show and aims the camera. Whether there is one
 * shape or several decides the placing and the framing.
 */
using Nelvora.Engine.Boards;
using Nelvora.Engine.Views;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The gallery's table for items: one of them large, or all side by side, each with its picture for the goal bar.</summary>
public sealed class ItemShow(params string[] shapes) : Component
{
    private const int Columns = 6;
    private const float Step = 3;

    private readonly SceneObject _icons = new("icons", new RectTransform());

    [Sample]
    public static IEnumerable<Sample> Each() =>
        ItemShapes.All.Select(shape => new Sample($"item_{shape.Id}", () => Of(shape.Id)));

    [Sample("items")]
    public static SceneObject All() => Of([.. ItemShapes.All.Select(shape => shape.Id)]);

    protected override void OnWake()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        // Has to come first, since the bounds and portraits below are asked of the board by shape.
        ItemShapes.AddTo(board);
        // Both ranges run from -6 to 6, which makes a square of 13 by 13 cells around the middle.
        board.SetFloor(FloorMesh.Build(Enumerable.Range(-6, 13).SelectMany(x => Enumerable.Range(-6, 13).Select(z => (x, z))).ToHashSet()));
        for (var i = 0; i < shapes.Length; i++)
            Show(board, i);
        var isOne = shapes.Length == 1;
        // A single item is framed by its own bounds, aimed at half its height. A full table is 6 *
        // 3 + 1 = 19 wide.
        board.Camera.Target = new Vector3(0, isOne ? board.BoundsOf(shapes[0]).Size.Y / 2 : 0, 0);
        board.Camera.Width = isOne ? board.BoundsOf(shapes[0]).Size.Length() * 1.05f : Columns * Step + 1;
        board.ShowsHole = false;
    }

    protected override void OnEnable() => GameHost.Current.Part<BoardRenderer>().ShowFor(this);
    protected override void OnDisable() => GameHost.Current.Part<BoardRenderer>().HideFor(this);

    private static SceneObject Of(params string[] shapes)
    {
        var table = new SceneObject("items");
        var show = new ItemShow(shapes);
        show._icons.Add(new Canvas { Layer = SortingLayers.ScreenSpaceUI });
        table.Add(show._icons);
        table.Add(show);
        return table;
    }

    private void Show(BoardRenderer board, int i)
    {
        // Rounds up, so 14 shapes take (14 + 5) / 6 = 3 rows.
        var rows = (shapes.Length + Columns - 1) / Columns;
        // Centres the table on the origin: the columns stand at x from -7.5 to 7.5, and three rows
        // at z 3, 0 and -3.
        var place = shapes.Length == 1 ? Vector3.Zero : new Vector3(i % Columns - (Columns - 1) / 2f, 0, (rows - 1) / 2f - i / Columns) * Step;
        var tint = ItemShapes.Tints[i % ItemShapes.Tints.Length];
        var item = new SceneObject(shapes[i]);
        item.Transform.Position = place;
        item.Add(new BoardMesh { Shape = shapes[i], Tint = tint });
        SceneObject.Add(item);
        var icon = new SceneObject("icon", new RectTransform { SizeDelta = new Vector2(90) });
        icon.Add(new Image { Sprite = board.PortraitOf(shapes[i], ItemShapes.Tints, i % ItemShapes.Tints.Length, 90) });
        // Twelve icons fit in a row: the first is at -5.5 * 92 = -506 and the twelfth at 506. The
        // thirteenth begins a new row, 95 lower.
        _icons.Add(icon.Top(30 + i / 12 * 95, (i % 12 - 5.5f) * 92));
    }
}
