/*
 * Checks how won rewards fly to their counters, and that the player gets them whatever happens to
 * the flight. Tests queue gifts in the static GiftManager or in a LobbyRewardQueue, start the
 * flights and move time on with GameHost.Run. Arriving coins raise the static
 * EventManager.OnCoinArrived; CountCoins then notes how many coins still wait, so _stillFlying is
 * the history of the counter.
 */
using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Prebooster;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Booster;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Reward.Scripts.Runtime;
using System.Numerics;

namespace Nelvora.Game.Tests.Rewards;

public sealed class FlightTests : IDisposable
{
    private static readonly InventoryUpdatePayload Payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.LevelChest, false);

    private readonly GameHost _host = new();
    private readonly CollectibleAnimationManager _flights = new();
    private readonly List<int> _stillFlying = [];

    public FlightTests()
    {
        ShownAlone.In(_host);
        ServiceLocator.Add(IdleService.Of<IBoosterInventoryService>());
        ServiceLocator.Add(IdleService.Of<IPreboosterInventoryService>());
        _host.World.Add(_flights.SceneObject);
        // The event is static and outlives the test, so Dispose has to remove this handler.
        // Otherwise the coins of later tests would be noted here too.
        EventManager.OnCoinArrived += CountCoins;
    }

    public void Dispose()
    {
        EventManager.OnCoinArrived -= CountCoins;
        _host.Dispose();
    }

    /// <summary>
    /// Coins that haven't arrived yet. PlayerData.Coin already includes them, so the counter shows
    /// the difference of the two.
    /// </summary>
    private static int Waiting => PlayerData.Instance.model.coinQueue;

    /// <summary>The counter shows the player's coins without those that still fly.</summary>
    [Fact]
    public void TheCounterGrowsWithEachOfSevenCoins()
    {
        // 100 coins fly as seven: 100 / 7 is 14, so six arrivals take 14 each and the last one
        // takes the remaining 16.
        GiftManager.QueueGiftData(new GiftData(60, 0, GiftType.Coin), Payload);
        GiftManager.QueueGiftData(new GiftData(40, 0, GiftType.Coin), Payload);
        var arriving = _flights.PlayClaimAnimation();
        _host.Run(3);
        Assert.True(arriving.IsCompleted);
        Assert.Equal([86, 72, 58, 44, 30, 16, 0], _stillFlying);
        Assert.Equal(100, PlayerData.Coin);
    }

    /// <summary>Otherwise a popup would promise 100, and then 60 and 40 would fly.</summary>
    [Fact]
    public void RewardsClaimedInOneFrameFlyTogether()
    {
        GiftManager.QueueGiftData(new GiftData(60, 0, GiftType.Coin), Payload);
        // No frame runs between the two claims, so the second must join the first flight. Both
        // tasks end with the same seven arrivals, not with fourteen.
        var first = _flights.PlayClaimAnimation();
        GiftManager.QueueGiftData(new GiftData(40, 0, GiftType.Coin), Payload);
        var second = _flights.PlayClaimAnimation();
        _host.Run(3);
        Assert.True(first.IsCompleted && second.IsCompleted);
        Assert.Equal([86, 72, 58, 44, 30, 16, 0], _stillFlying);
    }

    [Fact]
    public void TheCoinsOfSeveralLevelsFlyTogether_Once()
    {
        // 20 + 7 = 27 coins make one flight of seven: 18 are left after the first arrival, and
        // each later one takes 3.
        var queue = new LobbyRewardQueue();
        queue.AddToQueue(new CoinReward(20));
        queue.AddToQueue(new CoinReward(7));
        queue.AddToQueue(new MagnetReward(1));
        var playing = queue.StartToAnimate();
        _host.Run(3);
        Assert.True(playing.IsCompletedSuccessfully);
        Assert.Equal([18, 15, 12, 9, 6, 3, 0], _stillFlying);
        // The first run has emptied the queue, so a second start has nothing to play and its task
        // is complete without a frame.
        Assert.True(queue.StartToAnimate().IsCompletedSuccessfully);
        Assert.False(_flights.IsCollectibleWaiting());
    }

    /// <summary>The first gift is of a kind that can't be shown.</summary>
    [Fact]
    public void AGiftThatCantBeShownDoesntHideTheCoinsAfterIt()
    {
        var queue = new LobbyRewardQueue();
        queue.AddToQueueOnlyAnimation(new Modules.Reward.Scripts.NelvoPassCup.NelvoPassCupReward(1, 1));
        queue.AddToQueue(new CoinReward(20));
        // The cup reward makes the task fault, yet the coins behind it must have left the queue.
        // No frame is run, so this has to hold as soon as StartToAnimate returns.
        Assert.True(queue.StartToAnimate().IsFaulted);
        Assert.Equal((20, 0), (PlayerData.Coin, Waiting));
    }

    /// <summary>The backend may be newer than the game.</summary>
    [Fact]
    public void AGiftOfTomorrowDoesNotHideTheCoinsAfterIt()
    {
        // Unknown ids and an unknown kind are queued ahead of the coins. If one of them stopped
        // the flights, coinQueue would stay at 20 and the counter would lack these coins.
        foreach (var gift in (GiftData[])[
            new(1, 99, GiftType.Booster), new(1, 99, GiftType.NewPrebooster), new(1, 0, (GiftType)99), new(20, 0, GiftType.Coin)])
            GiftManager.QueueGiftData(gift, Payload);
        _flights.StartToAnimate(null);
        _host.Run(3);
        Assert.Equal((20, 0), (PlayerData.Coin, Waiting));
    }

    [Fact]
    public void ALevelThatBeginsMeanwhileFindsAllOfItGranted_Once()
    {
        GiftManager.QueueGiftData(new GiftData(600, 0, GiftType.LimitlessLife), Payload);
        GiftManager.QueueGiftData(new GiftData(70, 0, GiftType.Coin), Payload);
        // Queued unlimited lives don't begin while they wait for their flight, unlike coins, which
        // PlayerData.Coin counts right away.
        Assert.False(LifeSystemData.IsInLimitlessLife());
        _flights.StartToAnimate(null);
        _host.Run(0.3f);
        // The start of a level has to grant what is still under way. 70 coins and not 140 show
        // that this happens once; the range below leaves room for the time the test itself takes.
        EventManager.InvokeLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        Assert.InRange(LifeSystemData.GetTimeLeftForLimitlessLife(), 590, 600);
        Assert.Equal((70, 0), (PlayerData.Coin, Waiting));
    }

    /// <summary>The number may only be hidden for unlimited lives.</summary>
    [Theory]
    [InlineData(GiftType.LimitlessLife, 5400, "1h30m")]
    [InlineData(GiftType.LimitlessLife, 90, "1m30s")]
    [InlineData(GiftType.LimitlessLife, 90000, "25h")]
    [InlineData(GiftType.Booster, 3, "x3", false)]
    [InlineData(GiftType.LimitlessLife, 90, null, false)]
    public void AGiftInFlightSaysHowMuchItIs(GiftType kind, int amount, string? text, bool showAmountText = true)
    {
        // Unlimited lives have their own controller because they write a duration: 5400 seconds is
        // 1h30m, and 90000 is 25h, without days or zero minutes. The booster writes x3 even when
        // showAmountText is false.
        var flying = kind == GiftType.LimitlessLife ? new LimitlessLifeCollectibleController() : new CollectibleController();
        _host.World.Add(flying.SceneObject);
        flying.Initialize(new CollectibleParams(new GiftData(amount, 0, kind), showAmountText), new());
        Assert.Equal(text, flying.SceneObject.GetInChildren<Text>()?.Value);
    }

    [Fact]
    public void EqualGiftsFlyAsOne_ButNeitherTilesNorTwoCurrencies()
    {
        List<(string, int)> collected = [];
        void Note(DynamicCurrencyCollectionPayload payload) => collected.Add((payload.CurrencyName, payload.Amount));
        SignalBus.Get<DynamicCurrencyCollectionSignal>().Subscribe(Note);
        // The two portions of gems aren't neighbours in the queue, yet they merge into 3 + 4 = 7
        // at the place of the first. The shells stay apart.
        foreach (var (currency, amount) in new[] { ("gems", 3), ("shells", 5), ("gems", 4) })
            GiftManager.QueueGiftAnimation(new DynamicCurrencyGiftData(amount, 0, GiftType.DynamicCurrency, currency));
        GiftManager.QueueGiftAnimation(new GiftData(1, 0, GiftType.Theme));
        _flights.StartToAnimate(null);
        // The signal was raised as the flights started, so no frame is needed. Each mention of
        // Note may make a new delegate, but delegates with the same target and method are equal,
        // so this removes the right one.
        SignalBus.Get<DynamicCurrencyCollectionSignal>().Unsubscribe(Note);
        Assert.Equal([("gems", 7), ("shells", 5)], collected);
    }

    /// <summary>If they all started at the same place and time, they would cover each other.</summary>
    [Fact]
    public void GiftsThatFlyTogetherCanBeToldApart()
    {
        foreach (var booster in (int[])[0, 1, 2, 4])
            GiftManager.QueueGiftAnimation(new GiftData(1, booster, GiftType.Booster));
        _flights.StartToAnimate(null);
        var width = CollectibleAnimationManager.GetWorldCorners(_flights.boosterRectTransform).X;
        // Looks at the flight every 0.05 seconds. Gifts of scale 0 can't be seen and are left out;
        // with fewer than two visible there is no pair, and the check passes.
        for (var seconds = 0f; seconds < 3; seconds += 0.05f)
        {
            _host.Run(0.05f);
            var places = _flights.SceneObject.GetAllInChildren<CollectibleController>()
                .Where(static gift => gift.Transform.LocalScale.X > 0)
                .Select(static gift => gift.Transform.Position)
                .ToList();
            // Zipping the list with itself, shifted by one, compares neighbours in the order of
            // the children: four gifts give three pairs.
            Assert.All(
                places.SkipLast(1).Zip(places.Skip(1)),
                pair => Assert.True(Vector3.Distance(pair.First, pair.Second) > 0.8f * width, $"after {seconds} s"));
        }
    }

    [Fact]
    public void RewardsFlyFromTheirPicturesInThePopup()
    {
        // The first booster has waited since before the popup.
        foreach (var booster in (int[])[1, 0, 2])
            GiftManager.QueueGiftAnimation(new GiftData(1, booster, GiftType.Booster));
        var pictures = new[] { new Vector3(-2, 3, 0), new Vector3(2, -1, 0) }
            .Select(place => _host.World.Add(new SceneObject { Transform = { Position = place } }))
            .ToList();
        // Two pictures meet three gifts, and they belong to the gifts queued last: boosters 0 and
        // 2 start there, booster 1 doesn't. That is why the first gift is skipped below.
        var arrived = CollectibleAnimationManager.SetOutFrom(pictures);
        _host.Run(0.2f);
        var gifts = _flights.SceneObject.GetAllInChildren<CollectibleController>().Select(static gift => gift.Transform.Position).Skip(1);
        // The pictures are more than 5 apart, so a distance of at most 0.5 also proves that each
        // gift left from its own picture.
        Assert.All(pictures.Zip(gifts), static pair => Assert.InRange(Vector3.Distance(pair.First.Transform.Position, pair.Second), 0, 0.5f));
        Assert.False(arrived.IsCompleted);
        _host.Run(3);
        Assert.True(arrived.IsCompleted);
    }

    /// <summary>Coins without a picture come out of the lobby's hole instead, which is far below.</summary>
    [Fact]
    public void CoinsBurstOutOfTheirPictureInThePopup_AllAtOnce()
    {
        GiftManager.QueueGiftAnimation(new GiftData(40, 0, GiftType.Coin));
        var picture = _host.World.Add(new SceneObject { Transform = { Position = new Vector3(2, 1, 0) } });
        CollectibleAnimationManager.SetOutFrom([picture]);
        _host.Run(0.25f);
        // Seven coins of visible size after a quarter of a second mean that none waits for the
        // others to set out.
        var coins = _flights.SceneObject.GetAllInChildren<CoinCollectibleController>().Where(static coin => coin.Transform.LocalScale.X > 0).ToList();
        Assert.Equal(7, coins.Count);
        Assert.All(coins, coin => Assert.InRange(Vector3.Distance(picture.Transform.Position, coin.Transform.Position), 0, 0.95f));
    }

    /// <summary>Otherwise it would empty another currency's queue.</summary>
    [Fact]
    public void AnIconCountsOnlyItsOwnCurrency()
    {
        List<(string, int)> counted = [];
        void Note(DynamicCurrencyCollectedPayload payload) => counted.Add((payload.CurrencyName, payload.Amount));
        SignalBus.Get<DynamicCurrencyCollectedSignal>().Subscribe(Note);
        var icon = new DynamicCurrencyView();
        _host.World.Add(icon.SceneObject);
        // The icon compares the CurrencyName of a payload with this object's DynamicCurrencyName,
        // so 5 shells pass it by and 7 gems are counted once they have arrived.
        icon.Initialize(new Gems());
        SignalBus.Get<DynamicCurrencyCollectionSignal>().Invoke(new DynamicCurrencyCollectionPayload("shells", 5));
        SignalBus.Get<DynamicCurrencyCollectionSignal>().Invoke(new DynamicCurrencyCollectionPayload("gems", 7));
        _host.Run(3);
        SignalBus.Get<DynamicCurrencyCollectedSignal>().Unsubscribe(Note);
        Assert.Equal([("gems", 7)], counted);
    }

    private void CountCoins() => _stillFlying.Add(Waiting);

    private sealed class Gems : IIconData, IDynamicCurrencyData
    {
        public string Id => "gems";
        public int Priority => 0;
        public string DynamicCurrencyName => "gems";
    }
}
