/*
 * Runs two movements at once, one along a path and one for the size, each with its own curve and
 * duration. Play first stops those of an earlier call, sets the starting state, and then waits for
 * the longer duration before it calls back. CreateMovementPath gives the two ends alone, or a
 * third point between them that bends the way.
 */
using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.Common.Common.UI;

/// <summary>How something changes, and for how long.</summary>
public sealed class AnimationData
{
    public AnimationCurve Curve = AnimationCurve.Linear(0, 0, 1, 1);
    public float Duration = 1;
}

/// <summary>How far a path bends: more, the farther its ends are apart, up to a distance.</summary>
public sealed class CurveOffset
{
    public bool Enabled;
    public Vector2 MinPosition, MaxPosition;
    public float Distance;
}

/// <summary>How the way and the size change.</summary>
public sealed class GenericAtoBConfig
{
    public AnimationData MoveAnimationData = new(), ScaleAnimationData = new();
    public CurveOffset MovementCurveOffset = new();
}

/// <summary>Moves its object from one place and size to another.</summary>
public sealed class GenericAToB : Component
{
    private Movement? _moveTween, _scaleTween;

    public async Task Play(
        Vector3 startPosition, Vector3 startScale, Vector3 endPosition, Vector3 endScale, GenericAtoBConfig config,
        CancellationToken cancellationToken = default, Action? callbackOnComplete = null)
    {
        // The token is looked at only here; once the movements have begun, it no longer stops them
        // or the wait.
        if (cancellationToken.IsCancellationRequested)
            return;
        Stop();
        var (move, scale) = (config.MoveAnimationData, config.ScaleAnimationData);
        Transform.Position = startPosition;
        Transform.LocalScale = startScale;
        _scaleTween = Transform.ScaleTo(endScale, scale.Duration).Ease(scale.Curve);
        _moveTween = Transform.Along(MotionPath.CatmullRom(CreateMovementPath(startPosition, endPosition, config)), move.Duration).Ease(move.Curve);
        await Wait.Seconds(MathF.Max(move.Duration, scale.Duration), CancellationToken.None);
        callbackOnComplete?.Invoke();
    }

    public static Vector3[] CreateMovementPath(Vector3 start, Vector3 end, GenericAtoBConfig config)
    {
        var bend = config.MovementCurveOffset;
        if (!bend.Enabled)
            return [start, end];
        // With a Distance of 10, ends that are 4 apart give 0.4, and from 10 on the bend stays at
        // MaxPosition. A Distance of 0 gives the full bend at once instead of a division by zero.
        var share = bend.Distance > 0 ? Math.Clamp(Vector3.Distance(start, end) / bend.Distance, 0, 1) : 1;
        var offset = Vector2.Lerp(bend.MinPosition, bend.MaxPosition, share);
        var middle = (start + end) / 2;
        // The offset turns with the direction of travel: from (0, 0) to (-4, 2) an offset of (1,
        // 1) moves the middle from (-2, 1) to (-3, 2).
        return [start, middle + new Vector3(end.X >= start.X ? offset.X : -offset.X, end.Y >= start.Y ? offset.Y : -offset.Y, 0), end];
    }

    protected override void OnDestroy() => Stop();

    private void Stop()
    {
        _moveTween?.Kill();
        _scaleTween?.Kill();
    }
}
