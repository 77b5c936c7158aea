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

/// <summary>A reward that the backend may hold for the player.</summary>
public interface ICollectedGenericRewardData
{
    bool IsChest { get; }
}

/// <summary>Rewards that are given together, in the order in which they are shown.</summary>
public sealed class GenericRewardsData(List<IGenericRewardData> rewards)
{
    public List<IGenericRewardData> Rewards { get; } = rewards;

    /// <summary>The chest that they come out of, if they do.</summary>
    [Newtonsoft.Json.JsonIgnore] public string? ChestName { get; set; }

    public static GenericRewardsData FromGifts(IEnumerable<Data.GiftData> gifts) => new([.. gifts.Select(GenericRewardConfigData.FromGift)]);
}
