using Data;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;

namespace Nelvora.Game.Boosters;

/// <summary>A while in which one use in each level is free. It runs by the server's clock, also between the levels.</summary>
public sealed partial class BoosterInventoryHandler
{
    private const int TimeLimitedUsageCountPerLevel = 1;

    private int _currentTimeLimitedUsagePerLevel;

    /// <summary>Below zero once it is over.</summary>
    public TimeSpan TimeLeft =>
        Record.TimeLimitedDuration + TimeSpan.FromMilliseconds(Record.TimeLimitedActivationDateMs - time.ServerTimeInMilliseconds);

    /// <summary>Unlimited time that is kept until the player has seen it.</summary>
    public TimeSpan TimeWaiting => Record.TimeLimitedInventory;

    /// <summary>True if this level still has its free use, even if the unlimited time has ended since then.</summary>
    public bool CanUseTimed() => _currentTimeLimitedUsagePerLevel > 0;
    public bool IsTimeLimitedRemaining() => TimeLeft > TimeSpan.Zero || ShouldStopTimerWhileTutorialPlaying();
    public bool IsBoosterUnlockedAndTimeLimited() => IsBoosterUnlocked && IsTimeLimitedRemaining();

    /// <summary>Something was kept for the player, and waits to be shown.</summary>
    public bool ShouldStopTimerWhileTutorialPlaying() => Record.TimeLimitedInventory != TimeSpan.Zero;
    public bool TutorialWillBeShown() => Record.TutorialShowKind is TutorialShowKind.WillBeShownFirstTime or TutorialShowKind.WillBeShown;

    public bool ShouldShowLimitlessTimeBoosterTutorial() =>
        State is not (BoosterStateKind.Locked or BoosterStateKind.FreeForTutorial) && TutorialWillBeShown();

    /// <summary>Makes a running while longer. For a booster that the player doesn't know yet it is kept until then.</summary>
    public void AddTimeLimited(TimeSpan duration)
    {
        UpdateTimeLimited();
        _currentTimeLimitedUsagePerLevel = TimeLimitedUsageCountPerLevel;
        if (IsPassedTutorialLevel())
        {
            NotifyOfBegin(duration);
            Begin(Record.TimeLimitedInventory + duration);
        }
        else
        {
            Record.TutorialShowKind = TutorialShowKind.WillBeShownFirstTime;
            Record.TimeLimitedInventory = Purse.Add(Record.TimeLimitedInventory, duration);
        }
        Save();
        logger.Guard(SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke);
    }

    /// <summary>Starts the free time that was waiting for the player.</summary>
    public void ShowLimitedTimeTutorial()
    {
        if (!ShouldStopTimerWhileTutorialPlaying())
            return;
        _currentTimeLimitedUsagePerLevel = TimeLimitedUsageCountPerLevel;
        NotifyOfBegin(Record.TimeLimitedInventory);
        Begin(Record.TimeLimitedInventory);
        Save();
    }

    public void SetEnableToUseTimed() => SetTimedUses(TimeLimitedUsageCountPerLevel);
    public void SetDisableToUseTimed() => SetTimedUses(0);

    /// <summary>Each level begins with its free use.</summary>
    public void ResetTimeLimitedUsagePerLevel() => SetTimedUses(TimeLeft > TimeSpan.Zero ? TimeLimitedUsageCountPerLevel : 0);

    /// <summary>An interrupted level keeps or loses its free use. The unlimited time itself doesn't change.</summary>
    public void UpdateTimeLimitedStateImmediate(bool isOn) => SetTimedUses(isOn ? TimeLimitedUsageCountPerLevel : 0);

    private void SetTimedUses(int left)
    {
        _currentTimeLimitedUsagePerLevel = left;
        UpdateData();
    }

    private void UseTimed()
    {
        _currentTimeLimitedUsagePerLevel--;
        SignalBus.Get<LimitedTimeBoosterSpentSignal>().Invoke(new(this));
        SignalBus.Get<LimitedTimeFreeBoosterUsedSignal>().Invoke(new(this, (int)TimeLeft.TotalSeconds));
    }

    private void NotifyOfBegin(TimeSpan duration) =>
        logger.Guard(() => SignalBus.Get<LimitedTimeBoosterActivatedSignal>().Invoke(new(this, (int)duration.TotalSeconds)));

    private void Begin(TimeSpan duration)
    {
        if (TimeLeft <= TimeSpan.Zero)
        {
            Record.TimeLimitedDuration = TimeSpan.Zero;
            ActivateTimeLimited();
        }
        Record.TimeLimitedDuration = Purse.Add(Record.TimeLimitedDuration, duration);
        Record.TimeLimitedInventory = TimeSpan.Zero;
        Record.TutorialShowKind = TutorialShowKind.Shown;
    }

    private void ActivateTimeLimited() => Record.TimeLimitedActivationDateMs = time.ServerTimeInMilliseconds;
    private bool ShouldStateBeTimeLimited() => CanUseTimed() && TimeLeft > TimeSpan.Zero;

    private void UpdateTimeLimited()
    {
        if (TimeLeft > Record.TimeLimitedDuration + TimeSpan.FromDays(1))
        {
            // It began by a clock that ran ahead, and would last until that day.
            ActivateTimeLimited();
            store.Save(store.Load());
        }
        // The record stays when its time is over: perhaps the clock is only ahead.
        if (Record.TimeLimitedDuration == TimeSpan.Zero || TimeLeft > TimeSpan.Zero || ShouldStopTimerWhileTutorialPlaying()
            || Record.TutorialShowKind == TutorialShowKind.Shown)
            return;
        Record.TutorialShowKind = TutorialShowKind.Shown;
        store.Save(store.Load());
    }
}
