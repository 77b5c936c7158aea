/*
 * Bends a text anew when its layout, its scale or the value of the curve's second key differs from
 * what was last drawn. OnStart finds the text, and until then EachFrame does nothing.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens.Widgets;

namespace Modules.EndlessTreasure.Scripts;

/// <summary>Bends the text on its object, and looks each frame whether the curve has changed.</summary>
public sealed class CurvedText : Component, IEachFrame
{
    private const float SecondsBetween = 0.025f;

    public AnimationCurve VertexCurve = TextCurve.Default;
    public float CurveScale = 1;

    private Text? _text;
    private (TextLayout? Layout, float Scale, float SecondKey) _drawn;
    private double _nextCheck;

    public void EachFrame()
    {
        if (_text == null || GameHost.Current.Clock.UnscaledNow < _nextCheck)
            return;
        var wanted = (_text.Layout, CurveScale, VertexCurve.Keys.Count > 1 ? VertexCurve.Keys[1].Value : 0);
        if (wanted == _drawn)
            return;
        _drawn = wanted;
        // Only a redraw puts off the next check, so a text that keeps changing is bent at most
        // once in 0.025 seconds.
        _nextCheck = GameHost.Current.Clock.UnscaledNow + SecondsBetween;
        TextCurve.Apply(_text, VertexCurve, CurveScale);
    }

    protected override void OnStart()
    {
        _text = SceneObject.Get<Text>();
        CurveScale *= 10;
    }
}
