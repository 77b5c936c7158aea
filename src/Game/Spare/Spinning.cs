namespace Nelvora.Game.GameLoop.Effects;

/// <summary>Keeps turning its object, as a heavy thing does. Only the gallery shows it.</summary>
public sealed class AngularInertia : Component, IEachStep
{
    private const float Round = 360;

    public float inertia { get; set; } = 1;

    /// <summary>In degrees a second.</summary>
    public float angularSpeed { get; set; } = 1;
    public bool isEnabled { get; set; } = true;

    /// <summary>In the world, from 0 to 360.</summary>
    public float CurrentRotationAngle => InRound(Angles.Of(Transform.Rotation).Z);

    public void AddTorque(float torque) => angularSpeed += GameHost.Current.StepSeconds * torque / inertia;

    public void EachStep()
    {
        if (isEnabled)
            Transform.LocalAngles = new Vector3(0, 0, InRound(Transform.LocalAngles.Z) + GameHost.Current.StepSeconds * angularSpeed);
    }

    private static float InRound(float degrees) => (degrees % Round + Round) % Round;
}

/// <summary>An oscillator: drives the turning away from an angle, or back to it with a force below 0. Only the gallery shows it.</summary>
public sealed class AngularOscilator(AngularInertia? angularInertia = null) : Component, IAfterFrame
{
    private AngularInertia? _angularInertia = angularInertia;

    public float oscillatingAngle { get; set; }
    public float forceCoefficient { get; set; } = 2;

    public void AfterFrame()
    {
        if (_angularInertia is { isEnabled: true } turning)
            turning.AddTorque((turning.CurrentRotationAngle - oscillatingAngle) * forceCoefficient);
    }

    protected override void OnWake() => _angularInertia ??= SceneObject.Get<AngularInertia>();
}

/// <summary>Gives the turning a push whenever it is asked to. Only the gallery shows it.</summary>
public sealed class AngularTorqueGenerator(AngularInertia? angularInertia = null) : Component
{
    private AngularInertia? _angularInertia = angularInertia;

    public float TorqueToAdd { get; set; } = 5;

    public void AddTorque() => _angularInertia?.AddTorque(TorqueToAdd);

    protected override void OnWake() => _angularInertia ??= SceneObject.Get<AngularInertia>();
}
