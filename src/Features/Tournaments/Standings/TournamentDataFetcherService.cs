/*
 * Listens on a websocket topic for pushed leaderboard states, hands each to the live-ops observers
 * and then stores it in the cached event. Observers are told first and don't wait for the storing,
 * which runs on its own and logs its failures. The subscription lasts from InitializeAsync to
 * DeinitializeAsync.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Passes each board from the backend to its event, and saves it in the device's list.</summary>
public sealed class TournamentDataFetcherService(
    IWebSocketChannelService channels, ILiveOpsSubject subject, IOfflineService offline, ILiveOpsDataFetcherService fetcher, ILogger logger)
    : GameService
{
    private const string Topic = "game-tournament", Tag = "TournamentDataFetcher";

    public override Task InitializeAsync()
    {
        channels.Subscribe<LeaderboardStateData>(Topic, OnPushed);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        channels.Unsubscribe<LeaderboardStateData>(Topic, OnPushed);
        return base.DeinitializeAsync();
    }

    private void OnPushed(LeaderboardStateData? state)
    {
        if (state == null)
            return;
        subject.NotifyObservers(state);
        // Offline, observers still get the board, but the cache stays as it is.
        if (!offline.IsOffline)
            Keep(state).Forget();
    }

    private async Task Keep(LeaderboardStateData state)
    {
        try
        {
            // Only an event that is already cached and has a leaderboard is updated; otherwise the
            // push adds nothing to the cache.
            if (await fetcher.GetCachedEventAsync(state.EventId) is not { data: { } kept } known
                || kept.ToObject<TournamentLiveOpData>() is not { Leaderboard: { } board } data)
                return;
            // Just the standings are replaced. The event's other parsed data is written back with
            // them.
            board.LeaderboardState = state;
            await fetcher.UpdateCachedEventsAsync(
                [new LiveOpResponse { eventId = known.eventId, eventType = known.eventType, data = JObject.FromObject(data) }]);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to update cached tournament data for event {state.EventId}: {error.Message}\nStack: {error.StackTrace}", Tag);
        }
    }
}
