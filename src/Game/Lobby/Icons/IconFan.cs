using System.Numerics;
using Nelvora.Engine.Canvases;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Icons below each other. They end above the win streak: what has no room in the last two rows stands beside them, towards the middle.</summary>
/// <param name="isAtTheRight">Of the lobby.</param>
/// <param name="more">Keeps its place while the others come and go, so that the same tap folds them again.</param>
public sealed class IconFan(bool isAtTheRight, MoreIcons more) : Layout
{
    private const int Alone = MoreIcons.AtAGlance - 1, SharedRows = 2;
    private const float Tile = 160;

    /// <summary>Room for a tile's name and its note, and for the prize at its side.</summary>
    private static readonly Vector2 Pitch = new(Tile + 76, Tile + 98);

    private readonly List<RectTransform> _icons = [];

    /// <summary>It hangs at its corner, and needs no size.</summary>
    protected override void Measure() { }

    protected override void Arrange()
    {
        Collect();
        var inARow = Math.Max((_icons.Count - Alone + SharedRows - 1) / SharedRows, 1);
        for (var place = 0; place < _icons.Count; place++)
        {
            var shared = place - Alone;
            Put(_icons[place], shared < 0 ? new Vector2(0, place) : new Vector2(shared % inARow, Alone + shared / inARow));
        }
    }

    private void Collect()
    {
        _icons.Clear();
        foreach (var child in SceneObject)
        {
            if (child.Active && child != more.SceneObject)
                _icons.Add(Placing.RectOf(child));
        }
        if (more.SceneObject.Active)
            _icons.Insert(Math.Min(Alone, _icons.Count), Placing.RectOf(more));
    }

    private void Put(RectTransform icon, Vector2 cell)
    {
        var corner = new Vector2(isAtTheRight ? 1 : 0, 1);
        icon.SetAnchor(corner);
        icon.Hold = corner;
        icon.AnchoredPosition = cell * Pitch * new Vector2(isAtTheRight ? -1 : 1, -1);
    }
}
