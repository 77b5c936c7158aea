using Nelvora.Engine;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Pieces that the gallery's pages share.</summary>
public static class SamplePieces
{
    /// <summary>One colour behind everything, which also takes the touches.</summary>
    public static SceneObject Backdrop(string color)
    {
        var back = Group(0, 0).Fill();
        back.Add(new Image { Tint = Color.Hex(color), RaycastTarget = true });
        return back;
    }

    /// <summary>Buttons in rows, at the lower edge.</summary>
    public static SceneObject Keys(params IEnumerable<(string Text, Action Click)> keys) =>
        Wrapping(20, [.. keys.Select(key => Button(key.Text, key.Click, Blue, 240, 110).Whole)]).Bottom(40);

    /// <summary>Parts side by side, in as many rows as they need.</summary>
    public static SceneObject Wrapping(float gap, params ReadOnlySpan<SceneObject> parts)
    {
        var rows = Group(1060, 0, parts);
        rows.Add(new LayoutGroup { Flow = Flow.Wrap, Gap = new Vector2(gap), FitsHeight = true });
        return rows;
    }
}
