/*
 * Turns one finger on the screen into MovementAmount, a direction of length 0 to 1, and draws the
 * ring and knob that show it. FollowTouches takes the first new touch that isn't over the
 * interface, passes it to ActivateJoystick, and later feeds its places to UpdateKnob.
 * ResetJoystick lets go when the finger is lifted or lost. The ring's middle is kept in canvas
 * units, while the knob and the finger are measured from the ring.
 */
using Nelvora.Engine.Inputs;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class PlayerTouchMovement
{
    private const int NoFinger = -1;

    private readonly List<Graphic> _uiRaycastResults = [];
    /// <summary>
    /// The finger that steers. Other fingers are ignored until this one is let go.
    /// </summary>
    private int _movementTouchId = NoFinger;
    private Vector2 _joystickCenterLocalPos;
    /// <summary>
    /// The first is kept because ActivateJoystick sets the joystick's visibility anew with each
    /// touch, and would otherwise show a hidden one.
    /// </summary>
    private bool _joystickVisualsEnabled = true, _arrowEnabled;

    /// <summary>The canvas on which the joystick stands; found by itself when it isn't given.</summary>
    public RectTransform? canvasRectTransform { get; set; }

    /// <summary>
    /// How fast the ring follows a finger that has left it. Because the ring follows, the hole turns as soon as the finger turns back.
    /// </summary>
    public float joystickMovementSmoothness { get; init; } = 20;

    /// <summary>
    /// How far down and up the ring follows a finger. By default only the canvas limits it: kept away from a thumb, it would steer by itself.
    /// </summary>
    public float joystickMinY { get; init; } = float.MinValue;
    public float joystickMaxY { get; init; } = float.MaxValue;

    public void SetJoystickVisualActive(bool active)
    {
        _joystickVisualsEnabled = active;
        Joystick!.SceneObject.Active = active;
    }

    public void SetArrowActive(bool value)
    {
        // A repeated call must not start the arrow's scenario again.
        if (_arrowEnabled == value)
            return;
        _arrowEnabled = value;
        (value ? arrowInScenario : arrowOutScenario).ExecuteSafe();
    }

    public void ResetJoystick()
    {
        // A finger that still rests on the screen doesn't steer again after this, since
        // FollowTouches accepts a touch only in its Began phase.
        _movementTouchId = NoFinger;
        MovementAmount = Vector2.Zero;
        SetArrowActive(false);
        SetSuperBoosterEffectActive(false);
        Joystick!.Knob.AnchoredPosition = Vector2.Zero;
        Joystick.Rect.AnchoredPosition = Joystick.StandbyPosition;
    }

    private void FollowTouches(bool isBlocked)
    {
        if (_movementTouchId == NoFinger)
            MovementAmount = Vector2.Zero;
        var touches = GameHost.Current.Part<TouchInput>().Touches;
        var isSeen = false;
        for (var i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            // Judged by where the touch started, so a finger that has already slid away from a
            // button in this frame doesn't steer.
            if (!isBlocked && touch.Phase == TouchPhase.Began && _movementTouchId == NoFinger && !IsOverInterface(touch.Start))
                ActivateJoystick(touch);
            if (touch.Finger != _movementTouchId)
                continue;
            isSeen = true;
            // Checked even while blocked, so a finger lifted during a pause doesn't keep its hold
            // on the joystick.
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
                ResetJoystick();
            else if (!isBlocked && touch.Phase != TouchPhase.Began)
                UpdateKnob(touch.Position);
        }
        // A touch can vanish from the list without an Ended phase. Without this, its id would stay
        // taken and no other finger could steer.
        if (!isSeen && _movementTouchId != NoFinger)
            ResetJoystick();
    }

    private bool IsOverInterface(Vector2 screen)
    {
        HitTest.FindAll(screen, _uiRaycastResults);
        return _uiRaycastResults.Count > 0;
    }

    private void ActivateJoystick(Touch touch)
    {
        // If the place can't be converted, no finger is taken, and the joystick goes back to
        // standby.
        if (ToLocal(canvasRectTransform!, touch.Start) is not { } place)
        {
            _logger.Error("Failed to convert screen point to local point for joystick activation.", this);
            ResetJoystick();
            return;
        }
        _movementTouchId = touch.Finger;
        _joystickCenterLocalPos = Inside(place);
        Joystick!.SceneObject.Active = _joystickVisualsEnabled;
        Joystick.Rect.AnchoredPosition = _joystickCenterLocalPos;
        Joystick.Knob.AnchoredPosition = Vector2.Zero;
        MovementAmount = Vector2.Zero;
        SetArrowActive(true);
        SetSuperBoosterEffectActive(true);
    }

    private void UpdateKnob(Vector2 screen)
    {
        if (ToLocal(Joystick!.Rect, screen) is not { } finger)
            return;
        // With a reach of 100 and a finger at (150, 0), the knob stops at (100, 0), and the ring
        // is drawn 50 units to the right.
        var (reach, length) = (Joystick.Rect.Size.X / 2, finger.Length());
        var knob = length > reach ? finger / length * reach : finger;
        if (length > reach)
        {
            var goal = Inside(_joystickCenterLocalPos + finger / length * (length - reach));
            // Comes after Inside, so these limits win over the canvas's edge.
            goal.Y = Math.Clamp(goal.Y, joystickMinY, joystickMaxY);
            _joystickCenterLocalPos += (goal - _joystickCenterLocalPos) * Share(joystickMovementSmoothness);
            Joystick.Rect.AnchoredPosition = _joystickCenterLocalPos;
        }
        Joystick.Knob.AnchoredPosition = knob;
        // The knob never lies beyond the reach, so the goal's length is at most 1. Smoothness 1
        // takes it at once, and 0 keeps the old direction. A ring without width would divide by
        // zero, so it gives no movement.
        MovementAmount = reach > 0.01f ? Vector2.Lerp(MovementAmount, knob / reach, Math.Clamp(Smoothness, 0, 1)) : Vector2.Zero;
    }

    /// <summary>Keeps the whole ring on the canvas.</summary>
    private Vector2 Inside(Vector2 place)
    {
        // Places are measured from the canvas's middle. A canvas 1000 wide and a ring 200 wide
        // leave -400 to 400. If the ring is larger than the canvas, the room is zero and the ring
        // is centred.
        var room = Vector2.Max((canvasRectTransform!.Size - Joystick!.Rect.Size) / 2, Vector2.Zero);
        return Vector2.Clamp(place, -room, room);
    }

    private static Vector2? ToLocal(RectTransform rect, Vector2 screen)
    {
        var local = rect.ToLocal(GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(screen));
        // The sum is not finite if either part is NaN or infinite, so one test covers both.
        return float.IsFinite(local.X + local.Y) ? new Vector2(local.X, local.Y) : null;
    }
}
