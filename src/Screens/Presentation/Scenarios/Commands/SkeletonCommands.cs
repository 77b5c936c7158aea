using Nelvora.Engine.Motion;

namespace Common.ScenarioEditor.ScenarioActions;

public enum PlaySkeletonType
{
    /// <summary>Replaces the running animation.</summary>
    SetAnimation,

    /// <summary>Begins after the running animation.</summary>
    AddAnimation,
}

/// <summary>Lets a figure of the interface move.</summary>
public class PlaySkeletonAnimation(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<Skeleton> _proxyObjectSaver = new(createsKeys);
    public string? _name;
    public bool _loop;
    public float _timeScale = 1;
    public float _delay;
    public PlaySkeletonType _type;

    protected sealed override IObjectReference[] References => [_proxyObjectSaver];

    public sealed override Task Execute() =>
        _proxyObjectSaver.Living is { } skeleton
            ? WaitingSkeletonAnimation.SetAnimationAsync(skeleton, _name ?? "", _type, _loop, _timeScale, _delay, CancellationToken.None)
            : Task.CompletedTask;
}

/// <summary>Lets a figure in the 2D world move.</summary>
public sealed class PlaySpriteSkeletonAnimation(bool createsKeys = false) : PlaySkeletonAnimation(createsKeys);

public static class WaitingSkeletonAnimation
{
    /// <summary>Ends after one length of the animation, whatever its speed and number of repetitions.</summary>
    public static Task SetAnimationAsync(
        Skeleton skeleton, string animation, PlaySkeletonType type, bool loop, float timeScale, float delay, CancellationToken token)
    {
        var entry = type switch
        {
            PlaySkeletonType.SetAnimation => skeleton.SetAnimation(animation, loop),
            PlaySkeletonType.AddAnimation => skeleton.AddAnimation(animation, loop, delay),
        };
        entry.TimeScale = timeScale;
        return Wait.Seconds(entry.AnimationEnd - 2 * entry.MixTime, token);
    }
}
