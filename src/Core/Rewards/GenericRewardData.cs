using Data;
using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Coins, lives, boosters, or a currency that is identified by its name.</summary>
public class GenericRewardData : IGenericRewardData, ICollectedGenericRewardData
{
    public const string Basic = "basic", Dynamic = "dynamic";

    public GenericRewardData() { }

    public GenericRewardData(string? type, string? name, int rewardType, int subType, int amount) =>
        (Type, Name, RewardType, SubType, Amount) = (type, name, rewardType, subType, amount);

    public GenericRewardData(string? type, int rewardType, int subType, int amount) : this(type, name: null, rewardType, subType, amount) { }

    public string? Type { get; set; }
    public string? Name { get; set; }

    /// <summary>The kind within the gift type, such as which booster.</summary>
    public int RewardType { get; set; }

    /// <summary>The gift type, as a number.</summary>
    public int SubType { get; set; }
    public int Amount { get; set; }

    [Newtonsoft.Json.JsonIgnore] public bool IsChest => false;

    public bool Compare(IGenericRewardData? other) =>
        other is GenericRewardData basic && (RewardType, SubType, Name) == (basic.RewardType, basic.SubType, basic.Name);

    public IGenericRewardData DeepCopy() => new GenericRewardData(Type, Name, RewardType, SubType, Amount);
}

/// <summary>A reward as configurations promise it, with the least and the most that it can be.</summary>
public sealed class GenericRewardConfigData : GenericRewardData
{
    public GenericRewardConfigData() { }

    public GenericRewardConfigData(string? type, string? name, int rewardType, int subType, int amount, int min, int max)
        : base(type, name, rewardType, subType, amount) =>
        (Min, Max) = (min, max);

    public int Min { get; set; }
    public int Max { get; set; }

    public static GenericRewardConfigData FromGift(GiftData gift) => gift.giftType != GiftType.DynamicCurrency
        ? new GenericRewardConfigData(Basic, name: null, gift.type, (int)gift.giftType, gift.amount, gift.amount, gift.amount)
        : throw new InvalidOperationException("A gift doesn't name its currency.");

    public static GenericRewardConfigData CreateBasic(int amount, string? name) =>
        new(Basic, name, rewardType: 0, (int)GiftType.Coin, amount, amount, amount);
}
