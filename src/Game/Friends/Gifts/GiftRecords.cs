using Newtonsoft.Json;

namespace Nelvora.Game.Friends.Gifts;

public static class GiftsConst
{
    public const string ReceivedGiftsTopic = "gifts", GiftServiceTopic = "gifts-service";
    public const string SendGiftsAction = "send", GetGiftsAction = "getAll", AckAction = "ack";
    public const string GiftsErrorTag = "GiftsService";
}

/// <param name="type">The kind of thing, such as "card".</param>
/// <param name="id">The id of this gift.</param>
/// <param name="name">The id of the thing, such as a card's.</param>
/// <param name="amount">How many of it.</param>
public class BaseGiftData(string type, string id, string name, int amount)
{
    [JsonProperty("id")] public string Id => id;
    [JsonProperty("type")] public string Type => type;
    [JsonProperty("name")] public string Name => name;
    [JsonProperty("amount")] public int Amount => amount;
}

/// <param name="ttl">The time on the server's clock, in milliseconds, after which it can't be used.</param>
/// <param name="type">As in every gift, and so are the others.</param>
public sealed class SendGiftData(long ttl, string type, string id, string name, int amount) : BaseGiftData(type, id, name, amount)
{
    [JsonProperty("ttl")] public long Ttl => ttl;
}

public sealed class SendGiftsPayload(string targetUserId, IReadOnlyList<SendGiftData> gifts, string source)
{
    [JsonProperty("targetUserId")] public string TargetUserId => targetUserId;
    [JsonProperty("source")] public string Source => source;
    [JsonProperty("gifts")] public IReadOnlyList<SendGiftData> Gifts => gifts;
}

/// <param name="source">The feature to which the gift belongs.</param>
/// <param name="fromUser">Null if nobody has sent it.</param>
/// <param name="gift">The gift itself.</param>
public sealed class ReceivedGiftData(string source, string? fromUser, BaseGiftData gift)
{
    [JsonProperty("source")] public string Source => source;
    [JsonProperty("fromUser")] public string? FromUser => fromUser;
    [JsonProperty("gift")] public BaseGiftData Gift => gift;
}

public sealed class ReceivedGiftsPayload(List<ReceivedGiftData>? gifts)
{
    [JsonProperty("gifts")] public List<ReceivedGiftData> Gifts => gifts ?? [];
}

public sealed record AckPayload(List<AckItem>? AppliedGifts);
public sealed record AckItem(string Id);

public sealed class GiftsReceivedSignal : Signal<ReceivedGiftsPayload>;

/// <summary>The first gifts of this run are there.</summary>
public sealed class PendingGiftsReceivedSignal : Signal;
