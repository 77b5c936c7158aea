using Nelvora.Core.Ticking;
using Nelvora.Game.Presentation.Localization;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Lobby;

/// <summary>
/// Counts the timer beside it down to a moment, and tells once that it has passed. The moment is one of the
/// game's own clock. Only the gallery shows it.
/// </summary>
public abstract class TimerEndDateTimeUpdater<T> : Component where T : TimerUI
{
    private DateTime _endDateTime;
    private bool _isSentTimeOutAction, _isInitialized;

    public event Action? EndDateTimeTimeOutAction;

    protected T? Timer { get; private set; }
    protected abstract string FinishedText { get; }

    public virtual void Initialize(DateTime endDateTime)
    {
        _isInitialized = true;
        Timer = SceneObject.Get<T>()
            ?? throw new InvalidOperationException($"{Name} has no {typeof(T).Name} to count down: put this component beside one");
        Timer.Initialize();
        Timer.Activate();
        SetEndTime(endDateTime);
    }

    /// <summary>Counts from the next tick on, also after the end.</summary>
    public void SetEndTime(DateTime endDateTime) => _endDateTime = endDateTime;

    protected abstract void Show(T timer, int remainingSeconds);

    protected void Tick()
    {
        if (!_isInitialized || Timer is not { } timer)
            return;
        var remainingSecondsToEndTime = (int)(_endDateTime - TimeProvider.Current.LosAngeles).TotalSeconds;
        if (remainingSecondsToEndTime >= 0)
        {
            Show(timer, remainingSecondsToEndTime);
            _isSentTimeOutAction = false;
        }
        else if (!_isSentTimeOutAction)
        {
            _isSentTimeOutAction = true;
            timer.Counter.Value = FinishedText;
            EndDateTimeTimeOutAction?.Invoke();
        }
    }
}

/// <summary>Once a second, for what lasts hours or days. Only the gallery shows it.</summary>
public sealed class SecondsToWatchTimerEndDateTimeUpdater(bool shouldWriteFinished = true) : TimerEndDateTimeUpdater<SecondsToWatchTimerUI>
{
    protected override string FinishedText => shouldWriteFinished ? LocalizationCache.Instance.TryGetFromLocalizationCache("FINISHED") : "00:00";

    public override void Initialize(DateTime endDateTime)
    {
        base.Initialize(endDateTime);
        Tick();
    }

    protected override void Show(SecondsToWatchTimerUI timer, int remainingSeconds) => timer.UpdateRemainingSeconds(remainingSeconds);
    protected override void OnWake() => UpdateRunner.SecondsUpdate += Tick;
    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= Tick;
}

/// <summary>With every frame, for what lasts minutes. Only the gallery shows it.</summary>
public sealed class SecondsToDigitalTimerEndDateTimeUpdater : TimerEndDateTimeUpdater<SecondsToDurationTimerUI>, IEachFrame
{
    protected override string FinishedText => LocalizationCache.Instance.TryGetFromLocalizationCache("FINISHED");

    public void EachFrame() => Tick();
    protected override void Show(SecondsToDurationTimerUI timer, int remainingSeconds) => timer.UpdateRemainingSeconds(remainingSeconds);
}
