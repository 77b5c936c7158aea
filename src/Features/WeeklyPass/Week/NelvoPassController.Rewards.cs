using System.Globalization;
using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Gift;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Modules.LiveEvent.Scripts;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPassPremium.Scripts.Logic;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Purchases;
using Quillfen.Nelvora.Perks.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using ChestType = Quillfen.Nelvora.Rewards.Runtime.ChestType;

namespace Modules.NelvoPass.Scripts.Logic;

/// <summary>Gives the rewards of the pass. Each one is saved together with the note that it was given.</summary>
public sealed partial class NelvoPassController
{
    /// <summary>Up to this many gifts of a step are given one by one; more come in a chest.</summary>
    private const int MostLooseGifts = 2, MostLooseOfPremium = 1;

    /// <summary>Set by the last purchase.</summary>
    private bool _isPassOpened, _isPremiumOpened;

    /// <summary>True if there are enough tickets for the weekly pass. For the premium pass, only if that is sold alone.</summary>
    public bool IsAvailableToUseForFreePremium() => Loyalty.IsAvailableToUseForFreePremium() && !Week.isPurchased;
    public bool IsEligibleForPurchase => State is NelvoPassState.Active or NelvoPassState.UnlockedNewStep
        && (!Week.isPurchased || (premium.IsPremiumPassEnable && !premium.IsPremiumPassPurchased));

    /// <summary>True if the premium pass is the one that the player can still buy.</summary>
    public bool IsPremiumNext => Week.isPurchased || premium.IsSoldAlone;

    public InAppModel? Product => Config.inAppModel;

    /// <summary>The product for the premium pass. If tickets pay for the weekly pass, the player only has to buy the other one.</summary>
    public InAppModel? PremiumProduct => premium.GetCurrentPremiumModel(Week, IsAvailableToUseForFreePremium());

    /// <summary>The prizes of completed steps that need the premium pass.</summary>
    public List<GiftData> GetLockedRewards() => RewardsUtil.AggregateRewards([.. Week.nelvoPassConfigDataModel.nelvoPassSteps
        .Where((_, index) => Week.nelvoPassUserHistory.nelvoPassStepsUserHistory[index] is { isStepCompleted: true, isUnlocked: false })
        .SelectMany(static step => ConvertRewardInfoToDataList(step.rewardInfo))]);

    public List<GiftData> GetRewardsOfBoth() =>
        RewardsUtil.AggregateRewards([.. GetLockedRewards(), .. PremiumPassPurchaseService.Config.premiumPassSteps
            .Take(Week.nelvoPassUserHistory.CompletedSteps).SelectMany(static step => ConvertRewardInfoToDataList(step.rewardInfo))]);

    public int GetStepsToCome(bool withPremium)
    {
        var (steps, done) = (Week.nelvoPassConfigDataModel.nelvoPassSteps, Week.nelvoPassUserHistory.CompletedSteps);
        return steps.Skip(done).Count(step => !step.isFree && !Week.isPurchased)
            + (withPremium ? Math.Max(0, PremiumPassPurchaseService.Config.premiumPassSteps.Count - done) : 0);
    }

    /// <summary>The rewards as players see them. A chest shows its contents when it is tapped.</summary>
    public static GenericRewardsData RewardsOf(RewardInfo reward) => reward is { isChest: true, chestInfo: var chest }
        ? new([new LegacyChestRewardData(RewardsUtil.CreateGenericRewardsListFromGiftsList(chest.giftList ?? []), ChestType.Special) { Amount = 1 }])
        : GenericRewardsData.FromGifts(reward.giftDataList);

    public static List<GiftData> ConvertRewardInfoToDataList(RewardInfo reward) =>
        reward.isChest ? reward.chestInfo.giftList ?? [] : reward.giftDataList;

    public void ClaimStepReward(int index)
    {
        if (CanSave && Week.nelvoPassUserHistory.IsClaimableStep(index))
            BaseData.SaveOrUndo(() => PayStep(index));
    }

