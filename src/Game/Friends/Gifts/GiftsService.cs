using System.Diagnostics.CodeAnalysis;
using Core.Signal;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Friends.Gifts;

/// <summary>Gifts to and from friends. A received gift waits here until its feature takes it.</summary>
public interface IGiftsService
{
    /// <summary>Sends gifts to another player. Returns false without a connection: then nothing was sent, and nothing is counted.</summary>
    bool Send(string targetUser, string source, IReadOnlyList<SendGiftData> gifts);

    /// <summary>Finds also gifts that were claimed in this run.</summary>
    bool TryGetReceivedGiftsBySource(string source, [NotNullWhen(true)] out IReadOnlyList<ReceivedGiftData>? receivedGiftsData);

    /// <summary>The backend forgets those of them that the player has had, as soon as it knows what the player has.</summary>
    void AckClaimedRewards(IEnumerable<string>? ackGiftsIds);
    int GetSentAmount(string source);
    void ResetSource(string source);

    /// <summary>Resets the count when a new day has begun. Returns true if it did.</summary>
    /// <param name="resetTimeOfDay">The time of day in UTC.</param>
    bool ShouldReset(string source, TimeSpan resetTimeOfDay, TimeSpan resetInterval, out TimeSpan timeUntilNextReset);
    long GetLastResetTime(string source);
}

public sealed class GiftsService(
    GiftsDataModel giftsDataModel, GiftsDataFetcherService fetcher, ITimeProvider time, IClaimableClientRewardsService claimed,
    GiftsMetricsReporter metrics, IOfflineService offline, IWebSocketService line, IStateReplicationLoop replicationLoop, ILogger logger)
    : GameService, IGiftsService
{
    private readonly Dictionary<string, List<ReceivedGiftData>> _receivedGiftsData = [];

    public override Task InitializeAsync()
    {
        Listen<GiftsReceivedSignal>(OnGiftsReceived);
        return Task.CompletedTask;
    }

    public bool Send(string targetUser, string source, IReadOnlyList<SendGiftData> gifts)
    {
        // It takes some seconds until a broken line counts as offline.
        if (offline.IsOffline || !line.IsOpen)
        {
            metrics.SendGiftMetrics(gifts, status: false, "offline");
            return false;
        }
        fetcher.Send(new SendGiftsPayload(targetUser, gifts, source));
        giftsDataModel.IncreaseDailyAmount(source);
        metrics.SendGiftMetrics(gifts, status: true, "");
        return true;
    }

    public bool TryGetReceivedGiftsBySource(string source, [NotNullWhen(true)] out IReadOnlyList<ReceivedGiftData>? receivedGiftsData) =>
        (receivedGiftsData = _receivedGiftsData.GetValueOrDefault(source)) != null;

    public void AckClaimedRewards(IEnumerable<string>? ackGiftsIds)
    {
        var payload = new AckPayload(
            ackGiftsIds == null ? null : [.. ackGiftsIds.Where(claimed.IsRewardAlreadyClaimed).Select(static id => new AckItem(id))]);
        // Wait until the backend has saved the player's state with the gift. Otherwise, the gift could be lost if the player changes the device now.
        replicationLoop.QueueOnceSaved(() => fetcher.Ack(payload));
    }

    public int GetSentAmount(string source) => giftsDataModel.GetDailyAmount(source);
    public long GetLastResetTime(string source) => giftsDataModel.GetLastResetTime(source);
    public void ResetSource(string source) => giftsDataModel.Reset(source, time.ServerTimeInMilliseconds);

    public bool ShouldReset(string source, TimeSpan resetTimeOfDay, TimeSpan resetInterval, out TimeSpan timeUntilNextReset)
    {
        var now = DateTimeOffset.FromUnixTimeMilliseconds(time.ServerTimeInMilliseconds).UtcDateTime;
        var last = DateTimeOffset.FromUnixTimeMilliseconds(GetLastResetTime(source)).UtcDateTime;
        var next = now.Date + resetTimeOfDay;
        // A reset further ahead than the next one can be was noted by a clock that ran ahead.
        if (last >= next && last <= next + resetInterval)
            next += resetInterval;
        timeUntilNextReset = next - now;
        if (timeUntilNextReset >= TimeSpan.FromSeconds(1))
            return false;
        ResetSource(source);
        return true;
    }

    /// <summary>If the player already has this gift, the backend only needs to be told again, so that it deletes it.</summary>
    private void OnGiftsReceived(ReceivedGiftsPayload payload)
    {
        foreach (var gift in payload.Gifts)
        {
            if (claimed.IsRewardAlreadyClaimed(gift.Gift.Id))
            {
                AckClaimedRewards([gift.Gift.Id]);
                continue;
            }
            if (!_receivedGiftsData.TryGetValue(gift.Source, out var waiting))
                _receivedGiftsData.Add(gift.Source, waiting = []);
            if (!waiting.Exists(known => known.Gift.Id == gift.Gift.Id))
                waiting.Add(gift);
        }
        logger.Info($"{payload.Gifts.Count} gifts have come", GiftsConst.GiftsErrorTag);
    }
}

public sealed class GiftsDataFetcherService(IWebsocketRequestService requests, IWebSocketChannelService channels) : GameService
{
    private bool _pendingGiftsReceived;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(RequestPending);
        channels.Subscribe<ReceivedGiftsPayload>(GiftsConst.ReceivedGiftsTopic, OnReceivedGifts);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        channels.Unsubscribe<ReceivedGiftsPayload>(GiftsConst.ReceivedGiftsTopic, OnReceivedGifts);
        return base.DeinitializeAsync();
    }

    public void Send(SendGiftsPayload payload) => requests.Send(GiftsConst.GiftServiceTopic, GiftsConst.SendGiftsAction, payload);
    public void Ack(AckPayload payload) => requests.Send(GiftsConst.GiftServiceTopic, GiftsConst.AckAction, payload);

    private void RequestPending() => requests.Send(GiftsConst.GiftServiceTopic, GiftsConst.GetGiftsAction, new JObject());

    private void OnReceivedGifts(ReceivedGiftsPayload payload)
    {
        SignalBus.Get<GiftsReceivedSignal>().Invoke(payload);
        if (_pendingGiftsReceived)
            return;
        _pendingGiftsReceived = true;
        SignalBus.Get<PendingGiftsReceivedSignal>().Invoke();
    }
}

public sealed class GiftsMetricsReporter(IMetricsReporter metrics)
{
    public void SendReceiveGiftsMetrics(IEnumerable<ReceivedGiftData> gifts, bool status, string reason) =>
        SendMetrics("received", gifts.Select(static gift => gift.Gift), status, reason);
    public void SendGiftMetrics(IEnumerable<BaseGiftData> gifts, bool status, string reason) => SendMetrics("sent", gifts, status, reason);

    private void SendMetrics(string action, IEnumerable<BaseGiftData> gifts, bool status, string reason)
    {
        foreach (var gift in gifts)
        {
            metrics.Send(
                "client_gifts", new MetricDimension("action", action), new("type", gift.Type),
                new("source", gift.Name), new("status", status ? "OK" : "Error"),
                new("reason", reason));
        }
    }
}

[RootInstaller]
public sealed class GiftsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GiftsService>().AsInterfaces().Single();
        container.Bind<GiftsDataFetcherService>().AsInterfaces().AsSelf().Single();
        container.Bind<GiftsDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<GiftsState>().AsInterfaces().Single();
        container.Bind<GiftsMetricsReporter>().Single();
        container.Bind<MassCompController>().AsInterfaces().Single();
    }
}
