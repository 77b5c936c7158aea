/*
 * Passes events on to a subclass's DoSendEvent once Initialize has run, and queues them before
 * that. Initialize then empties the queue in the order of arrival. AnalyticsWrapperUtil is a
 * separate helper that edits an event's value map in place before it goes out.
 */
using Data.DataBaseNS;
using Nelvora.Core.Foundation;
using Quillfen.Nelvora.Configuration;

namespace Core.Analytics;

/// <summary>Keeps events until their collector is ready.</summary>
public abstract class AnalyticsWrapperBase : GameService, IAnalyticsWrapper
{
    private readonly Queue<IAnalyticsEvent> _preInitializationEventsQueue = [];

    protected bool Initialized { get; private set; }

    public virtual void SendEvent(IAnalyticsEvent analyticsEvent)
    {
        if (Initialized)
            DoSendEvent(analyticsEvent);
        else
            _preInitializationEventsQueue.Enqueue(analyticsEvent);
    }

    public abstract AnalyticsSdkIdFlags IdFlag { get; }

    /// <summary>Only the first call counts.</summary>
    public virtual void Initialize()
    {
        if (Initialized)
            return;
        // Set before the queue is emptied, so that an event sent from within DoSendEvent goes
        // straight out instead of into the queue.
        Initialized = true;
        while (_preInitializationEventsQueue.TryDequeue(out var analyticsEvent))
            DoSendEvent(analyticsEvent);
    }

    protected abstract void DoSendEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>Adds the values that the game's own collectors expect in each event.</summary>
public sealed class AnalyticsWrapperUtil(ITimeProvider time)
{
    /// <summary>A kept event has its own time already.</summary>
    public void AddDefaultParams(Dictionary<string, object?> map, string? clientIndex)
    {
        if (clientIndex != null)
            map["client_index"] = clientIndex;
        // Assigned values replace what the event brought, while client_time and profile_version
        // give way to it.
        map["app_name"] = GameConfiguration.AppName;
        map.TryAdd("client_time", new DateTimeOffset(time.UtcNow).ToUnixTimeMilliseconds());
        map["written_by"] = "client";
        map["app_version"] = EngineApplication.Version;
        if (ProfileInformationService.ProfileId is { Length: > 0 } profile)
            map["profile"] = profile;
        // A null would pass "is not 0", but { } rejects it, so neither null nor 0 is added.
        if (ProfileInformationService.ProfileVersion is not 0 and { } version)
            map.TryAdd("profile_version", version);
        if (PlayerData.InitialProfile is { Length: > 0 } initialProfile)
            map["initial_profile"] = initialProfile;
    }

    public static void NullsCleaner(Dictionary<string, object?> map)
    {
        // ToList ends the search before the map is changed, as it is still being enumerated until
        // then. The keys stay, with an empty text.
        foreach (var key in map.Where(static entry => entry.Value == null).Select(static entry => entry.Key).ToList())
            map[key] = "";
    }
}
