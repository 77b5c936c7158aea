/*
 * Turns two kinds of backend message into signals for the rest of the game. Both services
 * subscribe a handler in InitializeAsync and remove it in DeinitializeAsync with the same topic
 * and type. Pushed data goes out as a signal typed by T, and pushed events also update the
 * fetcher's cache. A request to show a popup is translated into a payload, sent under the event's
 * id and then reported as a metric.
 */
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;

namespace Quillfen.Nelvora.Liveops.Migration
{
    /// <summary>Hands on the events, or the offers, that the backend sends by itself.</summary>
    public sealed class PushedLiveOpsDataFetcherService<T>(
        IWebSocketChannelService channels, IOfflineService offline, ILiveOpsDataFetcherService fetcher)
        : IService
        where T : class
    {
        private const string Topic = "liveopsUpdates";

        public Task InitializeAsync()
        {
            channels.Subscribe<T>(Topic, OnPushed);
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync()
        {
            channels.Unsubscribe<T>(Topic, OnPushed);
            return Task.CompletedTask;
        }

        private void OnPushed(T? pushed)
        {
            // The signal goes out even when the message is null or the game is offline, so its
            // listeners must handle null.
            SignalBus.Get<PushedLiveOpsDataFetchedSignal<T>>().Invoke(pushed);
            // Only a LiveOpsResponse with a non-null events list reaches the cache, and only while
            // online; for another T, such as offers, the pattern doesn't match. The update isn't
            // awaited.
            if (!offline.IsOffline && pushed is LiveOpsResponse { events: { } events })
                fetcher.UpdateCachedEventsAsync(events).Forget();
        }
    }

    /// <param name="Sequencer">"lobby", "level" or "vanity". Anything else means all three.</param>
    /// <param name="Reason">Goes into reports.</param>
    public sealed record PushedLiveOpShowResponse(string? EventId, string? NotificationType, string? Sequencer, string? Reason);

    /// <summary>The backend wants an event's popup to be shown now.</summary>
    public sealed class PushedLiveOpShowListenerService(IWebSocketChannelService channels, IMetricsReporter metrics) : IService
    {
        private const string PushedLiveOpShowTopic = "liveopShow";

        public Task InitializeAsync()
        {
            channels.Subscribe<PushedLiveOpShowResponse>(PushedLiveOpShowTopic, OnShow);
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync()
        {
            channels.Unsubscribe<PushedLiveOpShowResponse>(PushedLiveOpShowTopic, OnShow);
            return Task.CompletedTask;
        }

        private void OnShow(PushedLiveOpShowResponse? show)
        {
            // The signal is keyed by the event's id, so a null message or one without an id is
            // dropped, with neither signal nor metric.
            if (show?.EventId is not { } id)
                return;
            // The match is exact and case-sensitive: "level" gives Level alone, while "Level" or
            // null falls to the last case and gives all three kinds combined.
            var kind = show.Sequencer switch
            {
                "lobby" => SequenceKind.Lobby,
                "level" => SequenceKind.Level,
                "vanity" => SequenceKind.Vanity,
                _ => SequenceKind.Lobby | SequenceKind.Level | SequenceKind.Vanity,
            };
            SignalBus.Get<PushedLiveOpShowDataFetchedSignal>().Invoke(id, new PushedLiveOpShowPayload(show.NotificationType, kind, show.Reason));
            metrics.Send(
                "client_pushed_liveops_show", new MetricDimension("event_id", id),
                new("source", show.Sequencer ?? ""), new("type", show.NotificationType ?? ""));
        }
    }
}

namespace Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals
{
    public sealed class PushedLiveOpsDataFetchedSignal<T> : Signal<T?> where T : class;

    /// <param name="SequenceKind">Where the popup may be shown.</param>
    public sealed record PushedLiveOpShowPayload(string? NotificationType, SequenceKind SequenceKind, string? Reason);

    /// <summary>Keyed by the event that is to show itself now.</summary>
    public sealed class PushedLiveOpShowDataFetchedSignal : IdentitySignal<string, PushedLiveOpShowPayload>;
}
