using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Icons below each other, at a side of the lobby; those of a place within it come last. Up to seven, each has its place, however many there are.
/// </summary>
public sealed class IconColumn(bool isAtTheRight) : Layout
{
    private const int Places = 7;

    /// <summary>What the window needs above and below the column, and the greatest distance from one icon to the next.</summary>
    private const float Taken = 828, MostPitch = 280;

    /// <summary>Below this distance, icons get smaller.</summary>
    private const float LeastPitch = TileHeight + 8;

    private readonly Vector2 _corner = new(isAtTheRight ? 1 : 0, 1);
    private readonly List<SceneObject> _icons = [];

    /// <summary>The number of icons that are seen.</summary>
    public int Count => _icons.Count;

    /// <summary>It is attached to its corner, and needs no size.</summary>
    protected override void Measure() { }

    protected override void Arrange()
    {
        _icons.Clear();
        Collect(SceneObject);
        var pitch = MathF.Min((Placing.RectOf(SceneObject.Parent!).Size.Y - Taken) / Math.Max(Places, _icons.Count), MostPitch);
        for (var place = 0; place < _icons.Count; place++)
        {
            var icon = Placing.RectOf(_icons[place]);
            icon.SetAnchor(_corner);
            icon.Hold = _corner;
            icon.AnchoredPosition = new Vector2(0, -place * pitch);
            icon.LocalScale = new Vector3(MathF.Min(pitch / LeastPitch, 1));
        }
    }

    private void Collect(SceneObject place)
    {
        foreach (var child in place)
        {
            if (child.Get<IconContainerView>() != null)
                Collect(child);
            else if (child.Active && child.Get<CanvasGroup>()?.Alpha != 0)
                _icons.Add(child);
        }
    }
}
