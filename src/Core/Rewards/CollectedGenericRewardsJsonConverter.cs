/*
 * Turns the backend's JSON array of held rewards into payloads and links each chest to the payload
 * with its contents. ReadJson checks and reads one element at a time, then passes it to
 * CollectedGenericRewardsDataHandler along with the content ids of its chests. The handler sets
 * ParentRewardId as soon as both sides are known, and its list becomes the result. An exception at
 * any element ends the read, so no partial list gets out.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Reads the rewards that the backend holds. A list with one broken reward is refused as a whole.</summary>
public sealed class CollectedGenericRewardsJsonConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => typeof(List<GenericRewardsPayloadData>).IsAssignableFrom(objectType);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotImplementedException("these rewards are only read");

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null)
            return null;
        var rewards = new CollectedGenericRewardsDataHandler();
        foreach (var element in JArray.Load(reader))
        {
            var (id, gifts, source) = (Member(element, "id"), Member(element, "gifts"), Member(element, "source"));
            var reward = new GenericRewardsPayloadData
            {
                RewardId = (string?)id,
                RewardData = Read<BaseRewardData>(source, "'source'", $"{source}"),
                GenericRewardsData = [.. ((JArray)gifts).Select(gift => ReadGift(gift, gifts))],
            };
            // OfType&lt;string> drops the chests whose content id is null.
            var contents = reward.GenericRewardsData.OfType<CollectedGenericRewardChestData>()
                .Select(static chest => chest.ContentRewardId)
                .OfType<string>();
            rewards.AddCollectedRewardsPayloads(reward, [.. contents]);
        }
        return rewards.GenericRewards;
    }

    private static ICollectedGenericRewardData ReadGift(JToken gift, JToken gifts)
    {
        switch ((string?)Member(gift, "type"))
        {
            case "chest":
                // The results of these two calls are dropped: they only make a missing member
                // throw, where deserializing would silently leave the property null.
                Member(gift, "name");
                Member(gift, "contentRewardId");
                return Read<CollectedGenericRewardChestData>(gift, "'gift'", $"{gifts}");
            case "pack":
                // A pack counts as one, whatever amount the JSON gives, and its name may be
                // missing.
                return new GenericRewardPackData("pack", (string?)gift["name"], 1);
            // Any other type is taken for a basic reward and must have these three members.
            default:
                Member(gift, "rewardType");
                Member(gift, "subType");
                Member(gift, "amount");
                return Read<GenericRewardData>(gift, "the item of gift", $"{gift}");
        }
    }

    private static JToken Member(JToken json, string name) =>
        json[name] ?? throw new InvalidOperationException($"The '{name}' field is missing or null");

    /// <summary>
    /// ToObject returns null for a JSON null, which is refused here.
    /// </summary>
    private static T Read<T>(JToken json, string what, string text) where T : class =>
        json.ToObject<T>() ?? throw new InvalidOperationException($"can't deserialize {what} into {typeof(T).Name} from {text}");
}

/// <summary>Joins chests with the rewards that hold what is in them, whichever comes first.</summary>
public sealed class CollectedGenericRewardsDataHandler
{
    /// <summary>
    /// Keeps the order of arrival; a payload that replaces another with the same id keeps its
    /// place.
    /// </summary>
    private readonly OrderedDictionary<string, GenericRewardsPayloadData> _rewards = [];
    /// <summary>
    /// Maps a content id to the reward with its chest, for contents that haven't arrived yet.
    /// </summary>
    private readonly Dictionary<string, string> _chestsOfContents = [];

    public List<GenericRewardsPayloadData> GenericRewards => [.. _rewards.Values];

    /// <param name="payload">A later one with the same id takes the place of the earlier.</param>
    /// <param name="contentIds">The rewards in its chests.</param>
    public void AddCollectedRewardsPayloads(GenericRewardsPayloadData payload, List<string>? contentIds)
    {
        var id = payload.RewardId ?? "";
        // If reward A has a chest with contents B and comes first, B waits in _chestsOfContents,
        // and this line gives B its parent A and clears the entry. If B comes first, the loop
        // below finds it in _rewards and sets the parent directly.
        if (_chestsOfContents.Remove(id, out var chest))
            payload.ParentRewardId = chest;
        _rewards[id] = payload;
        foreach (var content in contentIds ?? [])
        {
            if (_rewards.TryGetValue(content, out var known))
                known.ParentRewardId = id;
            else
                _chestsOfContents[content] = id;
        }
    }
}
