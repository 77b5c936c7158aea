using Newtonsoft.Json;

namespace Nelvora.Game.Ads;

public enum AdsAreYouSureUsage { Unspecified = 0, OneAdPerAttempt = 1, AllAreYouSurePopUp = 2, FirstAreYouSurePerAttempt = 3 }
public enum BombInventoryState { Unspecified = 0, AnyInventoryState = 1, NoUndosInPlayersInventory = 2 }

/// <summary>The configuration of one place that offers videos.</summary>
public interface IRewardedAdsPlacementData
{
    /// <summary>How many videos the place offers per day.</summary>
    int CapLimit { get; set; }
}

public abstract record RewardedAdsPlacementData : IRewardedAdsPlacementData
{
    public int MinLevel { get; init; }

    /// <summary>0 stands for no end.</summary>
    public int MaxLevel { get; init; }
    public int CapLimit { get; set; }
}

/// <summary>The player goes on in a level.</summary>
public abstract record PlayOnRewardedAdsPlacementData : RewardedAdsPlacementData
{
    public bool AppearInNelvoMaster { get; init; }

    /// <summary>Names an <see cref="AdsAreYouSureUsage"/>.</summary>
    public string? AreYouSureUsage { get; init; }
}

public sealed record BombRewardedAdsPlacementData : PlayOnRewardedAdsPlacementData
{
    /// <summary>Names a <see cref="BombInventoryState"/>.</summary>
    public string? UndoInventoryState { get; init; }
}

public sealed record OutOfSpaceRewardedAdsPlacementData : PlayOnRewardedAdsPlacementData
{
    public string? RewardType { get; init; }
    public int RewardAmount { get; init; }
    public int MinAttempt { get; init; }
}

public sealed record OutOfTimeRewardedAdsPlacementData : PlayOnRewardedAdsPlacementData
{
    public int TimeInSeconds { get; init; }
    public int MinAttempt { get; init; }
}

public sealed record LevelWonRewardedAdsPlacementData : RewardedAdsPlacementData
{
    public string? RewardType { get; init; }
    [JsonProperty("adCoinValue")] public List<AdCoinValue>? AdCoinValues { get; init; }
    public int MultiplyCoinsBy { get; init; }
    public bool AppearInNelvoMaster { get; init; }

    /// <summary>"Subtle" for a quiet button.</summary>
    public string? Flavor { get; init; }

    /// <param name="LevelType">Names a difficulty.</param>
    public sealed record AdCoinValue(int CoinsAmount, string? LevelType);
}

public sealed record OutOfLivesRewardedAdsPlacementData : RewardedAdsPlacementData
{
    public string? RewardType { get; init; }

    /// <summary>Lives.</summary>
    public int RewardAmount { get; init; }
    public bool AppearInNelvoMaster { get; init; }
}

public sealed record SaveThePiggyCooldownRewardedAdsPlacementData : RewardedAdsPlacementData
{
    [JsonProperty("resetTimeUTC")] public long ResetTimeUTC { get; init; }
}

public sealed record SaveThePiggyHintRewardedAdsPlacementData : RewardedAdsPlacementData
{
    [JsonProperty("resetTimeUTC")] public long ResetTimeUTC { get; init; }
}

/// <summary>All offers that can come before a level, and the one that fits now.</summary>
public sealed record PreBoosterRVPlacementData(List<PreBoosterRVConfigItem>? Configs) : IRewardedAdsPlacementData
{
    public int CapLimit { get; set; }
    public PreBoosterRVConfigItem? MatchedConfig { get; set; }
}

/// <summary>One offer: who gets it, and what it pays.</summary>
public sealed record PreBoosterRVConfigItem
{
    [JsonProperty("isActive")] public bool IsActive { get; init; }
    [JsonProperty("capLimit")] public int CapLimit { get; init; }
    [JsonProperty("minLevel")] public int MinLevel { get; init; }
    [JsonProperty("minAttempt")] public int MinAttempt { get; init; }
    [JsonProperty("maxInventoryAmounts")] public List<PreBoosterMaxInventoryCondition>? MaxInventoryAmounts { get; init; }
    [JsonProperty("preBoosterRewardNames")] public List<string>? PreBoosterRewardNames { get; init; }
    [JsonProperty("levelTypes")] public List<string>? LevelTypes { get; init; }
}

/// <summary>Limits the offer to players who have at most this many of a pre-booster.</summary>
public sealed record PreBoosterMaxInventoryCondition
{
    [JsonProperty("boosterName")] public string? BoosterName { get; init; }
    [JsonProperty("maxAmount")] public int MaxAmount { get; init; }
}

/// <summary>Whether an offer fits the next level and what the player has.</summary>
public interface IPreBoosterRVCanShowConditions
{
    bool CheckLevelType(List<string>? levelTypes);
    bool CheckMaxInventory(List<PreBoosterMaxInventoryCondition>? conditions);
}
