/*
 * Turns a JSON array of promotions into a checked list. There are two ways in: the static Read,
 * for an array that is already parsed, and the converter on Promotions, which Json.NET calls while
 * it reads a whole response. Both end in ReadAll, which converts and checks one entry at a time.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The backend's offers.</summary>
public sealed record PromotionsResponse([property: JsonConverter(typeof(ReadablePromotionsJsonConverter))] List<PromotionResponse>? Promotions)
{
    /// <summary>
    /// Left out of the JSON because it is worked out from Promotions, with null counting as empty.
    /// The query runs again each time it is enumerated.
    /// </summary>
    [JsonIgnore]
    public IEnumerable<PromotionLiveOpOffersData> PermanentOffers =>
        (Promotions ?? []).Where(static promotion => promotion.Data.Type == PromotionLiveOpConfig.Permanent)
            .SelectMany(static promotion => promotion.Data.Offers);

    public static PromotionsResponse Read(JArray promotions) => new(ReadablePromotionsJsonConverter.ReadAll(promotions));
}

/// <param name="EventTimeStamp">An older copy never takes the place of a newer one.</param>
public sealed record PromotionResponse(string Id, string Type, PromotionLiveOpConfig Config, long EventTimeStamp)
    : LiveOpData<PromotionLiveOpConfig>(Id, Type, Config);

/// <summary>Reports and leaves out promotions that can't be read, so that the others are still sold.</summary>
public sealed class ReadablePromotionsJsonConverter : JsonConverter<List<PromotionResponse>>
{
    /// <summary>
    /// With this false, Json.NET writes the list in its default way and doesn't call WriteJson.
    /// </summary>
    public override bool CanWrite => false;

    /// <summary>
    /// A null token stays null, while an empty array gives an empty list.
    /// </summary>
    public override List<PromotionResponse>? ReadJson(
        JsonReader reader, Type objectType, List<PromotionResponse>? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        reader.TokenType == JsonToken.Null ? null : ReadAll(JArray.Load(reader));

    public override void WriteJson(JsonWriter writer, List<PromotionResponse>? value, JsonSerializer serializer) => throw new NotSupportedException();

    public static List<PromotionResponse> ReadAll(JArray promotions)
    {
        // Lists and prices with the value null would break code that goes through all promotions.
        var serializer = JsonSerializer.CreateDefault(new() { NullValueHandling = NullValueHandling.Ignore });
        var readable = new List<PromotionResponse>();
        foreach (var entry in promotions)
        {
            // The try stands inside the loop so that a promotion object failing with a listed
            // exception costs only itself. Exceptions of other kinds still end the whole read.
            try
            {
                // Conversion alone is not enough: an entry with the id "a" and an empty offers
                // list converts without error, but fails Offers.Count > 0 and is logged instead of
                // added.
                if (entry.ToObject<PromotionResponse>(serializer) is { Id.Length: > 0, Config: { Theme: not null, Offers.Count: > 0 } } promotion)
                    readable.Add(promotion);
                else
                    Log.Error($"A promotion lacks its id, its theme or its offers: {entry["id"]}");
            }
            catch (Exception error) when (error is JsonException or ArgumentException
                or FormatException or InvalidOperationException or InvalidCastException)
            {
                Log.Error($"The promotion {entry["id"]} can't be read: {error.Message}");
            }
        }
        return readable;
    }
}
