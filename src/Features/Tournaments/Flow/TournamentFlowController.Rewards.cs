using Core.Signal;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How a round ends, and what the player gets for it.</summary>
public sealed partial class TournamentFlowController
{
    /// <summary>Under this id a prize is remembered, whichever popup pays it.</summary>
    private string RewardsId => LiveOpsUtility.GetLiveOpsClientRewardsId(_data.EventType, _data.EventSubType, _eventId, _data.EventType switch
    {
        TournamentLiveOpConst.Tournament => $"{states.CurrentRoundIndex}",
        TournamentLiveOpConst.Race => $"{states.CurrentRoundIndex}_{states.PlayedRounds}",
        _ => "",
    });

    private string ActivationRewardsId => LiveOpsUtility.GetLiveOpsClientRewardsId(_data.EventType, _data.EventSubType, _eventId, TournamentLiveOpConst.ActivationRewards);
    private bool RepeatsLastRound => _data.Settings?.RepeatsLastRound == true;

    /// <summary>The game was ended after the prize, and before the backend heard of it.</summary>
    public void FinishClaim()
    {
        if (GetUserStatus() == LeaderboardUserStatus.Completed && claimed.IsRewardAlreadyClaimed(RewardsId))
            AskForNextRound();
    }

    private void ShowEndRoundResult(string source)
    {
        if (source is not (LiveOpConst.BadgeClicked or TournamentLiveOpConst.Pending) && !_data.IsStreakQuest)
            return;
        if (claimed.IsRewardAlreadyClaimed(RewardsId))
        {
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
        if (_isWaitAfterClaim)
            return;
        requests.SendEndRoundRequest();
        _isWaitAfterClaim = true;
    }

    private void OnTournamentLeaderboardClaimReward(string source)
    {
        var id = RewardsId;
        if (claimed.IsRewardAlreadyClaimed(id))
            return;
        views.BadgeResetStatus();
        // Some tournaments have something for everybody.
        if (states.CurrentUserLeaderboardStateData is not { } user || !(user.IsWinner || _data.EventType == TournamentLiveOpConst.Tournament)
            || rounds.GetRoundRewardsForRank(user.Round, user.Rank) is not { } promised)
            return;
        var prize = _data.IsStreakQuest ? ShareOf(promised) : promised;
        var payload = CreateInventoryPayload(user, id, prize);
        // Whatever crashes: the player has his prize and it is remembered, or neither.
        BaseData.SaveTogether(() =>
        {
            if (_data.IsStreakQuest)
                SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(prize.Rewards, payload);
            else
                rewards.QueueRewards(prize.Rewards, payload, id);
            claimed.AddClaimedReward(id, _data.RewardsTtl, _data.EventType ?? "");
        });
        if (!_data.IsStreakQuest)
            sequencer.AddAction(SequenceKind.Lobby, new PlayClaimRewardsAnimationFlowAction(prize.Rewards, _viewData.Priority, null));
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(_eventId, TournamentAnalyticTriggerType.EndPopupClaimButtonClicked, source));
    }

    /// <summary>Of a copy: what is promised stays as it is for whoever reads it next.</summary>
    private GenericRewardsData ShareOf(GenericRewardsData promised)
    {
        List<IGenericRewardData> share = [.. promised.Rewards.Select(static reward => reward.DeepCopy())];
        if (share is [var first, ..])
            first.Amount = TournamentPrizes.Share(first.Amount, states.GetLeaderboardStateData()?.UsersStates?.Count(user => user.Score == states.TargetPoint) ?? 0);
        return new(share);
    }

    private InventoryUpdatePayload CreateInventoryPayload(LeaderboardUserStateData user, string id, GenericRewardsData prize)
    {
        var payload = TournamentActivationRewardsController.PayloadFor(InventoryUpdateReason.EndTournamentRound, _eventId, user);
        payload.AddExtraInfoStreaming("reason", $"{_data.EventType}_{_data.EventSubType}");
        payload.AddExtraInfoStreaming("reward_id", $"{id}_{(prize.Rewards is [var first, ..] ? first.Name : "")}");
        return payload;
    }

    private void OnRoundRewardsClaimed()
    {
        if (!claimed.IsRewardAlreadyClaimed(RewardsId))
            claimed.AddClaimedReward(RewardsId, _data.RewardsTtl, _data.EventType ?? "");
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        var isLast = states.IsLastRound && !RepeatsLastRound;
        AskForNextRound();
        if (isLast)
            EndEvent();
    }

    private void OnPendingRewardsPeriod()
    {
        var user = CurrentUserState;
        var hasPrize = _data.IsStreakQuest
            ? user is { IsWinner: true } && user.Score == states.TargetPoint
            : rounds.GetRoundRewardsForRank(states.CurrentRoundIndex, user?.Rank ?? 0) != null;
        if (hasPrize)
            ShowEndRoundResult(TournamentLiveOpConst.Pending);
        else
            EndEvent();
    }

    private void OnRoundLost()
    {
        if (states.EndRoundInProgress)
            return;
        states.EndRoundInProgress = true;
        requests.SendEndRoundRequest();
    }

    private void OnTournamentResetEndRoundSignal()
    {
        _viewData.IsEndRound = false;
        ShowRedDot(!views.IsTournamentJoinPopUpDisplayed);
        if (_data.IsRace)
            views.ShowJoin(TournamentLiveOpConst.NewRound);
        // The next round of a tournament begins by itself.
        TryEnrollOnActivation(_data.EventType ?? "");
    }

    private void OnForceJoin(LeaderboardStateData _) => ForceJoin().Forget();

    private async Task ForceJoin()
    {
        ResetRound();
        views.HideLoader();
        await GrantActivationRewards();
        if (_enrollSource == LiveOpConst.BadgeClicked)
            ShowRedDot(true);
        if (_data.IsRushRace && gameState.GameState == GameState.LOBBY)
            ShowLeaderboard(TournamentLiveOpConst.EventActivated);
    }

    private async Task GrantActivationRewards()
    {
        if (_data.Settings?.ActivationRewards is not { } promised || claimed.IsRewardAlreadyClaimed(ActivationRewardsId))
            return;
        if (_enrollSource == TournamentLiveOpConst.PreLevelJoinClicked && preBoosterPopUp.IsPreBoosterPopUpOpen() && gameState.GameState == GameState.LOBBY)
        {
            _shouldShowPreLevelAfterLeaderboard = true;
            SignalBus.Get<ClosePreBoosterPopUpSignal>().Invoke();
        }
        await activationRewards.GrantActivationRewards(_eventId, _data.EventType ?? "", ActivationRewardsId, _data.RewardsTtl, promised);
    }
}

public static class TournamentPrizes
{
    /// <summary>What each of so many gets, in round numbers, and never nothing.</summary>
    public static int Share(int prize, int winners) => winners == 0
        ? TournamentLiveOpConst.RoundToNearestValue
        : Math.Max(prize / winners / TournamentLiveOpConst.RoundToNearestValue * TournamentLiveOpConst.RoundToNearestValue, TournamentLiveOpConst.RoundToNearestValue);
}
