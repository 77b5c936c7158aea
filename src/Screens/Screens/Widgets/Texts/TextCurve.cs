using Nelvora.Engine.Motion;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>Sets the letters of a text along a curve, each turned with it.</summary>
internal static class TextCurve
{
    private const float Step = 0.0001f;

    public static AnimationCurve Default =>
        new(new CurveKey(0, 0), new CurveKey(0.25f, 2), new CurveKey(0.5f, 0), new CurveKey(0.75f, 2), new CurveKey(1, 0));

    /// <summary>The curve runs over the whole rectangle, or over what the text takes up.</summary>
    public static void Apply(Text text, AnimationCurve curve, float scale, bool overWholeRect = false)
    {
        var layout = text.Layout;
        if (layout.Glyphs.Count == 0)
            return;
        var (min, max) = (0f, text.TextBox.Width);
        if (!overWholeRect)
        {
            min = layout.Lines.Min(line => line.Left);
            max = layout.Lines.Max(line => line.Left + line.Width);
        }
        foreach (var glyph in layout.Glyphs)
        {
            var half = glyph.Advance / 2;
            text.SetPose(glyph.Character, PoseAt((glyph.Place.X + half - min) / MathF.Max(max - min, Step), max - min, half, curve, scale));
        }
    }

    /// <summary>A letter turns about the middle of its foot, but is placed by its left end.</summary>
    private static CharacterPose PoseAt(float share, float width, float half, AnimationCurve curve, float scale)
    {
        var height = curve.Evaluate(share) * scale;
        var rise = curve.Evaluate(share + Step) * scale - height;
        var angle = MathF.Atan2(rise, Step * width);
        var (sin, cos) = MathF.SinCos(angle);
        return new CharacterPose(new Vector2(half - cos * half, height - sin * half)) { Angle = angle };
    }
}
