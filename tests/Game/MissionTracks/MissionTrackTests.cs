/*
 * Checks which updates of a mission track are accepted, which checkpoint a mission falls back to,
 * and in which order claimed rewards are acknowledged. Updates reach GenericProgressService
 * through a signal, so the constructor initializes it before a test sends one. For the claims,
 * HeldRewards is both the store that is claimed from and the record of what was acknowledged,
 * while Claims is the step that can fail in between.
 */
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.MissionTracks;

public sealed class MissionTrackTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly GenericProgressService _service = new();

    public MissionTrackTests() => _service.InitializeAsync();

    public void Dispose()
    {
        // The service is shut down while the host still exists, in the reverse order of the
        // set-up.
        _service.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void OnlyNewsCount_AndNewsWithoutMissionsKeepTheOldOnes()
    {
        Receive(time: 5, amount: 3, [Until(10), Until(20)]);
        // The time is the same as before, so this is no news: the amount stays 3, although 20
        // would reach both targets.
        Receive(time: 5, amount: 20, null);
        Assert.Equal((3, false), (_service.GetData("a")!.State!.CurrentAmount, _service.HasCompletedAllMissions("a")));
        // A later time is accepted. The null list leaves the targets 10 and 20 in place, and an
        // amount of 20 completes both.
        Receive(time: 6, amount: 20, null);
        Assert.True(_service.HasCompletedAllMissions("a"));
        // An event that was never received counts as not completed and doesn't throw.
        Assert.False(_service.HasCompletedAllMissions("b"));
    }

    /// <summary>
    /// Missions 0 and 2 are checkpoints. Mission 3 goes back to 2, mission 2 is its own checkpoint,
    /// mission 1 goes back to 0, and an index outside 0 to 3 gives null.
    /// </summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(2, 2)]
    [InlineData(1, 0)]
    [InlineData(4, null)]
    [InlineData(-1, null)]
    public void LostPointsLeadBackToTheLastCheckpoint(int mission, int? checkpoint)
    {
        var track = new GenericProgressConfig
        {
            Missions = [.. Enumerable.Range(0, 4).Select(static i => new GenericProgressMission { MissionIndex = i, IsCheckpoint = i % 2 == 0 })],
        };
        Assert.Equal(checkpoint, GenericProgressUtility.GetCheckpointMission(track, mission)?.MissionIndex);
    }

    /// <summary>A reward that was given must not come again, even if the next one fails.</summary>
    [Fact]
    public void EachRewardIsAcknowledgedAsItIsGiven_WithWhatLiesInItsChest()
    {
        var held = new HeldRewards("chest", "broken");
        var claims = new GenericProgressClaimRewardsFlowHandler(held, new CollectedAccumulatedRewardsService(held), new Claims());
        // The chest comes first and passes. The second reward has the amount -1, on which Claims
        // throws, and the exception has to reach the caller without undoing what was acknowledged
        // before.
        Assert.Throws<InvalidOperationException>(() => claims.ClaimRewardsView(held.Rewards));
        Assert.Equal(["chest", "chest's content"], held.Acknowledged);
    }

    private static GenericProgressMission Until(int target) => new() { TargetPoint = target };

    /// <summary>
    /// Sends one state of event "a" by the signal that the service listens to. The time decides
    /// whether the state is news, and null missions mean that the update brings none.
    /// </summary>
    private static void Receive(long time, int amount, List<GenericProgressMission>? missions) =>
        SignalBus.Get<GenericProgressStatesDataUpdatedSignal>().Invoke(new()
        {
            Events = [new() { State = new("a", 0, amount, false, new() { LastTimeUpdate = time }), Config = new() { Missions = missions } }],
        });

    private sealed class HeldRewards : IAccumulatedRewardsService
    {
        /// <summary>
        /// This is not in Rewards, so claiming that list only leads here by way of the chest's
        /// ContentRewardId.
        /// </summary>
        private readonly GenericRewardsPayloadData _content =
            new() { RewardId = "chest's content", GenericRewardsData = [new GenericRewardData(GenericRewardData.Basic, 0, 4, 10)] };

        public HeldRewards(params string[] ids) => Rewards = [.. ids.Select(static id => new GenericRewardsPayloadData
        {
            RewardId = id, RewardData = new() { MetaData = new JObject { ["eventId"] = "a" } },
            GenericRewardsData =
            [
                id == "chest"
                    ? new CollectedGenericRewardChestData { Type = "chest", ContentRewardId = "chest's content" }
                    : new GenericRewardData(GenericRewardData.Basic, 0, 4, -1),
            ],
        })];

        public List<GenericRewardsPayloadData> Rewards { get; }
        public List<string?> Acknowledged { get; } = [];

        /// <summary>
        /// The single form below goes through here too, so Acknowledged holds the ids of both forms
        /// in the order of the calls.
        /// </summary>
        public void AcknowledgeRewards(List<GenericRewardsPayloadData> rewards) =>
            Acknowledged.AddRange(rewards.Select(static reward => reward.RewardId));
        public void AcknowledgeReward(GenericRewardsPayloadData reward) => AcknowledgeRewards([reward]);
        /// <summary>
        /// Searches the listed rewards and then the chest's content, and gives null for an unknown
        /// id.
        /// </summary>
        public GenericRewardsPayloadData? GetPendingRewardByRewardId(string? rewardId) =>
            Rewards.Append(_content).FirstOrDefault(reward => reward.RewardId == rewardId);
        public IReadOnlyList<GenericRewardsPayloadData> GetFilteredPendingRewardsListByMetaDataKey(string key) => Rewards;
        public IReadOnlyList<GenericRewardsPayloadData> GetPendingRewardsBySource(string source) => Rewards;
    }

    /// <summary>Fails for negative amounts.</summary>
    private sealed class Claims : IGenericRewardsDataFlowHandler
    {
        public void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload)
        {
            // Only the first reward is looked at. An empty list would throw another type of
            // exception, which the test's Assert.Throws would not accept.
            if (rewards[0].Amount < 0)
                throw new InvalidOperationException();
        }

        public void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId) { }
        public Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently) =>
            Task.CompletedTask;
        public Task ClaimAccumulatedRewards(GenericRewardsPayloadData reward, InventoryUpdatePayload payload) => Task.CompletedTask;
        public Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards) => Task.CompletedTask;
        public (List<Data.GiftData> Gifts, List<GenericRewardChestData> Chests, List<GenericRewardPackData> Packs) GetSeparatedRewardsByCategories(
            List<IGenericRewardData> rewards) =>
            ([], [], []);
    }
}
