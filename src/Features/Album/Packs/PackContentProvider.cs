using Core.Signal;
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CardsInventory.Runtime;

/// <summary>
/// Has the cards of the next pack ready. The backend draws them from what the player has, so with every card that comes they are
/// drawn anew, and one draw serves one pack.
/// </summary>
public sealed class PackContentProvider(
    ICardsDataFetcherService fetcher, CardsActiveEvent album, IConfigDefaultsService configDefaults, ILogger logger)
    : GameService, IPackContentProvider
{
    private const int UsualDelay = 3000;
    private const string LogsTag = "cards-inventory";

    /// <summary>The latest draw, by the pack's name. Null once a pack has taken its cards from it.</summary>
    private Dictionary<string, List<GenericRewardCardData>>? _packsMapping;
    private Listeners _inventory = new();
    private Task _lastOpening = Task.CompletedTask;
    private string _currentGenerationUuid = "";
    private int _maxDelay = UsualDelay;

    public string ActiveEventId { get; private set; } = "";
    public bool KeepsPacks => album.ActiveEvent is { ProgressionController.GivesWay: true };

    public override Task InitializeAsync()
    {
        Listen<CardGenerationReceivedSignal>(OnCardGenerationReceived);
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        Listen<CardsUpdateActiveEventSignal>(OnActiveEventUpdated);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _inventory.End();
        return base.DeinitializeAsync();
    }

    public string GetCurrentGenerationUuid() => _currentGenerationUuid;
    public bool IsClosed(string packId) => album.ActiveEvent?.DataModel.PeekPack(packId) != null;
    public InventoryUpdatePayload? GetInventoryUpdatePayload(string packId) => album.ActiveEvent?.DataModel.PeekPack(packId)?.Value;
    public void DequeuePack(string packId) => album.ActiveEvent?.DataModel.RemovePack(packId);

    /// <summary>Opens one pack after the other. Returns null if no cards arrive in time, or if the latest draw has none for this pack.</summary>
    public async Task<List<GenericRewardCardData>?> GetCardsOrNullAsync(string packId)
    {
        if (ActiveEventId.Length == 0)
            return null;
        var (former, mine) = (_lastOpening, new TaskCompletionSource());
        _lastOpening = mine.Task;
        await former;
        try
        {
            return await GetPacksAsync(packId);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed getting pack content for {packId}, exception: {error}", LogsTag);
            return null;
        }
        finally
        {
            mine.SetResult();
        }
    }

    private async Task<List<GenericRewardCardData>?> GetPacksAsync(string packId)
    {
        if (_packsMapping?.ContainsKey(packId) != true)
            GeneratePackMapping();
        if (_packsMapping == null)
        {
            using var enough = new CancellationTokenSource();
            await Task.WhenAny(Wait.Until(() => _packsMapping != null, enough.Token), Wait.OutsideSeconds(_maxDelay / 1000.0, enough.Token));
            await enough.CancelAsync();
        }
        var cards = _packsMapping?.GetValueOrDefault(packId);
        _packsMapping = null;
        return cards;
    }

    private void GeneratePackMapping()
    {
        if (CardGenerationRequestPayload.MapCardsToEvents(album.ActiveEvent) is { } collection)
            fetcher.InvokeGenerateCards(collection);
    }

    private void OnProfileFetched() => _maxDelay = configDefaults.GetClientDefault("seasonal_album_card_generation_max_delay", UsualDelay);

    /// <summary>Cards drawn for the previous album don't belong in another one.</summary>
    private void OnActiveEventUpdated(string activeEventId)
    {
        _inventory.End();
        _inventory = new();
        ActiveEventId = activeEventId;
        _packsMapping = null;
        if (activeEventId.Length == 0)
            return;
        _inventory.Listen<CardsInventoryUpdatedSignal>(GeneratePackMapping, activeEventId);
        GeneratePackMapping();
    }

    private void OnCardGenerationReceived(CardGenerationResponsePayload reply)
    {
        _packsMapping = null;
        if (reply.Albums?.GetValueOrDefault(ActiveEventId) is not { } drawn)
            return;
        _currentGenerationUuid = drawn.PackUuid;
        _packsMapping = drawn.Packs.ToDictionary(
            static pack => pack.Key, static pack => pack.Value.Cards.ConvertAll(static card => new GenericRewardCardData(card.CardId)));
    }
}
