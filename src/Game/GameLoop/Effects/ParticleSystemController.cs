using Controllers;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;

namespace Nelvora.Game.GameLoop.Effects;

/// <summary>An effect that is played again and again. Between two times it rests in its pool.</summary>
public class ParticleSystemController(ParticleSystem particleSystem) : Component
{
    private const float SecondsToRest = 1;

    private PoolController? _poolController;
    private Movement? _returnToPoolTween;

    public virtual void Initialize(PoolController poolController)
    {
        Transform.LocalScale = Vector3.One;
        StayOut();
        _poolController = poolController;
    }

    public virtual void PlayAnimation(Vector3 targetPosition)
    {
        StayOut();
        Transform.Position = targetPosition;
        particleSystem.Play();
    }

    /// <summary>It is gone at once, and free a little later, also while the game's time stands still.</summary>
    public virtual void ReturnToPool()
    {
        Transform.LocalScale = Vector3.Zero;
        StayOut();
        _returnToPoolTween = Move.Sequence().AppendInterval(SecondsToRest).Unscaled().Completed(() => _poolController?.DestroyObject(SceneObject));
    }

    protected override void OnDestroy() => StayOut();

    /// <summary>The object is used again, so cancel its return to the pool.</summary>
    private void StayOut() => _returnToPoolTween?.Kill();
}

/// <summary>Flies in a bow, and rests when it has arrived.</summary>
public class MovingParticleSystemController(ParticleSystem particleSystem) : ParticleSystemController(particleSystem)
{
    private Movement? _moveTween;

    public AnimationCurve animationCurve { get; set; } = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public float moveDuration { get; set; } = 1;

    /// <summary>How far the bow reaches out to the side.</summary>
    public float curveXPosition { get; set; } = 2;

    public virtual void MoveToTargetPosition(Vector3 spawnPosition, Vector3 targetPosition, Action? callback)
    {
        var middle = new Vector3((spawnPosition.X + targetPosition.X) / 2 + curveXPosition, (spawnPosition.Y + targetPosition.Y) / 2, 0);
        _moveTween?.Kill();
        PlayAnimation(spawnPosition);
        _moveTween = Transform.Along(MotionPath.CatmullRom(spawnPosition, middle, targetPosition), moveDuration).Ease(animationCurve).Completed(() =>
        {
            callback?.Invoke();
            ReturnToPool();
        });
    }

    protected override void OnDestroy()
    {
        _moveTween?.Kill();
        base.OnDestroy();
    }
}
