/*
 * Takes a round from its result to the next one. ShowEndRoundResult picks the popup, payer pays
 * the prize on a claim, OnRoundRewardsClaimed records it, and AskForNextRound tells the backend. A
 * reset or a forced join then starts the next round and pays what was promised for joining.
 * payer.HasPaidRound tells whether the prize is still owed, and _isWaitAfterClaim holds back
 * repeated requests.
 */
using Core.Signal;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How a round ends.</summary>
public sealed partial class TournamentFlowController
{
    /// <summary>
    /// Missing settings count as no, because null isn't equal to true.
    /// </summary>
    private bool RepeatsLastRound => _data.Settings?.RepeatsLastRound == true;

    /// <summary>The game was ended after the prize, and before the backend heard of it.</summary>
    public void FinishClaim()
    {
        if (GetUserStatus() == LeaderboardUserStatus.Completed && payer.HasPaidRound(_data))
            AskForNextRound();
    }

    private void ShowEndRoundResult(string source)
    {
        // A tournament or a race shows its result only after a tap or when rewards are pending. A
        // streak quest does so for any source.
        if (source is not (LiveOpConst.BadgeClicked or TournamentLiveOpConst.Pending) && !_data.IsStreakQuest)
            return;
        if (payer.HasPaidRound(_data))
        {
            // Once the last round is paid there is no next one to ask for, unless the last round
            // repeats.
            if (!states.IsLastRound || RepeatsLastRound)
                AskForNextRound();
            if (_data.IsStreakQuest)
                EndEvent();
        }
        else if (!_data.IsRace || _data.IsRushRace)
            views.ShowTournamentEndRoundPopup(viewDataController.CreateEndPopupViewData(source, !ExpirationHoursIsPassed));
        else if (_data.Status is LiveOpConst.PendingRewards or LiveOpConst.CompensationPeriod)
            views.ShowTournamentPopup(source);
    }

    private void AskForNextRound()
    {
        // A tap, a claim and FinishClaim can all lead here, and only the first of them sends the
        // request while the flag is set.
        if (_isWaitAfterClaim)
            return;
        requests.SendEndRoundRequest();
        _isWaitAfterClaim = true;
    }

    private void OnTournamentLeaderboardClaimReward(string source)
    {
        // A repeated claim ends here, before the badge is reset or the click is reported.
        if (payer.HasPaidRound(_data))
            return;
        views.BadgeResetStatus();
        if (payer.PayRound(_data, _viewData.Priority))
            SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(_eventId, TournamentAnalyticTriggerType.EndPopupClaimButtonClicked, source));
    }

    private void OnRoundRewardsClaimed()
    {
        // The claim is recorded before the state is replicated, so that what goes to the backend
        // already contains it.
        payer.RememberRound(_data);
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        // Read before the request goes out, so it describes the round just claimed and not one
        // that the answer may bring.
        var isLast = states.IsLastRound && !RepeatsLastRound;
        AskForNextRound();
        if (isLast)
            EndEvent();
    }

    private void OnPendingRewardsPeriod()
    {
        // Who has played for nothing still wants to know how it ended.
        if (CurrentUserState is { } user && (!_data.IsStreakQuest || (user.IsWinner && user.Score == states.TargetPoint)))
            ShowEndRoundResult(TournamentLiveOpConst.Pending);
        else
            EndEvent();
    }

    private void OnRoundLost()
    {
        // The flag keeps a second loss from sending the request again while the first is in
        // progress.
        if (states.EndRoundInProgress)
            return;
        states.EndRoundInProgress = true;
        requests.SendEndRoundRequest();
    }

    private void OnTournamentResetEndRoundSignal()
    {
        _viewData.IsEndRound = false;
        ShowRedDot(!views.IsTournamentJoinPopUpDisplayed);
        if (_data.IsRace && !IsEventTimerDisplayFinished)
            views.ShowJoin(TournamentLiveOpConst.NewRound);
        // The next round of a tournament begins by itself.
        TryEnrollOnActivation(_data.EventType ?? "");
    }

    private void OnForceJoin(LeaderboardStateData _) => ForceJoin().Forget();

    private async Task ForceJoin()
    {
        ResetRound();
        views.HideLoader();
        // The reward is awaited first, so that the leaderboard doesn't open over its animation.
        await GrantActivationRewards();
        if (_enrollSource == LiveOpConst.BadgeClicked)
            ShowRedDot(true);
        // Whoever joins from the lobby wants to see against whom he runs.
        if (gameState.GameState == GameState.LOBBY && (_data.IsRushRace || (_data.IsRace && _enrollSource == LiveOpConst.BadgeClicked)))
            ShowLeaderboard(TournamentLiveOpConst.EventActivated);
    }

    private async Task GrantActivationRewards()
    {
        if (!payer.OwesForJoining(_data))
            return;
        // The pre-level popup is closed before the reward plays, and the flag takes note of it. A
        // join from elsewhere, or outside the lobby, leaves the popup alone.
        if (_enrollSource == TournamentLiveOpConst.PreLevelJoinClicked && preBoosterPopUp.IsPreBoosterPopUpOpen() && gameState.GameState == GameState.LOBBY)
        {
            _shouldShowPreLevelAfterLeaderboard = true;
            SignalBus.Get<ClosePreBoosterPopUpSignal>().Invoke();
        }
        await payer.PayForJoining(_data);
    }
}
