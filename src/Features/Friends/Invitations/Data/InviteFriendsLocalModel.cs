using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.InviteFriends;

public sealed class InviteFriendsLocalModelData : LiveOpModelData
{
    public int CurrentPoints;
    public List<string>? ClaimedFacebookConnections;
    public List<string>? ClaimedPendingInvitees;
    public bool IsChallengeRewardsClaimed;
    public string? Receipt;
}

/// <summary>The device's record of the news that were shown and the rewards that were paid, whether the backend has received them or not.</summary>
public sealed class InviteFriendsLocalModel(ILogger logger, IClaimableClientRewardsService claimed) : LiveOpModel<InviteFriendsLocalModelData>(logger)
{
    /// <summary>
    /// True if the player's states contain the last payment. They don't if they were replaced by those of another device or player.
    /// </summary>
    public bool IsValid => Data.Receipt is not { } receipt || claimed.IsRewardAlreadyClaimed(receipt);

    protected override bool IsPassing => false;

    /// <summary>Must be saved together with the paid rewards, which came from here or, according to the backend, from another device.</summary>
    public void AddReceipt()
    {
        Data.Receipt = $"{Guid.NewGuid()}";
        Save();
        claimed.AddClaimedReward(Data.Receipt, long.MaxValue, InviteFriendsConst.PermanentInviteFriendsEventType);
    }

    public void SetCurrentPoints(int points)
    {
        Data.CurrentPoints = points;
        Save();
    }

    public int GetCachedPoints() => Data.CurrentPoints;

    public void AddFacebookFriendConnection(IEnumerable<string> ids)
    {
        (Data.ClaimedFacebookConnections ??= []).AddRange(ids);
        Save();
    }

    public void AddPendingInviteeConnection(IEnumerable<string> ids)
    {
        (Data.ClaimedPendingInvitees ??= []).AddRange(ids);
        Save();
    }

    public List<string> GetClaimedFacebookFriendConnections() => Data.ClaimedFacebookConnections ?? [];
    public List<string> GetClaimedPendingInvitees() => Data.ClaimedPendingInvitees ?? [];

    public void RemoveConnection(string id)
    {
        Data.ClaimedFacebookConnections?.Remove(id);
        Save();
    }

    public void RemovePendingInvitees(string id)
    {
        Data.ClaimedPendingInvitees?.Remove(id);
        Save();
    }

    public void SetChallengeRewardsClaimed(bool isClaimed)
    {
        Data.IsChallengeRewardsClaimed = isClaimed;
        Save();
    }

    public bool GetChallengeRewardsClaimed() => Data.IsChallengeRewardsClaimed;
    public void TriggerStateRefresh() => SignalBus.Get<OnInviteFriendsStateDataChanged>().Invoke();

    /// <summary>Deletes the data, also in memory, so that the next player on this device doesn't get them.</summary>
    public void ClearData(string id)
    {
        Delete(id);
        Load(id);
    }
}
