/*
 * Translates the player's albums between the device's model and the state for the backend.
 * Deserialize builds new records from the state and takes from the old ones what the state doesn't
 * carry. A field that is added to the album's record must therefore be handled in both directions,
 * or it falls back to its default at the next load.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.States;

namespace Modules.CardsLiveOp.Balance;

/// <summary>Namespace "cards".</summary>
public sealed class AlbumSeasonsStateData : State
{
    public Dictionary<string, AlbumSeasonStateData>? Seasons { get; set; } = [];
}

/// <param name="QueuedPacks">Each pack with the time when its album ends. The reason for the gift stays on the device.</param>
public sealed record AlbumSeasonStateData(
    int OldCardSequence, long Ttl, Dictionary<string, CardAmountStateData>? CollectedCards,
    List<KeyValuePair<string, long>>? QueuedPacks);

public sealed record CardAmountStateData(int Amount);

/// <summary>
/// Saves the player's albums in the backend. Albums that it doesn't know are deleted.
/// </summary>
public sealed class CardsStateService : StateServiceBase<AlbumSeasonsStateData>
{
    public CardsStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(AlbumSeasonsData)];

    public override string Domain => "cards";
    public override bool IsMigratedFromLegacy => false;

    /// <summary>
    /// Marks of new cards and unseen prizes are left out. Packs repeat their album's time: with a
    /// Ttl of 5000, each carries 5000. Read takes the time from the album alone.
    /// </summary>
    protected override AlbumSeasonsStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        Seasons = (provider.Get<AlbumSeasonsData>()!.Seasons ?? [])
            .ToDictionary(static season => season.Key, static season => new AlbumSeasonStateData(
                season.Value.OldCardSequence,
                season.Value.Ttl,
                season.Value.CollectedCards.ToDictionary(static card => card.Key, static card => new CardAmountStateData(card.Value)),
                [.. season.Value.QueuedPacks.Select(pack => new KeyValuePair<string, long>(pack.Key, season.Value.Ttl))])),
    };

    protected override void Deserialize(AlbumSeasonsStateData data, IDataModelProvider provider)
    {
        var albums = provider.Get<AlbumSeasonsData>()!;
        // The new dictionary is complete before it is assigned, so Read still finds the old
        // records.
        albums.Seasons = data.Seasons!
            .ToDictionary(static season => season.Key, season => Read(season.Value, albums.Seasons?.GetValueOrDefault(season.Key)));
    }

    /// <summary>
    /// A mark survives only if the state still has the card: with A and B marked and only B in the
    /// state, B stays marked. Packs come back with an unknown reason.
    /// </summary>
    private static AlbumSeasonData Read(AlbumSeasonStateData season, AlbumSeasonData? known) => new()
    {
        OldCardSequence = season.OldCardSequence,
        Ttl = season.Ttl,
        CollectedCards = (season.CollectedCards ?? []).ToDictionary(static card => card.Key, static card => card.Value.Amount),
        // Only the device knows what it has shown.
        NewCards = [.. (known?.NewCards ?? []).Where(card => season.CollectedCards?.ContainsKey(card) == true)],
        UnseenPrizes = known?.UnseenPrizes ?? [],
        QueuedPacks = [.. season.QueuedPacks!.Select(static pack => new KeyValuePair<string, InventoryUpdatePayload?>(
            pack.Key, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Unknown, isWithCachedDefaults: false)))],
    };
}
