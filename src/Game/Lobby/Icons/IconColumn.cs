using System.Numerics;
using Nelvora.Engine.Canvases;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Icons below each other, at a side of the lobby. The next place's column goes on below them.</summary>
public sealed class IconColumn(bool isAtTheRight) : Layout
{
    /// <summary>The distance from one icon to the next. Two icons end above the island.</summary>
    public const float Pitch = 300;

    private readonly Vector2 _corner = new(isAtTheRight ? 1 : 0, 1);

    /// <summary>It is attached to its corner, and needs no size.</summary>
    protected override void Measure() { }

    protected override void Arrange()
    {
        var place = 0;
        foreach (var child in SceneObject)
        {
            if (!child.Active)
                continue;
            var icon = Placing.RectOf(child);
            icon.SetAnchor(_corner);
            icon.Hold = _corner;
            icon.AnchoredPosition = new Vector2(0, -place++ * Pitch);
        }
    }
}
