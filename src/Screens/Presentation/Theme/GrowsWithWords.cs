using Nelvora.Engine.Canvases;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A plate is as high as its words need, with air above and below them.</summary>
internal sealed class GrowsWithWords(Text words, float least) : Layout
{
    private const float Air = 0.42f;

    /// <summary>What else stands below the words.</summary>
    public float Below { get; set; }

    protected override void Measure()
    {
        var plate = Placing.RectOf(SceneObject);
        var height = MathF.Max(least, words.Layout.Size.Y + words.ShownSize * Air * 2 + Below);
        plate.SizeDelta = plate.SizeDelta with { Y = height };
    }

    protected override void Arrange() { }
}
