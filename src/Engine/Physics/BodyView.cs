using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Physics;

/// <summary>
/// Ties a body to a scene object: after a step the object stands where the body is; who moves the object moves the body.
/// </summary>
public sealed class BodyView(Action<Body> build) : Component, IEachFrame
{
    private PhysicsWorld _world = null!;
    private Vector3 _lastPlace;
    private Quaternion _lastTurn;
    private int _version;

    public Body Body { get; private set; } = null!;

    /// <summary>Shown between the last two steps, so that it glides also when steps are rare.</summary>
    public bool IsInterpolated { get; set; } = true;

    public void EachFrame()
    {
        if (Transform.Version != _version)
        {
            (Body.Position, Body.Rotation) = (Transform.Position, Transform.Rotation);
            Remember();
        }
        if (IsInterpolated && Body.Kind != BodyKind.Static)
            Show(GameHost.Current.StepFraction);
    }

    protected override void OnWake()
    {
        _world = GameHost.Current.Part<PhysicsWorld>();
        Body = _world.CreateBody();
        Body.Tag = SceneObject;
        build(Body);
        (Body.Position, Body.Rotation) = (Transform.Position, Transform.Rotation);
        Remember();
    }

    protected override void OnEnable()
    {
        Body.DetectCollisions = true;
        _world.BeforeStep += Remember;
        _world.AfterStep += AfterStep;
    }

    protected override void OnDisable()
    {
        Body.DetectCollisions = false;
        _world.BeforeStep -= Remember;
        _world.AfterStep -= AfterStep;
    }

    protected override void OnDestroy() => Body.Remove();

    private void Remember() => (_lastPlace, _lastTurn, _version) = (Body.Position, Body.Rotation, Transform.Version);

    private void AfterStep() => Show(1);

    private void Show(float share)
    {
        Transform.Position = Vector3.Lerp(_lastPlace, Body.Position, share);
        Transform.Rotation = Quaternion.Slerp(_lastTurn, Body.Rotation, share);
        _version = Transform.Version;
    }
}
