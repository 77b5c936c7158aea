using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>A ring under the finger, and the knob that the finger drags.</summary>
public sealed class FloatingJoystick : Component
{
    private const float Width = 300;

    public FloatingJoystick()
    {
        Knob = (RectTransform)Icon("joystickKnob", 130).SceneObject.Transform;
        var ring = Icon("joystick", Width).SceneObject;
        ring.Add(Knob.SceneObject);
        ring.With(this);
    }

    public RectTransform Rect => (RectTransform)Transform;
    public RectTransform Knob { get; }

    /// <summary>Where it waits for a finger.</summary>
    public Vector2 StandbyPosition { get; init; } = new(0, -700);
}
