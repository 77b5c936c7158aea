namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>
/// Remembers which of the game's own rewards the player has had, so that none is given twice. Give a reward and note its id
/// inside one <see cref="Data.DataBaseNS.BaseData.SaveOrUndo"/>: otherwise a failure between the two pays it again.
/// </summary>
public interface IClaimableClientRewardsService
{
    /// <param name="rewardId">The same in every run.</param>
    /// <param name="ttl">The server's time, in milliseconds, from which on it need not be remembered.</param>
    /// <param name="rewardSource">Used in statistics.</param>
    void AddClaimedReward(string rewardId, long ttl, string rewardSource);
    bool IsRewardAlreadyClaimed(string rewardId);
}
