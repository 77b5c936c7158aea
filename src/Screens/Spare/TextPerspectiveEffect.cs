/*
 * Bends the points of a text so that it seems to lie on the ground. At start the component finds
 * the Text beside it, remembers its font size and hands it a function that calls Bend with the box
 * around the letters. The setters keep their values within fixed ranges, and Bend reads these when
 * it is called.
 */
using Nelvora.Engine;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>Lays a text on the ground: one edge keeps its size, the other shrinks and sinks. Only the gallery shows it.</summary>
public sealed class TextPerspectiveEffect : Component
{
    private Text? textMesh;
    private float originalFontSize;

    public float perspectiveStrength { get; private set; } = 0.5f;
    public float vanishingPointX { get; private set; }
    public float groundAngle { get; private set; } = 0.7f;
    public float frontSize { get; private set; } = 1.2f;
    public float backSize { get; private set; } = 0.3f;
    public float fontSize { get; private set; } = 36;

    public void SetFontSize(float newSize)
    {
        fontSize = Math.Clamp(newSize, 1, 100);
        // Before OnStart has found a text, the size is merely remembered.
        if (textMesh != null)
            textMesh.Style = textMesh.Style with { Size = fontSize };
    }

    public void SetPerspectiveStrength(float value) => perspectiveStrength = Math.Clamp(value, -1, 1);
    public void SetVanishingPointX(float value) => vanishingPointX = Math.Clamp(value, -1, 1);
    public void SetGroundAngle(float value) => groundAngle = Math.Clamp(value, -1, 1);
    public void SetFrontSize(float value) => frontSize = Math.Clamp(value, 0.1f, 2);
    public void SetBackSize(float value) => backSize = Math.Clamp(value, 0.01f, 1);

    public void ResetToOriginal()
    {
        // With strength 0 and front size 1, Bend returns each point unchanged, whatever the other
        // values are.
        perspectiveStrength = 0;
        vanishingPointX = 0;
        groundAngle = 0;
        frontSize = 1;
        backSize = 1;
        SetFontSize(originalFontSize);
    }

    /// <summary>Where a point of a text in this box comes to lie.</summary>
    public Vector2 Bend(Vector2 point, Rect box)
    {
        var (middle, strength) = (box.Center, MathF.Abs(perspectiveStrength));
        // Depth is 0 at Max.Y and 1 at the opposite edge; a box without height gives 0 instead of
        // a division by zero. A negative strength swaps the two edges.
        var depth = box.Height > 0 ? Math.Clamp((box.Max.Y - point.Y) / box.Height, 0, 1) : 0;
        if (perspectiveStrength < 0)
            depth = 1 - depth;
        // With the default values, at depth 1 this is 0.5, so widths are scaled by 1.2 + (0.3 -
        // 1.2) * 0.5 = 0.75.
        var shrink = strength * depth;
        var pivot = middle.X + vanishingPointX * box.Width;
        return new Vector2(
            pivot + (point.X - pivot) * (frontSize + (backSize - frontSize) * Math.Clamp(shrink, 0, 1)),
            middle.Y + (point.Y - middle.Y) * (1 - groundAngle * shrink) - box.Height * groundAngle * strength * 0.3f * depth);
    }

    protected override void OnStart()
    {
        if (SceneObject.Get<Text>() is not { } text)
            return;
        textMesh = text;
        originalFontSize = text.Style.Size;
        SetFontSize(originalFontSize);
        text.Bend = point => Bend(point, Letters(text));
    }

    /// <summary>What the letters take up, without the free room at both ends of the lines.</summary>
    private static Rect Letters(Text text)
    {
        // Without lines, left stays above right, and the whole text box is returned.
        var (box, left, right) = (text.TextBox, float.MaxValue, 0f);
        foreach (var line in text.Layout.Lines)
        {
            left = MathF.Min(left, line.Left);
            right = MathF.Max(right, line.Left + line.Width);
        }
        return left > right ? box : new Rect(box.X + left, box.Y, right - left, box.Height);
    }
}
