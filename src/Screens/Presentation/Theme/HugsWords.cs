using Nelvora.Engine.Canvases;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Is as large as its words. They take another line only if their letters would get too small in one.</summary>
/// <param name="words">The text.</param>
/// <param name="least">The least size of letters in a single line.</param>
internal sealed class HugsWords(Text words, float least) : Layout
{
    private string? _measured;

    protected override void Measure()
    {
        if (_measured != words.Value)
        {
            _measured = words.Value;
            words.Wraps = false;
            words.Wraps = words.Layout.Size.X > 0 && words.ShownSize < least;
        }
        Placing.RectOf(SceneObject).SizeDelta = words.Layout.Size;
    }

    protected override void Arrange() { }
}
