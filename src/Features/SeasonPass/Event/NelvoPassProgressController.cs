using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Keeps one pass current, opens its popups when something asks for them, and ends it. What is bought stands in the other half.</summary>
public sealed partial class NelvoPassProgressController(
    NelvoPassAssetsController assets, NelvoPassRewardsController rewards, NelvoPassPopups popups, NelvoPassIconController icon, NelvoPassAnalyticsController analytics,
    INelvoPassBalanceDataProvider balance, INelvoPassPurchaseService purchases, IActionSequencerService sequencer,
    ILiveOpsActivationService activation, IAreYouSureService question, IAreYouSureReviveService revive, IUIContainerService ui, IGameStateManager gameState, ITimeProvider time, ILogger logger)
{
    private readonly Listeners _signals = new();
    private bool _hasRun;

    public NelvoPassAssetsController Assets => assets;

    private NelvoPassLiveOpData Data => rewards.Data;
    private string Id => Data.EventId;
    private bool IsInLobby => gameState.GameState == GameState.LOBBY;

    public async Task<bool> TryInitializeAsync(NelvoPassLiveOpData data)
    {
        if (!await assets.LoadSpriteAssetsAsync())
        {
            logger.Error("Attempt for the initialization of the Nelvo Pass V2 progress controller was not successful, load sprite assets failed.", NelvoPassLiveOpConst.Tag);
            return false;
        }
        popups.Initialize(rewards, assets.Assets);
        icon.Initialize(rewards);
        analytics.Initialize(rewards);
        UpdateData(data);
        return true;
    }

    /// <summary>The list of events has come anew.</summary>
    public void UpdateData(NelvoPassLiveOpData data)
    {
        rewards.Data = data;
        balance.SetTtl(data.ParentEventId, data.EndDate);
        // A season of one pass has that pass's name, and what was bought must outlive the season until all is paid.
        balance.SetTtl(data.EventId, NelvoPassUtils.GetRewardsTtl(data));
        icon.Update();
    }

    public void Start(bool isActivatedInThisSession)
    {
        Subscribe();
        icon.Show(assets.Assets.Badge).Forget();
        // Whoever comes back after the end only fetches his rewards.
        if (NelvoPassUtils.IsEventEnded(Data, time))
            return;
        _hasRun = true;
        if (isActivatedInThisSession)
            popups.ShowStart(NelvoPassLiveOpConst.EventStarted).Forget();
        else if (popups.IsEligibleForFtue)
            ShowMainPopup(NelvoPassLiveOpConst.EventStarted);
        ClaimFirstRewards();
    }

    /// <summary>Once a second is enough.</summary>
    public void UpdateTimer()
    {
        var left = TimeSpan.FromSeconds(Math.Ceiling((Data.EndDate - time.ServerTimeInMilliseconds) / 1000.0));
        if (popups.TimeLeft.Value == left)
            return;
        popups.TimeLeft.Value = left;
        icon.Count(time.ServerTimeInMilliseconds);
    }

    /// <summary>The game begins anew, and with it the pass.</summary>
    public void Forget()
    {
        _signals.End();
        analytics.Unsubscribe();
    }

    private void Subscribe()
    {
        _signals.Listen<NelvoPassStateUpdateSignal>(UpdateProgressData);
        _signals.Listen<NelvoPassShowMainPopupSignal>(ShowMainPopup, Id);
        _signals.Listen<NelvoPassShowOfferPopupSignal>(ShowOfferPopup, Id);
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushedShow, Id);
        _signals.Listen<NelvoPassOfferPurchaseClickedSignal>(Buy, Id);
        _signals.Listen<NelvoPassOfferPurchaseFailedSignal>(OnPurchaseFailed, Id);
        _signals.Listen<NelvoPassOfferPurchaseClaimSignal>(OnPurchaseSeen, Id);
        _signals.Listen<NelvoPassRestoreClaimFlowSignal>(OnRestored, Id);
        _signals.Listen<NelvoPassPurchaseCompleted>(OnPurchaseShown, Id);
        _signals.Listen<NelvoPassLobbyReturnSignal>(OnReturnToLobby);
    }

    private void UpdateProgressData(NelvoPassServerStateData news)
    {
        if (news.Events.Find(track => track.State?.EventId == Id)?.State is not { } state)
            return;
        analytics.UpdateMissionOverflow(Data.State, state);
        Data.State = state;
        icon.Update();
    }

    private void OnPushedShow(PushedLiveOpShowPayload show)
    {
        icon.IsAskedToShow = true;
        ShowMainPopup(show.NotificationType ?? "");
    }

    private void ShowMainPopup(string source) => ShowMain(source).Forget();

    private async Task ShowMain(string source)
    {
        await popups.ShowMain(source);
        icon.Update();
        // It was closed before all could be shown: it is his anyway.
        IsPurchaseInProgress = false;
    }

    private void ShowOfferPopup(NelvoPassSourceData source)
    {
        if (rewards.IsPurchased)
            TellBought();
        else
            popups.ShowOffer(source).Forget();
    }
}
