/*
 * Carries one island from its configuration to its end. InitializeAsync checks the data, fetches
 * or creates the progress and builds the controllers that StartAsync then uses; StartAsync
 * activates the island at the backend if needed, registers it and shows the badge. While it runs,
 * two sets of listeners take turns: outside the island only the request to enter is heard, inside
 * it the requests for the store, the popups and the exit. The controllers share one _viewData,
 * which the methods here refresh. EndAsync pays what is owed and takes it all down.
 */
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Runs one island: won levels pay tokens, tokens pay for buildings, and finished stages pay rewards.</summary>
public sealed class VanityIslandLiveOp(
    ILiveOpsActivationService _liveOpsActivationService, IActionSequencerService _actionSequencerService,
    IConfigDefaultsService _configDefaultsService, ITimeProvider _timeProvider, IVanityIslandDataProvider _vanityIslandDataProvider,
    IVanityIslandActiveEvent _vanityIslandActiveEvent, VanityIslandAssetsController _assetsController,
    IGenericRewardsDataFlowHandler _rewardsDataFlowHandler, IClaimableClientRewardsService _claimedRewards,
    IGiftManager _giftManager, IOfflineService _offline, ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : ScheduledLiveOp<VanityIslandLiveOpConfig>(logger, assetManager, metrics), IDisposable
{
    private const float PatienceSeconds = 60;
    private const int DaysAfterTheEnd = 7;

    private readonly VanityIslandViewData _viewData = new();
    /// <summary>
    /// _signals lasts until the island ends, while _outside and _inside are ended and filled again
    /// with each visit, so one set can be dropped without touching the others.
    /// </summary>
    private readonly Listeners _signals = new(), _outside = new(), _inside = new();
    /// <summary>
    /// The first source serves the asset download and is cancelled by a game restart; _end goes to
    /// the store and is cancelled when the island ends.
    /// </summary>
    private readonly CancellationTokenSource _cancellationTokenSource = new(), _end = new();
    private VanityIslandProgressionController? _progressionController;
    private VanityIslandTokensController? _tokensController;
    private VanityIslandPrizes? _prizes;
    private IVanityIslandData _dataModel = null!;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate;
    protected override LiveOpDataUpdateMode DataUpdateMode => LiveOpDataUpdateMode.Additive;

    public override void Tick()
    {
        // Seen in whole seconds: the views would write the same text with every frame.
        var left = TimeSpan.FromSeconds(Math.Floor((EndTime - _timeProvider.ServerTimeInMilliseconds) / 1000.0));
        if (_viewData.TimeLeft.Value != left)
            _viewData.TimeLeft.Value = left;
    }

    protected override bool ShouldWaitForAssetDownload() => true;
    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler() =>
        _assetsController.GetAssetDownloadHandler(Id, Data, _viewData, _cancellationTokenSource.Token);

    protected override Task<bool> InitializeAsync()
    {
        // Later code takes the store, the settings and the analytics for granted, so a lack of any
        // stops the island here, before progress is created.
        if (Data is not { Store: { Products.Length: > 0 } store, Settings: { } settings, Analytics: { } analytics })
            throw new InvalidOperationException($"the island {Id} needs a store with products, settings, and parameters for reports");
        var daysKept = _configDefaultsService.GetClientDefault("vanity_island_expiration_buffer_in_days", DaysAfterTheEnd);
        // Progress is kept beyond the end by this many days in milliseconds: 7 days are
        // 604,800,000. The cast to long matters, as from 25 days on the product no longer fits an
        // int.
        var until = EndTime + daysKept * (long)TimeSpan.FromDays(1).TotalMilliseconds;
        BaseData.SaveTogether(() =>
        {
            // Only a true answer brings the initial tokens; otherwise the count in the data stays
            // as it is.
            if (_vanityIslandDataProvider.GetOrCreate(Id, until, out _dataModel))
                _dataModel.SetTokens(settings.InitialTokens);
        });
        _tokensController = new(Data, _viewData, _dataModel, _giftManager, _actionSequencerService);
        _prizes = new(_viewData, until, _rewardsDataFlowHandler, _claimedRewards);
        _progressionController = new(
            _dataModel, _viewData, Data, _tokensController, _rewardsDataFlowHandler, _prizes, _assetsController.GetIslandItemAsset);
        _viewData.Id = Id;
        _viewData.Priority = Data.Priority ?? 0;
        _viewData.GrandPrizeRewards = store.GrandPrize;
        _viewData.AnalyticParams = analytics;
        _tokensController.UpdateViewData();
        _progressionController.InitializeViewData();
        analytics["event_id"] = Id;
        analytics["start_date"] = Data.StartDate;
        analytics["end_date"] = Data.EndDate;
        analytics["duration"] = TimeSpan.FromMilliseconds(Data.EndDate - Data.StartDate).TotalMinutes;
        _signals.Listen<GameRestartSignal>(() => _cancellationTokenSource.Cancel());
        return Task.FromResult(true);
    }

    protected override void OnDataUpdated(VanityIslandLiveOpConfig liveOpData)
    {
        Data.Store = liveOpData.Store ?? Data.Store;
        Data.Analytics = liveOpData.Analytics;
        Refresh();
    }

    protected override async Task StartAsync()
    {
        Tick();
        if (Data.Status is LiveOpConst.Eligible or LiveOpConst.Future)
            await ActivateLiveOp();
        // The clock is read after the activation, which can take a while, so an island that has
        // ended meanwhile is given no tokens.
        if (_timeProvider.ServerTimeInMilliseconds < EndTime)
            TokensWithoutIsland.GiveTo(_dataModel, _vanityIslandDataProvider);
        _tokensController!.Initialize();
        _tokensController.UpdateViewData();
        // Must precede listening for the entry: EnterVanity ignores the signal unless this island
        // is the registered one.
        _vanityIslandActiveEvent.Register(Id, _dataModel, _tokensController, _progressionController!);
        _prizes!.PayOwed();
        await _assetsController.ShowBadge();
        _outside.Listen<VanityIslandEnterIslandSignal>(EnterVanity);
    }

    public void Dispose()
    {
        _cancellationTokenSource.Dispose();
        _end.Dispose();
    }

    protected override Task EndAsync()
    {
        _assetsController.HideBadge().Forget();
        // A newer island may be registered already, and must stay so.
        if (_vanityIslandActiveEvent.EventId == Id)
            _vanityIslandActiveEvent.UnRegister(Id);
        _progressionController?.DeInitialize();
        _tokensController?.DeInitialize();
        _prizes?.PayOwed();
        _end.Cancel();
        // Both signals go out while _inside still listens, so that a player on the island is led
        // out through ExitVanity. That may start listening for a new entry, which _outside.End()
        // then removes.
        SignalBus.Get<VanityIslandCloseStoreSignal>().Invoke();
        SignalBus.Get<VanityIslandExitVanitySignal>().Invoke();
        _signals.End();
        _outside.End();
        _inside.End();
        // Comes after the listeners have ended, because a restart signal would otherwise cancel a
        // disposed source, which throws.
        Dispose();
        // The next island begins at the same moment. The device's own list would only bring this one back.
        if (!_offline.IsOffline && _timeProvider.ServerTimeInMilliseconds >= EndTime)
            SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        return Task.CompletedTask;
    }

    private async Task ActivateLiveOp()
    {
        var answer = await _liveOpsActivationService.ActivateLiveOps<VanityIslandLiveOpConfig>(Id, parentId: null, PatienceSeconds);
        // A failure leaves StartAsync through this exception, before the island is registered or
        // its badge shown.
        if (answer is not { IsSuccess: true, Data: { } entered })
            throw new InvalidOperationException($"Unable to activate vanity island live ops, id: {Id}, error: {answer.Error}");
        Data.Status = entered.Status;
        Data.Analytics = entered.Analytics;
        // Products stay as configured; only the rewards are taken from the answer, and an answer
        // without a store clears them.
        Data.Store!.StageRewards = entered.Store?.StageRewards;
        Data.Store.GrandPrize = entered.Store?.GrandPrize;
        Refresh();
        // Cached only now, so that the cache gets the status and rewards just merged.
        _liveOpsActivationService.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType ?? VanityIslandLiveOpRegistry.VanityTypeName, Data);
        SignalBus.Get<VanityIslandLiveOpActivatedSignal>().Invoke(_viewData);
    }

    private void Refresh()
    {
        _viewData.GrandPrizeRewards = Data.Store!.GrandPrize;
        _progressionController?.UpdateViewData();
    }

    private void EnterVanity(string source)
    {
        // A newer island may have begun before this one ends.
        if (_vanityIslandActiveEvent.EventId != Id)
            return;
        // Ended first, so that a second request can't enter again and double the listeners below.
        _outside.End();
        _tokensController!.UpdateViewData();
        Refresh();
        _inside.Listen<VanityIslandOpenShopSignal>(OnOpenShopRequested);
        _inside.Listen<VanityIslandShowCompletionPopupSignal>(() => OnShowCompletionPopup().Forget());
        _inside.Listen<VanityIslandOnCompleteAllItemsSignal>(CompleteAllItems);
        _inside.Listen<VanityIslandExitVanitySignal>(ExitVanity);
        _assetsController.EnterVanity(source, StepOutside);
    }

    private void ExitVanity()
    {
        StepOutside();
        _assetsController.ExitVanity();
    }

    private void StepOutside()
    {
        _inside.End();
        // An island that is ending or over must not be entered again.
        if (State is LiveOpEventState.Started or LiveOpEventState.Starting)
            _outside.Listen<VanityIslandEnterIslandSignal>(EnterVanity);
    }

    private void OnOpenShopRequested(VanityIslandOpenShopSignalPayload request)
    {
        _viewData.StoreOpenReason = request.source;
        _assetsController.ShowStore(request.lastItemClicked, _end.Token);
    }

    private async Task OnShowCompletionPopup()
    {
        try
        {
            await _assetsController.ShowCompletionPopupAndWaitForClose();
        }
        finally
        {
            // Sent even if the popup fails, so that whoever waits for it to close isn't left
            // waiting.
            SignalBus.Get<VanityIslandCompletionPopupClosedSignal>().Invoke();
        }
    }

    /// <summary>The player already has the grand prize, and sees it now.</summary>
    private void CompleteAllItems()
    {
        _prizes!.PayOwed();
        // Only the animation depends on a grand prize; without one the end popup is still queued.
        if (_viewData.GrandPrizeRewards?.Rewards is { } prize)
            PlayClaimRewardsAnimationFlowAction.Queue(_actionSequencerService, prize, _viewData.Priority, null);
        _actionSequencerService.AddAction(SequenceKind.Lobby, _assetsController.CreateShowEndPopup());
        ExitVanity();
    }
}
