namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>One reward of any kind.</summary>
public interface IGenericRewardData
{
    string? Type { get; }
    string? Name { get; }
    int Amount { get; set; }

    /// <summary>Whether both can be counted as one.</summary>
    bool Compare(IGenericRewardData? other);
    IGenericRewardData DeepCopy();
}

/// <summary>What is given together, in the order in which it is shown.</summary>
public sealed class GenericRewardsData(List<IGenericRewardData> rewards)
{
    public List<IGenericRewardData> Rewards { get; } = rewards;

    public static GenericRewardsData FromGifts(IEnumerable<Data.GiftData> gifts) => new([.. gifts.Select(GenericRewardConfigData.FromGift)]);
}

/// <summary>Coins, lives, boosters, or a currency that only its name tells.</summary>
public class GenericRewardData : IGenericRewardData
{
    public const string Basic = "basic", Dynamic = "dynamic";

    public GenericRewardData() { }

    public GenericRewardData(string? type, string? name, int rewardType, int subType, int amount) =>
        (Type, Name, RewardType, SubType, Amount) = (type, name, rewardType, subType, amount);

    public GenericRewardData(string? type, int rewardType, int subType, int amount) : this(type, null, rewardType, subType, amount) { }

    public string? Type { get; set; }
    public string? Name { get; set; }

    /// <summary>The kind within the gift type, such as which booster.</summary>
    public int RewardType { get; set; }

    /// <summary>The gift type, as a number.</summary>
    public int SubType { get; set; }
    public int Amount { get; set; }

    public bool Compare(IGenericRewardData? other) =>
        other is GenericRewardData basic && (RewardType, SubType, Name) == (basic.RewardType, basic.SubType, basic.Name);

    public IGenericRewardData DeepCopy() => new GenericRewardData(Type, Name, RewardType, SubType, Amount);
}

/// <summary>A reward as configurations promise it, with the least and the most that it can be.</summary>
public sealed class GenericRewardConfigData : GenericRewardData
{
    public GenericRewardConfigData() { }

    public GenericRewardConfigData(string? type, string? name, int rewardType, int subType, int amount, int min, int max) : base(type, name, rewardType, subType, amount) =>
        (Min, Max) = (min, max);

    public int Min { get; set; }
    public int Max { get; set; }

    public static GenericRewardConfigData FromGift(Data.GiftData gift) => gift.giftType != Modules.Gift.Scripts.GiftType.DynamicCurrency
        ? new GenericRewardConfigData(Basic, null, gift.type, (int)gift.giftType, gift.amount, gift.amount, gift.amount)
        : throw new InvalidOperationException("A gift doesn't name its currency.");

    public static GenericRewardConfigData CreateBasic(int amount, string? name) => new(Basic, name, 0, (int)Modules.Gift.Scripts.GiftType.Coin, amount, amount, amount);
}

/// <summary>Holds other rewards, chests among them.</summary>
public sealed class GenericRewardChestData : IGenericRewardData
{
    public GenericRewardChestData() { }

    public GenericRewardChestData(string? type, string? name, List<IGenericRewardData> rewardItems) => (Type, Name, RewardItems) = (type, name, rewardItems);

    public string? Type { get; set; }
    public string? Name { get; set; }
    public int Amount { get; set; }
    public List<IGenericRewardData> RewardItems { get; set; } = [];

    /// <summary>The other may hold more.</summary>
    public bool Compare(IGenericRewardData? other) =>
        other is GenericRewardChestData chest && RewardItems.All(item => chest.RewardItems.Exists(own => own.Compare(item)))
        && (Type, Name) == (chest.Type, chest.Name);

    public IGenericRewardData DeepCopy() =>
        new GenericRewardChestData(Type, Name, [.. RewardItems.Select(static item => item.DeepCopy())]) { Amount = Amount };
}

/// <summary>A pack of cards for the album.</summary>
public sealed class GenericRewardPackData(string? type, string? name, int amount) : IGenericRewardData
{
    public GenericRewardPackData(string? name, int amount) : this("seasonal_album_pack", name, amount) { }

    public string? Type => type;
    public string? Name => name;
    public int Amount { get; set; } = amount;

    public bool Compare(IGenericRewardData? other) => other is GenericRewardPackData && other.Name == name;
    public IGenericRewardData DeepCopy() => new GenericRewardPackData(type, name, Amount);
}
