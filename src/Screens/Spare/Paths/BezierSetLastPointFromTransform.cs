namespace TechArt.BezierTool;

/// <summary>Lets movers end at a place that is known only when the view stands: its own, or that of a target.</summary>
public sealed class BezierSetLastPointFromTransform(params BezierMoveComponent?[] bezierMoveComponents) : Component
{
    public Transform? _target { get; init; }

    public void SetTarget()
    {
        var position = (_target ?? Transform).Position;
        foreach (var mover in bezierMoveComponents)
            mover?.SetLastPointWorldPos(position);
    }

    protected override void OnWake() => SetTarget();
}
