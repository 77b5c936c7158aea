/*
 * Remembers the latest draw for the active album. One signal sets _eventId, the other brings a
 * reply, whose entry for that event replaces the uuid and the cached packs together. GetPack and
 * GetCard read from that cache and give null for an unknown pack or card.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CardsInventory.Runtime;

namespace Modules.CardsInventory.Runtime.Services;

/// <summary>Keeps the data that the backend wants in reports of the packs and cards that it drew last.</summary>
public sealed class PackAnalyticsProvider : GameService
{
    private string _eventId = "";
    private Dictionary<string, CardGenerationResponseCardsPayload> _analyticsCache = [];

    public string CurrentGenerationUuid { get; set; } = "";

    public override Task InitializeAsync()
    {
        Listen<CardGenerationReceivedSignal>(OnCardGenerationReceived);
        Listen<CardsUpdateActiveEventSignal>((string activeEventId) => { _eventId = activeEventId; });
        return Task.CompletedTask;
    }

    public Dictionary<string, JToken>? GetPack(string packId) => _analyticsCache.GetValueOrDefault(packId)?.Analytics;
    public Dictionary<string, JToken>? GetCard(string packId, string cardId) =>
        _analyticsCache.GetValueOrDefault(packId)?.Cards.Find(card => card.CardId == cardId)?.Analytics;

    private void OnCardGenerationReceived(CardGenerationResponsePayload reply)
    {
        // A reply without albums, or without one for the current event, leaves the previous draw
        // in place.
        if (reply.Albums?.GetValueOrDefault(_eventId) is { } drawn)
        {
            CurrentGenerationUuid = drawn.PackUuid;
            _analyticsCache = drawn.Packs;
        }
    }
}
