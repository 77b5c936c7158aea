using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.NewLiveEvents.Scripts.SchedularNS;

namespace Modules.NelvoPass.Scripts.Logic.Data;

/// <summary>What the player has of the weekly pass. All times are those of Los Angeles.</summary>
public sealed class NelvoPassDataModel : DataModel
{
    public WeeklySchedule schedule = new(), nextSchedule = new();
    public NelvoPassWeeklyUserHistory nelvoPassWeeklyUserHistory = new();
    public NelvoPassLoyaltyPromotionSystem nelvoPassLoyaltyPromotionSystem = new();

    /// <summary>A clock that shows less was turned back.</summary>
    [RemoteDataIgnore] public DateTime lastUpdateDate;
    [RemoteDataIgnore] public string? nelvoPassEventId;

    /// <summary>The store's numbers of what it has opened.</summary>
    public List<string> purchases = [];
}

[LoadedAtStart(45)]
public sealed class NelvoPassData : BaseData<NelvoPassDataModel, NelvoPassData>, RemoteDataParser;

/// <summary>Each pass that is paid for brings a ticket, and enough of them a pass.</summary>
public sealed class NelvoPassLoyaltyPromotionSystem
{
    public int earnedTickets;
    [RemoteDataIgnore] public int neededTicketsToGetFreePremium = 4;

    public bool IsAvailableToUseForFreePremium() => earnedTickets >= neededTicketsToGetFreePremium;
    public void EarnTicket() => earnedTickets++;

    public void UseTickets()
    {
        if (IsAvailableToUseForFreePremium())
            earnedTickets -= neededTicketsToGetFreePremium;
    }
}

/// <summary>One week. Whoever has joined keeps it until he has had all that it owes him, however long that takes.</summary>
public sealed class NelvoPassWeeklyUserHistory
{
    public WeeklySchedule schedule = new();
    public bool isJoined, isCompleted, isPurchased;
    public NelvoPassUserHistory nelvoPassUserHistory = new();

    /// <summary>As the player has seen it last.</summary>
    public NelvoPassUserHistory lastShownNelvoPassUserHistory = new();

    /// <summary>By which the week runs to its end, whatever is changed meanwhile.</summary>
    public NelvoPassConfigDataModel nelvoPassConfigDataModel = new();
    public int currentShownCountAtLobbyReturn, currentShownCountAtSessionStart;

    public static NelvoPassWeeklyUserHistory Begin(WeeklySchedule schedule, NelvoPassConfigDataModel config)
    {
        var progress = new NelvoPassUserHistory
        {
            nelvoPassStepsUserHistory = [.. config.nelvoPassSteps.Select(static step => new NelvoPassStepUserHistory { isUnlocked = step.isFree })],
            stepsCompleted = config.nelvoPassSteps.Count == 0,
        };
        return new() { schedule = schedule, nelvoPassConfigDataModel = config.Copy(), nelvoPassUserHistory = progress, lastShownNelvoPassUserHistory = progress.Copy() };
    }

    /// <summary>The pass is bought: every step opens, also those that are done.</summary>
    public void Open()
    {
        isPurchased = true;
        Unlock();
    }

    public void Unlock() => nelvoPassUserHistory.nelvoPassStepsUserHistory.ForEach(static step => step.isUnlocked = true);

    public bool IsLive(DateTime now) => isJoined ? !isCompleted : schedule.IsBetweenStartAndEndDateTime(now);
    public bool IsTimeOver(DateTime now) => schedule.IsTimeOver(now);
    public int GetTotalCollectedCupCount() =>
        nelvoPassUserHistory.nelvoPassStepsUserHistory.Sum(static step => step.earnedCups) + nelvoPassUserHistory.nelvoPassBankUserHistory.totalEarnedCups;

    /// <returns>How many it took.</returns>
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

public sealed class NelvoPassStepUserHistory
{
    public bool isClaimed, isUnlocked, isStepCompleted;
    public int earnedCups;
}

public sealed class NelvoPassBankUserHistory
{
    public int totalEarnedCups;
    public bool collectedAll, isPopUpOpenedWhenStartNelvoBankProgress;

    /// <summary>The coins are paid once.</summary>
    public bool isPaid;
}
