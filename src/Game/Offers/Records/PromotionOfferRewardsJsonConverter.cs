/*
 * Converts GenericRewardsData to and from a JSON array whose entries each hold a gift list, a
 * chest flag and a chest name. Reading passes each entry to Read, which fetches the three fields
 * through Member and builds a plain reward or a chest. Writing turns each reward back into gifts
 * and lets Write lay out the same fields, so both directions must keep to the same names.
 */
using Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The older form of an offer's rewards: a list of gifts, and of chests with gifts in them.</summary>
public sealed class PromotionOfferRewardsJsonConverter : JsonConverter
{
    private const string GiftItems = "giftItems", IsChest = "isChest", ChestTypeName = "chestType";

    public override bool CanConvert(Type objectType) => typeof(GenericRewardsData).IsAssignableFrom(objectType);

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null)
            return null;
        return new GenericRewardsData([.. JArray.Load(reader).Select(Read)]);
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        // A value of another type makes the whole chain null and is written as JSON null. A reward
        // that is neither kind maps to null and OfType drops it, so the array can be shorter than
        // the reward list.
        var entries = (value as GenericRewardsData)?.Rewards.Select(static reward => reward switch
        {
            LegacyChestRewardData chest => Write(RewardsUtil.CreateGiftDataListFromGenericRewardsList(chest.Items), $"{chest.ChestType}"),
            GenericRewardData basic => Write([RewardsUtil.CreateGiftDataFromGenericReward(basic)], chest: null),
            _ => null,
        }).OfType<JObject>();
        (entries == null ? JValue.CreateNull() : (JToken)new JArray(entries)).WriteTo(writer);
    }

    private static IGenericRewardData Read(JToken element)
    {
        var (items, isChest, chestName) = (Member(element, GiftItems), Member(element, IsChest), Member(element, ChestTypeName));
        var gifts = items.ToObject<List<GiftData>>()
            ?? throw new JsonSerializationException($"can't deserialize '{GiftItems}' into List from {items}");
        // A plain reward is written with one gift, so only the first is read here; an empty list
        // throws.
        if (!(bool)isChest)
            return gifts.Count > 0
                ? RewardsUtil.CreateGenericRewardFromGiftData(gifts[0])
                : throw new JsonSerializationException($"'{GiftItems}' holds no gift");
        // TryParse also accepts numbers: "999" would parse even if no member had that value, so
        // IsDefined has to confirm the result.
        var kind = Enum.TryParse<ChestType>((string?)chestName, ignoreCase: true, out var found) && Enum.IsDefined(found)
            ? found : throw new JsonSerializationException($"The 'chestType' can't be found in the project {chestName}");
        return new LegacyChestRewardData(RewardsUtil.CreateGenericRewardsListFromGiftsList(gifts), kind);
    }

    /// <summary>
    /// A missing field gives null and an explicit null gives a token of type Null; both throw.
    /// Plain rewards need chestType too, which is why Write puts it in every entry.
    /// </summary>
    private static JToken Member(JToken element, string name) =>
        element[name] is { Type: not JTokenType.Null } member
            ? member
            : throw new JsonSerializationException($"The '{name}' field is missing or null");

    private static JObject Write(List<GiftData> gifts, string? chest) => new()
    {
        [GiftItems] = JArray.FromObject(gifts),
        [IsChest] = chest != null,
        [ChestTypeName] = chest ?? "",
    };
}
