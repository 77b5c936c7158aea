namespace TechArt.BezierTool;

/// <summary>Follows a number from 0 to 1 that code, an animation or a group sets.</summary>
public abstract class ProgressComponent : Component, IAfterFrame
{
    private const float Never = -1;

    protected float _progress, _lastUpdateProgress = Never;

    public virtual float Progress
    {
        get => _progress;
        set
        {
            if (IsSame(value, _progress))
                return;
            _progress = value;
            CheckProgressUpdate();
        }
    }

    /// <summary>Acts on the number if it has changed.</summary>
    protected abstract void CheckProgressUpdate();

    public void ForceUpdateProgress()
    {
        _lastUpdateProgress = Never;
        CheckProgressUpdate();
    }

    public virtual void AfterFrame() => CheckProgressUpdate();

    protected override void OnStart() => ForceUpdateProgress();

    /// <summary>True once for each change.</summary>
    protected bool TakeChange(bool always = false)
    {
        var progress = Progress;
        if (!always && IsSame(progress, _lastUpdateProgress))
            return false;
        _lastUpdateProgress = progress;
        return true;
    }

    protected static bool IsSame(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
