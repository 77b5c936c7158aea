/*
 * Converts reward sets to and from JSON, where the same member may hold one set or several.
 * WriteJson picks the outer shape from the value, and the two Write overloads call each other to
 * descend into chests. ReadJson picks it from the array's elements, with ReadAll and Read as the
 * matching pair. Packs, chests and basic rewards each have their own members, and Read tells them
 * apart by these and by the type.
 */
using Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>One set of rewards is a list of them, several sets are a list of lists; no rewards are null.</summary>
public sealed class GenericRewardsJsonConverter : JsonConverter
{
    private const string Chest = "chest", Pack = "pack";

    public override bool CanConvert(Type objectType) =>
        typeof(GenericRewardsData).IsAssignableFrom(objectType) || typeof(List<GenericRewardsData>).IsAssignableFrom(objectType);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        var json = value is List<GenericRewardsData> sets
            ? new JArray(sets.Select(static set => Write(set?.Rewards)))
            : Write((value as GenericRewardsData)?.Rewards);
        json.WriteTo(writer);
    }

    /// <summary>Returns one set of rewards or a list of sets. The JSON decides which, not the type of the member.</summary>
    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.TokenType != JsonToken.StartArray)
        {
            // Moves past the whole value, so that an object in this place doesn't leave the reader
            // in its middle.
            reader.Skip();
            return null;
        }
        var (sets, current) = (new List<GenericRewardsData>(), new List<IGenericRewardData>());
        var array = JArray.Load(reader);
        foreach (var element in array)
        {
            // The new set and current share one list, so a loose reward after an inner list joins
            // that set: [[a], b] gives one set with a and b.
            if (element is JArray set)
                sets.Add(new GenericRewardsData(current = ReadAll(set)));
            else
                current.Add(Read(element));
        }
        // An empty array gives null, but [[]] gives a list with one empty set.
        return array.Count == 0 ? null : sets.Count > 0 ? sets : new GenericRewardsData(current);
    }

    private static JToken Write(List<IGenericRewardData>? rewards) =>
        rewards is { Count: > 0 } ? new JArray(rewards.Select(Write)) : JValue.CreateNull();

    private static JObject Write(IGenericRewardData reward)
    {
        var json = new JObject { ["type"] = reward.Type, ["name"] = reward.Name };
        // A chest needs the type "chest" to be written, and a basic reward must be a
        // GenericRewardConfigData, which has the min and max. Anything else throws rather than
        // losing data silently.
        switch (reward)
        {
            case GenericRewardChestData { Type: Chest } chest:
                json["giftItems"] = Write(chest.RewardItems);
                break;
            case GenericRewardPackData:
                json["amount"] = reward.Amount;
                break;
            case GenericRewardConfigData { Type: not Chest } basic:
                json["rewardType"] = basic.RewardType;
                json["subType"] = basic.SubType;
                json["min"] = basic.Min;
                json["max"] = basic.Max;
                json["amount"] = basic.Amount;
                break;
            default:
                throw new JsonSerializationException($"A {reward.GetType().Name} of type \"{reward.Type}\" has no written form.");
        }
        return json;
    }

    /// <summary>
    /// Anything but an array counts as no rewards. An empty chest is written with a null
    /// "giftItems" and so comes back empty.
    /// </summary>
    private static List<IGenericRewardData> ReadAll(JToken? rewards) => [.. (rewards as JArray ?? []).Select(Read)];

    private static IGenericRewardData Read(JToken token)
    {
        var json = token as JObject ?? throw new InvalidOperationException("can't deserialize token into reward config");
        var (type, name) = ((string?)json["type"], (string?)json["name"]);
        // The order of the checks matters: the type decides for packs, and after that the members
        // present decide, whatever the type says.
        if (type == Pack)
            return new GenericRewardPackData(
                type,
                name ?? throw new InvalidOperationException("A pack has no \"name\"."),
                (int?)json["amount"] ?? throw new InvalidOperationException("A pack has no \"amount\"."));
        if (json.TryGetValue("giftItems", out var items))
            return new GenericRewardChestData(type, name, ReadAll(items)) { Amount = (int?)json["amount"] ?? 0 };
        // The gift form has one amount, so 50 coins get a min and max of 50 too. FromGift throws
        // for a dynamic currency.
        if (json.ContainsKey("giftType"))
            return GenericRewardConfigData.FromGift(json.ToObject<GiftData>()!);
        return json.ToObject<GenericRewardConfigData>()!;
    }
}
