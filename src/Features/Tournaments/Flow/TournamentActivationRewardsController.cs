/*
 * Pays the reward for joining an event and builds the payloads under which prizes are reported.
 * GrantActivationRewards records the claim and queues the rewards in one save, then plays the
 * animation if the game state allows it. It doesn't look up whether the reward was claimed before,
 * so callers have to ask first. PayloadFor holds the fields shared with the prize of a round.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Menu;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Gives what was promised for joining.</summary>
public sealed class TournamentActivationRewardsController(
    IGenericRewardsDataFlowHandler rewards, IClaimableClientRewardsService claimed,
    IGameStateManager gameState, IMenuNavigationService menu, ITournamentStatesProvider states)
{
    /// <param name="withRound">False for events whose prizes are reported without the round.</param>
    public static InventoryUpdatePayload PayloadFor(
        InventoryUpdateReason reason, string eventId, LeaderboardUserStateData? user, bool withRound = true)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("event_id", eventId);
        // A missing user is reported with zeros, so the fields are there in any case.
        payload.AddExtraInfoStreaming("rank", user?.Rank ?? 0);
        if (withRound)
        {
            payload.AddExtraInfoStreaming("index", user?.Round ?? 0);
            payload.AddExtraInfoStreaming("user_index", user?.PlayedRounds ?? 0);
        }
        payload.AddExtraInfoStreaming("points_balance", user?.Score ?? 0);
        return payload;
    }

    public async Task GrantActivationRewards(
        string eventId, string eventType, string activationRewardsId, long rewardTtl, GenericRewardsData activationRewards)
    {
        // An empty list returns before the claim is recorded, so no claim is stored for it.
        if (activationRewards.Rewards.Count == 0)
            return;
        var payload = CreateInventoryPayload(eventId, activationRewardsId, activationRewards);
        // Claim and rewards belong in one save. If only one of them were kept, the player could be
        // paid twice or not at all.
        BaseData.SaveOrUndo(() =>
        {
            claimed.AddClaimedReward(activationRewardsId, rewardTtl, eventType);
            rewards.QueueRewards(activationRewards.Rewards, payload, clientRewardId: null);
        });
        // In these two states only the animation is left out, since the rewards are already
        // queued.
        if (gameState.GameState is not (GameState.NORMALSEQUENCE or GameState.DAILYQUEST))
            await PlayRewardAnimation(activationRewards, payload);
    }

    public InventoryUpdatePayload CreateInventoryPayload(string eventId, string rewardId, GenericRewardsData rewardData)
    {
        var payload = PayloadFor(InventoryUpdateReason.ActivationReward, eventId, states.CurrentUserLeaderboardStateData);
        // The id "join" with a first reward named "Coins" gives "join_Coins". Without rewards it
        // ends in the underscore.
        payload.AddExtraInfoStreaming("reward_id", $"{rewardId}_{(rewardData.Rewards is [var first, ..] ? first.Name : "")}");
        return payload;
    }

    public async Task PlayRewardAnimation(GenericRewardsData activationRewards, InventoryUpdatePayload inventoryUpdatePayload)
    {
        menu.DisableSwipe();
        menu.DisableMenuItems();
        // The finally gives the menu back even if the animation throws. Otherwise swiping and the
        // menu items would stay disabled.
        try
        {
            await rewards.PlayRewardsClaim(activationRewards.Rewards, inventoryUpdatePayload, claimChestSilently: false);
        }
        finally
        {
            menu.EnableSwipe();
            menu.EnableMenuItems();
        }
    }
}
