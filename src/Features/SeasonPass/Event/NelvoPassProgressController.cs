using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Keeps one pass current, opens its popups when something asks for them, and ends it.</summary>
public sealed partial class NelvoPassProgressController(
    NelvoPassAssetsController assets, NelvoPassRewardsController rewards, SeasonPassPopups popups, NelvoPassIconController icon,
    NelvoPassAnalyticsController analytics, SeasonPassSale sale, INelvoPassBalanceDataProvider balance,
    IActionSequencerService sequencer, ILiveOpsActivationService activation, ITimeProvider time, ILogger logger)
{
    private readonly Listeners _signals = new(), _pushes = new();

    public NelvoPassAssetsController Assets => assets;

    private NelvoPassLiveOpData Data => rewards.Data;
    private string Id => Data.EventId;

    /// <summary>Meanwhile a full pass doesn't end.</summary>
    public bool IsPurchaseInProgress => sale.IsPurchaseInProgress;

    /// <summary>Meanwhile none ends.</summary>
    public bool IsBeingPaidFor => sale.IsBeingPaidFor;

    public async Task<bool> TryInitializeAsync(NelvoPassLiveOpData? data)
    {
        if (data == null)
        {
            logger.Error(
                "Attempt for the initialization of the Nelvo Pass V2 progress controller was not successful, data is null.",
                NelvoPassLiveOpConst.Tag);
            return false;
        }
        if (!await assets.LoadSpriteAssetsAsync() && !NelvoPassUtils.IsEventEnded(data, time))
        {
            logger.Error(
                "Attempt for the initialization of the Nelvo Pass V2 progress controller was not successful, load sprite assets failed.",
                NelvoPassLiveOpConst.Tag);
            return false;
        }
        popups.Initialize(rewards, assets.Assets);
        icon.Initialize(rewards);
        analytics.Initialize(rewards);
        sale.Initialize(rewards, popups, assets.Assets);
        UpdateData(data);
        // A level that was begun before the pass could start already brings points.
        _signals.Listen<NelvoPassStateUpdateSignal>(UpdateProgressData);
        return true;
    }

    /// <summary>A new list of events has arrived.</summary>
    public void UpdateData(NelvoPassLiveOpData data)
    {
        // While the list was being read, points may have come.
        if (data.EventId == Data.EventId && Data.State.MetaData?.LastTimeUpdate > data.State.MetaData?.LastTimeUpdate)
            data.State = Data.State;
        rewards.Data = data;
        balance.SetTtl(data.ParentEventId, data.EndDate);
        // A season with a single pass has the same id as that pass. Purchases must be kept beyond the season until all rewards are paid.
        balance.SetTtl(data.EventId, NelvoPassUtils.GetRewardsTtl(data));
        icon.UpdateBadgeData();
    }

    public bool TryStart(bool isActivatedInThisSession)
    {
        try
        {
            Start(isActivatedInThisSession);
            return true;
        }
        catch (Exception error)
        {
            logger.Error(
                $"Attempt for the start of the Nelvo Pass V2 progress controller was not successful. Error: {error}",
                NelvoPassLiveOpConst.Tag);
            return false;
        }
    }

    private void Start(bool isActivatedInThisSession)
    {
        Subscribe();
        sale.Begin();
        icon.ShowIcon(assets.Assets.Badge).Forget();
        // After the end, the player can only claim rewards.
        if (NelvoPassUtils.IsEventEnded(Data, time))
            return;
        if (isActivatedInThisSession)
            popups.ShowEventStartPopup(NelvoPassLiveOpConst.EventStarted).Forget();
        else if (popups.IsNewToPlayer)
            sequencer.AddAction(SequenceKind.Lobby, new RunTaskGameAction(Teach, Data.Priority ?? NelvoPassLiveOpConst.DefaultPriority));
        sale.ClaimFirstRewards();
    }

    /// <summary>Once a second is enough.</summary>
    public void UpdateTimer()
    {
        var left = TimeSpan.FromSeconds(Math.Ceiling((Data.EndDate - time.ServerTimeInMilliseconds) / 1000.0));
        if (popups.TimeLeft.Value == left)
            return;
        popups.TimeLeft.Value = left;
        icon.UpdateTimer(time.ServerTimeInMilliseconds);
    }

    /// <summary>Called when the game restarts, and the pass with it.</summary>
    public void Unsubscribe()
    {
        _signals.End();
        _pushes.End();
        sale.Unsubscribe();
        analytics.Unsubscribe();
    }

    private void Subscribe()
    {
        _signals.Listen<NelvoPassShowMainPopupSignal>(ShowMainPopup, Id);
        _signals.Listen<NelvoPassShowOfferPopupSignal>(ShowOfferPopup, Id);
        _pushes.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushedShow, Id);
    }

    private void UpdateProgressData(NelvoPassServerStateData serverState)
    {
        if (serverState.Events.Find(track => track.State?.EventId == Id)?.State is not { } state)
            return;
        analytics.UpdateMissionOverflow(Data.State, state);
        Data.State = state;
        icon.UpdateBadgeData();
        // A start without a connection goes on from here.
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType, Data);
    }

    private void OnPushedShow(PushedLiveOpShowPayload show)
    {
        icon.BackendTriggerActivated = true;
        ShowMainPopup(show.NotificationType ?? "");
    }

    /// <summary>Shows the tutorial unasked, after what a buyer still gets.</summary>
    private Task Teach()
    {
        ShowMainPopup(NelvoPassLiveOpConst.EventStarted);
        return Task.CompletedTask;
    }

    private void ShowMainPopup(string source) => ShowMain(source).Forget();

    private async Task ShowMain(string source)
    {
        // A purchase made in the open popup still goes on.
        if (popups.IsMainDisplayed)
            return;
        await popups.ShowMain(source);
        icon.UpdateBadgeState();
        sale.OnRoadClosed();
    }

    private void ShowOfferPopup(NelvoPassSourceData sourceData)
    {
        if (rewards.IsPurchased)
            sale.LogAlreadyBought();
        else if (!NelvoPassUtils.IsEventEnded(Data, time))
            popups.ShowOffer(sourceData).Forget();
    }
}
