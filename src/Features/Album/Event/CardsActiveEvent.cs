using Modules.CardsLiveOp.Runtime.Controllers;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CardsInventory.Runtime;

namespace Modules.CardsLiveOp.Runtime.Service;

/// <summary>An album that has begun, with all that looks after it.</summary>
/// <param name="Priority">The lowest one counts.</param>
/// <param name="CancellationToken">Cancelled when its time is over.</param>
public sealed record CardsEvent(
    string EventId, int Priority, string EventKey, AlbumProgressionController ProgressionController, AlbumSeasonDataModel DataModel,
    CardsAssetsController AssetsController, CancellationToken CancellationToken);

/// <summary>Chooses the active one of the running albums: packs are opened for it, and the lobby shows it.</summary>
public sealed class CardsActiveEvent(ILogger logger) : ICardsActiveEvent
{
    private readonly List<CardsEvent> _events = [];

    public CardsEvent? ActiveEvent { get; private set; }

    /// <summary>True if the player has just opened the page, or if it has opened by itself after a while.</summary>
    public bool OpensNextPack { get; set; }

    /// <summary>When the player collected the cards of the last pack, on the game's clock.</summary>
    public double? LastPackCollected { get; set; }

    public bool IsActive => ActiveEvent != null;
    public string EventId => ActiveEvent?.EventId ?? "";
    public string EventKey => ActiveEvent?.EventKey ?? "_";
    public CancellationToken CancellationToken => ActiveEvent?.CancellationToken ?? CancellationToken.None;

    public int TotalCardsInAlbum => Progression?.TotalCardsInAlbum ?? 0;
    public int UniqueCardsCollected => Progression?.UniqueCardsCollected ?? 0;
    public int TotalCardsCollected => Progression?.TotalCardsCollected ?? 0;
    public int UniqueCardsTotalRarityValue => Progression?.UniqueCardsTotalRarityValue ?? 0;
    public int TotalSetsCompleted => Progression?.TotalSetsCompleted ?? 0;
    public int TotalSetAmount => Progression?.TotalSetsInAlbum ?? 0;
    public float SeasonBarProgress => Progression?.SeasonBarProgress ?? 0;

    private AlbumProgressionController? Progression => ActiveEvent?.ProgressionController;

    public void Register(CardsEvent cardsEvent)
    {
        if (_events.Exists(known => known.EventId == cardsEvent.EventId))
            return;
        _events.Add(cardsEvent);
        UpdateActiveEvent();
    }

    public void UnRegister(string eventId)
    {
        if (_events.RemoveAll(known => known.EventId == eventId) > 0)
            UpdateActiveEvent();
        else
            logger.Error($"Can't unregister {eventId} as it's not the a registered event", CardsLiveOpConst.CardsLogsTag);
    }

    public void AddCard(string cardId) => Progression?.AddCard(cardId);
    public (CardViewData? Card, Color SetColor) GetCardViewDataById(string? cardId) => Progression?.GetCardViewData(cardId) ?? default;
    public IAsset? GetLiveOpAsset(string name) => ActiveEvent?.AssetsController.GetCardsLiveOpAsset(name);
    public bool ShouldShowAlbumBadgeOnAlbum() => ActiveEvent?.DataModel.ShouldShowBadgeOnAlbum() == true;

    private void UpdateActiveEvent()
    {
        var former = ActiveEvent;
        ActiveEvent = _events.MinBy(static cardsEvent => cardsEvent.Priority);
        if (ActiveEvent == former)
            return;
        SignalBus.Get<CardsUpdateActiveEventSignal>().Invoke(EventId);
        SignalBus.Get<CardsSilentClaimStartSignal>().Invoke();
    }
}
