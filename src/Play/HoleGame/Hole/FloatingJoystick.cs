using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>
/// A ring where the finger has come down, a knob that follows the finger, and an arrow for as long as the hole
/// goes that way: also when the finger rests.
/// </summary>
public sealed class FloatingJoystick : Component, IEachFrame
{
    /// <summary>How far the knob goes from the middle.</summary>
    public const float Reach = 150;

    private const float FadeRate = 12, Plain = 0.75f, Faint = 0.3f, ArrowAt = Reach + 100, Swing = 10, SwingsPerSecond = 2.4f;

    private readonly RectTransform _way, _arrow;

    public FloatingJoystick()
    {
        var arrow = Icon("onward", 76).SceneObject;
        var way = Group(0, 0, arrow.At(ArrowAt, 0));
        Knob = (RectTransform)Icon("joystickKnob", 130).SceneObject.Transform;
        var ring = Icon("joystick", Reach * 2).SceneObject;
        ring.Add(way.At(0, 0)).Add(Knob.SceneObject);
        ring.With(this);
        _way = Placing.RectOf(way);
        _arrow = Placing.RectOf(arrow);
        Rect.MotionAlpha = Plain;
    }

    public RectTransform Rect => (RectTransform)Transform;
    public RectTransform Knob { get; }

    /// <summary>The place where the stick waits for a finger.</summary>
    public Vector2 StandbyPosition { get; init; } = new(0, -700);

    /// <summary>Whether the hole lies at this place on the screen. The ring is fainter there, so that the player sees what falls in.</summary>
    public Func<Vector2, bool>? HidesHole { get; init; }

    public void EachFrame()
    {
        var clock = GameHost.Current.Clock;
        Rect.MotionAlpha = float.Lerp(Rect.MotionAlpha, Alpha(), Math.Clamp(clock.UnscaledDelta * FadeRate, 0, 1));
        var pull = Knob.AnchoredPosition;
        _way.MotionAlpha = Math.Clamp(pull.Length() / Reach, 0, 1);
        if (pull != Vector2.Zero)
            _way.MotionAngle = float.RadiansToDegrees(MathF.Atan2(pull.Y, pull.X));
        _arrow.MotionOffset = new Vector2(Swing * MathF.Sin((float)(clock.Now * SwingsPerSecond % 1) * MathF.Tau), 0);
    }

    private float Alpha() =>
        HidesHole?.Invoke(GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToScreen(Rect.Position)) == true ? Faint : Plain;
}
