using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Icons below each other. They end above the win streak: what has no room in the last rows stands beside them, towards the middle.</summary>
/// <param name="isAtTheRight">Of the lobby.</param>
/// <param name="more">Keeps its place in its column while the others come and go, so that the same tap folds them again.</param>
/// <param name="tray">Lies under those that the player has asked for.</param>
public sealed class IconFan(bool isAtTheRight, MoreIcons more, SceneObject tray) : Layout
{
    private const int Alone = MoreIcons.AtAGlance - 1, SharedRows = 3;
    private const float Tile = 160;

    /// <summary>Room for a tile's name and its note.</summary>
    private static readonly Vector2 Pitch = new(Tile + 40, Tile + 98);

    /// <summary>For what sits on the upper corners of a tile.</summary>
    private const float Above = 24, Aside = 26;

    private readonly Vector2 _corner = new(isAtTheRight ? 1 : 0, 1);

    private readonly List<RectTransform> _icons = [];

    /// <summary>It hangs at its corner, and needs no size.</summary>
    protected override void Measure() { }

    protected override void Arrange()
    {
        Collect();
        var inARow = Math.Max((_icons.Count - Alone + SharedRows - 1) / SharedRows, 1);
        PutTray(inARow);
        for (var place = 0; place < _icons.Count; place++)
        {
            var shared = place - Alone;
            Put(_icons[place], shared < 0 ? new Vector2(0, place) : SharedCell(shared, inARow), Vector2.Zero);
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
        if (more.SceneObject.Active && more.SceneObject.Parent == SceneObject)
            _icons.Insert(Math.Min(Alone, _icons.Count), Placing.RectOf(more));
    }

    /// <summary>A row that isn't full stands in the middle of the tray.</summary>
    private Vector2 SharedCell(int place, int inARow)
    {
        var (row, column) = (place / inARow, place % inARow);
        var inThisRow = Math.Min(_icons.Count - Alone - row * inARow, inARow);
        return new Vector2(column + (inARow - inThisRow) / 2f, Alone + row);
    }

    private void PutTray(int inARow)
    {
        tray.Active = more.AreSeen && _icons.Count > MoreIcons.AtAGlance;
        var rect = Placing.RectOf(tray);
        var rows = (_icons.Count - Alone + inARow - 1) / inARow;
        rect.SizeDelta = new Vector2(inARow, rows) * Pitch + new Vector2(Tile - Pitch.X + 2 * Aside, Above + 20);
        Put(rect, new Vector2(0, Alone), new Vector2(-Aside, -Above));
    }

    /// <param name="offset">Towards the middle, and down.</param>
    private void Put(RectTransform part, Vector2 cell, Vector2 offset)
    {
        part.SetAnchor(_corner);
        part.Hold = _corner;
        part.AnchoredPosition = (cell * Pitch + offset) * new Vector2(isAtTheRight ? -1 : 1, -1);
    }
}
