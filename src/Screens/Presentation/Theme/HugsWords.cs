using Nelvora.Engine.Canvases;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Is as large as its words, however many lines they take.</summary>
internal sealed class HugsWords(Text words) : Layout
{
    protected override void Measure() => Placing.RectOf(SceneObject).SizeDelta = words.Layout.Size;
    protected override void Arrange() { }
}