    public void ClaimPremiumReward(int index)
    {
        if (CanSave && premium.IsStepRewardClaimable(index))
            BaseData.SaveOrUndo(() => PayPremiumStep(index));
    }

    /// <summary>What a finished week still owes the player: the rewards of its steps, and the coins in its bank.</summary>
    public List<GiftData> GetOwedRewards() => RewardsUtil.AggregateRewards(
    [
        .. Week.nelvoPassUserHistory.GetAllUnClaimedStepIndexes().SelectMany(
            index => ConvertRewardInfoToDataList(Week.nelvoPassConfigDataModel.nelvoPassSteps[index].rewardInfo)),
        .. premium.GetClaimableSteps().SelectMany(index => ConvertRewardInfoToDataList(premium.Steps[index].rewardInfo)),
        .. OwedByBank,
    ]);

    private List<GiftData> OwedByBank =>
        Week.nelvoPassUserHistory.nelvoPassBankUserHistory is { isPaid: false } bank
        && Week.nelvoPassConfigDataModel.nelvoPassBank.GetNelvoBankCoinAmount(bank.totalEarnedCups) is > 0 and var coins
            ? [new GiftData(coins, 0, GiftType.Coin)] : [];

    /// <summary>Pays all that is owed, and makes room for the next week.</summary>
    public void Complete()
    {
        if (State != NelvoPassState.ResultState)
            return;
        BaseData.SaveOrUndo(() =>
        {
            ClaimBankStepReward();
            Week.nelvoPassUserHistory.GetAllUnClaimedStepIndexes().ForEach(PayStep);
            premium.CompleteAllStep();
            premium.GetClaimableSteps().ForEach(PayPremiumStep);
            // With all that was paid, but before the next week replaces this one.
            NelvoPassStatSender.SendNelvoPassEndStat();
            Week.isCompleted = true;
            if (!Data.schedule.Equals(Week.schedule))
                GenerateEvent();
            Save();
        });
        LifeSystemData.LifeRefillDurationInSeconds = LifeSystemData.UsualRefillDurationInSeconds;
        credentials.SetPlayerFrameIndex(perks.IsPerkActive(PerkType.GoldenFrameAndName) ? PlayerFrames.Golden : PlayerFrames.None);
        SignalBus.Get<WeeklyPassChangedSignal>().Invoke();
    }

    private void ClaimBankStepReward()
    {
        var coins = OwedByBank;
        Week.nelvoPassUserHistory.nelvoPassBankUserHistory.isPaid = true;
        Pay("bank", coins, InventoryUpdateReason.NelvoPass, Progress.StepIndex, isFree: false, NelvoPassStepProgressType.NELVOPASSBANK);
    }

    /// <summary>
    /// Unlocks the pass that was paid for. Throws if there is nothing to unlock, so that the store keeps the purchase and delivers it again later.
    /// </summary>
    public void ActivatePremiumWithInApp(string productId)
    {
        if (DeliveredPurchases.BeingDelivered is { } known && Data.purchases.Contains(known))
            return;
        var isPremium = productId != Config.inAppModel?.id;
        if (!IsActive || !Week.IsLive(Now) || (isPremium ? premium.IsPremiumPassPurchased : Week.isPurchased))
            throw new InvalidOperationException($"{productId} was paid for, and there is no week now that it could open");
        _isPassOpened = !Week.isPurchased;
        _isPremiumOpened = isPremium;
        var isPaidWithTickets = false;
        BaseData.SaveTogether(() =>
        {
            Join();
            isPaidWithTickets = isPremium && IsAvailableToUseForFreePremium();
            if (isPaidWithTickets)
                Loyalty.UseTickets();
            else if (!Week.isPurchased)
                Loyalty.EarnTicket();
            Week.ActivatePremium();
            if (isPremium)
                premium.PurchasePremium(Week);
            if (DeliveredPurchases.BeingDelivered is { } number)
                Data.purchases.Add(number);
            Save();
        });
        GivePerks();
        if (isPaidWithTickets)
            NelvoPassStatSender.SendFreePassActivated();
    }

