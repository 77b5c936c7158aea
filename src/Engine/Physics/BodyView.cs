using System.Numerics;
using Jitter2.LinearMath;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Physics;

/// <summary>
/// Ties a body to a scene object. After each step, the object moves to the body's place; moving the object also
/// moves the body. A body at rest costs nothing.
/// </summary>
public sealed class BodyView(Action<Body> build) : Component, IEachFrame
{
    private PhysicsWorld _world = null!;
    private Body? _body;
    private Vector3 _lastPlace, _place;
    private Quaternion _lastTurn, _turn;
    private (JVector Place, JQuaternion Turn) _seen;
    private (Vector3 Place, Quaternion Turn) _shown;
    private bool _isMoving;
    private int _version = -1;

    /// <summary>Made when it is first needed, also on an object that is still switched off.</summary>
    public Body Body => _body ??= Create();

    /// <summary>Shown between the last two steps, so that it glides also when steps are rare.</summary>
    public bool IsInterpolated { get; set; } = true;

    public void EachFrame()
    {
        if (HasMoved())
            TakeOver();
        if (_isMoving && IsInterpolated)
            Show(GameHost.Current.StepFraction);
    }

    /// <summary>The body stands where the object is, at once.</summary>
    public void PlaceBody()
    {
        Body.Position = Transform.Position;
        Body.Rotation = Transform.Rotation;
        (_lastPlace, _lastTurn) = (_place, _turn) = (Body.Position, Body.Rotation);
        _seen = (Body.Inner.Position, Body.Inner.Orientation);
        _isMoving = false;
        _shown = (Transform.Position, Transform.Rotation);
        _version = Transform.Version;
    }

    protected override void OnWake() => PlaceBody();

    protected override void OnEnable()
    {
        Body.Enabled = true;
        if (HasMoved())
            PlaceBody();
        _world.Views.Add(this);
    }

    protected override void OnDisable()
    {
        Body.Enabled = false;
        _world.Views.Remove(this);
    }

    protected override void OnDestroy() => _body?.Remove();

    internal void FollowStep()
    {
        // The object was moved by other code before the step, so the body takes over its place.
        if (HasMoved() && TakeOver())
            return;
        var seen = (_body!.Inner.Position, _body.Inner.Orientation);
        var hasMoved = seen != _seen;
        if (!hasMoved && !_isMoving)
            return;
        _seen = seen;
        _isMoving = hasMoved;
        _lastPlace = _place;
        _lastTurn = _turn;
        _place = _body.Position;
        _turn = _body.Rotation;
        Show(1);
    }

    /// <summary>
    /// Returns whether it was moved, not only turned. The object is shown a part of a step behind its body: turning it must not
    /// pull the body back.
    /// </summary>
    private bool TakeOver()
    {
        if (_shown.Place != Transform.Position)
        {
            PlaceBody();
            return true;
        }
        _lastTurn = _turn = Body.Rotation = Transform.Rotation;
        _shown.Turn = Transform.Rotation;
        return false;
    }

    private Body Create()
    {
        _world = GameHost.Current.Part<PhysicsWorld>();
        var body = _world.CreateBody();
        body.Tag = SceneObject;
        build(body);
        body.Enabled = IsActiveAndEnabled;
        return body;
    }

    private void Show(float share)
    {
        Transform.Position = Vector3.Lerp(_lastPlace, _place, share);
        Transform.Rotation = Quaternion.Slerp(_lastTurn, _turn, share);
        _shown = (Transform.Position, Transform.Rotation);
        _version = Transform.Version;
    }

    /// <summary>
    /// True if the object was moved from outside. A new scale alone doesn't count, since it would throw a falling body back by a part of a step.
    /// </summary>
    private bool HasMoved()
    {
        if (Transform.Version == _version)
            return false;
        _version = Transform.Version;
        return _shown != (Transform.Position, Transform.Rotation);
    }
}
