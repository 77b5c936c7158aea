/*
 * Fetches the cards of a pack by pairing a websocket request with a message that arrives on a
 * channel. InitializeAsync has to subscribe first; GetCardsOrNullAsync then sends the request and
 * waits for the task that OnGenerated completes. The uuid of the last answer received in time
 * stays available through GetCurrentGenerationUuid.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>Asks the backend for the cards of a pack. There is no album yet that would keep them: they can only be looked at.</summary>
public sealed class PackContentProvider(IWebsocketRequestService _requests, IWebSocketChannelService _channels) : IPackContentProvider, IService
{
    private const string Album = "none", GeneratedCards = "generatedCards";
    private const float PatienceSeconds = 10;

    private TaskCompletionSource<JToken>? _generation;
    private string _uuid = "";

    public string ActiveEventId => "";

    public Task InitializeAsync()
    {
        _channels.Subscribe<JObject>(GeneratedCards, OnGenerated);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        _channels.Unsubscribe<JObject>(GeneratedCards, OnGenerated);
        return Task.CompletedTask;
    }

    public async Task<List<GenericRewardCardData>?> GetCardsOrNullAsync(string packId)
    {
        // Stored before sending, so that an answer arriving during Send already finds it.
        var generation = _generation = new TaskCompletionSource<JToken>();
        _requests.Send("cards-generation-service", "generate", new { albums = new Dictionary<string, object> { [Album] = new() } });
        // After 10 real seconds without an answer the result is null, and _uuid keeps its former
        // value.
        if (await Task.WhenAny(generation.Task, Wait.RealSeconds(PatienceSeconds)) != generation.Task)
            return null;
        var album = await generation.Task;
        _uuid = (string?)album["packUuid"] ?? "";
        // Also null if the pack is missing or its cards are no array; an empty array gives an
        // empty list.
        return album["packs"]?[packId]?["cards"] is JArray cards ? [.. cards.Select(static card => new GenericRewardCardData((string?)card["cardId"]))] : null;
    }

    public string GetCurrentGenerationUuid() => _uuid;
    public InventoryUpdatePayload? GetInventoryUpdatePayload(string packId) => null;
    public void DequeuePack(string packId) { }

    private void OnGenerated(JObject generated)
    {
        // Messages without the "none" album are ignored. A repeated message may meet a completed
        // task, where SetResult would throw.
        if (generated["albums"]?[Album] is { } album)
            _generation?.TrySetResult(album);
    }
}
