using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>A ring where the finger has come down, and a knob that follows the finger. It covers the board, so it is shown only for a moment.</summary>
public sealed class FloatingJoystick : Component, IEachFrame
{
    /// <summary>How far the knob goes from the middle.</summary>
    public const float Reach = 150;

    private const float ShownSeconds = 0.5f, FadeRate = 7, Leading = 0.45f;

    private float _held;

    public FloatingJoystick()
    {
        Knob = (RectTransform)Icon("joystickKnob", 130).SceneObject.Transform;
        var ring = Icon("joystick", Reach * 2).SceneObject;
        ring.Add(Knob.SceneObject);
        ring.With(this);
        Rect.MotionAlpha = 0;
    }

    public RectTransform Rect => (RectTransform)Transform;
    public RectTransform Knob { get; }

    /// <summary>The place where the stick waits for a finger.</summary>
    public Vector2 StandbyPosition { get; init; } = new(0, -700);
    public bool IsHeld { get; set; }

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.UnscaledDelta;
        _held = IsHeld ? _held + seconds : 0;
        var goal = IsHeld && _held < ShownSeconds ? Leading : 0;
        Rect.MotionAlpha += (goal - Rect.MotionAlpha) * Math.Clamp(seconds * FadeRate, 0, 1);
    }
}
