using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Pays the prize of a round, and the reward for joining, each exactly once.</summary>
public sealed class TournamentPayer(
    string eventId, IClaimableClientRewardsService claimed, IGenericRewardsDataFlowHandler rewards, IActionSequencerService sequencer,
    ITournamentStatesProvider states, ITournamentRoundConfigController rounds, TournamentActivationRewardsController activationRewards)
{
    public bool HasPaidRound(TournamentLiveOpData data) => claimed.IsRewardAlreadyClaimed(RewardsId(data));

    public void RememberRound(TournamentLiveOpData data)
    {
        if (!HasPaidRound(data))
            claimed.AddClaimedReward(RewardsId(data), data.RewardsTtl, data.EventType ?? "");
    }

    /// <summary>The prize for the player's place.</summary>
    public GenericRewardsData? PrizeOf(TournamentLiveOpData data) =>
        states.CurrentUserLeaderboardStateData is { } user && (user.IsWinner || data.MayPayAnyPlace)
            ? rounds.GetRoundRewardsForRank(user.Round, user.Rank)
            : null;

    /// <param name="data">The event.</param>
    /// <param name="priority">The prize's place among what the lobby shows.</param>
    /// <returns>Whether there was anything left to pay.</returns>
    public bool PayRound(TournamentLiveOpData data, int priority)
    {
        if (HasPaidRound(data) || PrizeOf(data) is not { } promised || states.CurrentUserLeaderboardStateData is not { } user)
            return false;
        var (id, prize) = (RewardsId(data), data.IsStreakQuest ? ShareOf(promised) : promised);
        var payload = CreateInventoryPayload(data, user, id, prize);
        // Saves the prize and the note that it was paid together, so that a crash can't separate them.
        BaseData.SaveOrUndo(() =>
        {
            if (data.IsStreakQuest)
                SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(prize.Rewards, payload);
            else
                rewards.QueueRewards(prize.Rewards, payload, id);
            claimed.AddClaimedReward(id, data.RewardsTtl, data.EventType ?? "");
        });
        // From now on, the round promises what the player got.
        if (data.IsStreakQuest && promised.Rewards is [var first, ..])
            first.Amount = prize.Rewards[0].Amount;
        if (!data.IsStreakQuest)
            PlayClaimRewardsAnimationFlowAction.Queue(sequencer, prize.Rewards, priority, null);
        return true;
    }

    public bool OwesForJoining(TournamentLiveOpData data) =>
        data.Settings?.ActivationRewards != null && !claimed.IsRewardAlreadyClaimed(ActivationRewardsId(data));

    public Task PayForJoining(TournamentLiveOpData data) =>
        activationRewards.GrantActivationRewards(
            eventId, data.EventType ?? "", ActivationRewardsId(data), data.RewardsTtl, data.Settings!.ActivationRewards!);

    /// <summary>Pays the reward for joining. If the game ended between joining and paying, it is paid later.</summary>
    public void FinishJoining(TournamentLiveOpData data, int priority)
    {
        if (OwesForJoining(data))
            sequencer.AddPrize(
                SequenceKind.Lobby,
                () => new RunTaskGameAction(() => OwesForJoining(data) ? PayForJoining(data) : Task.CompletedTask, priority));
    }

    /// <summary>The id under which a prize is remembered as paid, whichever popup pays it.</summary>
    private string RewardsId(TournamentLiveOpData data) => IdOf(data, data.EventType switch
    {
        // The last round repeats while there is time, and pays each time.
        TournamentLiveOpConst.Tournament when states.PlayedRounds <= states.CurrentRoundIndex => $"{states.CurrentRoundIndex}",
        TournamentLiveOpConst.Tournament or TournamentLiveOpConst.Race => $"{states.CurrentRoundIndex}_{states.PlayedRounds}",
        _ => "",
    });

    private string ActivationRewardsId(TournamentLiveOpData data) => IdOf(data, TournamentLiveOpConst.ActivationRewards);

    private string IdOf(TournamentLiveOpData data, string what) =>
        LiveOpsUtility.GetLiveOpsClientRewardsId(data.EventType, data.EventSubType, eventId, what);

    /// <summary>Works on a copy. Otherwise a payment that fails would be divided again.</summary>
    private GenericRewardsData ShareOf(GenericRewardsData promised)
    {
        List<IGenericRewardData> share = [.. promised.Rewards.Select(static reward => reward.DeepCopy())];
        if (share is [var first, ..])
            first.Amount = TournamentPrizes.Share(
                first.Amount, states.GetLeaderboardStateData()?.UsersStates?.Count(user => user.Score == states.TargetPoint) ?? 0);
        return new(share);
    }

    private InventoryUpdatePayload CreateInventoryPayload(
        TournamentLiveOpData data, LeaderboardUserStateData user, string id, GenericRewardsData prize)
    {
        var payload = TournamentActivationRewardsController.PayloadFor(
            InventoryUpdateReason.EndTournamentRound, eventId, user, withRound: !data.MayPayAnyPlace);
        payload.AddExtraInfoStreaming("reason", $"{data.EventType}_{data.EventSubType}");
        if (!data.MayPayAnyPlace)
            payload.AddExtraInfoStreaming("reward_id", $"{IdOf(data, id)}_{(prize.Rewards is [var first, ..] ? first.Name : "")}");
        return payload;
    }
}

public static class TournamentPrizes
{
    /// <summary>Each winner's share, as a round number and never 0.</summary>
    public static int Share(int prize, int winners) => winners == 0
        ? TournamentLiveOpConst.RoundToNearestValue
        : Math.Max(
            prize / winners / TournamentLiveOpConst.RoundToNearestValue * TournamentLiveOpConst.RoundToNearestValue,
            TournamentLiveOpConst.RoundToNearestValue);
}
