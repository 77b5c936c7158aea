using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Clicks a button on and on while a finger stays on it. Add it to the button's object.</summary>
public sealed class HeldButton(Button button) : Component, IPressTarget, IEachFrame
{
    private const double SecondsToBegin = 0.35, SecondsBetween = 0.14;

    private PointerEvent? _finger;
    private double _next;

    private static double Now => GameHost.Current.Clock.UnscaledNow;

    /// <summary>Call it when further clicks would be in vain. The finger must come down again.</summary>
    public void Stop() => _finger = null;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.MayClick)
        {
            _finger = pointer;
            _next = Now + SecondsToBegin;
        }
    }

    public void OnPointerUp(PointerEvent pointer) => Stop();

    public void EachFrame()
    {
        if (_finger == null || Now < _next)
            return;
        // Lifting the finger is no further click.
        _finger.MayClick = false;
        _next = Now + SecondsBetween;
        button.Click();
    }

    protected override void OnDisable() => Stop();
}
