using Nelvora.Core.Devices;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>Switches the physics between two precisions: the usual one, and a lower one for weak devices and full boards.</summary>
public sealed class HoleGamePhysicsPerformanceUtilities : IHostPart
{
    private sealed record Profile(float TimeStep, float MaxAllowedTimeStep, int SolverIterations, int SolverVelocityIterations, float SleepThreshold);

    // The last value is a speed. At that speed, a body of 1 kg has the energy 0.015.
    private static readonly Profile WeakDevice = new(0.033f, 0.1f, 4, 0, 0.17f);

    private PhysicsWorld _physics = null!;
    private Profile _strongDevice = null!;
    private bool _isWeakConfiguration;

    /// <summary>Keeps the engine's own settings as the usual ones.</summary>
    public void Attach(GameHost host)
    {
        _physics = host.Part<PhysicsWorld>();
        _strongDevice = new Profile(
            _physics.FixedStep, _physics.MaxStep, _physics.SolverIterations, _physics.VelocityIterations, _physics.SleepThreshold);
    }

    public static void ApplyPhysicsConfiguration(bool forceWeak) =>
        GameHost.Current.Part<HoleGamePhysicsPerformanceUtilities>().Apply(forceWeak || SystemInfoUtilities.IsWeakDevice());

    private void Apply(bool isWeak)
    {
        if (isWeak == _isWeakConfiguration)
            return;
        _isWeakConfiguration = isWeak;
        var profile = isWeak ? WeakDevice : _strongDevice;
        _physics.FixedStep = profile.TimeStep;
        _physics.MaxStep = profile.MaxAllowedTimeStep;
        _physics.SleepThreshold = profile.SleepThreshold;
        _physics.SolverIterations = profile.SolverIterations;
        _physics.VelocityIterations = profile.SolverVelocityIterations;
    }
}
