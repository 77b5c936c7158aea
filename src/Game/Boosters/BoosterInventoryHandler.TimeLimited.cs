using Modules.Booster.Scripts;

namespace Nelvora.Game.Boosters;

/// <summary>A while in which one use in each level is free. It runs by the server's clock, also between the levels.</summary>
public sealed partial class BoosterInventoryHandler
{
    private const int UsesPerLevel = 1;

    private int _timeLimitedUsesLeft;

    public TimeSpan TimeLeft =>
        Record.TimeLimitedDuration + TimeSpan.FromMilliseconds(Record.TimeLimitedActivationDateMs - time.ServerTimeInMilliseconds);

    public bool IsTimeLimitedRemaining() => Record.TimeLimitedDuration != TimeSpan.Zero || Record.TimeLimitedInventory != TimeSpan.Zero;

    /// <summary>Makes a running while longer. For a booster that the player doesn't know yet it is kept until then.</summary>
    public void AddTimeLimited(TimeSpan duration)
    {
        _timeLimitedUsesLeft = UsesPerLevel;
        EndWhatHasPassed();
        if (IsPassedTutorialLevel())
        {
            Begin(Record.TimeLimitedInventory + duration);
            Record.TimeLimitedInventory = TimeSpan.Zero;
        }
        else
        {
            Record.TutorialShowKind = TutorialShowKind.WillBeShownFirstTime;
            Record.TimeLimitedInventory += duration;
        }
        Save();
    }

    /// <summary>What was kept for the player begins now.</summary>
    public void ShowLimitedTimeTutorial()
    {
        if (Record.TimeLimitedInventory == TimeSpan.Zero)
            return;
        Begin(Record.TimeLimitedInventory);
        Record.TimeLimitedInventory = TimeSpan.Zero;
        Save();
    }

    /// <summary>Each level begins with its free use.</summary>
    public void ResetTimeLimitedUsagePerLevel()
    {
        _timeLimitedUsesLeft = TimeLeft > TimeSpan.Zero ? UsesPerLevel : 0;
        UpdateData();
    }

    private bool CanUseTimed() => _timeLimitedUsesLeft > 0 && TimeLeft > TimeSpan.Zero;

    private void Begin(TimeSpan duration)
    {
        if (Record.TimeLimitedDuration == TimeSpan.Zero)
            Record.TimeLimitedActivationDateMs = time.ServerTimeInMilliseconds;
        Record.TimeLimitedDuration += duration;
        Record.TutorialShowKind = TutorialShowKind.Shown;
    }

    private void EndWhatHasPassed()
    {
        if (Record.TimeLimitedDuration == TimeSpan.Zero || TimeLeft > TimeSpan.Zero)
            return;
        Record.TimeLimitedDuration = TimeSpan.Zero;
        store.Save(store.Load());
    }
}
