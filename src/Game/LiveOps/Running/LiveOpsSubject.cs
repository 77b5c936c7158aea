/*
 * Passes an event's data to the observer registered under that event's id. There is one place per
 * id, so registering a second observer for the same event replaces the first.
 */
namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Watches one event.</summary>
public interface ILiveOpsObserver
{
    string? EventId { get; }
    void UpdateData(ILiveOpsData data);
}

/// <summary>Sends news to the observers of an event. Each gets only the latest.</summary>
public interface ILiveOpsSubject
{
    void RegisterObserver(ILiveOpsObserver observer);
    void RemoveObserver(ILiveOpsObserver observer);
    void NotifyObservers<T>(T data) where T : ILiveOpsData;
}

public sealed class LiveOpsSubject : ILiveOpsSubject
{
    private readonly Dictionary<string, ILiveOpsObserver> _observers = [];

    public void RegisterObserver(ILiveOpsObserver observer) =>
        _observers[observer.EventId ?? throw new ArgumentException("An observer must know its event before it is registered.", nameof(observer))] =
            observer;

    /// <summary>
    /// Looks the entry up by the observer's current EventId, so the id must not change between
    /// registration and removal.
    /// </summary>
    public void RemoveObserver(ILiveOpsObserver observer)
    {
        if (!string.IsNullOrEmpty(observer.EventId))
            _observers.Remove(observer.EventId);
    }

    /// <summary>
    /// Without an observer for the event the data is dropped, not kept for a later one.
    /// </summary>
    public void NotifyObservers<T>(T data) where T : ILiveOpsData => _observers.GetValueOrDefault(data.EventId)?.UpdateData(data);
}
