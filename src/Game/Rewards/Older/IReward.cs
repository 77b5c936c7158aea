namespace Modules.Reward.Scripts;

/// <summary>The kinds of the older rewards. Some have other numbers in GiftType.</summary>
public enum RewardType
{
    BasicTile = 1,
    LimitlessLife = 2,
    Life = 3,
    Coin = 4,
    Lotus = 5,
    Theme = 6,
    Chest = 7,
    PreBooster = 8,
    NelvoPassCup = 9,
    WinScreenLevelWin = 10,
    DavereVuvuvevidoTile = 11,
    TreasureHuntTile = 12,
    NelvoMasterCrown = 13,
    KoiFishLevelWin = 14,
    BoosterSizeIncrease = 15,
    BoosterTimeFreeze = 16,
    BoosterCompass = 17,
    MultiplierBy2 = 18,
    LimitedBoosterSizeIncrease = 19,
    LimitedBoosterTimeFreeze = 20,
    LimitedBoosterCompass = 21,
    BoosterMagnet = 22,
    LimitedBoosterMagnet = 23,
    DynamicCurrency = 24,
}

public interface IRewardType
{
    /// <summary>Rewards with the same text can be shown as one.</summary>
    string GetRewardUniqString();
    RewardType GetRewardType();
}

public interface IApplier
{
    void Apply();
}

public interface IRewardMultiplier
{
    int Multiplier { get; set; }
    int GetTotalMultiplier();
    void AddMultiplier(int multiplier);
}

/// <summary>A reward that gives itself to its owner. New features use <c>IGenericRewardData</c>.</summary>
public interface IReward : IRewardMultiplier, IApplier, IRewardType
{
    string GetDisplayText();
}

public interface IAmountReward : IReward
{
    int Amount { get; set; }
    int GetTotalAmount();
}

public interface ITimeBasedReward : IReward
{
    TimeSpan rewardDuration { get; set; }
    int GetTotalSeconds();
}

/// <summary>A reward that the player has at once and sees arrive later.</summary>
public interface IRewardDataQueue
{
    void AddToQueue();
    void RemoveFromQueue(int amount);
    void RemoveFromQueue();
}
