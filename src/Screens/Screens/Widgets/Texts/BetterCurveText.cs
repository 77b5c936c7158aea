/*
 * Bends a text by running TextCurve.Apply each time the text reports a rebuild, for as long as the
 * component is enabled.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens.Widgets;

namespace Framework.Core.View.Tools;

/// <summary>The same curve, applied only when the text is laid out.</summary>
public sealed class BetterCurveText(Text _textComponent) : Component
{
    public AnimationCurve _vertexCurve = TextCurve.Default;
    public float _curveScale = 1;
    public bool _useRectBounds;

    protected override void OnEnable()
    {
        _textComponent.Rebuilt += TextChanged;
        // The text may have been laid out before the subscription, so the curve is applied once
        // right away.
        TextChanged();
    }

    protected override void OnDisable() => _textComponent.Rebuilt -= TextChanged;

    private void TextChanged() => TextCurve.Apply(_textComponent, _vertexCurve, _curveScale, _useRectBounds);
}
