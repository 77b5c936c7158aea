using Quillfen.Nelvora.Common;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A place with a clock for a reward that can be had only for so long.</summary>
/// <param name="timerId">The feature whose time it shows.</param>
public sealed class EntityWrapperViewWithTimer(TimerView timer, string timerId) : EntityWrapperView
{
    private TimeCountersHandler _timeCountersHandler = null!;

    public TimerView TimerView => timer;

    [Inject]
    public void Construct(TimeCountersHandler timeCountersHandler) => _timeCountersHandler = timeCountersHandler;

    protected override void OnStart()
    {
        if (_timeCountersHandler.TryGetTimeCounterProvider(timerId, out var timeLeft))
            timer.BindTimer(timeLeft);
    }

    protected override void OnDestroy() => timer.UnBindTimer();
}
