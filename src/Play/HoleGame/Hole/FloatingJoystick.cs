using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>A ring under the finger, and the knob that the finger drags. It lies over the board, so it is seen only while it tells something.</summary>
public sealed class FloatingJoystick : Component, IEachFrame
{
    private const float Width = 300, Trembling = 12, SecondsToRest = 0.4f, FadeRate = 7, Resting = 0.25f, Leading = 0.55f;

    private Vector2 _knobAtRest;
    private float _rest;

    public FloatingJoystick()
    {
        Knob = (RectTransform)Icon("joystickKnob", 130).SceneObject.Transform;
        var ring = Icon("joystick", Width).SceneObject;
        ring.Add(Knob.SceneObject);
        ring.With(this);
        Rect.MotionAlpha = 0;
    }

    public RectTransform Rect => (RectTransform)Transform;
    public RectTransform Knob { get; }

    /// <summary>Where it waits for a finger.</summary>
    public Vector2 StandbyPosition { get; init; } = new(0, -700);
    public bool IsHeld { get; set; }

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.UnscaledDelta;
        _rest += seconds;
        if (Vector2.Distance(Knob.AnchoredPosition, _knobAtRest) > Trembling)
            (_rest, _knobAtRest) = (0, Knob.AnchoredPosition);
        var goal = !IsHeld ? 0 : _rest > SecondsToRest ? Resting : Leading;
        Rect.MotionAlpha += (goal - Rect.MotionAlpha) * Math.Clamp(seconds * FadeRate, 0, 1);
    }
}
