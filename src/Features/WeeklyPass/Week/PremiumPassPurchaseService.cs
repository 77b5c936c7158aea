using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Modules.NelvoPassPremium.Scripts.Logic.Data;
using Nelvora.Features.WeeklyPass.Week;

namespace Modules.NelvoPassPremium.Scripts.Logic;

public enum PremiumPassPurchaseState
{
    NotPurchased = 0,

    /// <summary>The player has the weekly pass, and can also buy this one.</summary>
    Upgrade = 1,
    Purchased = 2,
}

/// <summary>
/// The second row of rewards. It goes along with the steps of the week, and whoever buys it has a larger bank. The money is the
/// business of <see cref="WeeklyPassProducts"/>.
/// </summary>
public sealed class PremiumPassPurchaseService(IConfigDefaultsService toggles)
{
    private const int UsualLifeCount = 8;

    public static PremiumPassConfigDataModel Config => PremiumPassConfigData.Instance.model;

    public bool IsPremiumPassEnable => Config.isPremiumPassEnable;

    /// <summary>True if everybody has the weekly pass, and only the premium pass is sold.</summary>
    public bool IsSoldAlone => IsPremiumPassEnable && toggles.GetToggle("only_premium_nelvo_pass");
    public bool IsPremiumPassPurchased => Data.isPurchased;
    public int GetPremiumLifeCount() => Config.isLifeCountGiftEnable ? Config.lifeCount : UsualLifeCount;

    /// <summary>Returns the time until a life is refilled.</summary>
    public int GetPremiumDurationInSeconds() =>
        Config.isRefillDurationGiftEnable ? Config.refillDuration : LifeSystemData.UsualRefillDurationInSeconds;
    public static string GetPremiumPassConfigId() => Config.nelvoPassConfigurationId ?? "default";

    /// <summary>Also returns them after the pass has been turned off, since buyers must still get them.</summary>
    public IReadOnlyList<PremiumPassStep> Steps => Data.premiumPassConfigSteps;

    private static PremiumPassDataModel Data => PremiumPassData.Instance.model;

    public PremiumPassPurchaseState GetPremiumPassPurchaseState(NelvoPassWeeklyUserHistory week) =>
        IsPremiumPassPurchased
            ? PremiumPassPurchaseState.Purchased : week.isPurchased ? PremiumPassPurchaseState.Upgrade : PremiumPassPurchaseState.NotPurchased;

    /// <summary>The product that the player would have to buy now for the premium pass; null without one.</summary>
    public InAppModel? GetCurrentPremiumModel(NelvoPassWeeklyUserHistory week, bool isOtherFree) =>
        (GetPremiumPassPurchaseState(week) == PremiumPassPurchaseState.NotPurchased && !isOtherFree
            ? Config.premiumInAppModel
            : Config.upgradeInAppModel) is { id.Length: > 0 } product
            ? product : null;

    public void StartNewPremiumPass(NelvoPassWeeklyUserHistory week)
    {
        PremiumPassData.Instance.model = new()
        {
            isInitialized = IsPremiumPassEnable,
            premiumPassConfigSteps = Config.Copy().premiumPassSteps,
            premiumConfigBank = Config.Copy().premiumBank,
            premiumPassUserHistoryList = [.. Config.premiumPassSteps.Select(static _ => new PremiumPassUserHistory())],
        };
        Follow(week);
        ShowSteps();
    }

    /// <summary>The player has seen all steps that are completed.</summary>
    public void ShowSteps()
    {
        Data.premiumPassUserHistoryList.ForEach(static step => step.isShowed |= step.isStepCompleted);
        PremiumPassData.SaveData();
    }

    /// <summary>Takes over the steps that are completed in the week, even if the premium pass was switched on in the middle of it.</summary>
    public void Follow(NelvoPassWeeklyUserHistory week)
    {
        if (IsPremiumPassEnable && !Data.isInitialized)
        {
            StartNewPremiumPass(week);
            return;
        }
        if (IsSoldAlone)
            week.Unlock();
        foreach (var (index, step) in Data.premiumPassUserHistoryList.Index())
            step.isStepCompleted = week.nelvoPassUserHistory.nelvoPassStepsUserHistory.ElementAtOrDefault(index)?.isStepCompleted
                ?? week.nelvoPassUserHistory.stepsCompleted;
        PremiumPassData.SaveData();
    }

    public void PurchasePremium(NelvoPassWeeklyUserHistory week)
    {
        if (!Data.isInitialized)
            StartNewPremiumPass(week);
        // Needed even if the pass was switched off since the payment. Otherwise it would start again as unpaid when it is switched on.
        Data.isInitialized = Data.isPurchased = true;
        Data.premiumPassUserHistoryList.ForEach(static step => step.isUnlocked = true);
        ConvertBankToPremium(week);
        PremiumPassData.SaveData();
    }

    public PremiumPassUserHistory? GetPremiumPassUserHistoryForStep(int index) => Data.premiumPassUserHistoryList.ElementAtOrDefault(index);
    public List<int> GetClaimableSteps() => [.. Enumerable.Range(0, Data.premiumPassUserHistoryList.Count).Where(IsStepRewardClaimable)];
    public bool IsStepRewardClaimable(int index) =>
        GetPremiumPassUserHistoryForStep(index) is { isClaimed: false, isUnlocked: true, isStepCompleted: true };

    /// <summary>Once the week is over, a buyer gets the rewards of all steps.</summary>
    public void CompleteAllStep()
    {
        Data.premiumPassUserHistoryList.ForEach(static step => step.isStepCompleted = true);
        PremiumPassData.SaveData();
    }

    public void ClaimStepReward(int index)
    {
        Data.premiumPassUserHistoryList[index].isClaimed = true;
        PremiumPassData.SaveData();
    }

    /// <summary>Keeps the bank filled to the same share when its size changes.</summary>
    internal static int CalculateNewTotalEarnedCups(int newMaximum, int oldMaximum, int earned) =>
        earned == 0 ? 0 : oldMaximum == 0 ? newMaximum : (int)Math.Min(newMaximum, (double)earned * newMaximum / oldMaximum);

    private static void ConvertBankToPremium(NelvoPassWeeklyUserHistory week)
    {
        var bank = week.nelvoPassConfigDataModel.nelvoPassBank;
        var earned = CalculateNewTotalEarnedCups(
            Data.premiumConfigBank.maxClaimableCups,
            bank.maxClaimableCups,
            week.nelvoPassUserHistory.nelvoPassBankUserHistory.totalEarnedCups);
        foreach (var progress in (ReadOnlySpan<NelvoPassUserHistory>)[week.nelvoPassUserHistory, week.lastShownNelvoPassUserHistory])
            progress.nelvoPassBankUserHistory.totalEarnedCups = earned;
        week.nelvoPassConfigDataModel.nelvoPassBank = Data.premiumConfigBank.Copy();
    }
}
