namespace Modules.CardsLiveOp.Runtime.Service;

/// <summary>The album whose cards are collected now, as far as others ask for it. Only the album's feature binds it.</summary>
public interface ICardsActiveEvent
{
    bool IsActive { get; }

    /// <summary>Empty while there is none.</summary>
    string EventId { get; }

    /// <summary>Cancelled when the album's time is over.</summary>
    CancellationToken CancellationToken { get; }
    int TotalCardsCollected { get; }
}
