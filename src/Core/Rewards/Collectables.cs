/*
 * Defines three rewards that are known by name: card packs, single cards and currencies. They
 * share the same interfaces but differ in what Compare counts as equal, which decides whether two
 * of them can be merged. None of them is a chest, so they have no contents to link.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A pack of cards for the album.</summary>
public sealed class GenericRewardPackData(string? type, string? name, int amount) : IGenericRewardData, ICollectedGenericRewardData
{
    public GenericRewardPackData() : this(type: null, name: null, 0) { }
    public GenericRewardPackData(string? name, int amount) : this("seasonal_album_pack", name, amount) { }

    /// <summary>
    /// Type and Name come from the constructor and have no setter, so code that reads a pack from
    /// JSON passes them in there.
    /// </summary>
    public string? Type => type;
    public string? Name => name;
    public int Amount { get; set; } = amount;

    [JsonIgnore] public bool IsChest => false;

    /// <summary>
    /// Type and amount are left out, so a "pack" and a "seasonal_album_pack" with the same name
    /// match, whatever their amounts.
    /// </summary>
    public bool Compare(IGenericRewardData? other) => other is GenericRewardPackData && other.Name == name;

    public IGenericRewardData DeepCopy() => new GenericRewardPackData(type, name, Amount);
}

/// <summary>One card of the album.</summary>
public sealed class GenericRewardCardData(string? type, string? name) : IGenericRewardData, ICollectedGenericRewardData
{
    public GenericRewardCardData() : this(type: null, name: null) { }
    public GenericRewardCardData(string? name) : this("seasonal_album_card", name) { }

    public string? Type => type;
    public string? Name => name;
    public int Amount { get; set; }

    [JsonIgnore] public bool IsChest => false;

    /// <summary>
    /// Unlike for packs, the type has to match too.
    /// </summary>
    public bool Compare(IGenericRewardData? other) => other is GenericRewardCardData && (other.Type, other.Name) == (type, name);

    public IGenericRewardData DeepCopy() => new GenericRewardCardData(type, name) { Amount = Amount };
}

/// <summary>An amount of a currency that is known only by its name.</summary>
public sealed class GenericDynamicCurrencyReward(string? name, int amount) : IGenericRewardData, ICollectedGenericRewardData
{
    public string Type => "DynamicCurrency";
    public string? Name { get; set; } = name;
    public int Amount { get; set; } = amount;

    [JsonIgnore] public bool IsChest => false;

    /// <summary>
    /// The amount counts here: 5 and 5 of one currency match, 5 and 10 don't.
    /// </summary>
    public bool Compare(IGenericRewardData? other) => other is GenericDynamicCurrencyReward && (other.Name, other.Amount) == (Name, Amount);

    public IGenericRewardData DeepCopy() => new GenericDynamicCurrencyReward(Name, Amount);
}
