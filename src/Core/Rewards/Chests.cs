/*
 * Models chests in three forms: one that carries its rewards and can nest, an older one that holds
 * basic rewards and a look, and one that only refers to its contents by id. Each compares itself
 * with its own form alone and leaves the chest's Amount out of it. DeepCopy of the first two
 * copies the contained rewards as well, so changes to a copy's items don't reach the source.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>How a chest looks.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum ChestType
{
    /// <summary>
    /// The converter writes names instead of numbers, so renaming a member changes the JSON.
    /// </summary>
    None = 0,
    Red = 1,
    Purple = 2,
    Blue = 3,
    Stpatricks = 4,
    Easter = 5,
    Blackfriday = 6,
    ChristmasHat = 7,
    ChristmasGift = 8,
    Newyears = 9,
    Special = 10,
    Snowman = 11,
    Love = 12,
    Valentine = 13,
    Magnet = 14,
    Halloween = 1000,
    Thanksgiving = 1001,
}

/// <summary>Holds other rewards, chests among them.</summary>
public sealed class GenericRewardChestData : IGenericRewardData
{
    public GenericRewardChestData() { }

    public GenericRewardChestData(string? type, string? name, List<IGenericRewardData> rewardItems) =>
        (Type, Name, RewardItems) = (type, name, rewardItems);

    public string? Type { get; set; }
    public string? Name { get; set; }
    public int Amount { get; set; }
    /// <summary>
    /// Compare looks for a match for each of these anywhere in the other chest, so order doesn't
    /// matter. The result depends on the side: a chest with coins matches one with coins and lives,
    /// but not the reverse. An empty chest matches any with the same type and name.
    /// </summary>
    public List<IGenericRewardData> RewardItems { get; set; } = [];

    /// <summary>Also true if the other chest contains more.</summary>
    public bool Compare(IGenericRewardData? other) =>
        other is GenericRewardChestData chest && RewardItems.All(item => chest.RewardItems.Exists(own => own.Compare(item)))
        && (Type, Name) == (chest.Type, chest.Name);

    /// <summary>
    /// Nested chests are copied through their own DeepCopy. Amount is set separately because the
    /// constructor doesn't take it.
    /// </summary>
    public IGenericRewardData DeepCopy() =>
        new GenericRewardChestData(Type, Name, [.. RewardItems.Select(static item => item.DeepCopy())]) { Amount = Amount };
}

/// <summary>A chest of the older kind, known by its looks, with nothing but basic rewards.</summary>
public sealed class LegacyChestRewardData(List<GenericRewardData> items, ChestType chestType) : IGenericRewardData
{
    public LegacyChestRewardData() : this([], ChestType.None) { }

    public string Type => "legacy_chest";
    public string Name => "";
    public int Amount { get; set; }
    public ChestType ChestType => chestType;
    /// <summary>
    /// Compare pairs these by position, so the same rewards in another order don't match. It checks
    /// the counts first because Zip stops at the shorter list and would ignore the surplus.
    /// </summary>
    public List<GenericRewardData> Items => items;

    /// <summary>Also true if the other chest contains more.</summary>
    public bool Compare(IGenericRewardData? other) =>
        other is LegacyChestRewardData chest && chest.Items.Count >= items.Count
        && items.Zip(chest.Items).All(static pair => pair.First.Compare(pair.Second)) && chest.ChestType == chestType;

    public IGenericRewardData DeepCopy() =>
        new LegacyChestRewardData([.. items.Select(static item => (GenericRewardData)item.DeepCopy())], chestType);
}

/// <summary>A chest that the backend keeps. The backend stores its contents as a separate reward.</summary>
public sealed class CollectedGenericRewardChestData : IGenericRewardData, ICollectedGenericRewardData
{
    public string? Type { get; set; }
    public string? Name { get; set; }
    public int Amount { get; set; }
    /// <summary>
    /// Matches the RewardId of the payload with the contents. CollectedGenericRewardsJsonConverter
    /// uses it to link the two, and skips null.
    /// </summary>
    public string? ContentRewardId { get; set; }

    [JsonIgnore] public bool IsChest => true;

    public bool Compare(IGenericRewardData? other) =>
        other is CollectedGenericRewardChestData chest && (Type, Name, ContentRewardId) == (chest.Type, chest.Name, chest.ContentRewardId);

    public IGenericRewardData DeepCopy() =>
        new CollectedGenericRewardChestData { Type = Type, Name = Name, Amount = Amount, ContentRewardId = ContentRewardId };
}
