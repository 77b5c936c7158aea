/*
 * Brings the player into a round and pays the reward for it. The different ways in meet in
 * EnrollToRound, which checks the conditions, queues the request and raises IsWaitForEnroll. An
 * updated leaderboard lowers that flag once the player's status has moved on. A forced join clears
 * what was seen, pays the reward and may open the leaderboard. _enrollSource carries the way in
 * across the wait, because a tap and a join before a level are treated differently afterwards.
 */
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Lets the player join a round: by a tap, before a level, or automatically. Then it pays the reward for joining.</summary>
public sealed class TournamentJoining(
    RunningTournament tournament, TournamentBadge badge, TournamentLiveOpViewController views,
    ITournamentRoundRequestsController requests, ITournamentStatesProvider states, TournamentPayer payer, TournamentLiveOpModel model,
    IGameStateManager gameState, IPreBoosterPopUpActivationHandler preBoosterPopUp)
{
    private readonly Listeners _signals = new();
    private string _enrollSource = "";
    /// <summary>
    /// Set when the pre-level popup was closed for the reward, and used up when a tournament popup
    /// closes.
    /// </summary>
    private bool _shouldShowPreLevelAfterLeaderboard;

    /// <summary>The backend was asked to let the player in, and hasn't answered yet.</summary>
    public bool IsWaitForEnroll { get; private set; }
    /// <summary>
    /// A rush race that isn't a streak quest lets players in without their public info.
    /// </summary>
    public bool MayJoin => views.UIPublicInfoHasEntered() || (Data.IsRushRace && !Data.IsStreakQuest);

    private TournamentLiveOpData Data => tournament.Data;
    /// <summary>
    /// Joining by itself is on unless the setting is false, so missing settings also mean yes.
    /// </summary>
    private bool JoinsByForce => Data.Settings?.JoinsByForce != false;

    public void Start()
    {
        _signals.Listen<OnCredentialsEnteredSignal>(OnCredentialsEntered);
        _signals.Listen<TournamentLeaderboardUpdatedSignal>(OnLeaderboardUpdated, tournament.Id);
        _signals.Listen<TournamentForceJoinedSignal>((LeaderboardStateData _) => OnForceJoin().Forget(), tournament.Id);
        _signals.Listen<TournamentPopupSentEnroll>(EnrollToRound, tournament.Id);
        _signals.Listen<TournamentResetEndRoundSignal>(OnTournamentResetEndRoundSignal, tournament.Id);
        _signals.Listen<PreLevelVisibilityStatusChangedSignal>(OnPreLevelVisibility);
        _signals.Listen<TournamentPopupCloseSignal>(OnPopupClosed);
        // If the player needs some points before appearing on a board, nothing is promised for joining yet.
        if (tournament.HasBoard && Data.Leaderboard?.Settings is not { thresholdPoints: > 0 })
            payer.FinishJoining(Data, tournament.View.Priority);
    }

    public void End() => _signals.End();

    public void TryEnrollOnActivation()
    {
        // Races and streak quests aren't enrolled here. They join from a popup or before a level.
        if (Data.EventType == TournamentLiveOpConst.Tournament)
            TryEnrollToRound(TournamentLiveOpConst.EventActivated);
    }

    public void TryEnrollFromMidLevel()
    {
        // In any other state nothing happens here, since OnPreLevelVisibility handles the popup
        // before a level.
        if (gameState.GameState == GameState.NORMALSEQUENCE)
            TryEnrollBeforeLevel();
    }

    /// <summary>Only a player who has tapped the event is asked for a name.</summary>
    public void OpenPublicUIInfo(string source)
    {
        if (source == LiveOpConst.BadgeClicked && !views.UIPublicInfoHasEntered())
            views.ShowPlayerUIInfoPopup(TournamentLiveOpConst.RaceBadgeClick);
    }

    /// <summary>Forgets what the player has seen of the last climb.</summary>
    public void ResetRound()
    {
        // A tournament clears its seen score in OnTournamentResetEndRoundSignal instead.
        if (!Data.IsStreakQuest)
            return;
        badge.ShowRedDot(true);
        model.ResetLastSeenScore();
        model.UpdateLeaderboardLastSeenScore(0);
        model.MarkFallingStepSeen(false);
    }

    private void TryEnrollToRound(string source)
    {
        // The setting holds back only automatic joining. A request from the popup goes to
        // EnrollToRound directly.
        if (JoinsByForce)
            EnrollToRound(source);
    }

    private void EnrollToRound(string source)
    {
        // Stored before the checks, so it names the last attempt even if no request follows.
        _enrollSource = source;
        // A player past PreEnroll is already in, so a call after the answer has arrived does
        // nothing. The event must also be active, joining allowed and no cooldown running.
        if (tournament.GetUserStatus() != LeaderboardUserStatus.PreEnroll || Data.Status != LiveOpConst.Active || !MayJoin || states.IsInCooldown)
            return;
        requests.QueueEnrollRequest();
        IsWaitForEnroll = true;
    }

    private void TryEnrollBeforeLevel()
    {
        // The pattern covers both types as one condition, so JoinsByForce applies to a race and a
        // streak quest alike.
        if (JoinsByForce && Data.EventType is TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest)
            EnrollToRound(TournamentLiveOpConst.PreLevel);
    }

    private void OnPreLevelVisibility(bool isActive)
    {
        if (isActive)
            TryEnrollBeforeLevel();
    }

    private void OnCredentialsEntered(string? source)
    {
        // A tournament tries to join whatever the source. A race only answers info that was asked
        // for by RaceBadgeClick, and it shows the join popup instead of enrolling at once.
        if (Data.EventType == TournamentLiveOpConst.Tournament)
            TryEnrollToRound(TournamentLiveOpConst.CredentialEntered);
        else if (Data.IsRace && source == TournamentLiveOpConst.RaceBadgeClick)
            views.ShowJoin(LiveOpConst.BadgeClicked);
    }

    private void OnLeaderboardUpdated()
    {
        // A missing user state compares as false, so the wait goes on until a status above
        // PreEnroll arrives.
        if (tournament.CurrentUserState?.Status > LeaderboardUserStatus.PreEnroll)
            IsWaitForEnroll = false;
    }

    private void OnTournamentResetEndRoundSignal()
    {
        tournament.View.IsEndRound = false;
        // The dot stays off while the join popup is displayed, because the player already sees the
        // news.
        badge.ShowRedDot(!views.IsTournamentJoinPopUpDisplayed);
        // With less than a second on the clock, a race offers no new round.
        if (Data.IsRace && !tournament.IsEventTimerDisplayFinished)
            views.ShowJoin(TournamentLiveOpConst.NewRound);
        if (Data.EventType != TournamentLiveOpConst.Tournament)
            return;
        // The icon hasn't shown anything of the next round yet.
        model.ResetLastSeenScore();
        model.UpdateLastBadgeRank(0);
    }

    private async Task OnForceJoin()
    {
        // Runs before the first await, so a streak quest is reset before the reward's animation
        // gives other code a turn.
        ResetRound();
        views.HideLoader();
        await GrantActivationRewards();
        if (_enrollSource == LiveOpConst.BadgeClicked)
            badge.ShowRedDot(true);
        // Board and game state are read after the await, since either may change while the reward
        // plays.
        if (Data.IsRushRace && tournament.HasBoard && gameState.GameState == GameState.LOBBY)
            views.ShowTournamentPopup(TournamentLiveOpConst.EventActivated);
    }

    private async Task GrantActivationRewards()
    {
        // The claim is recorded when the reward is paid, so a signal that arrives again finds
        // nothing owed.
        if (!payer.OwesForJoining(Data))
            return;
        if (_enrollSource == TournamentLiveOpConst.PreLevelJoinClicked
            && preBoosterPopUp.IsPreBoosterPopUpOpen()
            && gameState.GameState == GameState.LOBBY)
        {
            // Set before the signal, so that the flag is already in place if closing one popup
            // leads to OnPopupClosed.
            _shouldShowPreLevelAfterLeaderboard = true;
            SignalBus.Get<global::Core.Signal.ClosePreBoosterPopUpSignal>().Invoke();
        }
        await payer.PayForJoining(Data);
    }

    private void OnPopupClosed(TournamentPopupClosePayload closed)
    {
        if (!_shouldShowPreLevelAfterLeaderboard)
            return;
        // Cleared before the signal, so that the pre-level popup is reopened once and not after
        // each later popup.
        _shouldShowPreLevelAfterLeaderboard = false;
        SignalBus.Get<global::Core.Signal.ReopenPreBoosterPopUpSignal>().Invoke();
    }
}
