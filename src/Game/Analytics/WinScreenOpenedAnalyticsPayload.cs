namespace Nelvora.Game.Analytics;

/// <summary>What the win screen showed, for the reports.</summary>
public sealed class WinScreenOpenedAnalyticsPayload(int rewardCoins, int multiplier, int totalCoins, int adCoins, string placementName)
{
    public int RewardCoins { get; set; } = rewardCoins;

    /// <summary>Everything earned in addition to the level's own coins.</summary>
    public int ExtraCoins { get; set; } = totalCoins - rewardCoins;
    public int AdCoins { get; set; } = adCoins;
    public int Multiplier { get; set; } = multiplier;
    public string PlacementName { get; set; } = placementName;
    public string? CurrentUnlockItemName { get; set; }
    public int CurrentUnlockItemProgress { get; set; }
    public int CurrentUnlockItemTarget { get; set; }
    public string? ButtonValue { get; set; }
    public string? ExtraReward { get; set; }
}
