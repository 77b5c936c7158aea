/*
 * Checks how the backend's reports of new friends are merged with what the device knows, and that
 * prizes, acknowledgements and welcome gifts follow from them once. No whole game runs here: the
 * test class plays several services itself, hands out its single local model, and collects paid
 * amounts in _paid and sent messages in _sent. DataOf builds a report, Known merges it with
 * _device, and Show saves the merged result as a popup would. xUnit makes a new instance for each
 * case, so these fields start fresh.
 */
using Data;
using Modules.Gift.Scripts;
using Modules.InviteFriends;
using Modules.InviteFriends.PopupJobs;
using Modules.InviteFriends.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Rewards;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Features.Tests.Friends.Invitations;

/// <summary>The backend may report too much or repeat itself, and the connection may be lost. Each gift must come once.</summary>
public sealed class InvitationRulesTests
    : IDisposable, ILiveOpModelProvider<InviteFriendsLocalModel>, IWebsocketRequestService,
    IInviteFriendsAcknowledgeService, IMetricsReporter, IStateReplicationLoop
{
    private static readonly EditorLogger Log = new();

    private readonly GameHost _host = FeatureTests.NewHost();
    private readonly Listeners _signals = new();
    /// <summary>
    /// Kept in a field so that a test can swap its model and take the record of claimed rewards
    /// away from _device.
    /// </summary>
    private readonly ClaimableClientRewardsData _claimed = new();
    private readonly InviteFriendsLocalModel _device;
    private readonly List<int> _paid = [];
    private readonly List<JObject> _sent = [];

    public InvitationRulesTests()
    {
        FrameTime.Current.Follow(_host);
        _device = new InviteFriendsLocalModel(Log, new ClaimableClientRewardsService(_claimed, this));
        _device.Load("invitations");
        _signals.Listen<ClaimImmediateRewardsSignal>(
            (List<IGenericRewardData> rewards, InventoryUpdatePayload _) => _paid.AddRange(rewards.Select(static reward => reward.Amount)));
    }

    public void Dispose()
    {
        _signals.End();
        _host.Dispose();
    }

    /// <summary>
    /// Missions lie at 1, 3 and 6 friends and pay 100, 300 and 600. A case pays those above the old
    /// points and up to the sum: 1 point and 9 friends make 10, which passes 3 and 6, while 1 and 1
    /// make 2, which passes none.
    /// </summary>
    [Theory]
    [InlineData(0, 2, "100")]
    [InlineData(0, 3, "100,300")]
    [InlineData(1, 9, "300,600")]
    [InlineData(1, 1, "")]
    public void ExactlyTheMissionsThatAreReachedPay(int points, int friends, string paid)
    {
        _device.SetCurrentPoints(points);
        // The same report comes twice; the second must pay nothing, since the device has counted
        // these friends by then.
        for (var i = 0; i < 2; i++)
            Show(points, friends);
        Assert.Equal(paid, string.Join(',', _paid));
        // The backend still calls the friends pending, but the merged view must count them as
        // done: 1 point with 9 friends gives 10 and 0.
        Assert.Equal((points + friends, 0), (Known(points, friends).Points, Known(points, friends).PendingPoints));
    }

    /// <summary>A friend's Facebook gift comes before any other news. Until then, there must be no empty "Next gift".</summary>
    [Fact]
    public void CompletedMissionsAreShownFromTheBeginning()
    {
        var popup = new InviteFriendsMainPopup();
        _host.World.Add(popup.SceneObject);
        popup.Initialize(InviteFriendsMainPopup.AllWon() with { FbConnections = ["friend"] });
        _host.Run(0.5f);
        var seen = popup.SceneObject.GetAllInChildren<Text>().ConvertAll(static text => text.Value);
        Assert.Contains("You’ve won all the gifts!", seen);
        Assert.DoesNotContain("Next gift", seen);
    }

    /// <summary>The new friends take some seconds to arrive.</summary>
    [Fact]
    public void ThePopupCanBeClosedOnceTheFriendsHaveArrived()
    {
        _ = _host.Part<Pointer>();
        var popup = new InviteFriendsMainPopup();
        _host.World.Add(popup.SceneObject);
        popup.Initialize(InviteFriendsMainPopup.TwoHaveJoined());
        popup.ShowAsync().Forget();
        _host.Run(1);
        Assert.False(new Finger(_host).TryTap("close"));
        _host.Run(12);
        new Finger(_host).Tap("close");
        _host.Run(1);
        Assert.True(popup.IsClosed);
    }

    /// <summary>The last bonuses can only be repeated if missions are counted from 1, but ours begin with 0.</summary>
    [Fact]
    public void EachMissionHasItsBonusInTheFriendsWeek()
    {
        // Missions and bonuses come from two content files and are paired here, so a change to
        // either file can break the pairing.
        var missions = new MergedMissionsData(
            Invite("inviteFriends").ToObject<InviteFriendsInfo>()!, Invite("friendsWeek").ToObject<BonusInviteFriendsInfo>());
        Assert.All(missions.PermanentAndBonusPairedData, static mission => Assert.NotEmpty(mission.BonusRewards!.Rewards));

        static JToken Invite(string file) =>
            JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "events", $"{file}.json")))["data"]!["invite"]!;
    }

    /// <summary>
    /// The first player has been shown friend0 to friend2, and the next one's friend is called
    /// friend0, too. If the old names or points outlived ClearData, that friend might not count as
    /// new.
    /// </summary>
    [Fact]
    public void TheNextPlayerOfTheDeviceInheritsNothing()
    {
        Show(0, 3);
        _device.SetChallengeRewardsClaimed(true);
        _device.ClearData("invitations");
        var known = Known(0, 1);
        Assert.Equal((0, 1, 1, false), (known.Points, known.PendingPoints, known.PendingInvitees.Count, known.ChallengeRewardClaimed));
    }

    /// <summary>Another player's account was used here for a while. Its gifts don't count for this player.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(0, true)]
    public void AnotherPlayersProgressDoesntCount(int points, bool isChallengeClaimed)
    {
        // The result is dropped, as the call is made for the state it leaves behind. Points or a
        // claimed challenge must each be enough to tie the progress to one player.
        new InviteFriendsAuthoritativeDataProvider(this).Create(DataOf(points, 0, isChallengeClaimed), _device);
        Assert.True(_device.IsValid);
        // An empty record plays the other account: progress without its matching claims must make
        // the model invalid.
        _claimed.model = new();
        Assert.False(_device.IsValid);
    }

    [Fact]
    public async Task OnlyNewsShownOfflineIsAcknowledgedAgain()
    {
        // Show acknowledges through this class, whose methods do nothing, so the backend hasn't
        // heard of these two friends.
        Show(0, 2);
        var service = new InviteFriendsAcknowledgeService(this, null!, this, this, Log);
        await service.InitializeAsync();
        // The report still has 0 points and 3 friends. Two of them were shown, so friend0 and
        // friend1 are sent again, while friend2 waits for its popup.
        SignalBus.Get<InviteFriendsCommonDataUpdatedSignal>().Invoke(DataOf(0, 3));
        var again = Assert.Single(_sent);
        Assert.Equal((2, "friend0,friend1"), ((int)again["pendingPoints"]!, string.Join(',', again["pendingInvitees"]!)));
        // Now the backend has counted the two and holds friend2 alone, who wasn't shown yet, so no
        // second message may follow.
        SignalBus.Get<InviteFriendsCommonDataUpdatedSignal>().Invoke(DataOf(2, 1));
        Assert.Single(_sent);
        await service.DeinitializeAsync();
    }

    [Fact]
    public async Task AWelcomeGiftThatCouldNotBePaidCanBeClaimedAgainButNotTwice()
    {
        var gifts = new Gifts { IsBroken = true };
        var claims = new InviteFriendsRewardClaimService(gifts, this, Log, this);
        // QueueGiftData throws here, yet the service must neither pass the exception on nor note
        // the gift as claimed.
        await claims.ClaimRewardsQueuedForInviteeChallenge("invitations", Coins(50));
        Assert.False(_device.GetChallengeRewardsClaimed());
        gifts.IsBroken = false;
        // Both claims begin before either is awaited, like a double tap. If each paid, there would
        // be 100 coins.
        await Task.WhenAll(
            claims.ClaimRewardsQueuedForInviteeChallenge("invitations", Coins(50)),
            claims.ClaimRewardsQueuedForInviteeChallenge("invitations", Coins(50)));
        Assert.Equal(50, gifts.Coins);
    }

    /// <summary>
    /// Plays a popup that has been shown. The report is merged first, so friends whom the device
    /// has counted aren't pending any more; saving the result then pays the missions that were
    /// passed.
    /// </summary>
    private void Show(int points, int friends)
    {
        var known = Known(points, friends);
        new InviteFriendsNewsKeeper(this, this).SaveProgressState(new InviteFriendsMainPopupData
        {
            Points = known.Points,
            PendingPoints = known.PendingPoints,
            PendingInvitees = known.PendingInvitees,
            Missions = known.Missions,
            PermanentEventId = "invitations",
        });
    }

    private InviteFriendsAuthoritativeData Known(int points, int friends) =>
        new InviteFriendsAuthoritativeDataProvider(this).Create(DataOf(points, friends), _device);

    /// <summary>
    /// Names go on from the points: 2 points and 1 friend give friend2, who can't be confused with
    /// friend0 and friend1, counted before. With 0 friends the list is empty, in step with
    /// PendingPoints.
    /// </summary>
    private static InviteFriendsCommonData DataOf(int points, int friends, bool isChallengeClaimed = false) => new(new()
    {
        [InviteFriendsConst.PermanentInviteFriendsEventType] = new PermanentInviteFriendsLiveOpData
        {
            EventId = "invitations",
            InviteFriendsInfo = new InviteFriendsInfo
            {
                Missions = [new Mission(0, 1, Coins(100)), new Mission(1, 3, Coins(300)), new Mission(2, 6, Coins(600))],
                Progress = new Progress
                {
                    Points = points,
                    PendingPoints = friends,
                    PendingInvitees = [.. Enumerable.Range(0, friends).Select(friend => $"friend{points + friend}")],
                    ChallengeRewardsClaimed = isChallengeClaimed,
                },
            },
        },
    });

    private static GenericRewardsData Coins(int amount) => new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, amount)]);

    /// <summary>
    /// Ignores the id and hands out the same instance, so what one service saves is seen by the
    /// others.
    /// </summary>
    InviteFriendsLocalModel ILiveOpModelProvider<InviteFriendsLocalModel>.Load(string id) => _device;
    void IWebsocketRequestService.Send(string topic, string action, object? payload) => _sent.Add((JObject)payload!);
    void IWebsocketRequestService.SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData) { }
    Task<WebsocketRequestResult<T>> IWebsocketRequestService.Request<T>(
        string topic, string action, object? payload, float timeout, int retryCount) =>
        throw new NotSupportedException();
    void IInviteFriendsAcknowledgeService.SendFacebookAcknowledge() { }
    void IInviteFriendsAcknowledgeService.SendProgressAcknowledge() { }
    void IInviteFriendsAcknowledgeService.SendWelcomeChallengeAcknowledge() { }
    int IStateReplicationLoop.QueueIndex => 0;
    /// <summary>
    /// Runs the action at once, so tests don't depend on a replication taking place.
    /// </summary>
    void IStateReplicationLoop.QueuePostStateReplication(Action action) => action();
    void IStateReplicationLoop.OnStateReplicated(int queueIndex) { }
    void IMetricsReporter.Send(string name, params MetricDimension[] dimensions) { }
    void IMetricsReporter.Send(string name, float value, params MetricDimension[] dimensions) { }

    private sealed class Gifts : IGiftManager
    {
        public bool IsBroken { get; set; }
        public int Coins { get; private set; }

        /// <summary>
        /// The exception leaves before the sum is stored, so Coins stays as it was after a failed
        /// payment.
        /// </summary>
        public void QueueGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID, bool addToCollectibles) =>
            Coins += IsBroken ? throw new IOException("the disk is full") : giftData.amount;

        public Task<bool> ClaimPendingGifts() => Task.FromResult(true);
        public void ClaimGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID) { }
        public void ProcessInventoryUpdatePayload(GiftData giftData, InventoryUpdatePayload payload, string? currencyName) { }
        public void ClaimLifeGift(int amount, InventoryUpdatePayload payload) { }
        public Task ClaimPendingGiftsAsFrameTask() => Task.CompletedTask;
        public Task<bool> ClaimPendingGifts(List<GiftData> gifts) => Task.FromResult(true);
        public void ClaimPendingGiftsSilently(List<GiftData> gifts) { }
    }
}
