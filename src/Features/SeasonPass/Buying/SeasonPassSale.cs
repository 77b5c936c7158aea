using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Store;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Handles a purchase from the tap on the button until the golden road is open. An interrupted purchase goes on at the next start.</summary>
public sealed class SeasonPassSale(
    INelvoPassBalanceDataProvider balance, INelvoPassPurchaseService purchases, IActionSequencerService sequencer,
    IGenericRewardsDataFlowHandler flow, IAreYouSureReviveService revive, IUIContainerService ui, IGameStateManager gameState, ITimeProvider time,
    ILogger logger)
{
    private readonly Listeners _signals = new();
    private NelvoPassRewardsController _rewards = null!;
    private SeasonPassPopups _popups = null!;
    private NelvoPassAssets _assets = null!;
    private bool _isClaiming;

    /// <summary>True until the player has seen the golden road open. Meanwhile a full pass doesn't end.</summary>
    public bool IsPurchaseInProgress { get; private set; }

    /// <summary>True once the pass is ending: purchases are then paid together with all other rewards.</summary>
    public bool IsEndOfEventInProgress { get; set; }

    /// <summary>The store has yet to say how it goes. Meanwhile no pass ends: it would be paid for, and give nothing.</summary>
    public bool IsBeingPaidFor { get; private set; }

    /// <summary>The next start brings what was bought.</summary>
    public bool IsOnItsWay => purchases.IsOnItsWay(Id);

    private NelvoPassLiveOpData Data => _rewards.Data;
    private string Id => Data.EventId;

    public void Initialize(NelvoPassRewardsController rewards, SeasonPassPopups popups, NelvoPassAssets assets) =>
        (_rewards, _popups, _assets) = (rewards, popups, assets);

    public void Begin()
    {
        _signals.Listen<NelvoPassOfferPurchaseClickedSignal>(OnOfferPurchaseClickedSignal, Id);
        _signals.Listen<NelvoPassOfferPurchaseSuccessSignal>(OnOfferPurchaseSuccessSignal, Id);
        _signals.Listen<SeasonPassOfferPaidAheadSignal>(OweRevive, Id);
        _signals.Listen<NelvoPassOfferPurchaseFailedSignal>(OnOfferPurchaseFailedSignal, Id);
        _signals.Listen<NelvoPassOfferPurchaseClaimSignal>(OnOfferPurchaseClaimSignal, Id);
        _signals.Listen<NelvoPassRestoreClaimFlowSignal>(ClaimFirstRewards, Id);
        _signals.Listen<NelvoPassPurchaseCompleted>(OnOfferPurchaseCompleted, Id);
        _signals.Listen<NelvoPassLobbyReturnSignal>(OnReturnToLobbySignal);
        RememberPurchase();
    }

    public void Unsubscribe() => _signals.End();

    /// <summary>The popup was closed before everything was shown. The player has the rewards anyway.</summary>
    public void OnRoadClosed() => IsPurchaseInProgress = false;

    /// <summary>
    /// When a pass ends, its purchase is forgotten. If that happened too early, since the clock was ahead, the claimed golden reward proves it.
    /// </summary>
    private void RememberPurchase()
    {
        if (_rewards.IsPurchased || NelvoPassUtils.IsEventEnded(Data, time)
            || !_rewards.IsRewardAlreadyClaimed(_rewards.GetMissionReward(0, forPaidPath: true).Id))
            return;
        BaseData.SaveTogether(() =>
        {
            balance.SetPurchased(Id, true);
            balance.SetFirstRewardsClaimed(Id, true);
            SetPerks();
        });
    }

    private void OnOfferPurchaseClickedSignal(NelvoPassSourceData sourceData)
    {
        if (_rewards.IsPurchased)
        {
            LogAlreadyBought();
            return;
        }
        if (Data.Settings.PassOfferSKU.Length == 0)
        {
            logger.Error(
                $"Attempt to purchase the Nelvo Pass V2 with event ID {Id} was not successful, offer SKU is null or empty.",
                NelvoPassLiveOpConst.Tag);
            return;
        }
        IsPurchaseInProgress = IsBeingPaidFor = true;
        purchases.Purchase(CreateOfferData(sourceData));
    }

    public void LogAlreadyBought() => logger.Error(
        $"Attempt to purchase the Nelvo Pass V2 with event ID {Id} was not successful, offer SKU is already purchased. No user impact, the purchase flow will not be displayed.",
        NelvoPassLiveOpConst.Tag);

    private NelvoPassOfferData CreateOfferData(NelvoPassSourceData sourceData) => new()
    {
        Id = Id,
        Sku = Data.Settings.PassOfferSKU,
        PurchaseTime = time.ServerTimeInMilliseconds,
        Ttl = NelvoPassUtils.GetRewardsTtl(Data),
        Sprite = _assets.OfferPurchase,
        AnalyticsData = new NelvoPassInAppAnalyticsData
        {
            Id = Id,
            Type = Data.EventType,
            SubType = Data.EventSubType,
            Sku = Data.Settings.PassOfferSKU,
            ThemeId = Data.Theme?.Id,
            ConfigName = Data.Analytics?.ConfigName,
            Source = sourceData.Source,
            ImpressionSource = sourceData.ImpressionSource,
            CurrentMissionIndex = NelvoPassUtils.GetMissionIndex(Data),
            LastMissionInd = NelvoPassUtils.GetLastMissionInd(Data),
            Rewards = NelvoPassUtils.GetPaidRewardsForMissionIndex(Data, 0),
        },
    };

    /// <summary>Still in the same save as the purchase. A purchase that was paid earlier has already continued its level.</summary>
    private void OnOfferPurchaseSuccessSignal(NelvoPassOfferData bought)
    {
        if (IsBeingPaidFor)
            OweRevive(bought);
        IsBeingPaidFor = false;
    }

    private void OweRevive(NelvoPassOfferData _)
    {
        if (gameState.GameState == GameState.NORMALSEQUENCE)
            revive.OweRevive();
    }

    /// <summary>The purchase has failed, but the player may have paid for another pass in the meantime: then the level goes on now.</summary>
    private void OnOfferPurchaseFailedSignal(NelvoPassOfferData _)
    {
        IsPurchaseInProgress = IsBeingPaidFor = false;
        if (!revive.IsReviveOwed)
            return;
        CloseStore();
        HandleInGameInstantFreeReward();
    }

    private void OnOfferPurchaseClaimSignal(NelvoPassOfferData _)
    {
        CloseStore();
        if (IsEligibleForFirstRewardClaimFlow)
            GiveFirstRewards().Forget();
        // The season has ended while the popup was open; its end pays all the rewards.
        else if (revive.IsReviveOwed)
            HandleInGameInstantFreeReward();
    }

    /// <summary>
    /// Goes on with a purchase that was interrupted: at once where the player has a use for it, or else when the lobby shows nothing else.
    /// </summary>
    public void ClaimFirstRewards()
    {
        if (_popups.IsMainDisplayed || gameState.GameState == GameState.NORMALSEQUENCE)
            GiveFirstRewards().Forget();
        else if (IsEligibleForFirstRewardClaimFlow)
            sequencer.AddPrize(SequenceKind.Lobby, () => new RunTaskGameAction(GiveFirstRewards, priority: 0));
    }

    private bool IsEligibleForFirstRewardClaimFlow =>
        !IsEndOfEventInProgress && _rewards.IsPurchased && !balance.HasFirstRewards(Id) && !NelvoPassUtils.IsEventEnded(Data, time);

    /// <summary>Gives the perks and the first golden reward. The rewards of further steps wait on the road.</summary>
    private async Task GiveFirstRewards()
    {
        if (_isClaiming || !IsEligibleForFirstRewardClaimFlow)
            return;
        _isClaiming = true;
        try
        {
            await Wait.Seconds(NelvoPassLiveOpConst.OpenPopupDelay);
            var (bought, isRoadInSight) = (_rewards.GetMissionReward(0, forPaidPath: true), false);
            if (NelvoPassUtils.HasPerks(Data))
                await ClaimPerks(Give);
            Give();
            if (gameState.GameState == GameState.NORMALSEQUENCE)
                HandleInGameInstantFreeReward();
            if (bought.HasRewards)
                await flow.PlayRewardsClaim(bought.RewardsData!.Rewards, payload: null, claimChestSilently: true);
            OpenRoad(isRoadInSight);

            void Give()
            {
                // A page that is open shows its road now. Otherwise it waits for the next one.
                isRoadInSight = _popups.IsMainDisplayed;
                BaseData.SaveTogether(() =>
                {
                    _rewards.Queue(bought, autoClaimed: false);
                    balance.SetFirstRewardsClaimed(Id, true);
                    balance.SetEligibleForPurchaseAnimation(Id, !isRoadInSight);
                });
            }
        }
        finally
        {
            _isClaiming = false;
        }
    }

    private async Task ClaimPerks(Action giveReward)
    {
        await _popups.ShowPerksPopup("perks_popup", SetPerks, giveReward);
        // The popup may have been unable to open.
        SetPerks();
    }

    private void SetPerks() => balance.SetPerks(Data.ParentEventId, Data.Settings.Perks);

    /// <summary>
    /// A player who buys the pass after losing a level gets to play on for free. If the purchase came before the loss, the question stays open.
    /// </summary>
    private void HandleInGameInstantFreeReward()
    {
        if (!revive.IsReviveOwed)
            return;
        revive.PerformOwedRevive();
        revive.UpdateBoosterUI();
        SignalBus.Get<AreYouSureClosePopupSignal>().Invoke();
    }

    /// <summary>While the store is open, nothing else opens in the lobby.</summary>
    private void CloseStore()
    {
        if (ui.IsStoreActive())
            new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
    }

    /// <summary>Shows the open road at once, or when the player returns to the lobby.</summary>
    private void OpenRoad(bool isInSight)
    {
        CloseStore();
        if (isInSight)
            SignalBus.Get<NelvoPassOfferRewardsClaimedSignal>().Invoke(Id);
        else if (gameState.GameState == GameState.LOBBY && !IsEndOfEventInProgress)
            ShowUnlockFlow();
    }

    private void OnReturnToLobbySignal()
    {
        if (IsEndOfEventInProgress || !_rewards.IsPurchased)
            return;
        if (!balance.HasFirstRewards(Id))
            ClaimFirstRewards();
        else if (balance.IsToBeShown(Id) && !_popups.IsMainDisplayed)
            ShowUnlockFlow();
    }

    private void ShowUnlockFlow() => SignalBus.Get<NelvoPassShowMainPopupSignal>().Invoke(Id, NelvoPassLiveOpConst.Lobby);

    private void OnOfferPurchaseCompleted() => FinishPurchase().Forget();

    private async Task FinishPurchase()
    {
        await Wait.Seconds(NelvoPassLiveOpConst.CompletePurchaseDelay);
        IsPurchaseInProgress = false;
    }
}
