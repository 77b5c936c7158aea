/*
 * Drives one album event from download to farewell. InitializeAsync builds the season model and
 * progression controller and hands them to provider, trading and views. StartAsync activates the
 * event on the backend, fills the view data, then opens trading and registers the album.
 * OnAlbumComplete can end a round early, and EndAsync chooses between end of season, end of round
 * and plain teardown. All three finish in DeInitializeEvent, whose work is done once. The one
 * _viewData object is shared by progression, provider and views, so it is filled in place and
 * never replaced.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime;
using Modules.CardsLiveOp.Runtime.Actions;
using Modules.CardsLiveOp.Runtime.Controllers;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Game.Lobby.Menu;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Modules.CardsLiveOp;

/// <summary>Runs one album, and reads from top to bottom as it happens: known, begun, full or over.</summary>
public sealed class CardsLiveOp(
    AlbumSeasonsDataModel seasons, CardsAssetsController assets, AlbumViewController views, CardsTradingController trading,
    CardsActiveEvent albums, CardsDataProviderFactory providers, ILiveOpsActivationService activation,
    IConfigDefaultsService configDefaults, ITimeProvider time, IActionSequencerService sequencer,
    IMenuNavigationService menu, IAssetManager assetManager, IMetricsReporter metrics, ILogger logger)
    : ScheduledLiveOp<CardsLiveOpData>(logger, assetManager, metrics), IDisposable
{
    private const float PatienceSeconds = 60;

    private readonly Listeners _signals = new();
    /// <summary>
    /// Its token goes to trading, the views and the registered CardsEvent, and its cancelled state
    /// is also what turns IsAlive off for good.
    /// </summary>
    private readonly CancellationTokenSource _cancellation = new();
    private readonly AlbumViewData _viewData = new();
    private AlbumSeasonDataModel _dataModel = null!;
    private AlbumProgressionController? _progression;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate;

    /// <summary>
    /// The end plus a configured number of days in milliseconds: the default 7 adds 604,800,000.
    /// The offset is read as a float, so half a day works too and adds 43,200,000.
    /// </summary>
    private long Ttl => EndTime
        + (long)(configDefaults.GetClientDefault(CardsLiveOpConst.TtlDaysOffset, (float)CardsLiveOpConst.DefaultTtlDays) * CardsLiveOpConst.Day);
    /// <summary>
    /// True from the moment InitializeAsync has made the progression controller until
    /// DeInitializeEvent cancels the token.
    /// </summary>
    private bool IsAlive => _progression != null && !_cancellation.IsCancellationRequested;
    /// <summary>
    /// Looked up by Id at each use, so the code counts on the factory to return the provider that
    /// InitializeAsync prepared.
    /// </summary>
    private ICardsDataProvider Provider => providers.Create(Id);

    // 1. The event is known: its pictures are downloaded, and the player's cards are loaded.

    protected override bool ShouldWaitForAssetDownload() => true;
    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler() => assets.GetAssetDownloadHandler(Id, Data);

    protected override Task<bool> InitializeAsync()
    {
        // The order matters: progression needs the initialized model, trading needs progression,
        // and the views take the trading view data, which is read only after trading is
        // initialized.
        _dataModel = new AlbumSeasonDataModel(Id, seasons);
        _dataModel.Initialize(Ttl);
        _progression = new AlbumProgressionController(_viewData, Data, _dataModel, time);
        _progression.Initialize();
        Provider.Initialize(Data, _viewData);
        trading.Initialize(assets, _progression, Provider, Id, _cancellation.Token);
        views.Initialize(Id, assets, _viewData, _dataModel, Data, trading.CardsTradingViewData, _cancellation.Token);
        _signals.Listen<AlbumCompletedSignal>(OnAlbumComplete, Id);
        // A restart goes straight to teardown, without the completion tasks or the farewell that
        // EndAsync may bring.
        _signals.Listen<GameRestartSignal>(DeInitializeEvent);
        return Task.FromResult(true);
    }

    protected override void OnDataUpdated(CardsLiveOpData liveOpData)
    {
        if (State == LiveOpEventState.Started)
            UpdateControllersConfigData();
    }

    // 2. Its time has come: the backend lets the player in.

    protected override async Task StartAsync()
    {
        // Comes first because activation can replace Data.Config, from which the assets, sets,
        // prize and packs below are read.
        await ActivateLiveOp();
        assets.UpdateCardsAssets(Data);
        views.SubscribeOnStart();
        await InitializeViewData();
        // The game may restart during the awaits above. Without this check a dismantled album
        // would be registered again, and nothing would remove it.
        if (!IsAlive)
            return;
        // Trading takes in what friends have sent, so it starts when the cards are known.
        trading.OnEventStart();
        albums.Register(new CardsEvent(Id, Data.Priority ?? 0, Data.EventKey, _progression!, _dataModel, assets, _cancellation.Token));
        SignalBus.Get<CardsEventActivationSignal>().Invoke(Id, Data);
        // The album introduces itself before it opens them. Its own queue, in turn, is already empty: packs in there are opened without a popup.
        if (Data.Config.Packs is { } known && seasons.BringPacksTo(Id, Ttl, known.Keys) is { Count: > 0 } packs)
            PlayClaimRewardsAnimationFlowAction.Queue(sequencer, packs, PlayClaimRewardsAnimationFlowAction.PacksPriority, null);
        _signals.Listen<CardsSilentClaimCompletedSignal>(views.OnSilentClaimCompleted);
    }

    private async Task ActivateLiveOp()
    {
        // With any other status there is nothing to activate, and the start goes on with the data
        // at hand.
        if (Data.Status is not (LiveOpConst.Eligible or LiveOpConst.Future))
            return;
        var answer = await activation.ActivateLiveOps<CardsLiveOpData>(Id, Data.ParentEventId, PatienceSeconds);
        // Throwing leaves StartAsync before trading opens or the album is registered.
        if (!answer.IsSuccess)
            throw new InvalidOperationException($"Unable to activate cards live ops, id: {Id}, error: {answer.Error}");
        UpdateDataPostActivation(answer.Data);
    }

    private void UpdateDataPostActivation(CardsLiveOpData? activated)
    {
        // Unlike a failed answer, a successful one without data does not stop the start: the old
        // status and config stay in use.
        if (activated == null)
        {
            Logger.Error($"[{GetType().Name}] Activation data returned as null", CardsLiveOpConst.CardsLogsTag);
            return;
        }
        // Only status and config are taken over; dates, priority and ids stay. Both are set before
        // the controllers and the cached copy are updated, so these see the activated values.
        Data.Status = activated.Status;
        Data.Config = activated.Config;
        UpdateControllersConfigData();
        activation.UpdateCachedLiveOpDataAfterActivation(Id, CardsLiveOpConst.CardsEventType, Data);
    }

    private async Task InitializeViewData()
    {
        _viewData.Id = Id;
        _viewData.Priority = Data.Priority ?? 0;
        _viewData.Prize = Data.Config.GrandPrize;
        _viewData.SubEventIndex = Data.SubEventIndex;
        var colors = await AssetManager.LoadAssetAsync<SeasonalAlbumSetsColorsRegistry>(
            assets.GetCardsLiveOpAsset(CardsLiveOpConst.SetsColorsAsset), new LogOptions(nameof(CardsLiveOp), LogEnabled: true, "AssetManagement"));
        foreach (var set in Data.Config.Sets)
        {
            // Positions count from 1 and colours from 0, so the set at position 1 asks for colour
            // 0. If the registry did not load, the set is white.
            _viewData.SetsData[set.Id] =
                CardsDataUtility.SetDataToViewData(
                    set, _dataModel, assets.GetCardsLiveOpAsset,
                    colors.Result?.GetSetColor(set.Position - 1) ?? Nelvora.Engine.Color.White);
        }
        // Runs last, when every set already has its view data.
        _progression!.InitializeViewData();
    }

    private void UpdateControllersConfigData()
    {
        _progression?.OnLiveOpDataUpdate(Data);
        Provider.OnLiveOpDataUpdate(Data);
        views.OnLiveOpDataUpdate(Data);
    }

    public override void Tick()
    {
        _progression!.UpdateTimeLeft();
        if (trading.CardsTradingViewData.Enabled)
            trading.UpdateTimeToReset();
    }

    // 3. The album is full. If there is time enough, the next round begins with a new one.

    private void OnAlbumComplete(CardsLiveOpData _)
    {
        // The album stays open until its end if this was the last round or the next would not fit.
        // With NextBlockLastMinutes at 60, exactly 60 minutes left is too little, since the
        // comparison includes equality; 61 is enough.
        if (Data.SubEventIndex >= Data.LastSubEventIndex
            || time.ServerTimeInMilliseconds + Data.Config.NextBlockLastMinutes * TimeSpan.MillisecondsPerMinute >= EndTime)
            return;
        // Must be set before End, because EndAsync reads it to tell a finished round from an event
        // taken back.
        _progression!.GivesWay = true;
        End();
    }

    // 4. It is over. An event that was only taken back, or a game that closes, leaves everything but its lesson as it is.

    protected override async Task EndAsync()
    {
        if (!IsAlive)
            return;
        // Checked before GivesWay, so a round that gives way after the end time still gets the
        // season's farewell.
        var isSeasonOver = time.ServerTimeInMilliseconds >= EndTime;
        SignalBus.Get<CardsCancelFtueSignal>().Invoke(isSeasonOver);
        var priority = configDefaults.GetClientDefault(CardsLiveOpConst.EndEventPriority, Data.Priority ?? 0);
        if (isSeasonOver)
            await EndMainEvent(priority);
        else if (_progression!.GivesWay)
            await EndSubEvent(priority);
        else
            DeInitializeEvent();
    }

    private async Task EndMainEvent(int priority)
    {
        // Closes the album while its views still work; DeactivateEvent dismantles them.
        if (menu.IsInScreen(configDefaults.GetClientDefault(CardsLiveOpConst.AlbumScreenLobbyIndex, CardsLiveOpConst.DefaultLobbyIndex)))
            await views.CloseOpenPopupsAndScreen();
        await DeactivateEvent();
        SignalBus.Get<CardsEventEndedSignal>().Invoke("season_ended");
        QueueEnd(new CardsEndEventAction(assets.GetCardsLiveOpAsset(CardsLiveOpConst.EndEventPopup), priority));
    }

    private async Task EndSubEvent(int priority)
    {
        await DeactivateEvent();
        // There is no popup between rounds, but this action still takes a turn in the lobby, and
        // the completion signal follows it.
        QueueEnd(new WaitForSequenceAction(priority));
    }

    private void QueueEnd(GameAction end)
    {
        var farewell = new ActionSequence { Priority = end.Priority };
        farewell.AddAction(end);
        // Attached before queueing, so a sequence that ends quickly is not missed. The handler is
        // static and needs nothing from this event, which is dismantled by then.
        farewell.Completed += OnEndEventPopupActionComplete;
        sequencer.AddAction(SequenceKind.Lobby, farewell);
    }

    private static void OnEndEventPopupActionComplete(IAction action) => SignalBus.Get<CardsEndEventActionCompletedSignal>().Invoke();

    /// <summary>Rewards that the player has earned are paid first.</summary>
    private async Task DeactivateEvent()
    {
        await views.RunCompletionTasksInSequencerAsync();
        activation.DeactivateLiveOps(Id, Data.ParentEventId, completed: true);
        // Last, because it cancels the token that the views' completion tasks may still depend on.
        DeInitializeEvent();
    }

    private void DeInitializeEvent()
    {
        // Restart and EndAsync can both lead here, for example when the game restarts while
        // EndMainEvent is waiting. The second call finds the token cancelled and does nothing.
        if (!IsAlive)
            return;
        albums.UnRegister(Id);
        _progression!.DeInitialize();
        views.DeInitialize();
        trading.Deinitialize();
        _cancellation.Cancel();
        _signals.End();
    }

    public void Dispose() => _cancellation.Dispose();
}
