using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Something that the player can use unless it, or a group above it, is switched off.</summary>
public abstract class Control : Component
{
    public bool Interactable { get; set; } = true;

    public bool CanInteract => Interactable && CanvasGroup.AllAllow(SceneObject, static group => group.Interactable);
}

/// <summary>Reacts to a click, and gives way while it is pressed.</summary>
public sealed class Button : Control, IPressTarget, IClickTarget, IEachFrame
{
    private const float PressedScale = 0.93f, SpringStep = 1 / 120f;
    private float _velocity, _scale = 1;
    private bool _isPressed;

    /// <summary>Raised only while the button is enabled.</summary>
    public event Action? Clicked;

    /// <summary>Raised on every click, even while the button is disabled, so that the reason can be shown.</summary>
    public event Action? OnClickBypassInteractiveStateEvent;

    /// <summary>Any button of the game, for its sound.</summary>
    public static event Action<Button>? AnyClicked;
    public bool GivesWay { get; set; } = true;

    /// <summary>For harmless buttons: also accepts taps that may have been meant for something that was there a moment ago.</summary>
    public bool TakesEveryTap { get; set; }

    /// <summary>When it was last shown.</summary>
    public double Since { get; private set; }

    /// <summary>Replaces all handlers of <see cref="Clicked"/>.</summary>
    public void SetHandler(Action? clicked) => Clicked = clicked;

    /// <summary>Removes the click handler and returns it. Give it back with <see cref="SetHandler"/>.</summary>
    public Action? TakeHandler()
    {
        var taken = Clicked;
        Clicked = null;
        return taken;
    }

    public void Click()
    {
        // Whoever hears of the click first may enable the button by it.
        var isEnabled = CanInteract;
        OnClickBypassInteractiveStateEvent?.Invoke();
        if (!isEnabled)
            return;
        AnyClicked?.Invoke(this);
        Clicked?.Invoke();
    }

    public void OnPointerDown(PointerEvent pointer) => _isPressed = CanInteract;

    /// <summary>
    /// Gives the button its full size at once, before it is checked whether the finger is still on it. A smaller one may
    /// have drawn back from a finger at its edge.
    /// </summary>
    public void OnPointerUp(PointerEvent pointer)
    {
        _isPressed = false;
        if (_scale != 1 && Whole.Transform is RectTransform rect)
            rect.MotionScale = Vector2.One;
    }

    public void OnPointerClick(PointerEvent pointer) => Click();

    /// <summary>Moves the size like a spring: quickly when pressed, and a little too far when released.</summary>
    public void EachFrame()
    {
        var target = _isPressed ? PressedScale : 1;
        if (!GivesWay || (_scale == target && _velocity == 0))
            return;
        // With long steps, the spring would never stop.
        for (var left = GameHost.Current.Clock.UnscaledDelta; left > 0; left -= SpringStep)
        {
            var time = MathF.Min(left, SpringStep);
            _velocity += ((target - _scale) * 1400 - _velocity * 42) * time;
            _scale += _velocity * time;
        }
        if (MathF.Abs(_scale - target) < 0.001f && MathF.Abs(_velocity) < 0.02f)
        {
            _scale = target;
            _velocity = 0;
        }
        if (Whole.Transform is RectTransform rect)
            rect.MotionScale = new Vector2(_scale);
    }

    protected override void OnEnable() => Since = GameHost.Current.Clock.UnscaledNow;

    protected override void OnDisable()
    {
        _isPressed = false;
        _velocity = 0;
        if (_scale != 1 && Whole.Transform is RectTransform rect)
            rect.MotionScale = Vector2.One;
        _scale = 1;
    }
}
