using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Decides what happens next in one event: which popup answers a tap, when the player joins, and when it is over for him.</summary>
public sealed partial class TournamentFlowController(
    ITimeProvider time, IConfigDefaultsService configDefaults, TournamentLiveOpModel model, TournamentCommonDataModel common, TournamentLiveOpViewController views,
    TournamentStatesViewHandler steps, ITournamentViewDataController viewDataController, ITournamentRoundConfigController rounds, IGenericProgressService progress,
    ITournamentRoundRequestsController requests, ITournamentStatesProvider states, TournamentPayer payer, QuestAmongLevels amongLevels, TournamentLiveOpAnalyticsDispatcher reports,
    IPlayerState player, IGameStateManager gameState, IPreBoosterPopUpActivationHandler preBoosterPopUp, IGenericProgressController? multiplier = null)
{
    private const string BackendTriggersToggle = "client_tournament_backend_triggers";

    private readonly Listeners _signals = new();
    private string _eventId = "", _enrollSource = "";
    private TournamentLiveOpData _data = null!;
    private TournamentLiveOpViewData _viewData = null!;
    private bool _isWaitForEnroll, _isWaitAfterClaim, _isPreLevelActive, _shouldShowPreLevelAfterLeaderboard;

    private LeaderboardUserStateData? CurrentUserState => states.GetUserLeaderboardUserStateData(_data.Leaderboard?.LeaderboardUserId);
    private bool IsWaitForStateUpdate => _isWaitForEnroll || _isWaitAfterClaim;
    private bool IsEventTimerDisplayFinished => _viewData.TimeLeft.Value.TotalSeconds < 1;
    private bool ExpirationHoursIsPassed => _data.EndOfShow < time.ServerTimeInMilliseconds;
    private bool MayJoin => views.UIPublicInfoHasEntered() || (_data.IsRushRace && !_data.IsStreakQuest);
    private bool JoinsByForce => _data.Settings?.JoinsByForce != false;

    public void Initialize(string eventId, TournamentLiveOpData data, TournamentLiveOpViewData viewData)
    {
        (_eventId, _data, _viewData) = (eventId, data, viewData);
        Subscribe();
        states.OnRoundRewardsUpdated += rounds.OnRoundRewardsUpdated;
        if (model.HasFirstAppearance && GetUserStatus() != LeaderboardUserStatus.PreEnroll && !data.IsStreakQuest)
            ShowTournamentPopupByPlayerState(TournamentLiveOpConst.FirstAppearance);
        model.MarkFirstAppearance();
        if (!data.IsStreakQuest)
            return;
        OnLevelBackground(GetUserStatus() == LeaderboardUserStatus.Started);
        amongLevels.Begin(() => _data, ShowLeaderboard);
        RefreshBadge();
    }

    public void Deinitialize()
    {
        _signals.End();
        states.OnRoundRewardsUpdated -= rounds.OnRoundRewardsUpdated;
        if (_data.IsStreakQuest)
            amongLevels.End();
    }

    public LeaderboardUserStatus GetUserStatus() => (states.CurrentUserLeaderboardStateData
        ?? _data.Leaderboard?.LeaderboardState?.UsersStates?.Find(user => user.LeaderboardUserId == _data.Leaderboard.LeaderboardUserId))?.Status ?? LeaderboardUserStatus.None;

    // 1. Something asks for a popup.

    public void ShowTournamentPopupByPlayerState(string source)
    {
        if (IsWaitForStateUpdate || (IsEventTimerDisplayFinished && _data.Status is not (LiveOpConst.CompensationPeriod or LiveOpConst.PendingRewards)))
        {
            views.ShowLoader();
            if (source == LiveOpConst.BadgeClicked)
                AskAgain();
        }
        else if (HasRoundEnded())
            ShowEndRoundResult(source);
        else
            ShowByStatus(CurrentUserState?.Status ?? LeaderboardUserStatus.None, source);
    }

    /// <summary>What the icon waits for may have got lost with its line.</summary>
    private void AskAgain()
    {
        if (_isWaitForEnroll)
            requests.QueueEnrollRequest();
        else if (_isWaitAfterClaim)
            requests.SendEndRoundRequest();
        else
            requests.SendGetLastEventState();
    }

    public void InvokeTrigger(string triggerName)
    {
        if (!_isPreLevelActive || triggerName == LiveOpConst.ContinueWinScreen)
            ShowTournamentPopupByPlayerState(triggerName);
    }

    private bool HasRoundEnded() => _data.EventType switch
    {
        TournamentLiveOpConst.Tournament => _data.IsInCompensationPeriod || states.IsEndRound,
        TournamentLiveOpConst.Race => _data.IsInCompensationPeriod,
        TournamentLiveOpConst.StreakQuest => CurrentUserState is { Status: LeaderboardUserStatus.Completed } user && states.TargetPoint > 0 && user.Score == states.TargetPoint,
        _ => false,
    };

    private void ShowByStatus(LeaderboardUserStatus status, string source)
    {
        switch (_data.EventType, status)
        {
            case (TournamentLiveOpConst.Tournament, LeaderboardUserStatus.PreEnroll): OpenPublicUIInfo(source); break;
            case (TournamentLiveOpConst.Tournament, LeaderboardUserStatus.BeforeLb): views.ShowJoin(source); break;
            case (TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest, LeaderboardUserStatus.PreEnroll):
                if (MayJoin)
                    views.ShowJoin(source);
                else
                    OpenPublicUIInfo(source);
                break;
            case (TournamentLiveOpConst.Race, LeaderboardUserStatus.Completed):
            case (TournamentLiveOpConst.Tournament or TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest, LeaderboardUserStatus.Started):
                views.ShowTournamentPopup(source);
                break;
            case (TournamentLiveOpConst.StreakQuest, LeaderboardUserStatus.Completed): ShowCompletedQuest(source); break;
        }
    }

    private void ShowCompletedQuest(string source)
    {
        if (model.LastLeaderboardSeenScore == states.TargetPoint)
            views.ShowTournamentEndRoundPopup(viewDataController.CreateEndPopupViewData(source, shouldShowXButton: false));
        else if (CurrentUserState?.IsWinner == true)
            views.ShowTournamentPopup(source);
        else
            views.ShowJoin(source);
    }

    /// <summary>Nobody is asked for a name who hasn't asked for the event. Who has one already is let in.</summary>
    private void OpenPublicUIInfo(string source)
    {
        if (source != LiveOpConst.BadgeClicked)
            return;
        if (views.UIPublicInfoHasEntered())
            EnrollToRound(source);
        else
        {
            common.LastAskedForName = _eventId;
            views.ShowPlayerUIInfoPopup(TournamentLiveOpConst.RaceBadgeClick);
        }
    }

    private void OnBadgeClicked()
    {
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(_eventId, TournamentAnalyticTriggerType.BadgeClicked, ""));
        ShowTournamentPopupByPlayerState(LiveOpConst.BadgeClicked);
    }

    private void OnPushedShow(PushedLiveOpShowPayload show)
    {
        if (configDefaults.GetToggle(BackendTriggersToggle))
            InvokeTrigger(show.Reason ?? "");
    }

    private void OnShowLeaderboard(TournamentShowLeaderboardSignalPayload asked) => ShowLeaderboard(asked.Source);

    private void ShowLeaderboard(string source)
    {
        if (GetUserStatus() is LeaderboardUserStatus.Started or LeaderboardUserStatus.Completed)
            views.ShowTournamentPopup(source);
    }

    // 2. The player joins.

    public void TryEnrollOnActivation(string eventType)
    {
        if (eventType == TournamentLiveOpConst.Tournament)
            TryEnrollToRound(TournamentLiveOpConst.EventActivated);
    }

    public void TryEnrollFromMidLevel()
    {
        if (gameState.GameState == GameState.NORMALSEQUENCE)
            TryEnrollBeforeLevel();
    }

    public void TryEnrollToRound(string source)
    {
        if (JoinsByForce)
            EnrollToRound(source);
    }

    public void EnrollToRound(string source)
    {
        _enrollSource = source;
        if (GetUserStatus() != LeaderboardUserStatus.PreEnroll || _data.Status != LiveOpConst.Active || !MayJoin || states.IsInCooldown)
            return;
        requests.QueueEnrollRequest();
        _isWaitForEnroll = true;
    }

    private void TryEnrollBeforeLevel()
    {
        if (JoinsByForce && _data.EventType is TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest)
            EnrollToRound(TournamentLiveOpConst.PreLevel);
    }

    private void OnPreLevelVisibility(bool isActive)
    {
        _isPreLevelActive = isActive;
        if (isActive)
            TryEnrollBeforeLevel();
    }

    private void OnCredentialsEntered(string? source)
    {
        if (_data.EventType == TournamentLiveOpConst.Tournament)
            TryEnrollToRound(TournamentLiveOpConst.CredentialEntered);
        else if (source == TournamentLiveOpConst.RaceBadgeClick && common.LastAskedForName == _eventId)
        {
            // Whatever else the name has taken, the event is still asked for.
            SignalBus.Get<LobbyChoiceSignal>().Invoke();
            views.ShowJoin(LiveOpConst.BadgeClicked);
        }
    }

    private void OnUserEnrolled()
    {
        views.HideLoader();
        RefreshBadge();
        ShowByStatus(GetUserStatus(), TournamentLiveOpConst.Enroll);
        ResetRound();
    }

    /// <summary>What was seen of the last climb.</summary>
    private void ResetRound()
    {
        if (!_data.IsStreakQuest)
            return;
        ShowRedDot(true);
        model.ResetLastSeenScore();
        model.UpdateLeaderboardLastSeenScore(0);
        model.MarkFallingStepSeen(false);
    }

    // 3. There is news.

    private void OnDataChanged(TournamentLiveOpData data)
    {
        _data = data;
        reports.UpdateData(data);
        if (data.TournamentLiveOpState?.StreakStateAndConfig is { } streak)
            progress.SetData(streak);
        if (data.Leaderboard is { } board)
            states.UpdateData(board.LeaderboardState);
    }

    private void OnLeaderboardUpdated()
    {
        _isWaitAfterClaim = false;
        if (CurrentUserState?.Status > LeaderboardUserStatus.PreEnroll)
            _isWaitForEnroll = false;
        steps.OnLeaderboardUpdated(states.GetLeaderboardStateData());
        steps.OnRoundConfigUpdated(rounds.GetRoundConfig(states.CurrentRoundIndex));
        RefreshBadge();
    }

    // 4. The icon.

    private void RefreshBadge() => views.ShowBadgeRankAndStatusIndicators(viewDataController.CreateTournamentBadgeViewData());

    private void ShowRedDot(bool isOn)
    {
        model.UpdateBadgeRedIndicator(isOn);
        _viewData.BadgeIndicatorEnabled.Value = isOn;
    }

    private void OnPopupShown(TournamentPopupShownPayload shown)
    {
        if (shown.EventId == _eventId)
            ShowRedDot(false);
    }

    private void OnThresholdPassed() => ShowRedDot(true);

    private void OnBadgeAppeared()
    {
        if (ExpirationHoursIsPassed)
        {
            views.HideIcon(_data.Settings?.IconContainerType ?? default).Forget();
            return;
        }
        if (multiplier != null)
            views.ShowIconIdleProgress(multiplier.GetViewData(model.HasFirstAppearance, !common.ShouldShowFtue(_data.EventType, _data.EventSubType), _data.IsInCompensationPeriod));
        if (!_data.IsStreakQuest && !(_data.IsRace && GetUserStatus() == LeaderboardUserStatus.Completed) && GetUserStatus() != LeaderboardUserStatus.Started)
            return;
        views.ShowBadgePointsAccumulation(_viewData.BadgeAnimationsPriority);
        RefreshBadge();
    }

    private void OnCooldownStarted()
    {
        var end = states.CurrentUserLeaderboardStateData?.CooldownExpireTime ?? 0;
        var (now, settings) = (time.ServerTimeInMilliseconds, _data.Settings ?? new());
        _viewData.CooldownTimeLeft.Value = TimeSpan.FromMilliseconds(end - now);
        if (settings.SchedulerEndDate < now || end >= settings.SchedulerEndDate - (long)TimeSpan.FromMinutes(settings.BlockLastMinutes).TotalMilliseconds)
        {
            EndEvent();
            return;
        }
        ShowRedDot(false);
        RefreshBadge();
    }

    /// <summary>A round that was lost isn't the end of the event: only from there on the levels count.</summary>
    private void OnFinishedStatusDisplayed()
    {
        if (model.UserLevelProgressAtEndEvent > 0 && _data.Leaderboard?.Settings?.levelsToShowBadge is { } levels && player.Progress >= model.UserLevelProgressAtEndEvent + levels)
            EndEvent();
    }

    private void OnLevelBackground(bool isClimbing) => amongLevels.Dress(_data, isClimbing);

    private void OnFtue(TournamentFtueTriggerPayload trigger)
    {
        common.MarkFtue(_data.EventType, _data.EventSubType);
        views.ShowFtue(trigger.Source).Forget();
    }

    private void OnPopupClosed(TournamentPopupClosePayload closed)
    {
        if (!_shouldShowPreLevelAfterLeaderboard)
            return;
        _shouldShowPreLevelAfterLeaderboard = false;
        SignalBus.Get<global::Core.Signal.ReopenPreBoosterPopUpSignal>().Invoke();
    }

    private void EndEvent() => SignalBus.Get<TournamentEndEventSignal>().Invoke(_eventId);

    private void Subscribe()
    {
        _signals.Listen<TournamentPendingRewardsPeriodSignal>(OnPendingRewardsPeriod, _eventId);
        _signals.Listen<OnCredentialsEnteredSignal>(OnCredentialsEntered);
        _signals.Listen<UserEnrolledToTournamentRoundSignal>(OnUserEnrolled, _eventId);
        _signals.Listen<TournamentLiveOpDataChangedSignal>(OnDataChanged, _eventId);
        _signals.Listen<TournamentIconFinishedStatusDisplayedSignal>(OnFinishedStatusDisplayed, _eventId);
        _signals.Listen<TournamentLeaderboardUpdatedSignal>(OnLeaderboardUpdated, _eventId);
        _signals.Listen<TournamentPopupShownSignal>(OnPopupShown);
        _signals.Listen<TournamentUserPassedThresholdSignal>(OnThresholdPassed, _eventId);
        _signals.Listen<TournamentForceJoinedSignal>(OnForceJoin, _eventId);
        _signals.Listen<TournamentFtueTriggerSignal>(OnFtue, _eventId);
        _signals.Listen<TournamentBadgeClickedSignal>(OnBadgeClicked, _eventId);
        _signals.Listen<TournamentInfoButtonClickedSignal>(() => views.ShowInfo(LiveOpConst.InfoClicked).Forget(), _eventId);
        _signals.Listen<TournamentIconViewEnableSignal>(OnBadgeAppeared, _eventId);
        _signals.Listen<TournamentRoundRewardsClaimedSignal>(OnRoundRewardsClaimed, _eventId);
        _signals.Listen<TournamentPopupSentEnroll>(EnrollToRound, _eventId);
        _signals.Listen<TournamentUserEndRound>(OnRoundRewardsClaimed, _eventId);
        _signals.Listen<TournamentUserLostRound>(OnRoundLost, _eventId);
        _signals.Listen<TournamentLeaderboardClaimReward>(OnTournamentLeaderboardClaimReward, _eventId);
        _signals.Listen<TournamentResetEndRoundSignal>(OnTournamentResetEndRoundSignal, _eventId);
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushedShow, _eventId);
        _signals.Listen<PreLevelVisibilityStatusChangedSignal>(OnPreLevelVisibility);
        _signals.Listen<TournamentCooldownExpiredSignal>(OnBadgeAppeared, _eventId);
        _signals.Listen<CrocBoardBackgroundStatusSignal>(OnLevelBackground, _eventId);
        _signals.Listen<TournamentCooldownStartedSignal>(OnCooldownStarted, _eventId);
        _signals.Listen<TournamentShowLeaderboardSignal>(OnShowLeaderboard, _eventId);
        _signals.Listen<TournamentInvokePopupSignal>(InvokeTrigger, _eventId);
        _signals.Listen<TournamentPopupCloseSignal>(OnPopupClosed);
    }
}
