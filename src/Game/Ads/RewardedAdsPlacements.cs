using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Ads;

/// <summary>What a video brings to whom the time has run out.</summary>
public sealed record OutOfTimeRewardedAdsPlacementData
{
    public int TimeInSeconds { get; init; }
}

/// <summary>What a video brings after any other loss.</summary>
public sealed record OutOfSpaceRewardedAdsPlacementData
{
    public int RewardAmount { get; init; }
}

/// <summary>What a video brings after a win.</summary>
public sealed record LevelWonRewardedAdsPlacementData
{
    public int MultiplyCoinsBy { get; init; }
}

/// <summary>An offer of its own on one win screen, in place of the usual video.</summary>
public interface IWinScreenRvPlacement
{
    bool IsActive { get; }
    GenericRewardsData? RewardsData { get; }
    int CoinAmount { get; }

    /// <summary>Just before the rewards are granted.</summary>
    event Action? AddShownSuccess;
    event Action? OnHidden;
}
