using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime.Data;

/// <summary>
/// An album, as the backend describes it: the "data" of content/events/fireflyCamp.json. A season may have several rounds, and
/// each of them is an event with its own album.
/// </summary>
public sealed class CardsLiveOpData : ITimedLiveOpData
{
    /// <summary>Both in the server's milliseconds.</summary>
    public long StartDate { get; set; }
    public long EndDate { get; set; }
    public string? Status { get; set; }
    public string? EventSubType { get; set; }
    public string? EventId { get; set; }

    /// <summary>The season that the round belongs to.</summary>
    public string? ParentEventId { get; set; }
    public string? EventType { get; set; }
    public int? Priority { get; set; }

    /// <summary>From 1 up to the last round.</summary>
    public int SubEventIndex { get; set; }
    public int LastSubEventIndex { get; set; }
    public LiveOpThemeData? Theme { get; set; }
    public LiveOpThemeData? NextSubEventTheme { get; set; }
    public List<LiveOpTriggerData>? DisplayTriggers { get; set; }
    public CardsLiveOpConfigData Config { get; set; } = new();
    public CardsLiveOpAnalyticsData Analytics { get; set; } = new();

    /// <summary>The key that all albums of a kind share, so that a tutorial seen in one isn't repeated in the next.</summary>
    [JsonIgnore] public string EventKey => $"{EventType}_{EventSubType}";
}

public sealed class CardsLiveOpConfigData
{
    /// <summary>Without effect.</summary>
    public string? SeasonId { get; set; }

    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? SeasonStartPacks { get; set; }

    /// <summary>For all cards of the album.</summary>
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? GrandPrize { get; set; }
    public List<SetData> Sets { get; set; } = [];

    /// <summary>By the name that rewards use.</summary>
    public Dictionary<string, PackConfigData>? Packs { get; set; }

    /// <summary>If no more than this many minutes are left, a full album doesn't end its round.</summary>
    public int NextBlockLastMinutes { get; set; }
}

public sealed class SetData
{
    public string Id { get; set; } = "";

    /// <summary>The position in the album, from 1.</summary>
    public int Position { get; set; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; set; }
    public List<CardData>? Cards { get; set; }
    public SpriteAssetData? Asset { get; set; }
}

public enum CardType
{
    Common = 0,

    /// <summary>Has a golden frame, and is never given away.</summary>
    Rare = 1,
}

/// <param name="Id">Unique in the whole album.</param>
/// <param name="Asset">The card's picture and name.</param>
/// <param name="Position">The card's place in the set.</param>
/// <param name="Rarity">The card's stars, from 1 to 5.</param>
/// <param name="Type">The card's frame.</param>
/// <param name="Tradable">Whether it can be given to friends.</param>
public sealed record CardData(string Id, SpriteAssetData? Asset, int Position, int Rarity, CardType Type, bool Tradable);

/// <param name="Sprite">The path in the backend.</param>
/// <param name="LocalizationKey">The key of its name.</param>
public sealed record SpriteAssetData(string? Sprite, string? LocalizationKey);

public sealed class PackConfigData
{
    /// <summary>The number of cards in the pack.</summary>
    public int Size { get; set; }

    /// <summary>The number of stars. Without stars, the pack only contains new cards.</summary>
    public int Tooltip { get; set; }

    /// <summary>The number of cards that are new to the player; the backend makes sure of it.</summary>
    public int NewCards { get; set; }
}

public sealed class CardsLiveOpAnalyticsData
{
    [JsonProperty("configuration_name")] public string? ConfigurationName { get; set; }
    public string? AlbumId { get; set; }
}
