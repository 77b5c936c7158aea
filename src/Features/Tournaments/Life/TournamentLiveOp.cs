using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tournament.Runtime.AreYouSure;
using Quillfen.Nelvora.TriggerResolver;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Runs one tournament, race or streak quest, and reads from top to bottom as it happens: known, begun, its time passes, over.</summary>
public sealed partial class TournamentLiveOp(
    Container container, ITimeProvider time, ITriggersBus triggers, ILiveOpModelProvider<TournamentLiveOpModel> models, ILiveOpModelProvider<TournamentCommonDataModel> commonModels,
    IGenericProgressService progress, IGenericProgressRewardsService progressRewards, ILiveOpsActivationService activation, IConfigDefaultsService configDefaults,
    IClaimableClientRewardsService claimed, ITournamentPreLevelProvider preLevel, IAreYouSureService areYouSure, TutorialsDataModel tutorials, IUserInfo user, IPlayerState player,
    IJsonSerializer json, IAssetManager assets, IMetricsReporter metrics, ILogger logger)
    : ScheduledLiveOp<TournamentLiveOpData>(logger, assets, metrics), IActivationScheduledLiveOp, ITriggerListener
{
    public const string Multiplier = "multiplier";

    private const string ControllerKind = "tournamentLiveOp", ViewType = "popup";
    private const float PatienceSeconds = 60;

    private readonly Listeners _signals = new();
    private readonly TournamentLiveOpViewController _views = container.Create<TournamentLiveOpViewController>();
    private readonly ITournamentRoundConfigController _rounds = container.Resolve<ITournamentRoundConfigController>();
    private readonly ITournamentRoundRequestsController _requests = container.Resolve<ITournamentRoundRequestsController>();
    private TournamentStatesProvider _states = null!;
    private TournamentLiveOpAnalyticsDispatcher? _reports;
    private TournamentStatesViewHandler? _steps;
    private TournamentViewDataController? _viewDataController;
    private TournamentFlowController? _flow;
    private TournamentAreYouSureController? _areYouSureController;
    private TournamentLiveOpAreYouSureAchievement? _achievement;
    private IGenericProgressController? _multiplier;
    private TournamentLiveOpViewData? _viewData;
    private TournamentLiveOpModel? _model;
    private bool _isEventFinished;
    private long _secondShown, _nextQuestion;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.RewardsTtl;

    public bool Started => Data.Status == LiveOpConst.Active && _flow?.GetUserStatus() is null or LeaderboardUserStatus.BeforeLb or LeaderboardUserStatus.Started;

    private int Priority => Data.Priority ?? TournamentLiveOpConst.UsualPriority;
    private TournamentLiveOpSettings Settings => Data.Settings ?? new();
    private string ModelKey => $"{user.UserId}_{Id}";
    private string LastRewardsId => LiveOpsUtility.GetLiveOpsClientRewardsId(Data.EventType, Data.EventSubType, Id, $"{_states.CurrentRoundIndex}");

    // 1. It is known: its pictures are fetched.

    protected override bool ShouldWaitForAssetDownload() => true;

    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler()
    {
        _views.Id = Id;
        TakeLooks();
        return new RequiredAndOptionalAssetDownloadHandler(Id, AssetManager, _views.Assets, null, Logger);
    }

    protected override Task<bool> InitializeAsync() => Task.FromResult(_views.Assets.Count > 0);

    private void TakeLooks() => _views.TryUpdateAsset(Data.Theme?.ClientAssets, Data.EventType, Data.EventSubType);

    // 2. Its time has come: the backend lets the player in, and it shows itself.

    protected override async Task StartAsync()
    {
        _states = new TournamentStatesProvider(time, container.Resolve<ILiveOpsSubject>(), Logger, _rounds);
        _reports = new TournamentLiveOpAnalyticsDispatcher(Id, Data, progress, Logger);
        if (!await IsEligible())
            throw new InvalidOperationException($"Unable to start Tournament, not activated. state was {Data.Status} for event id {Id}");
        if (!InitializeLiveOp())
            return;
        if (_states.IsLastRound && !Settings.RepeatsLastRound && claimed.IsRewardAlreadyClaimed(LastRewardsId))
        {
            EndTournament();
            return;
        }
        triggers.Listen(this, Data.DisplayTriggers?.Select(static trigger => trigger.Trigger) ?? []);
        _signals.Listen<TournamentEndEventSignal>(EndTournament, Id);
        _signals.Listen<OnLiveOpsStateDataUpdatedSignal<LiveOpsResponse>>(OnGetStateDataFromLiveOp);
        _signals.Listen<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>(OnGetStateDataFromLiveOp);
        if (!UpdateTimeLeft() || State != LiveOpEventState.Starting)
            return;
        if (IsBadgeShouldBeActive)
            ShowBadge().Forget();
        preLevel.Register(Id, Data.EventType ?? "", Priority, _viewDataController!, _views, _model!);
        _flow!.FinishClaim();
        if (Data.IsStreakQuest && _states.CurrentUserLeaderboardStateData is { } own && (own.IsLoser || own.Status == LeaderboardUserStatus.PreEnroll)
            && time.ServerTimeInMilliseconds >= Settings.SchedulerEndDate)
            SignalBus.Get<TournamentEndEventSignal>().Invoke(Id);
    }

    private async Task<bool> IsEligible() => Data.Status switch
    {
        LiveOpConst.Active or LiveOpConst.CompensationPeriod or LiveOpConst.PendingRewards => true,
        LiveOpConst.Eligible or LiveOpConst.Future => await TryActivateLiveOp(),
        _ => false,
    };

    private async Task<bool> TryActivateLiveOp()
    {
        var answer = await activation.ActivateLiveOps<TournamentLiveOpData>(Id, null, PatienceSeconds);
        if (!answer.IsSuccess)
        {
            if (answer.Error != "timeout")
                Complain($"Can't activate Tournament event, id: {Id}, error: {answer.Error}");
            SignalBus.Get<TournamentActivatedFailedSignal>().Invoke(new(Id, answer.ShortError));
            return false;
        }
        if (answer.Data?.Leaderboard is not { } board)
        {
            Complain($"Can't activate Tournament event, id: {Id}, LeaderboardStateAndConfig Data is null");
            return false;
        }
        Data.TournamentLiveOpState = answer.Data.TournamentLiveOpState;
        Data.Status = LiveOpConst.Active;
        if (board.LeaderboardUserId is { Length: > 0 } name)
            _states.UpdateLeaderboardUserId(name);
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType ?? "", Data);
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Id, TournamentAnalyticTriggerType.TournamentActivated, ""));
        return true;
    }

    private bool InitializeLiveOp()
    {
        TakeStates();
        _model = models.Load(ModelKey);
        InitializeMultiplier();
        TakeViewData(_model);
        if (!UpdateTimeLeft())
            return false;
        MakeFlow(_model);
        _flow!.TryEnrollFromMidLevel();
        return true;
    }

    /// <summary>How the round stands, and what it asks for.</summary>
    private void TakeStates()
    {
        var board = Data.Leaderboard;
        _requests.Initialize(Id, Settings.TournamentTopic);
        _states.Initialize(Id, board?.LeaderboardUserId, Data.EventType ?? "");
        _rounds.Initialize(Id, board?.TournamentRoundsConfig);
        _steps = new TournamentStatesViewHandler(Id, ViewType, new LeaderboardTournamentsDataConverter());
        _states.UpdateData(board?.LeaderboardState);
        _steps.Initialize(_states.GetLeaderboardStateData(), _rounds.GetRoundConfig(_states.CurrentRoundIndex));
    }

    private void TakeViewData(TournamentLiveOpModel model)
    {
        _viewData = new TournamentLiveOpViewData
        {
            Id = Id,
            Priority = Priority,
            BadgeAnimationsPriority = Priority - 1,
            SequenceKind = Settings.SequenceKind,
            DisplayTriggers = Data.DisplayTriggers,
            IsEndRound = IsEndRound,
        };
        _viewData.BadgeIndicatorEnabled.Value = model.IsBadgeRedIndicatorEnable;
        // The time that is left may be another now.
        _states.OnStateUpdated = _ => (_viewData.IsEndRound, _secondShown) = (IsEndRound, 0);
    }

    private void MakeFlow(TournamentLiveOpModel model)
    {
        var common = commonModels.Load(TournamentLiveOpConst.TournamentCommon);
        _reports!.SetTournamentStatesProvider(_states);
        _reports.SetTournamentRoundConfigsController(_rounds);
        _reports.SetTournamentLiveOpViewData(_viewData!);
        _viewDataController = container.Create<TournamentViewDataController>(WithMultiplier(_states, _rounds, _views, _reports, model, common, _steps!));
        _viewDataController.Initialize(Data, _viewData!);
        _views.Initialize(_viewDataController);
        _reports.UpdateData(Data);
        JoinQuitConfirmation();
        var payer = container.Create<TournamentPayer>(Id, _states, _rounds, container.Create<TournamentActivationRewardsController>(_states));
        var amongLevels = container.Create<QuestAmongLevels>(Id, model, _views, _states);
        _flow = container.Create<TournamentFlowController>(
            WithMultiplier(model, common, _views, _steps!, _viewDataController, _rounds, _requests, _states, _reports, payer, amongLevels));
        _flow.Initialize(Id, Data, _viewData!);
    }

    private bool IsEndRound => Data.IsInCompensationPeriod || (!Data.IsStreakQuest && _states.IsEndRound);

    private void InitializeMultiplier()
    {
        if (Data.TournamentLiveOpState?.StreakStateAndConfig is not { Config: { } config } streak)
            return;
        _multiplier = new GenericProgressControllerFactory(Id, config, progressRewards, Logger).Create(Multiplier, ControllerKind);
        if (_model!.LastSeenStreakState is { } seen)
            SignalBus.Get<GenericProgressDataUpdatedSignal>().Invoke(seen);
        progress.SetData(streak);
    }

    private object[] WithMultiplier(params object[] arguments) => _multiplier == null ? arguments : [.. arguments, _multiplier];

    private void JoinQuitConfirmation()
    {
        _areYouSureController = new TournamentAreYouSureController(Id, AssetManager, progress, _views, _states);
        container.BindInstance(_areYouSureController).As<ITournamentAreYouSureController>();
        _areYouSureController.LoadAsset();
        if (_views.AreYouSureV2Asset is not { } content)
            return;
        _achievement = container.Create<TournamentLiveOpAreYouSureAchievement>(Id, Data, content, _states);
        areYouSure.RegisterToContentFlow(_achievement);
    }

    /// <summary>It stands in the lobby as soon as there is one.</summary>
    private async Task ShowBadge()
    {
        if (!await TryShowTournamentIcon())
        {
            if (State is not (LiveOpEventState.Starting or LiveOpEventState.Started))
                return;
            Complain($"Can't show icon for Tournament event, status : {Data.Status}");
            End();
            return;
        }
        if (_states.CurrentUserLeaderboardStateData?.Status == LeaderboardUserStatus.PreEnroll)
            _flow?.TryEnrollOnActivation(Data.EventType ?? "");
    }

    private async Task<bool> TryShowTournamentIcon()
    {
        _viewData!.TournamentBadge = await _views.ShowIcon(_viewDataController!.CreateTournamentBadgeViewData());
        if (Data.IsStreakQuest)
        {
            _views.ShowBadgePointsAccumulation(Priority);
            if (configDefaults.GetToggle(TournamentLiveOpConst.StreakQuestFtueToggleKey) && _states.CurrentUserLeaderboardStateData?.Status == LeaderboardUserStatus.PreEnroll
                && !tutorials.GetMetaData(Data.EventSubType ?? "", TournamentLiveOpConst.StreakQuestFtueFirstPart, false))
                SignalBus.Get<StartStreakQuestFtueSignal>().Invoke(new(
                    Id, Data.EventSubType ?? "", SequenceKind.Lobby, new StreakQuestLobbyTutorialStepAction(_views.GetFtueAsset(1), Priority, Id), Priority + LiveOpConst.FTUE_PRIORITY));
        }
        return _viewData.TournamentBadge != null;
    }

    public void OnTriggerInvoked(string triggerName) => _flow?.InvokeTrigger(triggerName);

    // 4. It is over, for the player or for everybody.

    private void EndTournament()
    {
        _isEventFinished = true;
        End();
    }

    protected override async Task EndAsync()
    {
        _reports?.DeinitializeAnalyticSignal();
        if (_states == null)
            return;
        SignalBus.Get<LiveOpAbortSignal>().Invoke(Id);
        SignalBus.Get<AbortTutorialSignal>().Invoke(Id);
        _signals.End();
        _flow?.Deinitialize();
        triggers.UnListen(this);
        preLevel.UnRegister(Id);
        _multiplier?.Deinitialize();
        _areYouSureController?.Deinitialize();
        if (_achievement != null)
            areYouSure.UnRegisterToContentFlow(_achievement);
        _steps?.End();
        _states.End();
        _requests.End();
        if (_isEventFinished)
            TellEnd();
        await _views.HideIcon(Settings.IconContainerType);
    }

    private void TellEnd()
    {
        activation.DeactivateLiveOps(Id, null, completed: true);
        PlayerPrefs.Current.Delete(ModelKey);
        PlayerPrefs.Current.Delete(Id);
        SignalBus.Get<TournamentDeactivatedSignal>().Invoke(Id);
        SignalBus.Get<LiveOpEndedSignal>().Invoke(Id);
    }

    private void Complain(string what) => Logger.Error(what, TournamentLiveOpConst.Tag);
}
