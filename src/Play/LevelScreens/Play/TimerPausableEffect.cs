/*
 * Sets the speed of its animators and particle systems to 1 or 0 as the level's timer becomes
 * active or inactive, listening only while it is enabled.
 */
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Effects that are paused together with the level's clock.</summary>
public sealed class TimerPausableEffect : Component
{
    private ITimeBaseLevelTimerController _timeController = null!;

    public Animator[] _animators { get; init; } = [];
    public ParticleSystem[] _particleSystems { get; init; } = [];

    [Inject]
    public void Inject(ITimeBaseLevelTimerController timeController) => _timeController = timeController;

    protected override void OnEnable()
    {
        _timeController.IsTimerActive.OnValueChanged += OnTimerActiveChanged;
        // The event reports changes only. Without this call, effects enabled during a pause would
        // keep running until the next change.
        OnTimerActiveChanged(_timeController.IsTimerActive.Value);
    }

    protected override void OnDisable() => _timeController.IsTimerActive.OnValueChanged -= OnTimerActiveChanged;

    private void OnTimerActiveChanged(bool isActive)
    {
        // Overwrites whatever speed an effect had, so after a pause they resume at 1.
        var speed = isActive ? 1 : 0;
        foreach (var animator in _animators)
            animator.Speed = speed;
        foreach (var particles in _particleSystems)
            particles.PlaySpeed = speed;
    }
}
