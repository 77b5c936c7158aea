namespace Nelvora.Game.Presentation.Theme;

/// <summary>A plate is as high as its words need, with air around them.</summary>
internal sealed class GrowsWithWords(Text words, float least) : Layout
{
    private const float Air = 0.42f, AirBeside = 0.9f;

    /// <summary>Extra height for other things below the words.</summary>
    public float Below { get; set; }

    /// <summary>Above 0, it is only as wide as the longest of its lines needs, up to this width.</summary>
    public float MostWidth { get; init; }

    protected override void Measure()
    {
        var plate = Placing.RectOf(SceneObject);
        var height = MathF.Max(least, words.Layout.Size.Y + words.ShownSize * Air * 2 + Below);
        plate.SizeDelta = new(MostWidth > 0 ? MathF.Min(LongestLine() + words.ShownSize * AirBeside * 2, MostWidth) : plate.SizeDelta.X, height);
    }

    private float LongestLine()
    {
        var longest = 0f;
        foreach (var part in SceneObject)
        {
            if (part.Active && part.Get<Text>() is { } line)
                longest = MathF.Max(longest, line.Layout.Size.X);
        }
        return longest;
    }

    protected override void Arrange() { }
}
