/*
 * Takes a pass purchase from the request to the opened golden road. Buy marks the purchase as in
 * progress and sends the offer; once the purchase is seen or restored, GiveFirstRewards stores the
 * perks, queues the paid reward of mission 0 and calls OpenRoad. Two kinds of state steer this:
 * fields that last only as long as this object, and flags per event in balance. OnReturnToLobby
 * reads those flags to resume either the rewards or the showing of the road.
 */
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Store;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>From the wish to buy until the golden road lies open. Whatever is cut short goes on at the next start.</summary>
public sealed partial class NelvoPassProgressController
{
    /// <summary>
    /// _isClaiming keeps a second GiveFirstRewards from running while the first waits for its delay
    /// or popup; _isOver blocks both claiming and the lobby resume.
    /// </summary>
    private bool _isClaiming, _isOver;

    /// <summary>Meanwhile a full pass doesn't end.</summary>
    public bool IsPurchaseInProgress { get; private set; }

    private void Buy(NelvoPassSourceData source)
    {
        if (rewards.IsPurchased)
        {
            TellBought();
            return;
        }
        if (Data.Settings.PassOfferSKU.Length == 0)
        {
            logger.Error($"Attempt to purchase the Nelvo Pass V2 with event ID {Id} was not successful, offer SKU is null or empty.", NelvoPassLiveOpConst.Tag);
            return;
        }
        // Set before the call, so that a failure reported during Purchase clears the flag and
        // isn't overwritten afterwards.
        IsPurchaseInProgress = true;
        purchases.Purchase(CreateOfferData(source));
    }

    private void TellBought() => logger.Error(
        $"Attempt to purchase the Nelvo Pass V2 with event ID {Id} was not successful, offer SKU is already purchased. No user impact, the purchase flow will not be displayed.",
        NelvoPassLiveOpConst.Tag);

    private NelvoPassOfferData CreateOfferData(NelvoPassSourceData source) => new()
    {
        Id = Id,
        Sku = Data.Settings.PassOfferSKU,
        PurchaseTime = time.ServerTimeInMilliseconds,
        Ttl = NelvoPassUtils.GetRewardsTtl(Data),
        Sprite = assets.Assets.OfferPurchase,
        AnalyticsData = new NelvoPassInAppAnalyticsData
        {
            Id = Id,
            Type = Data.EventType,
            SubType = Data.EventSubType,
            Sku = Data.Settings.PassOfferSKU,
            ThemeId = Data.Theme?.Id,
            ConfigName = Data.Analytics?.ConfigName,
            Source = source.Source,
            ImpressionSource = source.ImpressionSource,
            CurrentMissionIndex = NelvoPassUtils.GetMissionIndex(Data),
            LastMissionInd = NelvoPassUtils.GetLastMissionInd(Data),
            Rewards = NelvoPassUtils.GetPaidRewardsForMissionIndex(Data, 0),
        },
    };

    /// <summary>A pass that was bought before stays so.</summary>
    private void OnPurchaseFailed(NelvoPassOfferData _) => IsPurchaseInProgress = false;

    private void OnPurchaseSeen(NelvoPassOfferData _)
    {
        CloseStore();
        ClaimFirstRewards();
    }

    private void OnRestored() => ClaimFirstRewards();

    /// <summary>Where the player has just bought the pass, or else when he comes to it in the lobby.</summary>
    private void ClaimFirstRewards()
    {
        // With the main popup open or a level running, the rewards are given at once. Otherwise
        // they wait for the lobby sequence, and GiveFirstRewards checks again when its turn comes,
        // since the debt may be settled by then.
        if (popups.IsMainDisplayed || gameState.GameState == GameState.NORMALSEQUENCE)
            GiveFirstRewards().Forget();
        else if (IsOwedFirstRewards)
            sequencer.AddAction(SequenceKind.Lobby, new RunTaskGameAction(GiveFirstRewards, priority: 0));
    }

    private bool IsOwedFirstRewards => !_isOver && rewards.IsPurchased && !balance.HasFirstRewards(Id) && !NelvoPassUtils.IsEventEnded(Data, time);

