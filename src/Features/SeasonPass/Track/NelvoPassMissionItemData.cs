using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>How far the player is on the track. Rows that come into sight read it.</summary>
public sealed class SeasonPassLine
{
    /// <summary>The place that the track shows, which may still be moving: 3 is the end of the third mission, 3.5 the middle of the next.</summary>
    public float Place { get; set; }

    /// <summary>The number of completed missions, whose rewards can be claimed.</summary>
    public int Reached { get; set; }
}

public enum NelvoPassScrollElement
{
    InitialMission = 0,
    InnerMission = 1,

    /// <summary>A single row for all missions that fill the vault.</summary>
    Vault = 2,
}

/// <summary>One row of the track.</summary>
public sealed class NelvoPassMissionItemData(NelvoPassMission mission, SeasonPassLine line)
{
    public NelvoPassMission Mission => mission;
    public SeasonPassLine Line => line;

    public NelvoPassScrollElement elementType =>
        mission.IsBonusVault
            ? NelvoPassScrollElement.Vault : mission.MissionIndex == 0 ? NelvoPassScrollElement.InitialMission : NelvoPassScrollElement.InnerMission;
    public bool IsLast { get; init; }
    public bool premiumPassPurchased { get; set; }
    public bool freeRewardClaimed { get; set; }
    public bool paidRewardClaimed { get; set; }
    public NelvoPassVaultData? nelvoPassVaultData { get; init; }

    /// <summary>Perks are given with the purchase, like the golden reward of the first step.</summary>
    public Dictionary<string, Sprite> perkAssets { get; init; } = [];

    private bool IsReached => mission.MissionIndex < line.Reached;
    public SeasonPassRewardState FreeState =>
        !IsReached ? SeasonPassRewardState.Ahead : freeRewardClaimed ? SeasonPassRewardState.Claimed : SeasonPassRewardState.Claimable;

    public SeasonPassRewardState PaidState =>
        !premiumPassPurchased ? SeasonPassRewardState.Locked
        : elementType == NelvoPassScrollElement.InitialMission ? SeasonPassRewardState.Claimed
        : !IsReached ? SeasonPassRewardState.Ahead
        : paidRewardClaimed ? SeasonPassRewardState.Claimed : SeasonPassRewardState.Claimable;

    public bool HasPrize => PrizeOf(isPaid: false) != null || PrizeOf(isPaid: true) != null;
    public bool HasPrizeThatFollows => Follows(isPaid: false) || Follows(isPaid: true);

    /// <summary>
    /// Whether a prize is claimed by itself after another one. If its time begins to run with the claim, the player chooses the moment.
    /// </summary>
    public bool Follows(bool isPaid) => PrizeOf(isPaid) is { } prize && !RewardsUtil.RunsFromTheClaim(prize);

    /// <summary>What can be claimed now. The vault pays at the season's end.</summary>
    private GenericRewardsData? PrizeOf(bool isPaid)
    {
        var (state, rewards) = isPaid ? (PaidState, mission.PaidRewards) : (FreeState, mission.FreeRewards);
        return state == SeasonPassRewardState.Claimable && !mission.IsBonusVault ? rewards : null;
    }
}

/// <summary>The data that the vault shows.</summary>
/// <param name="previousVaultValue">The number of coins when the player last looked.</param>
/// <param name="allowPartialCollect">Whether the player gets the coins even if the vault isn't full.</param>
public sealed record NelvoPassVaultData(int previousVaultValue, int currentVaultValue, int maxVaultValue, bool allowPartialCollect)
{
    /// <summary>The player has seen all of them arrive.</summary>
    public bool progressUpToDate { get; set; } = previousVaultValue == currentVaultValue;
}
