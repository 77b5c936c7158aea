using Data.DataBaseNS;
using Modules.NewLiveEvents.Scripts.SchedularNS;

namespace Modules.NelvoPass.Scripts.Logic.Data.DataModels;

/// <summary>
/// One week of the pass. If the player has joined, it is kept until everything that it owes has been paid, however long that takes.
/// </summary>
public sealed class NelvoPassWeeklyUserHistory
{
    public WeeklySchedule schedule = new();
    public bool isJoined, isCompleted, isPurchased;
    public NelvoPassUserHistory nelvoPassUserHistory = new();

    /// <summary>The state that the player has seen last.</summary>
    public NelvoPassUserHistory lastShownNelvoPassUserHistory = new();

    /// <summary>The configuration of the running week; later changes of the settings don't affect it.</summary>
    public NelvoPassConfigDataModel nelvoPassConfigDataModel = new();
    public int currentShownCountAtLobbyReturn, currentShownCountAtSessionStart;

    /// <summary>Call it when the pass was bought. It unlocks the rewards of all steps, including completed ones.</summary>
    public void ActivatePremium()
    {
        isPurchased = true;
        Unlock();
    }

    public void Unlock() => nelvoPassUserHistory.nelvoPassStepsUserHistory.ForEach(static step => step.isUnlocked = true);

    public bool IsLive(DateTime now) => isJoined ? !isCompleted : schedule.IsBetweenStartAndEndDateTime(now);
    public bool IsTimeOver(DateTime now) => schedule.IsTimeOver(now);
    public int GetTotalCollectedCupCount() =>
        nelvoPassUserHistory.nelvoPassStepsUserHistory.Sum(static step => step.earnedCups)
        + nelvoPassUserHistory.nelvoPassBankUserHistory.totalEarnedCups;

    /// <summary>A step without cups is completed as soon as the player has joined, before it was visible.</summary>
    public void ClaimZeroCupsForFirstInit()
    {
        if (!nelvoPassUserHistory.stepsCompleted)
            nelvoPassUserHistory.ClaimNelvoPassSteps(0, nelvoPassConfigDataModel.nelvoPassSteps);
        lastShownNelvoPassUserHistory.showed = !IsUnlockedNewStep();
    }

    /// <returns>The number of cups that were used.</returns>
    public int ClaimCups(int cups)
    {
        if (!isJoined)
            return 0;
        if (lastShownNelvoPassUserHistory.showed)
        {
            lastShownNelvoPassUserHistory = nelvoPassUserHistory.Copy();
            lastShownNelvoPassUserHistory.showed = false;
        }
        return nelvoPassUserHistory.TryClaimQueue(cups, nelvoPassConfigDataModel.nelvoPassSteps, nelvoPassConfigDataModel.nelvoPassBank);
    }

    /// <summary>Whether a step or a step of the bank was reached since the player has looked.</summary>
    public bool IsUnlockedNewStep()
    {
        var (seen, now, bank) = (lastShownNelvoPassUserHistory, nelvoPassUserHistory, nelvoPassConfigDataModel.nelvoPassBank);
        return (seen.currentNelvoPassStepIndex, seen.stepsCompleted) != (now.currentNelvoPassStepIndex, now.stepsCompleted)
            || bank.StepsOf(seen.nelvoPassBankUserHistory.totalEarnedCups) != bank.StepsOf(now.nelvoPassBankUserHistory.totalEarnedCups);
    }
}

public sealed class NelvoPassStepUserHistory : DataModel
{
    public bool isClaimed, isUnlocked, isStepCompleted;
    public int earnedCups;
}

public sealed class NelvoPassBankUserHistory : DataModel
{
    public int totalEarnedCups;
    public bool collectedAll, isPopUpOpenedWhenStartNelvoBankProgress;

    /// <summary>The coins are paid once.</summary>
    public bool isPaid;
}

public static class NelvoPassWeeklyUserHistoryFactory
{
    public static NelvoPassWeeklyUserHistory GetNelvoPassWeeklyUserHistory(WeeklySchedule schedule, NelvoPassConfigDataModel config)
    {
        var progress = new NelvoPassUserHistory
        {
            nelvoPassStepsUserHistory = [.. config.nelvoPassSteps.Select(static step => new NelvoPassStepUserHistory { isUnlocked = step.isFree })],
            stepsCompleted = config.nelvoPassSteps.Count == 0,
        };
        return new()
        {
            schedule = schedule,
            nelvoPassConfigDataModel = config.Copy(),
            nelvoPassUserHistory = progress,
            lastShownNelvoPassUserHistory = progress.Copy(),
        };
    }
}