    /// <summary>The perks, and the present for buying.</summary>
    private async Task GiveFirstRewards()
    {
        // If a purchase is both seen and restored, the second call stops here: first because of
        // _isClaiming, later because HasFirstRewards is set.
        if (_isClaiming || !IsOwedFirstRewards)
            return;
        _isClaiming = true;
        try
        {
            await Wait.Seconds(NelvoPassLiveOpConst.OpenPopupDelay);
            if (NelvoPassUtils.HasPerks(Data))
            {
                // Perks are stored under the parent event, the claim flags under the pass's own
                // Id. If the flow breaks off at the popup, HasFirstRewards is still false, so the
                // next attempt stores the perks again and goes on to the reward.
                balance.SetPerks(Data.ParentEventId, Data.Settings.Perks);
                await popups.ShowPerks("perks_popup");
            }
            var first = rewards.GetMissionReward(0, forPaidPath: true);
            // The reward and its flags belong together: a reward without the flag could be queued
            // again, and a flag without the reward would lose it.
            BaseData.SaveTogether(() =>
            {
                rewards.Queue(first, autoClaimed: false);
                balance.SetFirstRewardsClaimed(Id, true);
                balance.SetEligibleForPurchaseAnimation(Id, true);
            });
            // The state is read only now, because the player may have left the level during the
            // delay or the popup.
            if (gameState.GameState == GameState.NORMALSEQUENCE)
                ReviveLevel();
            if (first.HasRewards)
                Play(first);
            OpenRoad();
        }
        finally
        {
            _isClaiming = false;
        }
    }

    /// <summary>In the lobby, where the counters are.</summary>
    private void Play(NelvoPassRewardData reward) => sequencer.AddAction(SequenceKind.Lobby, new PlayClaimRewardsAnimationFlowAction(reward.RewardsData!.Rewards, 0, null));

    /// <summary>Who buys the pass in a lost level plays on for nothing.</summary>
    private void ReviveLevel()
    {
        if (!question.IsPopupOpen)
            return;
        // A missing ViewData gives null and so takes the default undo.
        switch (question.ViewData?.AnalyticsDataWrapper.Reason)
        {
            case AreYouSureReason.Bomb: revive.PerformFreeBombUndo(); break;
            case AreYouSureReason.OutOfTime: revive.PerformAddTime(playOn: true); break;
            default: revive.PerformFreeNewNelvoPassSuperUndo(); break;
        }
        revive.UpdateBoosterUI();
        SignalBus.Get<AreYouSureClosePopupSignal>().Invoke();
    }

    /// <summary>As long as it is open, nothing comes in the lobby.</summary>
    private void CloseStore()
    {
        if (ui.IsStoreActive())
            new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
    }

    /// <summary>Before the player's eyes: at once, or when he comes into the lobby.</summary>
    private void OpenRoad()
    {
        // In the first two cases IsPurchaseInProgress stays true until FinishPurchase. Elsewhere
        // nothing can be shown yet, so it is cleared here, and OnReturnToLobby opens the popup
        // later.
        CloseStore();
        if (popups.IsMainDisplayed)
            SignalBus.Get<NelvoPassOfferRewardsClaimedSignal>().Invoke(Id);
        else if (IsInLobby)
            ShowMainPopup(NelvoPassLiveOpConst.Lobby);
        else
            IsPurchaseInProgress = false;
    }

    private void OnReturnToLobby()
    {
        if (_isOver || !rewards.IsPurchased)
            return;
        if (!balance.HasFirstRewards(Id))
            ClaimFirstRewards();
        else if (balance.IsToBeShown(Id) && !popups.IsMainDisplayed)
            ShowMainPopup(NelvoPassLiveOpConst.Lobby);
    }

    private void OnPurchaseShown() => FinishPurchase().Forget();

    private async Task FinishPurchase()
    {
        // The stored flag is cleared before the wait, so that a restart during it doesn't show the
        // road again. IsPurchaseInProgress is cleared after it, which keeps a full pass from
        // ending in the meantime.
        balance.SetEligibleForPurchaseAnimation(Id, false);
        await Wait.Seconds(NelvoPassLiveOpConst.CompletePurchaseDelay);
        IsPurchaseInProgress = false;
    }
}
