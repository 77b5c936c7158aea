/*
 * Fades the given parts out while this component is pressed, and in again on release. Pointer
 * events and direct callers share OnTapDown and OnTapUp, and _isDown makes both act only on a real
 * change.
 */
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;

namespace Nelvora.Game.LevelScreens.Confirmation;

/// <summary>Parts fade away while a finger holds this one.</summary>
public sealed class OnTapViewComponent(params SceneObject[] elements) : Component, IPressTarget
{
    private const float Seconds = 0.18f;

    private bool _isDown;

    /// <summary>A finger has come, or gone.</summary>
    public Action<bool>? Held { get; init; }

    public void OnPointerDown(PointerEvent pointer) => OnTapDown();
    public void OnPointerUp(PointerEvent pointer) => OnTapUp();

    public void OnTapDown()
    {
        if (_isDown)
            return;
        SignalBus.Get<HoldToSeeTheBoardClickedSignal>().Invoke();
        _isDown = true;
        Held?.Invoke(true);
        FadeTo(0, Seconds);
    }

    public void OnTapUp()
    {
        if (!_isDown)
            return;
        _isDown = false;
        Held?.Invoke(false);
        FadeTo(1, Seconds);
    }

    /// <summary>
    /// Shows the parts at once. Held isn't called, so a listener isn't told that the press ended.
    /// </summary>
    public void ResetValue()
    {
        _isDown = false;
        FadeTo(1, 0);
    }

    private void FadeTo(float alpha, float seconds)
    {
        foreach (var element in elements)
        {
            // From halfway, it takes half as long.
            var distance = MathF.Min(MathF.Abs(Placing.RectOf(element).MotionAlpha - alpha), 1);
            // A part at 0.25 that fades to 1 takes 0.18 × 0.75 = 0.135 seconds, so an interrupted
            // fade keeps its speed.
            PartMotion.Of(element).Alpha(alpha, seconds * distance);
        }
    }
}
