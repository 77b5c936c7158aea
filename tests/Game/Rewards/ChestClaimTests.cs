/*
 * Sends rewards through GenericRewardsDataFlowHandler and compares the exact order of popups,
 * flights and payments. The test class itself plays most of the services around the handler: it is
 * bound in the container under their interfaces and passed to the constructor, and the calls that
 * matter add an entry to _seen. Popups are closed from the start and flights end at once, so a
 * claim is expected to be complete as soon as the call returns. That is why the tests check the
 * returned tasks instead of awaiting them.
 */
using Data;
using Modules.Gift.Scripts;
using Modules.Rewards.Helpers;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Rewards;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Nelvora.Game.Tests.Rewards;

/// <summary>Records what the player sees of a claim: popups by their content, and flying gifts by their number.</summary>
public sealed class ChestClaimTests
    : IDisposable, IPopupService, IGiftManager, IGenericRewardAssetsService,
    IUIContainerService, IAccumulatedRewardsService, IRewardsHelpers,
    IClaimableClientRewardsService, IActionSequencerService, IPostClaimRewardHandler
{
    private readonly GameHost _host = new();
    private readonly FakeLogger _logger = new();
    private readonly List<string> _seen = [];
    /// <summary>
    /// Rewards that the backend still holds. AcknowledgeReward removes an entry, so its content
    /// can't be found a second time.
    /// </summary>
    private readonly List<GenericRewardsPayloadData> _held = [];
    private readonly GenericRewardsDataFlowHandler _flow;
    private readonly PostClaimRewardsService _afterwards = new();

    public ChestClaimTests()
    {
        var container = new Container();
        container.BindInstance<IPopupService>(this);
        container.BindInstance<IGiftManager>(this);
        container.BindInstance<IGenericRewardAssetsService>(this);
        container.BindInstance<IUIContainerService>(this);
        container.BindInstance<IAccumulatedRewardsService>(this);
        container.BindInstance<IRewardsHelpers>(this);
        container.BindInstance<IAssetManager>(new FakeAssets());
        container.BindInstance<ILogger>(_logger);
        var strategies = new ChestClaimStrategyFactory(container);
        container.BindInstance<IChestClaimStrategyFactory>(strategies);
        // This object fills three places at once: gift manager, list of claimed client rewards and
        // action sequencer.
        _flow = new GenericRewardsDataFlowHandler(this, strategies, this, _afterwards, this, _logger);
        // This registration is what puts "afterwards" near the end of the expected lists.
        _afterwards.Register(this);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>Offers may still have such chests.</summary>
    [Fact]
    public void WhatLiesInAnOlderChestIsGivenLikeTheRest()
    {
        _flow.QueueRewards([Coins(3), new LegacyChestRewardData([Coins(5), Coins(7)], ChestType.Special)], Payload, null);
        // The older chest comes second in the list, yet its contents are given before the three
        // coins. Queued rewards are only given; no popup opens and nothing flies.
        Assert.Equal(["give 5", "give 7", "give 3"], _seen);
    }

    /// <summary>A chest inside another one opens after everything in the chests before it.</summary>
    [Fact]
    public void ChestsInChestsOpenOneAfterTheOther()
    {
        // A holds coins, B and C; B holds D and a pack. Each popup names the direct contents of
        // its chest, and the flight after it carries only the plain gifts among them. B has none
        // of these, hence "fly 0". D opens next, then the pack of B ends in the failure popup, and
        // only then does C open.
        var chest = Chest("A", Coins(5), Chest("B", Chest("D", Coins(1)), new GenericRewardPackData("gold", 1)), Chest("C", Coins(2)));
        Assert.True(_flow.PlayRewardsClaim([Coins(3), chest], null, false).IsCompletedSuccessfully);
        Assert.Equal(
            [
                "pause", "fly 1", "open Coin B C", "fly 1", "open D gold", "fly 0", "open Coin",
                "fly 1", "failed pack", "open Coin", "fly 1", "afterwards", "resume"],
            _seen);
    }

    [Fact]
    public void RewardsFromTheBackendArePaidAsEachChestCloses_EvenIfAChestContainsItself()
    {
        // The first entry contains a chest that points back to the same entry, so following the
        // ids without a stop would never end.
        _held.Add(new() { RewardId = "content", GenericRewardsData = [Coins(7), Held("itself", "content"), Held("inner", "inner")] });
        _held.Add(new() { RewardId = "inner", GenericRewardsData = [Coins(2)] });
        // Converting the rewards for display takes nothing from _held: the claim below still finds
        // both entries.
        var shown = new CollectedAccumulatedRewardsService(this).ConvertCollectedRewardsToGenericRewards([Held("outer", "content")]);
        Assert.Equal(["Coin", "itself", "inner"], ((GenericRewardChestData)shown[0]).RewardItems.Select(NameOf));

        Assert.True(_flow.ClaimAccumulatedRewards(
            new() { RewardId = "top", GenericRewardsData = [Held("outer", "inner"), Held("outer", "content")] }, Payload).IsCompletedSuccessfully);
        // Each chest is paid before its content is acknowledged, and both happen before its gifts
        // fly. The first chest uses up "inner", so the chest of that name in the second pays
        // nothing more. "content" is acknowledged when the second chest closes, so the chest
        // "itself" finds nothing, which is logged as an error and ends the circle.
        Assert.Equal(
            [
                "pause", "fly", "open Coin", "give 2", "taken inner", "fly 1", "open Coin itself inner",
                "give 7", "taken content", "fly 1", "afterwards", "resume"],
            _seen);
        Assert.Contains(_logger.Errors, static error => error.Contains("the backend holds nothing under content"));
    }

    /// <summary>Otherwise nothing would ever open in the lobby again.</summary>
    [Fact]
    public void AFailureHoldsUpNobody()
    {
        // Without the handler, the expected list holds only what the three claims do themselves.
        _afterwards.UnRegister(this);
        // The first claim fails because ShowAsync refuses an empty chest, the second because 13
        // coins don't fly, and the third is an ordinary one. Each must still finish as a success
        // and pair its pause with a resume, or the sequencer would stay paused.
        var first = _flow.PlayRewardsClaim([Chest("broken")], null, false);
        var second = _flow.PlayRewardsClaim([Coins(13)], null, false);
        var third = _flow.PlayRewardsClaim([Coins(1)], null, false);
        Assert.All([first, second, third], static claim => Assert.True(claim.IsCompletedSuccessfully));
        Assert.Equal(["pause", "fly 0", "resume", "pause", "fly 1", "resume", "pause", "fly 1", "resume"], _seen);
    }

    private static InventoryUpdatePayload Payload => InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.AccumulatedRewards, false);
    private static GenericRewardData Coins(int amount) => new(GenericRewardData.Basic, 0, (int)GiftType.Coin, amount);
    private static GenericRewardChestData Chest(string name, params List<IGenericRewardData> items) => new("chest", name, items);
    /// <summary>
    /// Carries an id instead of items; the contents have to be looked up among the held rewards.
    /// </summary>
    private static CollectedGenericRewardChestData Held(string name, string content) =>
        new() { Type = "chest", Name = name, ContentRewardId = content };
    /// <summary>
    /// Basic rewards appear by their gift type, so 3 coins and 5 coins both read "Coin". Other
    /// rewards appear by name.
    /// </summary>
    private static string NameOf(IGenericRewardData reward) => reward is GenericRewardData basic ? $"{(GiftType)basic.SubType}" : reward.Name!;

    /// <summary>
    /// The entry is written before the failure, so a flight that fails still shows in _seen. The
    /// exception is thrown directly and not through a faulted task.
    /// </summary>
    private Task<bool> Fly(string what, bool works = true)
    {
        _seen.Add(what);
        return works ? Task.FromResult(true) : throw new InvalidOperationException("nothing flies");
    }

    Task<IPopupView?> IPopupService.ShowAsync<T>(IAsset asset, T data, CancellationToken token)
    {
        // T is open here, so the cast has to go through object. Any data other than
        // GenericRewardsData makes it throw.
        var items = ((GenericRewardsData)(object)data!).Rewards;
        // Thrown before the entry is written, so a popup that fails leaves no "open" in the
        // expected list.
        if (items.Count == 0)
            throw new InvalidOperationException("an empty chest");
        _seen.Add($"open {string.Join(' ', items.Select(NameOf))}");
        return Task.FromResult<IPopupView?>(new ClosedPopup());
    }

    /// <summary>
    /// Both calls without a list leave a plain "fly", so _seen can't tell them apart. The overload
    /// with a list adds the number of gifts.
    /// </summary>
    Task<bool> IGiftManager.ClaimPendingGifts() => Fly("fly");
    Task IGiftManager.ClaimPendingGiftsAsFrameTask() => Fly("fly");
    /// <summary>
    /// An amount of 13 is the mark by which a test asks for a failing flight.
    /// </summary>
    Task<bool> IGiftManager.ClaimPendingGifts(List<GiftData> gifts) =>
        Fly($"fly {gifts.Count}", works: !gifts.Exists(static gift => gift.amount == 13));
    void IGiftManager.QueueGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID, bool addToCollectibles) =>
        _seen.Add($"give {giftData.amount}");

    void IAccumulatedRewardsService.AcknowledgeReward(GenericRewardsPayloadData reward)
    {
        _seen.Add($"taken {reward.RewardId}");
        _held.Remove(reward);
    }

    GenericRewardsPayloadData? IAccumulatedRewardsService.GetPendingRewardByRewardId(string? rewardId) =>
        _held.Find(reward => reward.RewardId == rewardId);

    /// <summary>
    /// Runs the callback at once, as if the player had closed the popup immediately.
    /// </summary>
    void IRewardsHelpers.OpenFailedPopup(Action? onComplete, Dictionary<string, object>? extraParameters)
    {
        _seen.Add("failed pack");
        onComplete?.Invoke();
    }

    /// <summary>
    /// Each read of this property writes an entry, so a single "afterwards" in a list also means
    /// that the task was read once.
    /// </summary>
    Task IPostClaimRewardHandler.PostRewardTask => Fly("afterwards");
    void IActionSequencerService.Pause(object obj) => _seen.Add("pause");
    void IActionSequencerService.Resume(object obj) => _seen.Add("resume");
    Task IUIContainerService.RunBlockedAction(Func<Task> action) => action();
    /// <summary>
    /// GetAsset returns null for every key, which leaves this asset for the popups to open with.
    /// </summary>
    IAsset IGenericRewardAssetsService.GetFallbackClaimAsset() => new ResourceAsset();

    int IPostClaimRewardHandler.Priority => 0;
    void IPostClaimRewardHandler.OnPostRewardTaskComplete() { }
    void IPopupService.AssignPopupsContainer(IPopupsContainer popupsContainer) { }
    SceneObject IPopupService.PopupsContainer => throw new NotSupportedException();
    /// <summary>
    /// This and the other empty methods write nothing to _seen. A claim that began to pay through
    /// them would show up only as a missing "give" or "fly".
    /// </summary>
    void IGiftManager.ClaimGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID) { }
    void IGiftManager.ProcessInventoryUpdatePayload(GiftData giftData, InventoryUpdatePayload payload, string? currencyName) { }
    void IGiftManager.ClaimLifeGift(int amount, InventoryUpdatePayload payload) { }
    void IGiftManager.ClaimPendingGiftsSilently(List<GiftData> gifts) { }
    IAsset? IGenericRewardAssetsService.GetAsset(string? rewardId, string assetKey) => null;
    bool IGenericRewardAssetsService.GetDynamicCurrencyMultiplierSetting(string currencyName) => false;
    void IAccumulatedRewardsService.AcknowledgeRewards(List<GenericRewardsPayloadData> rewards) { }
    IReadOnlyList<GenericRewardsPayloadData> IAccumulatedRewardsService.GetFilteredPendingRewardsListByMetaDataKey(string key) => [];
    IReadOnlyList<GenericRewardsPayloadData> IAccumulatedRewardsService.GetPendingRewardsBySource(string source) => [];
    void IClaimableClientRewardsService.AddClaimedReward(string rewardId, long ttl, string rewardSource) { }
    /// <summary>
    /// Answers no for each id, so no claim in these tests is turned away as a repeated one.
    /// </summary>
    bool IClaimableClientRewardsService.IsRewardAlreadyClaimed(string rewardId) => false;
    void IActionSequencerService.ChangeSequenceKind(SequenceKind sequenceKind) { }
    void IActionSequencerService.AddAction(SequenceKind sequenceKind, IAction action) { }
    bool IActionSequencerService.IsActiveActionsInSequence(SequenceKind sequenceKind) => false;
    void IActionSequencerService.CancelActionsInSequence(SequenceKind sequenceKind) { }
    int IUIContainerService.GetPopupIncrementedOrder() => 0;
    void IUIContainerService.DontBlockInput() { }
    void IUIContainerService.BlockInput() { }
    bool IUIContainerService.IsStoreActive() => false;
    void IUIContainerService.MakeUiInteractable(object? key) { }
    void IUIContainerService.MakeUiNotInteractable(object? key) { }

    private sealed class ClosedPopup : IPopupView
    {
        /// <summary>
        /// The event never fires. Whoever waits for the popup must go by IsClosed or by the
        /// completed tasks.
        /// </summary>
        event Action? IPopupView.OnClosed { add { } remove { } }
        public bool IsClosed => true;
        public void Close() { }
        public Task ShowAsync() => Task.CompletedTask;
        public Task CloseAsync() => Task.CompletedTask;
        public void SetCanvasOrder(int sortingOrder) { }
    }
}
