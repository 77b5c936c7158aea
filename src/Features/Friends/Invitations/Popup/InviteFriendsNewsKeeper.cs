/*
 * Settles the popup's news before any of it is animated: it updates the local model, hands out the
 * rewards and then notifies through the acknowledge service. Joined friends and Facebook
 * connections are handled one after the other, each with its own save and its own acknowledgement.
 * The scheduler calls SaveProgressState before it starts the first job, so closing the popup early
 * costs the player nothing.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.InviteFriends.PopupJobs;

/// <summary>Saves, before the popup shows its news, that the player has seen them, and gives their rewards.</summary>
public sealed class InviteFriendsNewsKeeper(ILiveOpModelProvider<InviteFriendsLocalModel> localModels, IInviteFriendsAcknowledgeService acknowledge)
{
    public void SaveProgressState(InviteFriendsMainPopupData data)
    {
        var known = localModels.Load(data.PermanentEventId);
        // Another popup has already shown this.
        if (known.GetCachedPoints() != data.Points)
            return;
        if (data.HasNewFriends)
        {
            BaseData.SaveOrUndo(() =>
            {
                // With 3 points and 2 waiting friends, this stores 5. The same data shown again
                // still says 3, so the comparison at the top ends the call before a second payout.
                known.SetCurrentPoints(data.Points + data.PendingPoints);
                known.AddPendingInviteeConnection(data.PendingInvitees);
                Give(
                    known,
                    [.. data.CompletedMissions.SelectMany(static mission => mission.AllRewards)],
                    InventoryUpdateReason.InviteFriendsFriendsJoined);
            });
            acknowledge.SendProgressAcknowledge();
        }
        // Facebook connections leave the points unchanged, so the comparison above can't stop a
        // repeat. This check does: one connection that is already claimed is enough to skip the
        // step.
        if (data.FbConnections.Count > 0 && !data.FbConnections.Intersect(known.GetClaimedFacebookFriendConnections()).Any())
        {
            BaseData.SaveOrUndo(() =>
            {
                known.AddFacebookFriendConnection(data.FbConnections);
                Give(known, data.FacebookRewards?.Rewards ?? [], InventoryUpdateReason.InviteFriendsFacebookFriendConnected);
            });
            acknowledge.SendFacebookAcknowledge();
        }
        known.TriggerStateRefresh();
    }

    private static void Give(InviteFriendsLocalModel known, List<IGenericRewardData> rewards, InventoryUpdateReason reason)
    {
        // The receipt is added even if there is nothing to give, and only the claim signal depends
        // on the list having entries.
        known.AddReceipt();
        if (rewards.Count > 0)
            SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(
                rewards, InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: false));
    }
}
