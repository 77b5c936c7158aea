/*
 * Follows rewards from the backend's signal to their confirmation, across restarts of the service.
 * The test class itself acts as the websocket and the metrics reporter, so acknowledged ids land
 * in _acknowledged, and _isAnswering decides whether a request succeeds. Taken rewards are kept in
 * PendingAcknowledgmentRewardsData.Instance, which outlives a single service. Nothing is sent when
 * a reward is taken: the request waits until the replication loop reports a replicated state.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Persistence;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.PendingRewards.Data;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Tests.Rewards;

/// <summary>Rewards that the backend has for the player. It repeats each of them until the device confirms it.</summary>
public sealed class PendingRewardsTests : IDisposable, IWebsocketRequestService, IMetricsReporter
{
    private readonly GameHost _host = new();
    private readonly StateReplicationLoop _replication = new(new FakeLogger());
    /// <summary>
    /// Holds the ids of all requests in order, with repeats, including those that were answered
    /// with a failure.
    /// </summary>
    private readonly List<string> _acknowledged = [];
    private AccumulatedRewardsService _service;
    private bool _isAnswering = true;

    public PendingRewardsTests() => _service = Start();

    public void Dispose()
    {
        _service.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void ATakenRewardDoesNotComeBack_AndIsReportedAfterThePlayersState()
    {
        // The second "chest" is a duplicate and is dropped. "content" has the chest as its parent,
        // so it stays hidden while the chest is pending, but it can still be found by its id.
        Receive("chest", "content", "chest");
        Assert.Equal(["chest"], Shown());
        Assert.NotNull(_service.GetPendingRewardByRewardId("content"));
        _service.AcknowledgeReward(_service.GetPendingRewardByRewardId("chest")!);
        Assert.Equal(["content"], Shown());
        Assert.Empty(_acknowledged);

        // The game ends before the state is sent, so the next run has to send it.
        _service.DeinitializeAsync();
        _service = Start();
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        Receive("chest", "content");
        Assert.DoesNotContain("chest", Shown());
        Assert.Empty(_acknowledged);
        // The request fails, so the id is noted here once but also stays in the saved data for
        // another attempt.
        _isAnswering = false;
        _replication.OnStateReplicated(1);
        Assert.True(PendingAcknowledgmentRewardsData.Instance.IsRewardAcknowledged("chest"));
        _isAnswering = true;
        // The same id is sent again and now leaves the saved list, hence two entries for one
        // reward.
        _replication.OnStateReplicated(_replication.QueueIndex);
        Assert.Equal(["chest", "chest"], _acknowledged);
        Assert.Empty(PendingAcknowledgmentRewardsData.Instance.GetPendingAcknowledgmentRewards()!);

        // The backend may have sent this before the confirmation arrived, or was restored from a copy.
        _service.DeinitializeAsync();
        _service = Start();
        Receive("chest");
        Assert.Empty(Shown());
        // The chest is hidden although the saved list was empty, and it is confirmed once more,
        // which makes the third entry.
        _replication.OnStateReplicated(_replication.QueueIndex);
        Assert.Equal(["chest", "chest", "chest"], _acknowledged);
    }

    public Task<WebsocketRequestResult<T>> Request<T>(string topic, string action, object? payload, float timeout = 5, int retryCount = 3)
    {
        // Ids are noted before the answer is made, so failed attempts count too.
        _acknowledged.AddRange(JObject.FromObject(payload!)["ids"]!.Values<string>()!);
        return Task.FromResult(new WebsocketRequestResult<T>(_isAnswering, default, "timeout", "timeout"));
    }

    void IWebsocketRequestService.Send(string topic, string action, object? payload) { }
    void IWebsocketRequestService.SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData) { }
    void IMetricsReporter.Send(string name, params MetricDimension[] dimensions) { }
    void IMetricsReporter.Send(string name, float value, params MetricDimension[] dimensions) { }

    /// <summary>
    /// Starts a service on the shared saved data and the same replication loop. After
    /// DeinitializeAsync, another call imitates the next run of the game.
    /// </summary>
    private AccumulatedRewardsService Start()
    {
        var service = new AccumulatedRewardsService(
            this, new FakeLogger(), this, PendingAcknowledgmentRewardsData.Instance, ClaimableClientRewardsData.Instance, _replication,
            new StandingTime());
        service.InitializeAsync();
        return service;
    }

    private IEnumerable<string?> Shown() => _service.GetPendingRewardsBySource("event").Select(static reward => reward.RewardId);

    /// <summary>
    /// Just the id "content" gets a parent. The source must be the one that Shown asks for.
    /// </summary>
    private static void Receive(params string[] ids) =>
        SignalBus.Get<OnGetRewardsStateSignal>().Invoke([.. ids.Select(static id => new GenericRewardsPayloadData
        {
            RewardId = id, RewardData = new BaseRewardData { RewardsSource = "event" }, ParentRewardId = id == "content" ? "chest" : null,
        })]);
}
