/*
 * Runs one event from asset download to clean-up. StartAsync gets the player in through the
 * entrance, takes the newest board, fills states, rounds and view data, and then builds the flow
 * objects, which share those instances and talk through signals carrying the event's id. Tick and
 * data updates both lead to UpdateTimeLeft, which refreshes the clocks, asks the backend for the
 * result or finishes the event. EndTournament ends it for good and tells the backend, while a
 * plain End only takes down what runs here. The order in StartAsync and InitializeLiveOp matters,
 * because later steps read what earlier ones set.
 */
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tournament.Runtime.AreYouSure;
using Quillfen.Nelvora.TriggerResolver;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Runs one tournament, race or streak quest. The file follows its life from top to bottom: known, started, running, over.</summary>
public sealed partial class TournamentLiveOp(
    Container container, ITimeProvider time, ITriggersBus triggers, IClaimableClientRewardsService claimed, ITournamentPreLevelProvider preLevel,
    IPlayerState player, IJsonSerializer json, IAssetManager assets, IMetricsReporter metrics, ILogger logger)
    : ScheduledLiveOp<TournamentLiveOpData>(logger, assets, metrics), IActivationScheduledLiveOp, ITriggerListener
{
    public const string Multiplier = "multiplier";

    internal const string ViewType = "popup";

    private readonly Listeners _signals = new();
    private readonly TournamentLiveOpViewController _views = container.Create<TournamentLiveOpViewController>();
    private readonly ITournamentRoundConfigController _rounds = container.Resolve<ITournamentRoundConfigController>();
    private readonly ITournamentRoundRequestsController _requests = container.Resolve<ITournamentRoundRequestsController>();
    private readonly TournamentMemory _memory = container.Create<TournamentMemory>();
    private readonly TournamentMultipliers _multipliers = container.Create<TournamentMultipliers>();
    /// <summary>
    /// Null until StartAsync creates it, in spite of its type, so EndAsync checks it before any
    /// clean-up.
    /// </summary>
    private TournamentStatesProvider _states = null!;
    private TournamentEntrance? _entrance;
    private TournamentLiveOpAnalyticsDispatcher? _reports;
    private TournamentStatesViewHandler? _steps;
    private TournamentViewDataController? _viewDataController;
    private RunningTournament? _tournament;
    private TournamentBadge? _badge;
    private TournamentJoining? _joining;
    private TournamentRoundEnd? _roundEnd;
    private TournamentFlowController? _flow;
    private TournamentQuitWarning? _quitWarning;
    private IGenericProgressController? _multiplierController;
    private TournamentLiveOpViewData? _viewData;
    private TournamentLiveOpModel? _model;
    /// <summary>
    /// Set only by EndTournament. It makes EndAsync leave the event and forget its saved model, and
    /// lets UpdateTimeLeft notice that a signal handler has ended the event.
    /// </summary>
    private bool _isEventFinished;
    /// <summary>
    /// _secondShown is the last server second that Tick handled, and 0 forces a refresh.
    /// _nextRequest is the server time in milliseconds before which the result isn't asked for
    /// again, and 0 means it was never asked for.
    /// </summary>
    private long _secondShown, _nextRequest;

    public override long StartTime => Data.StartDate;
    /// <summary>
    /// RewardsTtl and not EndDate, since a result is still awaited and paid after EndDate.
    /// </summary>
    public override long EndTime => Data.RewardsTtl;

    /// <summary>
    /// The pattern covers three cases: no status yet, as before MakeFlow creates _tournament,
    /// BeforeLb and Started. Each still needs an active event.
    /// </summary>
    public bool Started =>
        Data.Status == LiveOpConst.Active && _tournament?.GetUserStatus() is null or LeaderboardUserStatus.BeforeLb or LeaderboardUserStatus.Started;

    private int Priority => Data.Priority ?? TournamentLiveOpConst.UsualPriority;
    private int BadgeAnimationPriority => Priority - 1;
    private TournamentLiveOpSettings Settings => Data.Settings ?? new();

    /// <summary>Only cups are paid under this id. A paid race asks the backend once more, and a paid streak quest ends with its result.</summary>
    private string LastRewardsId => LiveOpsUtility.GetLiveOpsClientRewardsId(Data.EventType, Data.EventSubType, Id, $"{_states.CurrentRoundIndex}");

    // 1. The event is known: its pictures are downloaded.

    protected override bool ShouldWaitForAssetDownload() => true;
    protected override bool OnlyPays => IsEventEnded;

    /// <summary>
    /// The id and the looks come first, because the handler is built from the assets that TakeLooks
    /// chooses.
    /// </summary>
    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler()
    {
        _views.Id = Id;
        TakeLooks();
        return new RequiredAndOptionalAssetDownloadHandler(Id, AssetManager, _views.Assets, optionalAssets: null, Logger);
    }

    protected override Task<bool> InitializeAsync() => Task.FromResult(_views.Assets.Count > 0);

    private void TakeLooks() => _views.TryUpdateAsset(Data.Theme?.ClientAssets, Data.EventType, Data.EventSubType);

    // 2. Its time has come: the backend lets the player in, and the event appears in the lobby.

    protected override async Task StartAsync()
    {
        // Made before the eligibility check, since activation already writes the user's
        // leaderboard id into it.
        _states = new TournamentStatesProvider(time, container.Resolve<ILiveOpsSubject>(), Logger, _rounds);
        _reports = container.Create<TournamentLiveOpAnalyticsDispatcher>(Id, Data);
        _entrance = container.Create<TournamentEntrance>(Id);
        if (!await IsEligible(_entrance))
            throw new InvalidOperationException($"Unable to start Tournament, not activated. state was {Data.Status} for event id {Id}");
        await TakeLatestBoard();
        if (!InitializeLiveOp())
            return;
        // A cup whose last round was paid in an earlier run is finished here instead of being
        // shown again. This needs the round index that InitializeLiveOp has just read.
        if (_states.IsLastRound && !Settings.RepeatsLastRound && claimed.IsRewardAlreadyClaimed(LastRewardsId))
        {
            EndTournament();
            return;
        }
        triggers.Listen(this, Data.DisplayTriggers?.Select(static trigger => trigger.Trigger) ?? []);
        _signals.Listen<TournamentEndEventSignal>(EndTournament, Id);
        // No id is given for these two, because a response can hold several events; the handler
        // picks its own out by id.
        _signals.Listen<OnLiveOpsStateDataUpdatedSignal<LiveOpsResponse>>(OnGetStateDataFromLiveOp);
        _signals.Listen<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>(OnGetStateDataFromLiveOp);
        // Runs a second time, because the first call came before MakeFlow and _roundEnd couldn't
        // hear of a pending prize then. A handler may have ended the event meanwhile, which the
        // state shows.
        if (!UpdateTimeLeft() || State != LiveOpEventState.Starting)
            return;
        // Not awaited, so the start doesn't hang on the lobby or on loading the icon.
        if (IsBadgeShouldBeActive)
            ShowBadge().Forget();
        preLevel.Register(Id, Data.EventType ?? "", Priority, _viewDataController!, _views, _model!);
        // Needs _roundEnd to be listening, so that the leaderboard update in answer can clear its
        // wait flag.
        _roundEnd!.CatchUp();
    }

    private async Task<bool> IsEligible(TournamentEntrance entrance)
    {
        if (Data.Status is LiveOpConst.Active or LiveOpConst.CompensationPeriod or LiveOpConst.PendingRewards)
            return true;
        // Only an eligible or future event asks the backend; a status in neither list fails
        // without a request, and StartAsync then throws.
        return Data.Status is LiveOpConst.Eligible or LiveOpConst.Future && await TryActivateLiveOp(entrance);
    }

    private async Task<bool> TryActivateLiveOp(TournamentEntrance entrance)
    {
        if (await entrance.Enter() is not { } told)
            return false;
        // Changes the current data object: other news may have replaced it in the meantime.
        Data.TournamentLiveOpState = told.TournamentLiveOpState;
        Data.Status = LiveOpConst.Active;
        if (told.Leaderboard?.LeaderboardUserId is { Length: > 0 } name)
            _states.UpdateLeaderboardUserId(name);
        // Saved after the changes above, so that the cached copy holds the new state and the
        // active status.
        entrance.Remember(Data);
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Id, TournamentAnalyticTriggerType.TournamentActivated, ""));
        return true;
    }

    /// <summary>
    /// Messages that came after the list of events, such as the end of a round, were only stored, since nothing here listened yet. They are read now.
    /// </summary>
    private async Task TakeLatestBoard()
    {
        var kept = await container.Resolve<ILiveOpsDataFetcherService>().GetCachedEventAsync(Id);
        // The negated comparison also covers a board without a state: null >= 9 is false, so the
        // stored state is taken. Version 7 gives way to 9, while 9 stays against 9.
        if (Data.Leaderboard is { } board
            && kept?.data?.ToObject<TournamentLiveOpData>()?.Leaderboard?.LeaderboardState is { } latest
            && !(board.LeaderboardState?.Version >= latest.Version))
            board.LeaderboardState = latest;
    }

    private bool InitializeLiveOp()
    {
        TakeStates();
        _model = _memory.Load(Id);
        _multiplierController = _multipliers.Begin(Id, Data, _model.LastSeenStreakState);
        TakeViewData(_model);
        // Needs _viewData, whose clocks it sets. If the time is already over, the flow is never
        // made, which is why EndAsync allows for null there.
        if (!UpdateTimeLeft())
            return false;
        MakeFlow(_model);
        _joining!.TryEnrollFromMidLevel();
        return true;
    }

    /// <summary>Reads the standings and the settings of the round.</summary>
    private void TakeStates()
    {
        var board = Data.Leaderboard;
        _requests.Initialize(Id, Settings.TournamentTopic);
        _states.Initialize(Id, board?.LeaderboardUserId, Data.EventType ?? "");
        _rounds.Initialize(Id, board?.TournamentRoundsConfig);
        _steps = new TournamentStatesViewHandler(Id, ViewType, new LeaderboardTournamentsDataConverter());
        // OnStateUpdated isn't set yet, so the first board reaches _steps through Initialize below
        // and not through the callback.
        _states.UpdateData(board?.LeaderboardState);
        _steps.Initialize(_states.GetLeaderboardStateData(), _rounds.GetRoundConfig(_states.CurrentRoundIndex));
    }

    private void TakeViewData(TournamentLiveOpModel model)
    {
        _viewData = new TournamentLiveOpViewData
        {
            Id = Id,
            Priority = Priority,
            BadgeAnimationsPriority = BadgeAnimationPriority,
            SequenceKind = Settings.SequenceKind,
            DisplayTriggers = Data.DisplayTriggers,
            IsEndRound = IsEndRound,
        };
        _viewData.BadgeIndicatorEnabled.Value = model.IsBadgeRedIndicatorEnable;
        // For a cup the flag follows the standings at once. For a race or streak quest it can only
        // be kept or cleared here, and OnGetStateDataFromLiveOp raises it.
        _states.OnStateUpdated = state =>
        {
            // A race's last point still flies to its icon.
            _viewData.IsEndRound = IsEndRound && (_viewData.IsEndRound || Data.EventType == TournamentLiveOpConst.Tournament);
            // The time left may have changed.
            _secondShown = 0;
            _steps!.OnLeaderboardUpdated(state);
            _steps.OnRoundConfigUpdated(_rounds.GetRoundConfig(_states.CurrentRoundIndex));
        };
    }

    /// <summary>
    /// Creates the parts in the order of their dependencies: _tournament before _badge, both before
    /// _joining and _roundEnd, and _flow last, since it is given all of them.
    /// </summary>
    private void MakeFlow(TournamentLiveOpModel model)
    {
        _reports!.SetTournamentStatesProvider(_states);
        _reports.SetTournamentRoundConfigsController(_rounds);
        _reports.SetTournamentLiveOpViewData(_viewData!);
        var common = _memory.LoadCommon();
        // Only some events multiply what is won.
        object[] multiplier = _multiplierController == null ? [] : [_multiplierController];
        _viewDataController = container.Create<TournamentViewDataController>(
            [_states, _rounds, _views, _reports, model, common, _steps!, .. multiplier]);
        _viewDataController.Initialize(Data, _viewData!);
        _views.Initialize(_viewDataController);
        _reports.UpdateData(Data);
        _quitWarning = container.Create<TournamentQuitWarning>(Id, Data, _views, _states);
        _tournament = container.Create<RunningTournament>(Id, Data, _viewData!, _states);
        _badge = container.Create<TournamentBadge>([_tournament, _views, _viewDataController, model, common, .. multiplier]);
        var payer = container.Create<TournamentPayer>(Id, _states, _rounds, container.Create<TournamentActivationRewardsController>(_states));
        _joining = container.Create<TournamentJoining>(_tournament, _badge, _views, _requests, _states, payer, model);
        _roundEnd = container.Create<TournamentRoundEnd>(_tournament, _badge, payer, _views, _viewDataController, _requests, _states, _rounds, model);
        _flow = container.Create<TournamentFlowController>(
            _tournament, _badge, _joining, _roundEnd, _views, _viewDataController, _requests,
            _states, model, common, container.Create<QuestAmongLevels>(Id, model, _views, _states));
        // Started only once all parts exist, since a signal may reach one that calls another.
        _quitWarning.Start();
        _badge.Start();
        _joining.Start();
        _roundEnd.Start();
        _flow.Start();
    }

    private bool IsRunning => State is LiveOpEventState.Starting or LiveOpEventState.Started;
    /// <summary>
    /// A streak quest looks at the compensation period alone; cups and races also follow the
    /// round's standings.
    /// </summary>
    private bool IsEndRound => Data.IsEventInCompensationPeriod || (!Data.IsStreakQuest && _states.IsEndRound);

    /// <summary>Shows the event's icon as soon as there is a lobby.</summary>
    private async Task ShowBadge()
    {
        if (!await TryShowTournamentIcon())
        {
            // An event that is over stays until it has paid, but no longer needs an icon.
            if (!IsRunning || IsEventEnded)
                return;
            Complain($"Can't show icon for Tournament event, status : {Data.Status}");
            // A plain End, so the backend isn't told that the player is done, and the saved model
            // stays.
            End();
            return;
        }
        if (_states.CurrentUserLeaderboardStateData?.Status == LeaderboardUserStatus.PreEnroll)
            _joining?.TryEnrollOnActivation();
    }

    private async Task<bool> TryShowTournamentIcon()
    {
        _viewData!.TournamentBadge = await ShowIcon();
        // The icon may have been removed while it loaded, for instance by an earlier run of the event that ends late.
        if (_viewData.TournamentBadge == null && IsRunning)
            _viewData.TournamentBadge = await ShowIcon();
        // The event may have ended in the meantime: then nothing would remove what it shows from now on.
        if (!IsRunning)
            return false;
        if (Data.IsStreakQuest)
        {
            _views.ShowBadgePointsAccumulation(Priority);
            if (_states.CurrentUserLeaderboardStateData?.Status == LeaderboardUserStatus.PreEnroll)
                container.Create<StreakQuestTeacher>().TryStart(Id, Data.EventSubType ?? "", _views, Priority);
        }
        return _viewData.TournamentBadge != null;
    }

    private Task<IconView?> ShowIcon() => _views.ShowIcon(_viewDataController!.CreateTournamentBadgeViewData());

    public void OnTriggerInvoked(string triggerName) => _flow?.InvokeTrigger(triggerName);

    // 3. Its time passes: see TournamentLiveOp.Time.cs.

    // 4. The event is over, for the player or for everybody.

    private void EndTournament()
    {
        // Must be set before End, since EndAsync reads it to decide whether to call NotifyOfEnd.
        _isEventFinished = true;
        End();
    }

    protected override async Task EndAsync()
    {
        // Ended before StartAsync created the states: nothing was attached, so there is nothing to
        // undo.
        if (_states == null)
            return;
        SignalBus.Get<LiveOpAbortSignal>().Invoke(Id);
        SignalBus.Get<AbortTutorialSignal>().Invoke(Id);
        // After the event's popups have closed, since they report it.
        _reports?.DeinitializeAnalyticSignal();
        _signals.End();
        _flow?.End();
        _roundEnd?.End();
        _joining?.End();
        _badge?.End();
        triggers.UnListen(this);
        preLevel.UnRegister(Id);
        _multiplierController?.Deinitialize();
        _quitWarning?.End();
        _steps?.End();
        _states.End();
        _requests.End();
        if (_isEventFinished)
            NotifyOfEnd();
        // Comes last, so a slow icon doesn't delay the clean-up or the end signals.
        await _views.HideIcon(Settings.IconContainerType);
    }

    /// <summary>
    /// For a finished event only: it leaves at the backend and drops the saved model before it
    /// announces the end, so listeners hear of it when both are done.
    /// </summary>
    private void NotifyOfEnd()
    {
        _entrance?.Leave();
        _memory.Forget(Id);
        SignalBus.Get<TournamentDeactivatedSignal>().Invoke(Id);
        SignalBus.Get<LiveOpEndedSignal>().Invoke(Id);
    }

    private void Complain(string what) => Logger.Error(what, TournamentLiveOpConst.Tag);
}
