using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Newtonsoft.Json;

namespace Modules.NelvoPass.Scripts.Logic.Data;

public enum NelvoPassStepProgressType
{
    GIFTSTEPS = 0,
    NELVOPASSBANK = 1,
}

/// <summary>The progress towards the next step, or towards the next coins of the bank.</summary>
public sealed record NelvoPassStepProgressInfo(NelvoPassStepProgressType MainStepProgressType, int StepIndex, int CollectedCups, int NeededCups);

/// <summary>How far the player is in a week: cups fill one step after the other, and then the bank.</summary>
public sealed class NelvoPassUserHistory
{
    /// <summary>The step that takes cups now; the last one once all are done.</summary>
    public int currentNelvoPassStepIndex;
    public List<NelvoPassStepUserHistory> nelvoPassStepsUserHistory = [];
    public bool stepsCompleted;
    public NelvoPassBankUserHistory nelvoPassBankUserHistory = new();

    /// <summary>Marks everything as seen, since nothing here is new to the player.</summary>
    public bool showed = true;

    public int CompletedSteps => nelvoPassStepsUserHistory.Count(static step => step.isStepCompleted);

    /// <returns>Returns the number of cups that were used. What doesn't fit into a full bank is lost.</returns>
    public int TryClaimQueue(int cups, List<NelvoPassStep> steps, NelvoPassBank bank)
    {
        var left = cups;
        while (left > 0 && !nelvoPassBankUserHistory.collectedAll)
            left -= stepsCompleted ? ClaimNelvoPassBank(left, bank) : ClaimNelvoPassSteps(left, steps);
        return cups - left;
    }

    /// <summary>Also called with 0 cups, since a step without cups is completed at once.</summary>
    public int ClaimNelvoPassSteps(int cups, List<NelvoPassStep> steps)
    {
        var (step, needed) = (nelvoPassStepsUserHistory[currentNelvoPassStepIndex], steps[currentNelvoPassStepIndex].neededCupPerStep);
        var taken = Math.Clamp(needed - step.earnedCups, 0, cups);
        step.earnedCups += taken;
        if (step.earnedCups < needed)
            return taken;
        step.isStepCompleted = true;
        stepsCompleted = currentNelvoPassStepIndex >= nelvoPassStepsUserHistory.Count - 1;
        if (!stepsCompleted)
            currentNelvoPassStepIndex++;
        return taken;
    }

    public bool IsClaimableStep(int index) => nelvoPassStepsUserHistory[index] is { isUnlocked: true, isClaimed: false, isStepCompleted: true };

    public List<int> GetAllUnClaimedStepIndexes() => [.. Enumerable.Range(0, nelvoPassStepsUserHistory.Count).Where(IsClaimableStep)];

    public NelvoPassStepProgressInfo GetNelvoPassStepProgressInfo(List<NelvoPassStep> steps, NelvoPassBank bank)
    {
        if (!stepsCompleted)
            return new(
                NelvoPassStepProgressType.GIFTSTEPS, currentNelvoPassStepIndex,
                nelvoPassStepsUserHistory[currentNelvoPassStepIndex].earnedCups, steps[currentNelvoPassStepIndex].neededCupPerStep);
        var (cups, needed) = (nelvoPassBankUserHistory.totalEarnedCups, bank.neededCupPerStep);
        return new(NelvoPassStepProgressType.NELVOPASSBANK, bank.StepsOf(cups), needed <= 0 ? cups : cups % needed, needed);
    }

    /// <summary>Puts cups into the bank. It pays at the end of the week.</summary>
    private int ClaimNelvoPassBank(int cups, NelvoPassBank bank)
    {
        var taken = Math.Clamp(bank.maxClaimableCups - nelvoPassBankUserHistory.totalEarnedCups, 0, cups);
        nelvoPassBankUserHistory.totalEarnedCups += taken;
        nelvoPassBankUserHistory.collectedAll = nelvoPassBankUserHistory.totalEarnedCups >= bank.maxClaimableCups;
        return taken;
    }
}

internal static class Records
{
    /// <summary>Copies the record with all its contents.</summary>
    public static T Copy<T>(this T record) where T : class => JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(record))!;
}
