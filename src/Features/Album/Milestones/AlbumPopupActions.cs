/*
 * Holds the album popups that wait their turn in the lobby. Run passes TryToShow to the base
 * action, which calls the Show of the concrete class and logs its errors. Most Show methods first
 * check a saved mark and the album's token, then open the popup, set the mark and wait until it is
 * closed. The mark is set only once the popup is open, so a failed attempt can be repeated. The
 * starter pack also grants its packs before the popup, under a claim id of its own.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime.Actions;

/// <summary>Shows one popup of an album in the lobby. If it fails, the lobby goes on.</summary>
public abstract class AlbumPopupAction(int priority) : GameAction(priority)
{
    protected IPopupService PopupService { get; private set; } = null!;
    protected ICardsTutorialService Tutorials { get; private set; } = null!;
    private IConfigDefaultsService _configDefaults = null!;

    [Inject]
    public void Inject(IPopupService popupService, ICardsTutorialService tutorials, IConfigDefaultsService configDefaults) =>
        (PopupService, Tutorials, _configDefaults) = (popupService, tutorials, configDefaults);

    public override void Run() => RunToTheEnd(TryToShow);

    protected abstract Task Show();

    /// <summary>
    /// Needs both: the tutorial has not been shown for this key, and the configuration has it
    /// switched on.
    /// </summary>
    protected bool IsTutorialActive(string eventKey) =>
        !Tutorials.IsFtueShown(eventKey) && _configDefaults.GetToggle(CardsLiveOpConst.TutorialToggle);

    /// <summary>Returns the place from which the player has come, for reports.</summary>
    protected string SourceOf(string eventKey) => IsTutorialActive(eventKey) ? LiveOpConst.Ftue : "new_album";

    protected void CompleteStep(string eventKey, int step, string name)
    {
        // Outside the tutorial the step is dropped without a report.
        if (IsTutorialActive(eventKey))
            SignalBus.Get<CardsTutorialStepCompletedSignal>().Invoke(new CardsTutorialStepCompletePayload(step, name));
    }

    protected void LogError(string error) => Logger?.Error(error, CardsLiveOpConst.CardsLogsTag);

    private async Task TryToShow()
    {
        try
        {
            // An error in Show is logged and ends there, so the action still completes.
            // Cancellation is let through.
            await Show();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            LogError($"Error while trying to run {GetType().Name} action\n {error}");
        }
    }
}

/// <summary>The player meets the first album of a kind.</summary>
public sealed class CardsUnlockedPopupAction(IAsset? popupAsset, string eventKey, string eventId, CancellationToken token, int priority)
    : AlbumPopupAction(priority)
{
    private const int TutorialStep = 1;
    private const string TutorialStepName = "album_unlocked";

    public override bool ShouldBlockFlow => true;

    protected override async Task Show()
    {
        // The popup is asked for last, only when all the checks before it pass. Returning here
        // leaves both marks unset, so a later action can try again.
        if (popupAsset == null
            || Tutorials.IsFeatureUnlockPopupShown(eventKey)
            || token.IsCancellationRequested
            || await PopupService.ShowAsync(
                popupAsset, new CardsSpecialEventPopupViewData(RewardsData: null, SourceOf(eventKey)), token) is not { } popup)
            return;
        Tutorials.SetFeatureUnlockPopupShown(eventKey, true);
        // The unlock popup also counts as this event's introduction; otherwise
        // CardsEventStartAction would introduce the same album a second time.
        Tutorials.SetEventStartPopupShown(eventId, true);
        // The marks are set before this wait, so a game closed with the popup open does not show
        // it again.
        await popup.UntilClosed();
        CompleteStep(eventKey, TutorialStep, TutorialStepName);
    }
}

/// <summary>A later album begins, or a later round.</summary>
public sealed class CardsEventStartAction(
    string eventId, IAsset? reCompletePopupAsset, IAsset? startPopupAsset,
    GenericRewardsData? grandPrize, int iteration, CancellationToken token, int priority)
    : AlbumPopupAction(priority)
{
    protected override async Task Show()
    {
        // The grand prize must begin with a chest; a missing or empty reward list ends the action.
        // Iteration 0 or 1 takes the start popup, 2 and later the recompletion popup, and a
        // missing asset shows nothing.
        if (Tutorials.IsEventStartPopupShown(eventId)
            || token.IsCancellationRequested
            || grandPrize?.Rewards is not [GenericRewardChestData chest, ..]
            || (iteration <= 1 ? startPopupAsset : reCompletePopupAsset) is not { } asset)
            return;
        // The popup lists what is inside the chest, not the chest itself.
        var data = new CardsEventStartPopupViewData(
            iteration, new CardsSpecialEventPopupViewData(new GenericRewardsData(chest.RewardItems), ""));
        if (await PopupService.ShowAsync(asset, data, token) is not { } popup)
        {
            LogError($"[{GetType().Name}] Error while trying to show cards start event popup, iteration: {iteration}");
            return;
        }
        Tutorials.SetEventStartPopupShown(eventId, true);
        await popup.UntilClosed();
    }
}

/// <summary>Says farewell to a season that is over already.</summary>
public sealed class CardsEndEventAction(IAsset? endEventPopupAsset, int priority) : AlbumPopupAction(priority)
{
    private IGameShutdownCancellationTokenProvider _shutdown = null!;

    [Inject]
    public void Construct(IGameShutdownCancellationTokenProvider shutdown) => _shutdown = shutdown;

    protected override async Task Show()
    {
        // CardsLiveOp queues this after its teardown has cancelled the album's token, so only the
        // shutdown token can still carry the popup. No mark is kept.
        if (endEventPopupAsset != null
            && await PopupService.ShowAsync(
                endEventPopupAsset, new CardsSpecialEventPopupViewData(RewardsData: null, ""), _shutdown.Token) is { } popup)
            await popup.UntilClosed();
        else
            LogError("Error while trying to show cards end event popup");
    }
}

/// <summary>The first packs of a season. The player has them once, however often they are announced.</summary>
public sealed class CardsSeasonalPackPopupAction(IAsset popupAsset, CardsLiveOpData album, CancellationToken token, int priority)
    : AlbumPopupAction(priority)
{
    private const int TutorialStep = 2;
    private const string TutorialStepName = "first_pack";

    private IGenericRewardsDataFlowHandler _rewards = null!;
    private IClaimableClientRewardsService _claimed = null!;
    private CardsActiveEvent _albums = null!;

    public override bool ShouldBlockFlow => true;

    private List<IGenericRewardData> Packs => album.Config.SeasonStartPacks?.Rewards ?? [];
    private string EventId => album.EventId ?? "";

    [Inject]
    public void Construct(IGenericRewardsDataFlowHandler rewards, IClaimableClientRewardsService claimed, CardsActiveEvent albums) =>
        (_rewards, _claimed, _albums) = (rewards, claimed, albums);

    protected override async Task Show()
    {
        if (Tutorials.IsSeasonalPackGranted(EventId) || token.IsCancellationRequested)
            return;
        // One payload serves both the grant and the claim, so both are reported with the same
        // details.
        var payload = Payload();
        // Granted before the popup, so the packs are saved even if it cannot be shown. In that
        // case the next run shows the popup with isNew false and plays no claim.
        var isNew = TryGrant(payload);
        if (await PopupService.ShowAsync(
            popupAsset,
            new CardsSpecialEventPopupViewData(album.Config.SeasonStartPacks, SourceOf(album.EventKey)),
            token) is not { } popup)
        {
            LogError("Error while trying to show starter pack popup view");
            return;
        }
        Tutorials.SetSeasonalPackGranted(EventId, true);
        await popup.UntilClosed();
        CompleteStep(album.EventKey, TutorialStep, TutorialStepName);
        // Packs of an earlier run were opened when the album started.
        if (!isNew)
            return;
        // Raised only while these packs are claimed. The finally block lowers it even if the claim
        // fails, so it does not stay on for later packs.
        _albums.OpensNextPack = true;
        try
        {
            await _rewards.PlayRewardsClaim(Packs, payload, claimChestSilently: false);
        }
        finally
        {
            _albums.OpensNextPack = false;
        }
    }

    private bool TryGrant(InventoryUpdatePayload payload)
    {
        // Built from the event's type, subtype and id, so each event has one grant, whatever the
        // popup mark says.
        var id = LiveOpsUtility.GetLiveOpsClientRewardsId(album.EventType, album.EventSubType, album.EventId, "season_start");
        if (_claimed.IsRewardAlreadyClaimed(id))
            return false;
        // Packs and claimed mark are saved together; packs without the mark would be granted again
        // on the next run.
        BaseData.SaveOrUndo(() =>
        {
            _rewards.QueueRewards(Packs, payload, id);
            _claimed.AddClaimedReward(id, album.EndDate, EventId);
        });
        return true;
    }

    private InventoryUpdatePayload Payload()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.SeasonalAlbumEventStarted, isWithCachedDefaults: false);
        payload.AddExtraInfo("event_id", album.EventId);
        payload.AddExtraInfo("parent_event_id", album.ParentEventId);
        payload.AddExtraInfo("configuration_name", album.Analytics.ConfigurationName);
        payload.AddExtraInfo("source", "starter_pack");
        return payload;
    }
}
