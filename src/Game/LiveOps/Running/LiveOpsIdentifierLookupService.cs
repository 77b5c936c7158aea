/*
 * Remembers the type and subtype of each registered event under its id. Nothing removes an entry,
 * which is why events that are over are still found; registering an id again replaces its entry.
 */
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Quillfen.Nelvora.LiveOps.Runtime;

public sealed record LiveOpsTypeInfo(string? EventType, string? EventSubType);

/// <summary>Tells whether there was an event of some kind in this run, also one that is over.</summary>
public interface ILiveOpsIdentifierLookupService
{
    void Register(string id, LiveOpsTypeInfo info);
    bool IsEventTypeAndSubTypeRegistered(string? type, string? subType);
}

public sealed class LiveOpsIdentifierLookupService : ILiveOpsIdentifierLookupService
{
    private readonly Dictionary<string, LiveOpsTypeInfo> _liveOpsTypeInfos = [];

    public void Register(string id, LiveOpsTypeInfo info)
    {
        _liveOpsTypeInfos[id] = info;
        // Sent after the entry is stored, so a listener that asks at once finds it.
        SignalBus.Get<LiveOpsTypeInfoRegisteredSignal>().Invoke();
    }

    /// <summary>
    /// Relies on the record's value equality: both parts must match, and null matches only null.
    /// </summary>
    public bool IsEventTypeAndSubTypeRegistered(string? type, string? subType) => _liveOpsTypeInfos.ContainsValue(new LiveOpsTypeInfo(type, subType));
}
