using Modules.CardsLiveOp.Runtime.Service;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.CardsInventory.Runtime;

/// <summary>Asks for cards that fit what the player has: by the album's event.</summary>
public sealed record CardGenerationRequestPayload([property: JsonProperty("albums")] Dictionary<string, CardGenerationRequestSeasonPayload> Albums)
{
    /// <summary>Returns null without an album.</summary>
    public static CardGenerationRequestPayload? MapCardsToEvents(CardsEvent? album) => album?.DataModel.GetCardGenerationData() is { } collection
        ? new(new Dictionary<string, CardGenerationRequestSeasonPayload>
        {
            [album.EventId] = new(
                collection.OldCardSequence,
                collection.CollectedCards.ToDictionary(static card => card.Key, static card => new CollectedCardAmountPayload(card.Value))),
        })
        : null;
}

public sealed record CardGenerationRequestSeasonPayload(
    [property: JsonProperty("oldCardSequence")] int OldCardSequence,
    [property: JsonProperty("collectedCards")] Dictionary<string, CollectedCardAmountPayload> CollectedCards);

public sealed record CollectedCardAmountPayload([property: JsonProperty("amount")] int Amount);

public sealed class CardGenerationResponsePayload
{
    public Dictionary<string, CardGenerationResponseAlbumPayload>? Albums { get; set; }
}

/// <summary>One pack of each kind, ready to be opened.</summary>
public sealed class CardGenerationResponseAlbumPayload
{
    public Dictionary<string, CardGenerationResponseCardsPayload> Packs { get; set; } = [];

    /// <summary>Tells what was drawn together from what was drawn before.</summary>
    public string PackUuid { get; set; } = "";
}

public sealed class CardGenerationResponseCardsPayload
{
    public List<CardGenerationResponsePackPayload> Cards { get; set; } = [];

    /// <summary>Passed on to reports unchanged.</summary>
    public Dictionary<string, JToken>? Analytics { get; set; }
}

public sealed class CardGenerationResponsePackPayload
{
    [JsonProperty("cardId")] public string CardId { get; set; } = "";
    public Dictionary<string, JToken>? Analytics { get; set; }
}
