using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>How far the player is on the track. Rows that come into sight read it.</summary>
public sealed class NelvoPassLine
{
    /// <summary>What the track shows, which may still be on its way: 3 is the end of the third mission, 3.5 the middle of the next.</summary>
    public float Place { get; set; }

    /// <summary>So many missions are done, and what they bring can be fetched.</summary>
    public int Reached { get; set; }
}

/// <summary>One row of the track.</summary>
public sealed class NelvoPassMissionItemData(NelvoPassMission mission, NelvoPassLine line)
{
    public NelvoPassMission Mission => mission;
    public NelvoPassLine Line => line;

    /// <summary>It stands for the vault with all its missions.</summary>
    public bool IsVault => mission.IsBonusVault;
    public bool IsFirst => mission.MissionIndex == 0;
    public bool IsLast { get; init; }
    public bool PremiumPassPurchased { get; set; }
    public bool FreeRewardClaimed { get; set; }
    public bool PaidRewardClaimed { get; set; }
    public NelvoPassVaultData? Vault { get; init; }

    /// <summary>They come with the purchase, as the first step's golden reward does.</summary>
    public Dictionary<string, Sprite> Perks { get; init; } = [];
}

/// <summary>What the vault shows.</summary>
/// <param name="Previous">Coins, when the player looked last.</param>
/// <param name="IsPartial">It can be had before it is full.</param>
public sealed record NelvoPassVaultData(int Previous, int Current, int Most, bool IsPartial);