    /// <summary>
    /// Unlocks a pass for tickets: the weekly pass, or the premium pass if only that one is sold. Returns false if there is nothing to unlock.
    /// </summary>
    public bool ActivatePremiumWithTickets()
    {
        if (!IsActive || !Week.IsLive(Now) || !IsAvailableToUseForFreePremium())
            return false;
        _isPassOpened = true;
        _isPremiumOpened = premium.IsSoldAlone;
        BaseData.SaveOrUndo(() =>
        {
            Loyalty.UseTickets();
            Week.ActivatePremium();
            if (premium.IsSoldAlone)
                premium.PurchasePremium(Week);
            Save();
        });
        GivePerks();
        NelvoPassStatSender.SendFreePassActivated();
        return true;
    }

    /// <summary>Tells open screens about the purchase, after the player has seen the confirmation.</summary>
    public void ShowPurchase()
    {
        if (_isPassOpened)
            EventManager.InvokeOnNelvoPassPurchase();
        if (_isPremiumOpened)
            EventManager.InvokeOnPremiumPassPurchase();
    }

    private void GivePerks()
    {
        KeepFrame();
        GiveLives();
    }

    /// <summary>
    /// Makes sure that a buyer keeps the frame of this week's pass. The season's pass also gives a frame, and the end of
    /// the season takes the player's frame away.
    /// </summary>
    private void KeepFrame()
    {
        if (!IsPurchasedAndLive)
            return;
        var frame = premium.IsPremiumPassPurchased ? PlayerFrames.Premium : PlayerFrames.Golden;
        if (credentials.GetPlayerFrameIndex() < frame)
            credentials.SetPlayerFrameIndex(frame);
    }

    private void GiveLives()
    {
        if (premium.IsPremiumPassPurchased)
            LifeSystemData.LifeRefillDurationInSeconds = premium.GetPremiumDurationInSeconds();
        SignalBus.Get<WeeklyPassChangedSignal>().Invoke();
    }

    private void PayStep(int index) => Pay(
        $"{index}", ClaimAndGetStepReward(index), InventoryUpdateReason.NelvoPass,
        index, premium.IsSoldAlone || Week.nelvoPassConfigDataModel.nelvoPassSteps[index].isFree);

    private void PayPremiumStep(int index) =>
        Pay($"{index}_premium", ClaimAndGetPremiumReward(index), InventoryUpdateReason.PremiumPass, index, mostLoose: MostLooseOfPremium);

    private List<GiftData> ClaimAndGetStepReward(int index)
    {
        Week.nelvoPassUserHistory.nelvoPassStepsUserHistory[index].isClaimed = true;
        Save();
        return ConvertRewardInfoToDataList(Week.nelvoPassConfigDataModel.nelvoPassSteps[index].rewardInfo);
    }

    private List<GiftData> ClaimAndGetPremiumReward(int index)
    {
        premium.ClaimStepReward(index);
        return ConvertRewardInfoToDataList(premium.Steps[index].rewardInfo);
    }

    private void Pay(
        string what, List<GiftData> gifts, InventoryUpdateReason reason, int step, bool? isFree = null,
        NelvoPassStepProgressType type = NelvoPassStepProgressType.GIFTSTEPS, int mostLoose = MostLooseGifts)
    {
        if (gifts.Count == 0)
            return;
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: false);
        payload.AddExtraInfo("step_index", step);
        payload.AddExtraInfo("step_type", $"{type}");
        if (isFree != null)
            payload.AddExtraInfo("is_current_free", isFree);
        // The week itself also remembers what was paid, so these entries only have to last a little longer than the week.
        var until = new DateTimeOffset(Now.AddDays(30), TimeSpan.Zero).ToUnixTimeMilliseconds();
        var prize = GenericRewardsData.FromGifts(gifts);
        if (gifts.Count > mostLoose)
            prize = new([new GenericRewardChestData("chest", nameof(ChestType.Special), prize.Rewards)]);
        stage.Pay(string.Create(CultureInfo.InvariantCulture, $"nelvo_pass_{Week.schedule.startDateTime:yyyyMMdd}_{what}"), prize, until, payload);
    }
}
