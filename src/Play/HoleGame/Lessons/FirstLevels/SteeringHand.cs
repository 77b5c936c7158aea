/*
 * Plays a looping demonstration of steering with a hand, a joystick ring with its knob, and a row
 * of arrows. The constructor builds the icons once and keeps their rects. Each frame then works
 * out pose, fading and direction from the game clock alone, so nothing is carried over between
 * frames.
 */
using Nelvora.Game.HoleGame.Hole;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>
/// Shows how the hole is led: a finger comes down, goes to one side, stays there for as long as the hole is to move, and is
/// lifted. Each time it goes to another side.
/// </summary>
public sealed class SteeringHand : Component, IEachFrame
{
    private const float RoundSeconds = 2.8f, PressSeconds = 0.2f, PullSeconds = 0.45f, LiftsAfter = 2, Lifted = 0.18f;
    private const float FirstArrow = FloatingJoystick.Reach + 80, ArrowStep = 56, ArrowsPerSecond = 5;
    private const int Sides = 3, Arrows = 3;

    private readonly RectTransform _hand, _ring, _knob, _way;

    public SteeringHand()
    {
        var knob = Icon("joystickKnob", 130).SceneObject;
        var ring = Icon("joystick", FloatingJoystick.Reach * 2).SceneObject.Add(knob);
        // Positioned by the tip of its finger.
        var hand = Icon("hand", 210).SceneObject.At(17, -86);
        var way = Group(0, 0, [.. Enumerable.Range(0, Arrows).Select(static i => Icon("onward", 84).SceneObject.At(FirstArrow + i * ArrowStep, 0))]);
        Group(1000, 400, ring, way.At(0, 0), hand).With(this);
        _hand = Placing.RectOf(hand);
        _ring = Placing.RectOf(ring);
        _knob = Placing.RectOf(knob);
        _way = Placing.RectOf(way);
    }

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        var (time, round) = ((float)(now % RoundSeconds), (int)(now / RoundSeconds) % Sides);
        // The difference of two ramps: it rises from 0 to 0.2 seconds, stays at 1, and falls from
        // 2 to 2.2.
        var pressed = Ramp(time / PressSeconds) - Ramp((time - LiftsAfter) / PressSeconds);
        // Starts when the finger is down, is full at 0.65 seconds, and goes back from 2.2 to 2.8,
        // after the lift. It has to be 0 at the round's end, or the hand would jump when the angle
        // changes.
        var away = Ramp((time - PressSeconds) / PullSeconds) - Ramp((time - LiftsAfter - PressSeconds) / (RoundSeconds - LiftsAfter - PressSeconds));
        // The three rounds give 0, 90 and 180 degrees.
        var angle = round * 180f / (Sides - 1);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        _hand.MotionOffset = _knob.MotionOffset = new Vector2(cos, sin) * (away * FloatingJoystick.Reach);
        _hand.MotionScale = new Vector2(1 + Lifted * (1 - pressed));
        _ring.MotionAlpha = pressed;
        _way.MotionAngle = angle;
        _way.MotionAlpha = pressed * away;
        // The count runs 0, 1, 2, 3 in steps of 0.2 seconds, so the arrows light up one after
        // another and then go dark.
        for (var i = 0; i < Arrows; i++)
            ((RectTransform)_way.SceneObject.Child(i).Transform).MotionAlpha = (int)(now * ArrowsPerSecond) % (Arrows + 1) > i ? 1 : 0;
    }

    private static float Ramp(float share)
    {
        // Clamped, so that callers may pass times before the start or after the end.
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
