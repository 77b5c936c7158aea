using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.NelvoPassV2.Data;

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

    /// <summary>The vault pays at the season's end.</summary>
    public bool HasPrize => !mission.IsBonusVault
        && ((FreeState == SeasonPassRewardState.Claimable && mission.FreeRewards != null)
            || (PaidState == SeasonPassRewardState.Claimable && mission.PaidRewards != null));
}

/// <summary>The data that the vault shows.</summary>
/// <param name="previousVaultValue">The number of coins when the player last looked.</param>
/// <param name="allowPartialCollect">Whether the player gets the coins even if the vault isn't full.</param>
/// <param name="previousMissionIndex">The mission at that time, or the first one of the vault.</param>
/// <param name="currentMission">The mission that the player is on now.</param>
public sealed record NelvoPassVaultData(
    int previousVaultValue, int currentVaultValue, int maxVaultValue, bool allowPartialCollect, int previousMissionIndex, int currentMission)
{
    /// <summary>The player has seen all of them arrive.</summary>
    public bool progressUpToDate { get; set; } = previousVaultValue == currentVaultValue;
}
