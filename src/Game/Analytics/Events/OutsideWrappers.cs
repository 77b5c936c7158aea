/*
 * Hands events to outside services, each in the form that its wrapper builds. OutsideWrapper opens
 * the base class's queue when OutsideServices announces the start of its own service;
 * FbAnalyticsWrapper opens it in its constructor instead. The Firebase wrapper also asks a
 * blacklist, filled when the profile is fetched, and thins out the values.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Game.Outside;

namespace Core.Analytics;

/// <summary>A collector of an outside service. It is ready after its start.</summary>
public abstract class OutsideWrapper : AnalyticsWrapperBase
{
    private readonly string _service;

    protected OutsideWrapper(OutsideServices outside, string service)
    {
        Outside = outside;
        _service = service;
        // Subscribed here rather than in InitializeAsync, so a start that is announced between the
        // two isn't missed. DeinitializeAsync undoes it, or OutsideServices would keep this object
        // alive.
        outside.Started += OnStarted;
    }

    protected OutsideServices Outside { get; }

    public override Task DeinitializeAsync()
    {
        Outside.Started -= OnStarted;
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Started is raised with a service's name, so each wrapper has to pick out its own. A repeated
    /// start does nothing, as Initialize returns early.
    /// </summary>
    private void OnStarted(string service)
    {
        if (service == _service)
            Initialize();
    }
}

/// <summary>Reports to the services that advertise the game what the players they have brought do. These services only accept texts.</summary>
public sealed class AppsFlyerAnalyticsWrapper(OutsideServices outside) : OutsideWrapper(outside, OutsideServices.AppsFlyer)
{
    public override AnalyticsSdkIdFlags IdFlag => AnalyticsSdkIdFlags.AppsFlyer;

    /// <summary>
    /// Builds a new dictionary, so the event's own values keep their types for other collectors. A
    /// null value stays null.
    /// </summary>
    protected override void DoSendEvent(IAnalyticsEvent analyticsEvent) =>
        Outside.Call(
            OutsideServices.AppsFlyer,
            analyticsEvent.Name,
            analyticsEvent.AsDictionary().ToDictionary(static entry => entry.Key, static entry => entry.Value?.ToString()));
}

public sealed class FbAnalyticsWrapper : AnalyticsWrapperBase
{
    private readonly OutsideServices _outside;

    public FbAnalyticsWrapper(OutsideServices outside)
    {
        // Must be set before Initialize, after which DoSendEvent may use it.
        _outside = outside;
        Initialize();
    }

    public override AnalyticsSdkIdFlags IdFlag => AnalyticsSdkIdFlags.FB;

    /// <summary>
    /// The type decides the form: a purchase gives its price as a float and only its ids as
    /// parameters, without signature or purchase data; an event with a value gives that as
    /// value_to_sum; others give just their dictionary.
    /// </summary>
    protected override void DoSendEvent(IAnalyticsEvent analyticsEvent) =>
        _outside.Call(OutsideServices.Facebook, analyticsEvent.Name, analyticsEvent switch
        {
            IAPAnalyticsEvent purchase => new { price = (float)purchase.Price, purchase.Currency, parameters = PartsOf(purchase) },
            ValueAnalyticsEvent worth => new { value_to_sum = worth.Value, parameters = analyticsEvent.AsDictionary() },
            _ => analyticsEvent.AsDictionary(),
        });

    /// <summary>
    /// An empty transaction id is left out instead of being sent as an empty text.
    /// </summary>
    private static Dictionary<string, object> PartsOf(IAPAnalyticsEvent purchase)
    {
        var parts = new Dictionary<string, object> { ["product_id"] = purchase.ProductId };
        if (purchase.TransactionId is { Length: > 0 } transaction)
            parts["transaction_id"] = transaction;
        return parts;
    }
}

public interface IFirebaseBlacklistService
{
    bool IsIncludedInBlacklist(string eventName);
}

/// <summary>The events that aren't sent to this collector. The list is read once in a run.</summary>
public sealed class FirebaseBlacklistService(IConfigDefaultsService configDefaultsService) : GameService, IFirebaseBlacklistService
{
    /// <summary>
    /// Null until the profile is fetched; until then no event is held back.
    /// </summary>
    private HashSet<string>? _firebaseAnalyticsBlacklist;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    public bool IsIncludedInBlacklist(string eventName) => _firebaseAnalyticsBlacklist?.Contains(eventName) == true;

    /// <summary>
    /// ??= keeps the first list when the signal comes again. Names are compared exactly and aren't
    /// trimmed, so the setting needs "a,b" without spaces.
    /// </summary>
    private void OnProfileFetched() =>
        _firebaseAnalyticsBlacklist ??= [.. configDefaultsService.GetClientDefault("firebase_analytics_blacklist", "").Split(',')];
}

/// <summary>This collector takes 25 values with an event, so the others go first.</summary>
public sealed class FirebaseAnalyticsWrapper(OutsideServices outside, IFirebaseBlacklistService blacklistService)
    : OutsideWrapper(outside, OutsideServices.Firebase)
{
    private const int MostValues = 25;

    /// <summary>
    /// Left out of each event, even one with few values.
    /// </summary>
    private static readonly HashSet<string> NotRequiredForFirebase =
    [
        "user_id", "os", "os_version", "app_version", "client_device_id", "advertising_id",
        "brand", "language", "player_profile", "server_time", "client_time",
        "country_code", "client_index", "ip", "insertion_date", "city_name", "country_state",
        "c", "timezone", "active_event_id_starts_at_1", "special_event_id_1",
        "active_event_id_ends_at_2", "is_lat", "push_notifications_status",
        "session_id", "session_number", "attempt_number", "is_in_jx", "ever_in_jx",
        "journey_complete_count", "collectable_id", "collectable_count", "extra_holder",
        "rocket", "butterfly", "tournament_rank", "koi_fish_race_rank", "gae_mission",
    ];

    /// <summary>
    /// The order is the rank: when space is short, earlier keys get it first.
    /// </summary>
    private static readonly string[] LastPriorityForFirebase =
        ["paying_user", "block_id", "is_in_leaderboard", "is_in_limitless_life", "win_streak", "last_nelvo_block_id"];

    public override AnalyticsSdkIdFlags IdFlag => AnalyticsSdkIdFlags.Firebase;

    /// <summary>
    /// The blacklist is asked on delivery, so events that were queued before the service's start
    /// are judged by the list as it is then.
    /// </summary>
    protected override void DoSendEvent(IAnalyticsEvent analyticsEvent)
    {
        if (!blacklistService.IsIncludedInBlacklist(analyticsEvent.Name))
            Outside.Report(OutsideServices.Firebase, analyticsEvent.Name, Chosen(analyticsEvent.AsDictionary()));
    }

    /// <summary>
    /// Whether it is crowded depends on the whole map, before anything is left out. With 30 values,
    /// of which 4 aren't required and 2 have last priority, the first loop takes 24; the second
    /// adds the higher-ranked of the two, which makes 25, and drops the other.
    /// </summary>
    internal static Dictionary<string, object> Chosen(Dictionary<string, object?> map)
    {
        var isCrowded = map.Count > MostValues;
        var chosen = new Dictionary<string, object>();
        foreach (var (key, value) in map)
        {
            if (!NotRequiredForFirebase.Contains(key) && !(isCrowded && LastPriorityForFirebase.Contains(key)))
                chosen[key] = Converted(value);
        }
        // An event that isn't crowded already got these keys in the loop above.
        foreach (var key in isCrowded ? LastPriorityForFirebase : [])
        {
            if (chosen.Count < MostValues && map.TryGetValue(key, out var value))
                chosen[key] = Converted(value);
        }
        return chosen;
    }

    /// <summary>The service knows whole numbers, other numbers, and texts.</summary>
    internal static object Converted(object? value) => value switch
    {
        null => "",
        int number => (long)number,
        float number => (double)number,
        long or double => value,
        _ => value.ToString() ?? "",
    };
}
