/*
 * Checks how events are kept in buckets while they can't be sent, and how
 * OfflineAnalyticsBatchSender empties that store later. The test class installs itself as the
 * analytics wrapper, so _sent lists the names of sent events in their order. Start opens a game on
 * the temporary folder and waits for the store; Store and Oldest then write to it and read it, and
 * GameDataLoadedSignal sets the sending off.
 */
using Core.Analytics;
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.DeliveryGuarantee;

namespace Nelvora.Game.Tests.Analytics;

public sealed class OfflineEventsTests : IAnalyticsWrapper, IInstaller, IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly List<string> _sent = [];
    /// <summary>
    /// Two events fill a bucket, and four buckets are the limit. A test can add settings before it
    /// calls Start.
    /// </summary>
    private readonly Dictionary<string, string?> _defaults =
        new() { ["offline_analytics_bucket_size"] = "2", ["offline_analytics_max_buckets"] = "4" };

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>New events wait behind the older ones, and aren't lost together with the events that are being sent.</summary>
    [Fact]
    public void KeptEventsOutliveTheProgramAndAreSentInOrder()
    {
        // This game is disposed before the next one starts, so only the files in the folder can
        // carry the events over.
        using (var last = Start())
            Store(last, "a", "b", "c");
        using var game = Start();
        SignalBus.Get<GameDataLoadedSignal>().Invoke();
        game.Until(() => game.Get<OfflineAnalyticsBatchSender>().IsSending);
        // Waits until the first event has gone out, so that "d" and "e" are stored in the middle
        // of sending.
        RunUntil(game, () => _sent.Count > 0);
        Store(game, "d", "e");
        RunUntil(game, () => !game.Get<OfflineAnalyticsBatchSender>().IsSending);
        Assert.Equal(["a", "b", "c", "d", "e", "offline_cache_cleared"], _sent);
        Assert.False(game.Get<IOfflineAnalyticsStorageService>().HasStoredEvents);
    }

    /// <summary>The bucket that is being sent makes room for newer events. The next one must not be taken for it.</summary>
    [Fact]
    public void NoEventIsLostWhenTheStoreIsFullWhileItIsSent()
    {
        using var game = Start();
        Store(game, "a", "b");
        SignalBus.Get<GameDataLoadedSignal>().Invoke();
        game.Until(() => game.Get<OfflineAnalyticsBatchSender>().IsSending);
        // "a" and "b" are already being sent when "g" needs a fourth bucket and theirs is dropped
        // to make room. They are sent all the same, and "c" and "d" must not be removed in their
        // place. The report of the dropping is stored just before "g".
        Store(game, "c", "d", "e", "f", "g");
        RunUntil(game, () => !game.Get<OfflineAnalyticsBatchSender>().IsSending);
        Assert.Equal(["a", "b", "c", "d", "e", "f", "offline_mode_analytics_optimized", "g", "offline_cache_cleared"], _sent);
    }

    [Fact]
    public void ASpoiltBucketCostsOnlyItsOwnEvents()
    {
        using (var last = Start())
            Store(last, "a", "b", "c", "d", "e");
        // Bucket 0 holds "a" and "b". With its file cut off in the middle, the store has to go on
        // with the bucket of "c" and "d".
        KeptFile.Write(Path.Combine(_folder, "OfflineData", "AnalyticsEvents_0.json"), "{\"Events\":[{");
        using var game = Start();
        Assert.Equal("c d", Oldest(game));
    }

    [Fact]
    public void TheOldestEventsAreDroppedAndThatIsReported()
    {
        using var game = Start();
        Store(game, "a", "b", "c", "d", "e", "f", "g");
        var store = game.Get<IOfflineAnalyticsStorageService>();
        // Seven events would need four buckets. The oldest with "a" and "b" is dropped, five
        // events remain, and the report of the dropping is the sixth, which makes three full
        // buckets.
        Assert.Equal((6, 3), (store.GetStoredEventCount(), store.GetActiveBucketsCount()));
        var kept = new List<string>();
        // Each round reads the oldest bucket and then clears it. An unsuccessful clearing fails
        // the test instead of looping forever.
        for (; store.HasStoredEvents; Assert.True(game.Complete(store.ClearOldestBucketAsync())))
            kept.Add(Oldest(game));
        Assert.Equal(["c d", "e f", "offline_mode_analytics_optimized g"], kept);
    }

    /// <summary>The lists come with the player's configuration, when events are already being kept.</summary>
    [Theory]
    [InlineData(false, "", "", "a b")]
    [InlineData(false, "a", " b ,", "a")]
    [InlineData(true, " a,c", "a", "a")]
    [InlineData(true, "", "", "")]
    public void OnlyWhatIsWorthItIsKeptOffline(bool usesWhitelist, string whitelist, string blacklist, string expected)
    {
        using var game = Start();
        // Comes after Start on purpose: the store is already running and has to follow the new
        // lists. Only the list of the chosen mode counts, and spaces and empty entries in it are
        // ignored, so " b ," blocks just "b". An empty whitelist keeps nothing.
        game.Get<IConfigDefaultsService>().Init(
            new() { ["offline_analytics_use_whitelist_mode"] = usesWhitelist },
            new() { ["offline_analytics_event_whitelist"] = whitelist, ["offline_analytics_event_blacklist"] = blacklist });
        game.Get<Preferences>().Set("offline_mode_toggle", 1);
        game.Host.RunFrame(0.1f);
        game.Get<OfflineService>().ForceEnterOfflineMode();
        Store(game, "a", "b");
        Assert.Equal(expected, Oldest(game));
    }

    /// <summary>Papa may have signed out before his last offline events are sent.</summary>
    [Fact]
    public void AnEventStaysWithThePlayerWhomItHappenedTo()
    {
        _defaults["websocket_analytics_whitelist"] = "won";
        using var game = Start();
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        game.Get<IWritableUserInfo>().UserId = "child";
        // This event brings its own user_id and keeps it although "child" is signed in. The next
        // one has none and gets that of the current player.
        game.Get<WebSocketAnalyticsWrapper>().SendEvent(new AnalyticsEvent("won").AddParam("user_id", "papa"));
        game.Get<WebSocketAnalyticsWrapper>().SendEvent(new AnalyticsEvent("won"));
        Assert.Equal(
            ["papa", "child"],
            game.Get<IWebSocketDeliveryGuaranteeService>()
                .GetBuffer()
                .Select(static message => (string?)((JToken)message.Payload!).SelectToken("data.user_id")));
    }

    /// <summary>The pause between two batches is measured in the game's time.</summary>
    private static void RunUntil(NetworkFixture game, Func<bool> condition) => game.Until(() =>
    {
        // Moves the game on by 0.2 seconds at each check, as the pause would otherwise hardly
        // pass.
        game.Host.Run(0.2f);
        return condition();
    });

    private static string Oldest(NetworkFixture game) =>
        string.Join(' ', game.Complete(game.Get<IOfflineAnalyticsStorageService>().GetStoredEventsAsync()).Events.Select(kept => kept.EventName));

    /// <summary>
    /// Waits for each event to be stored before the next, so the buckets fill in the order of the
    /// names.
    /// </summary>
    private static void Store(NetworkFixture game, params string[] names)
    {
        foreach (var name in names)
            game.Complete(game.Get<IOfflineAnalyticsStorageService>().StoreEventAsync(new AnalyticsEvent(name)));
    }

    private NetworkFixture Start()
    {
        var game = new NetworkFixture(new Uri("http://127.0.0.1:1/"), _folder, defaults: _defaults, more: this);
        // The store gets ready in its own time. Without this wait a test could store or read too
        // early.
        game.Until(() => game.Get<IOfflineAnalyticsStorageService>().IsInitialized);
        return game;
    }

    AnalyticsSdkIdFlags IAnalyticsWrapper.IdFlag => AnalyticsSdkIdFlags.QuillfenAnalytics;
    void IAnalyticsWrapper.SendEvent(IAnalyticsEvent analyticsEvent) => _sent.Add(analyticsEvent.Name);
    void IInstaller.InstallBindings(Container container) => container.BindInstance<IAnalyticsWrapper>(this);
}
