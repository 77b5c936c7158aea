/*
 * Checks that MilestoneBarRewardsController pays each milestone once, describes the grant, and
 * shows the right rewards after the animation; a separate test covers the metrics service. The
 * constructor sets up goals at 10, 25 and 50 with 25 points earned. Claims go out through a static
 * signal, whose payloads Granted collects, while Ledger remembers what was claimed and Claims
 * records what would be shown.
 */
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Milestones;

public sealed class MilestoneRewardsTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly Ledger _ledger = new();
    private readonly Claims _claims = new();
    private readonly List<InventoryUpdatePayload> _grants = [];
    private readonly MilestoneBarRewardsController _controller;

    private static readonly GenericRewardData Coins = new("basic", 0, (int)GiftType.Coin, 100);
    private static readonly GenericRewardPackData Pack = new("gold", 1);

    public MilestoneRewardsTests()
    {
        SignalBus.Get<ClaimImmediateRewardsSignal>().Subscribe(Granted);
        // The three milestones hold coins, coins with a pack, and a chest, so each kind of reward
        // description can be checked through its index.
        List<GenericRewardsData> rewards =
            [new([Coins]), new([Coins, Pack]), new([new GenericRewardChestData("chest", "Big", [Coins, Coins, Pack])])];
        var view = new MilestoneProgressBarViewData
        {
            ProgressBarEventData = new(),
            Progress = new() { Value = 25 },
            MilestoneGoals = [.. new[] { 10, 25, 50 }.Select((target, index) => new MilestoneData { Index = index, Target = target })],
        };
        _controller = new("e1", new("offer", "tabs", 1_700_000_000_000, 7), rewards, _ledger, view, _claims, extra => extra["own"] = true);
    }

    public void Dispose()
    {
        // The handler is taken off the static bus, or grants from later tests would reach this
        // instance as well.
        SignalBus.Get<ClaimImmediateRewardsSignal>().Unsubscribe(Granted);
        _host.Dispose();
    }

    [Fact]
    public void AMilestonePaysOnceAndIsRememberedUntilAfterTheEvent()
    {
        // At 25 points, the goals 10 and 25 are met, the second exactly, so reaching a goal is
        // enough.
        Assert.Equal([0, 1], _controller.GetUnlockedMilestoneIndexes());
        _controller.ClaimMilestoneRewards(0);
        // The second claim finds its id in the ledger and grants nothing, so one payload and one
        // ledger entry remain.
        _controller.ClaimMilestoneRewards(0);
        Assert.Single(_grants);
        // The id joins type, subtype, event and index. The entry is kept 604,800,000 ms beyond the
        // time given to the constructor, which is seven days.
        Assert.Equal(("offer_tabs_e1_milestone_0", 1_700_604_800_000), Assert.Single(_ledger.Claimed));
        Assert.Equal([1], _controller.GetClaimableUnclaimedMilestoneIndexes());
        // Only milestone 1 is left to claim: one entry, holding its coins and its pack.
        Assert.Equal(2, Assert.Single(_controller.GetClaimableUnclaimedRewards()).Rewards.Count);
        Assert.False(_controller.IsAllMilestonesClaimed());
        _controller.ClaimMilestoneRewards(1);
        // Milestone 2 needs 50 points and only 25 are there, yet the claim is recorded: this
        // method goes by the ledger, and the caller picks the index from the claimable ones.
        _controller.ClaimMilestoneRewards(2);
        Assert.True(_controller.IsAllMilestonesClaimed());
    }

    [Fact]
    public void AGrantTellsWhereItComesFromAndWhatItHolds()
    {
        _controller.ClaimMilestoneRewards(2);
        var extra = _grants[0].ExtraInfoStreaming!;
        Assert.Equal(
            ["source", "event_id", "index", "is_milestone", "total_accumulated_points", "reward_id", "reward_items", "reward_coins"],
            extra.Keys.Take(8));
        // The chest is opened for the totals: two coin rewards of 100 make 200. The "own" entry
        // comes from the callback passed to the constructor, which can add to the payload.
        Assert.Equal((200, """["Big"]""", true), (extra["reward_coins"], extra["reward_chest"], extra["own"]));
        Assert.StartsWith("""{"SuperUndo":0,"Undo":0,"Coins":200,""", (string)extra["reward_items"]!);
        _controller.ClaimMilestoneRewards(0);
        // Without a chest the key is missing altogether, rather than holding an empty list.
        Assert.DoesNotContain("reward_chest", _grants[1].ExtraInfoStreaming!.Keys);
    }

    [Theory]
    [InlineData(true, true, 2)]
    [InlineData(true, false, 1)]
    [InlineData(false, true, 1)]
    public void OnlyTheLastAutomaticClaimShowsMoreThanItsPacks(bool isLast, bool isAuto, int shown)
    {
        // Coins are shown beside the pack only when the claim is both last and automatic;
        // otherwise the pack appears alone.
        _controller.OnCollectableAnimationEnded(new GenericRewardsData([Coins, Pack]), isLast, isAuto);
        // Empty rewards must not open a display, so Shown still has a single entry.
        _controller.OnCollectableAnimationEnded(new GenericRewardsData([]), isLast, isAuto);
        Assert.Equal(shown, Assert.Single(_claims.Shown).Count);
    }

    [Fact]
    public async Task MetricsAreSentWhileTheServiceRuns()
    {
        var metrics = new Metrics();
        var service = new ProgressBarMetricsService(metrics);
        await service.InitializeAsync();
        var owner = new ProgressBarEventData { EventId = "e1", EventType = "offer", EventSubType = "tabs" };
        SignalBus.Get<ProgressBarReachMilestoneMetricSignal>().Invoke(new(owner, 2, true));
        await service.DeinitializeAsync();
        // After DeinitializeAsync the service no longer listens, so this signal must leave no
        // second line in Sent.
        SignalBus.Get<ProgressBarMilestoneClaimedMetricSignal>().Invoke(new(owner, 2, true));
        Assert.Equal(
            ["client_progress_bar action=reach_milestone event_id=e1 event_type=offer event_sub_type=tabs type=2 status=True"],
            metrics.Sent);
    }

    /// <summary>
    /// The signal also carries the rewards, but the tests judge a grant by its payload alone.
    /// </summary>
    private void Granted(List<IGenericRewardData> rewards, InventoryUpdatePayload payload) => _grants.Add(payload);

    private sealed class Ledger : IClaimableClientRewardsService
    {
        public List<(string Id, long Until)> Claimed { get; } = [];
        /// <summary>
        /// Despite its name, ttl receives a point in time, not a duration: the first test expects a
        /// timestamp after the event.
        /// </summary>
        public void AddClaimedReward(string rewardId, long ttl, string rewardSource) => Claimed.Add((rewardId, ttl));
        public bool IsRewardAlreadyClaimed(string rewardId) => Claimed.Exists(claim => claim.Id == rewardId);
    }

    private sealed class Claims : IGenericRewardsDataFlowHandler
    {
        public List<List<IGenericRewardData>> Shown { get; } = [];
        public void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId) { }
        public void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload) { }
        public Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards) => Task.CompletedTask;
        public Task ClaimAccumulatedRewards(GenericRewardsPayloadData reward, InventoryUpdatePayload payload) => Task.CompletedTask;
        /// <summary>
        /// The default is a tuple of three null lists, so this suits only callers that don't read
        /// them.
        /// </summary>
        public (List<Data.GiftData>, List<GenericRewardChestData>, List<GenericRewardPackData>) GetSeparatedRewardsByCategories(
            List<IGenericRewardData> rewards) =>
            default;
        public Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently)
        {
            Shown.Add(rewards);
            return Task.CompletedTask;
        }
    }

    private sealed class Metrics : IMetricsReporter
    {
        public List<string> Sent { get; } = [];
        /// <summary>
        /// Dimensions are joined in the order given, so the expected text also fixes their order.
        /// </summary>
        public void Send(string name, params MetricDimension[] dimensions) =>
            Sent.Add(name + string.Concat(dimensions.Select(dimension => $" {dimension.Name}={dimension.Value}")));
        public void Send(string name, float value, params MetricDimension[] dimensions) => Sent.Add(name);
    }
}
