using Modules.ContentBlocks.Runtime;
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Items;

public sealed partial class HoleGameItemView
{
    private DynamicItemsHandler? _dynamicItemsHandler;
    private Movement? _scaling, _turning;

    /// <summary>How often a booster has shrunk the item.</summary>
    public int ShrunkAmount { get; set; }
    public float ShrinkMultiplier { get; private set; } = 1;
    public Vector3 BaseScale { get; private set; } = Vector3.One;

    /// <summary>Where the item stood when the level began, wherever it has gone since.</summary>
    public Vector3 StartPosition { get; private set; }
    public bool HasMovementBehavior => _dynamicItemsHandler?.IsInitialized == true;
    public int CurrentMovementStep => _dynamicItemsHandler?.CurrentStepIndex ?? 0;
    public float MovementStepProgress => _dynamicItemsHandler?.StepProgress ?? 0;
    public Bounds DynamicItemBounds => DynamicItemHolder?.BoundsCollider is { Owner: not null } collider ? collider.WorldBounds : _mesh.Bounds;

    /// <summary>The box around what is drawn.</summary>
    public Bounds RendererBounds => _mesh.Bounds;

    public void ShrinkItem(float shrinkMultiplier, float duration)
    {
        if (MathF.Abs(shrinkMultiplier - ShrinkMultiplier) <= 1e-6f * MathF.Max(shrinkMultiplier, ShrinkMultiplier))
            return;
        var ratio = shrinkMultiplier / ShrinkMultiplier;
        ShrinkMultiplier = shrinkMultiplier;
        if (HasMovementBehavior)
            SetScale(Transform.LocalScale * ratio);
        else
            ScaleTo(BaseScale * shrinkMultiplier, duration).Ease(Ease.OutBack);
    }

    public void ScaleToZero(float duration, Action? onComplete = null) => ScaleTo(Vector3.Zero, duration).CompletedOnly(() => onComplete?.Invoke());

    /// <summary>Moves the item along with what it stands on, and its shadow with it.</summary>
    public void RideBy(Vector3 way)
    {
        Body.Shift(way);
        _mesh.IsAwake = true;
    }

    /// <summary>Swells to its size, a little beyond it at first.</summary>
    public Movement Appear(float fromScale, float duration, float delay)
    {
        var scale = Transform.LocalScale;
        SetScale(new Vector3(fromScale));
        return ScaleTo(scale, duration).Ease(Ease.OutBack).Delay(delay);
    }

    /// <summary>Also completes if the item leaves the board first.</summary>
    public Task TurnTo(Quaternion rotation, float duration, AnimationCurve? curve, CancellationToken cancellation)
    {
        _turning?.Kill();
        var motion = Move.Value(() => Transform.Rotation, turn => Transform.Rotation = turn, rotation, duration, Mix.Of)
            .For(SceneObject)
            .CancelWith(cancellation);
        _turning = curve is { Keys.Count: > 0 } ? motion.Ease(curve) : motion;
        return _turning.Done;
    }

    /// <summary>Changes the size of the item, both of its look and of its body.</summary>
    public void SetScale(Vector3 scale)
    {
        Transform.LocalScale = scale;
        // A body without any size can't be weighed.
        if (scale.LengthSquared() < 1e-4f)
            return;
        foreach (var part in _colliders)
            part.Resize(scale);
        DynamicItemHolder?.Resize(scale);
        Body.CenterOfMass = _centerOfMass * scale;
    }

    /// <summary>Plays the effect of that name, and completes at its end. Without such an effect, it completes at once.</summary>
    public Task PlayScenarioAsync(string? scenarioKey, CancellationToken cancellation = default)
    {
        if (string.IsNullOrEmpty(scenarioKey)
            || DynamicItemHolder?.ScenarioMap?.Find(effect => effect.ScenarioKey == scenarioKey)?.Scenario is not { } scenario)
            return Task.CompletedTask;
        return scenario.ExecuteScenarioWithToken(
            cancellation.CanBeCanceled ? cancellation : (_cancellationTokenSource ??= new CancellationTokenSource()).Token);
    }

    public void PlayAnimation(string? animationKey, float speed)
    {
        if (string.IsNullOrEmpty(animationKey) || DynamicItemHolder?.Animator is not { } animator)
            return;
        animator.Speed = speed;
        animator.Play(animationKey);
    }

    public void SetDynamicBehavior(DynamicItemsHandler? handler)
    {
        _dynamicItemsHandler?.Stop();
        _dynamicItemsHandler = handler;
    }

    /// <summary>The item only moves while it is visible.</summary>
    public void UpdateDynamicBehavior(float deltaTime)
    {
        if (IsTrulyVisible)
            _dynamicItemsHandler?.UpdateMovement(deltaTime, ItemInHole);
    }

    public void OnCollisionDynamicItem()
    {
        if (!Consumed)
            _dynamicItemsHandler?.OnCollision();
    }

    private Tween<Vector3> ScaleTo(Vector3 scale, float duration)
    {
        _scaling?.Kill();
        var motion = Move.Value(() => Transform.LocalScale, SetScale, scale, duration, Mix.Of).For(SceneObject);
        _scaling = motion;
        return motion;
    }
}
