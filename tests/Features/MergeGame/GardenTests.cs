/*
 * Tests the merge garden event on two levels. With NewHost and SampleGarden a garden runs by
 * itself, often with one of its views, and tests move it by merge signals or clicks. With
 * EventGame the whole game runs, and tests tap through lobby and garden, restart, let days pass
 * and then compare coins and energy. Signals go over one static bus and are mostly addressed by
 * the garden's id, so a test ends its listeners when it has heard enough. The helpers at the end
 * open, plant, merge, claim and close, in the order a player would.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Outside;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MergeChainGame.Runtime;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using DeviceClock = Core.DeviceClock;

namespace Nelvora.Features.MergeGame.Tests;

public sealed class GardenTests() : FeatureTests(typeof(MergeChainGame).Assembly)
{
    /// <summary>
    /// Seven days is also how long one garden lasts, so a test that lets this time pass finds the
    /// next garden afterwards.
    /// </summary>
    private const int Days = 7, LevelsADay = 10;

    /// <summary>Fails if a change of the garden's content makes it too easy or impossible.</summary>
    [Fact]
    public void TenLevelsADayFulfilTheLastWishOnTheSixthOfSevenDays()
    {
        using var host = NewHost();
        var player = new SampleGarden();
        var (rates, wishes) = (player.Settings.CurrencyPerLevel[0], player.Garden.OrdersController);
        player.CurrencyAmount = player.Settings.InitialCurrency;
        var (day, spare, story) = (0, int.MaxValue, "");
        // The day is raised only while wishes are open, so afterwards it is the day of the last
        // wish. If that never came true, the count ends at 8 and the message tells how far the
        // player got.
        while (!wishes.IsFinished && ++day <= Days)
        {
            for (var level = 1; level <= LevelsADay && !wishes.IsFinished; level++)
            {
                // A day pays eight regular levels, a hard one as the fifth and a super hard one as
                // the tenth.
                player.CurrencyAmount += level == LevelsADay ? rates.SuperHardLevel : level == LevelsADay / 2 ? rates.HardLevel : rates.RegularLevel;
                // Keeps the lowest result of all calls. It begins with the largest integer, so the
                // first result replaces it, and a single 0 on the way is enough to fail below.
                spare = Math.Min(spare, player.Play());
                // Only newly made items fulfil a wish. Those that are under a hedge at the start would be useless for it.
                var own = player.Garden.Engine.Board.Query.GetAllItemsEntities(static item => item.IsFree).Select(static item => item.itemId.Id);
                // An open wish whose item already lies free on the board would mean that an item
                // was made, or found, without the wish noticing it.
                Assert.DoesNotContain(wishes.Orders, order => !wishes.IsCompleted(order) && own.Contains(order.Item));
            }
            story += $" {wishes.Orders.Count(wishes.IsCompleted)}";
        }
        Assert.True(day == 6, $"finished on day {day}; wishes that had come true after each:{story}");
        Assert.True(spare > 0, "the board was full, and nothing could be merged");
        Assert.Equal(8, player.Garden.MultiplierProvider.UnlockedMultiplier);
    }

    /// <summary>
    /// Only newly made items fulfil a wish. One that comes to light under a hedge would lie there for nothing. The bunny's seed is explained.
    /// </summary>
    [Fact]
    public void NoAnimalDreamsOfWhatIsFoundInTheGarden()
    {
        using var host = NewHost();
        var garden = new SampleGarden().Garden;
        // Includes what lies under a hedge but isn't locked, since the player will come upon it
        // while merging.
        var found = garden.Engine.Board.Query.GetAllItemsEntities(static item => !item.IsLocked).ConvertAll(static item => item.itemId.Id);
        // Without this the next check would pass on an empty list.
        Assert.NotEmpty(found);
        // The first wish is left out because it is for a seed, and a seed is there from the
        // beginning.
        Assert.DoesNotContain(garden.OrdersController.Orders.Skip(1), order => found.Contains(order.Item));
    }

    /// <summary>The bag gives only seeds.</summary>
    [Fact]
    public void AWishThatNoSeedGrowsIntoLeadsToWhatHoldsIt()
    {
        using var host = NewHost();
        var garden = SampleGarden.Grown(150);
        var wish = garden.OrdersController.Next!.Item;
        // The wish must lie in a chain whose first item comes out of some source on the board,
        // because planting alone can't lead to it.
        Assert.True(garden.Engine.Board.ChainDataProvider.TryGetChainItemData(wish, out var chain));
        Assert.NotNull(garden.Engine.Board.ItemDataProvider.FindSource(chain[0].ItemId));
        var words = new ItemSelectionInfoController(garden, 900, static _ => { }).SceneObject.GetAllInChildren<LocalizedText>(includeInactive: true);
        // One of the two hints must be among the texts, even if its object is inactive at the
        // moment.
        Assert.Contains(words, static text => text.LocalizedKey is "MERGE_MAKE" or "MERGE_OPEN");
    }

    /// <param name="leavesAtOnce">If true, the game ends between the tap on "Claim" and the way back to the lobby.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheGardenIsThereAfterTheGameWasEnded_AndAPrizeIsPaidOnce(bool leavesAtOnce)
    {
        using var events = new EventGame(level: 19);
        // The coins and the first energy are noted before anything is earned. The later
        // comparisons show that the prize of 50 comes once, and that a new garden starts with the
        // same energy as this one.
        var coins = PlayerData.Coin;
        Open(events);
        var atFirst = Energy(events);
        EarnAPrize(events);
        var energy = Energy(events);

        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        // The wish came true before the restart but wasn't claimed, so its prize must still wait
        // in the garden.
        Assert.Equal(1, Wishes(events).UnclaimedOrdersAmount);
        Open(events);
        Assert.Equal(energy, Energy(events));
        Plant(events);
        // Planting without a boost costs one energy, which also shows that the reopened garden can
        // be played and isn't merely displayed.
        Assert.Equal(energy - 1, Energy(events));
        TakePrize(events);
        // Claiming in the garden only marks the prize as taken. The coins follow on the way back
        // to the lobby.
        Assert.Equal(coins, PlayerData.Coin);
        if (leavesAtOnce)
        {
            // The restart falls into the gap between claiming and paying. The prize must have been
            // saved by then, or it would be lost.
            events.Restart();
            Open(events);
        }
        Close(events);
        events.TapUntil(() => PlayerData.Coin == coins + 50, "Continue");
        events.Game.Host.Run(2);
        // Another visit gives a second payment the chance to happen, and so does the restart
        // below. Neither may change the coins.
        Open(events);
        Close(events);
        events.Game.Host.Run(2);
        Assert.Equal(coins + 50, PlayerData.Coin);

        events.Restart();
        Assert.Equal(coins + 50, PlayerData.Coin);
        // The old garden is over after this. The new one brings back the first amount of energy,
        // and must not pay the old prize again.
        events.LetPass(TimeSpan.FromDays(Days));
        events.Until(() => Energy(events) == atFirst);
        Assert.Equal(coins + 50, PlayerData.Coin);
    }

    /// <summary>All else that was taken waits until the player leaves the garden.</summary>
    [Fact]
    public void EnergyAmongThePrizesOfAWishIsGivenAtOnce_AndOnlyOnce()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        EarnAPrize(events);
        // The second wish has just come true and isn't claimed yet, so its prizes can still be
        // extended. The energy comes in both forms, 3 directly and 2 inside a chest, and both must
        // be found: 3 + 2 = 5.
        Wishes(events).Orders[1].Rewards!.Rewards.AddRange(
            new GenericRewardData(GenericRewardData.Dynamic, "garden_energy", 0, 0, 3),
            new GenericRewardChestData("chest", "Big", [new GenericRewardData(GenericRewardData.Dynamic, "garden_energy", 0, 0, 2)]));
        var (coins, energy) = (PlayerData.Coin, Energy(events));
        TakePrize(events);
        // The energy is there while the coins still wait for the way to the lobby.
        Assert.Equal((coins, energy + 5), (PlayerData.Coin, Energy(events)));
        Close(events);
        events.TapUntil(() => PlayerData.Coin == coins + 50, "Continue");
        events.Game.Host.Run(2);
        // The coins were paid on leaving. If the energy were paid along with them, there would be
        // 5 too many here.
        Assert.Equal(energy + 5, Energy(events));
    }

    /// <summary>The backend sends the same event again and again, even while a wish is being fulfilled.</summary>
    [Fact]
    public void AWishKeepsItsCardWhenTheEventIsSentAgain()
    {
        using var host = NewHost();
        var garden = new SampleGarden().Garden;
        var wishes = new MergeChainOrdersControllerView(garden);
        var order = garden.OrdersController.Orders[2];
        var card = wishes.CardOf(order);
        // The wishes are copied with new lists, as they would come from a new message. The card
        // therefore can't be found by comparing objects, and must stay the same one for the order
        // from before the update.
        garden.OrdersController.Update(garden.OrdersController.Orders.ConvertAll(static told => told with { Items = [.. told.Items] }));
        Assert.Same(card, wishes.CardOf(order));
    }

    [Fact]
    public void EventsInTheGardenAreReported()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        EarnAPrize(events);
        Close(events);
        string[] expected =
        [
            "badge_clicked", "special_event_popup_displayed", "merge_board_opened", "new_item_created",
            "special_event_popup_closed", "merge_board_closed", "new_producer_created",
        ];
        // Filters the expected names by what was told, so a failure shows which one is absent. The
        // order in which the events happened plays no part.
        Assert.Equal(expected, expected.Where(events.Game.Told.Contains));
    }

    /// <summary>A basket drops one leaf when it is created, and stays a basket.</summary>
    [Fact]
    public void OnlyItemsWithContentsAreReportedAsSpawners()
    {
        using var host = NewHost();
        var (player, told, signals) = (new SampleGarden { CurrencyAmount = 40 }, new List<MiniGameBoardReport>(), new Listeners());
        // The reports are built by hand around the sample garden. No energy service and no claimed
        // rewards are passed, so what this test sets off must get along without them.
        var reports = new MergeGameAnalyticsController(
            new() { EventId = "garden" }, player.Garden, new(), energy: null!, new MiniGameMetricsService(new OutsideServices()),
            claimed: null!, static _ => null);
        // Must come before the playing, because items made earlier wouldn't be reported.
        reports.Initialize();
        signals.Listen<MiniGameBoardReportSignal>((MiniGameBoardReport report) => told.Add(report), "garden");
        player.Play();
        signals.End();
        reports.Deinitialize();
        // Exactly one basket, the fifth item of its chain, may be reported in all. Its leaf must
        // not make it count as a spawner.
        var basket = Assert.Single(told, static report => report.Board.ElementAnalyticsPayload is { ChainId: "garden", ItemLevel: 5 });
        Assert.Equal(("new_item_created", false), (basket.Event, basket.Board.ElementAnalyticsPayload!.IsSpawner));
    }

    [Fact]
    public void EachGardenBeginsWithItsOwnEnergy()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        var atFirst = Energy(events);
        Plant(events);
        Close(events);
        Assert.Equal(atFirst - 1, Energy(events));
        events.LetPass(TimeSpan.FromDays(7));
        // TryTap closes popups that are in the way each time the condition is checked. The &&
        // false keeps a successful tap from ending the wait, so only the energy decides.
        events.Until(() => Energy(events) == atFirst || (events.TryTap("Continue") && false));
    }

    /// <summary>Each step is reported once. A player who has planted something knows the garden.</summary>
    [Fact]
    public void TheFirstGardenIsExplained_FromTheLobbyToThePrizes()
    {
        using var events = new EventGame(level: 19, meetsMiniGames: true);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        // The counter and the list are filled by the listeners below. They are registered for this
        // garden's id, which can be read as soon as its icon is in the lobby.
        var (garden, steps, seen, signals) = (IconOf(events).IconData!.Id, new List<string>(), 0, new Listeners());
        // A step's name ends with its number, so the last character is enough to follow the order.
        signals.Listen<MiniGameTutorialStepClicked>((string step) => steps.Add(step[^1..]), garden);
        signals.Listen<MiniGameTutorialSeenSignal>(() => { seen++; }, garden);
        // The first task needs some, and brings it.
        events.Get<IDynamicCurrencyService>().SetCurrencyAmount("garden_energy", 0);
        events.TapUntil(() => events.Finger.Sees("Plant"), "OK", "Continue", "hand");
        events.TapUntil(() => seen > 0, "hand");
        events.Until(() => events.Finger.Sees("hand"));
        // The merge is sent as a signal rather than a finger's movement. It is needed to reach the
        // step in which a prize can be claimed.
        Merge(events, new(6, 5), new(6, 1));
        events.TapUntil(() => events.Finger.Sees("Claim"), "hand");
        events.TapUntil(() => steps.Contains("5"), "Tap to go on");
        events.TapUntil(() => steps.Contains("6"), "close");
        events.Until(() => events.Finger.Sees("Now it’s your turn!"));
        events.TapUntil(() => !events.Finger.Sees("Now it’s your turn!"), "Tap to go on");
        signals.End();
        // The tutorial must be told as seen exactly once. A step that is tapped repeatedly appears
        // once in the comparison, in which all six must stand in order.
        Assert.Equal((1, "1 2 3 4 5 6"), (seen, string.Join(' ', steps.Distinct())));
        // Hints would disturb the guided steps, so it matters that they are on once the tutorial
        // has ended.
        Assert.True(GardenOf(events).Engine.Board.EngineConfig.IsHintEnabled);
        Close(events);
        // Closing the garden must leave the lobby's sequence alive, because other actions may
        // still wait in it.
        Assert.True(events.Get<IActionSequencerService>().IsActive(SequenceKind.Lobby));
    }

    /// <summary>Who leaves the lobby at once gets the tutorial at the next start, but can play before.</summary>
    [Fact]
    public void WithoutItsTutorialTheFirstGardenGivesHintsButNoEnergy()
    {
        using var events = new EventGame(level: 19, meetsMiniGames: true);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        // The tutorial begins as part of the lobby's sequence, so cancelling that takes it away
        // for this session.
        events.Get<IActionSequencerService>().CancelActionsInSequence(SequenceKind.Lobby);
        events.Get<IDynamicCurrencyService>().SetCurrencyAmount("garden_energy", 0);
        // Sends what a tap on the icon sends, so the garden opens without the hand leading there.
        SignalBus.Get<MiniGameBadgeClickedSignal>().Invoke(IconOf(events).IconData!.Id);
        events.Until(() => events.Finger.Sees("Plant"));
        events.Game.Host.Run(2);
        // The tutorial would have brought energy for its first task. Without it the amount stays
        // at 0, but the player gets hints at once.
        Assert.Equal((0, true), (Energy(events), GardenOf(events).Engine.Board.EngineConfig.IsHintEnabled));
    }

    /// <summary>Whoever leaves the lobby before the tutorial can play without it.</summary>
    [Fact]
    public void WhoHasPlantedWithoutTheTutorialKnowsTheGarden()
    {
        using var events = new EventGame(level: 19, meetsMiniGames: true);
        events.Until(() => events.Finger.Sees("hand"));
        // Sent only when the hand is to be seen, so that a tutorial is running that can be
        // aborted.
        SignalBus.Get<AbortTutorialSignal>().Invoke(IconOf(events).IconData!.Id);
        Open(events);
        // Planting is what makes the player count as someone who knows the garden. Opening and
        // closing it wouldn't show that.
        Plant(events);
        Close(events);
        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        events.Game.Host.Run(3);
        // The time before gives the tutorial a chance to begin again after the restart.
        Assert.False(events.Finger.Sees("hand"));
    }

    /// <summary>The other device knows only the energy of the last garden.</summary>
    [Fact]
    public void ANewGardenKeepsItsEnergyThoughThePlayerWasElsewhereWhenItBegan()
    {
        using var events = new EventGame(level: 19);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        var atFirst = Energy(events);
        // An amount of 3 differs from the first one, so the energy of the old garden can be told
        // from that of the new one.
        events.Get<IDynamicCurrencyService>().SetCurrencyAmount("garden_energy", 3);
        events.Game.Host.Run(2);
        events.GoOnElsewhere();
        events.LetPass(TimeSpan.FromDays(Days));
        // Makes the game look at its events again now, so the next garden begins while the
        // progress from the other device still carries the old energy.
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        events.Until(() => Energy(events) == atFirst);
        events.Game.Host.Run(2);
        // A second start must not bring back the 3 either, so the new amount has to be kept and
        // not just displayed.
        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        Assert.Equal(atFirst, Energy(events));
    }

    [Fact]
    public void EnergyStaysAsItIs_ThoughTheGardensEndIsMovedWhileTheGameRuns()
    {
        using var events = new EventGame(level: 19);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        // Differs from the first amount, so that a garden wrongly begun anew would show itself.
        events.Get<IDynamicCurrencyService>().SetCurrencyAmount("garden_energy", 4);
        LiveOpsResponse? told = null;
        var signals = new Listeners();
        signals.Listen<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>((LiveOpsResponse? pushed) => { told = pushed; });
        // Lets the backend push the event once, which gives the test a real response to change and
        // send again.
        events.Change("mergeGarden", "push");
        events.Until(() => told != null);
        signals.End();
        // The end is given in milliseconds, so 24 * 3600 * 1000 is one day later. The id stays the
        // same, and therefore it must remain the same garden with its 4 energy.
        told!.events![0].data!["endDate"] = (long)told.events[0].data!["endDate"]! + 24 * 3600 * 1000L;
        SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(told);
        events.Game.Host.Run(3);
        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        events.Game.Host.Run(2);
        Assert.Equal(4, Energy(events));
    }

    [Fact]
    public void EnergyInAChestCanBeSpentAtOnce()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        var before = Energy(events);
        var chest = new GenericRewardChestData("chest", "Big", [new GenericRewardData(GenericRewardData.Dynamic, "garden_energy", 0, 0, 5)]);
        // Claims the chest directly, as a purchase within the garden would, and without the way
        // through the lobby.
        events.Get<IGenericRewardsDataFlowHandler>().ProcessClaimImmediateRewards(
            [chest], InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.MiniGame, isWithCachedDefaults: false));
        Assert.Equal(before + 5, Energy(events));
        // The amount must not only be stored but also be shown in the open garden.
        Assert.True(events.Finger.Sees($"{before + 5}"));
    }

    /// <summary>The player bought energy inside the garden when none was left.</summary>
    [Fact]
    public void EnergyReceivedInTheGardenDoesntFlyToTheIconAgain()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        var purse = events.Get<IDynamicCurrencyService>();
        purse.AddDynamicCurrency("garden_energy", 5, useQueue: true, InventoryUpdateReason.MiniGame);
        // Although the call asks for the queue, nothing may wait there while the garden is open.
        // What waits would fly to the icon later, though the player has already seen it.
        Assert.Equal(0, purse.GetCurrencyQueue("garden_energy"));
    }

    [Fact]
    public void EarnedPrizesArePaidAfterTheGardensEnd()
    {
        using var events = new EventGame(level: 19);
        var coins = PlayerData.Coin;
        Open(events);
        var atFirst = Energy(events);
        EarnAPrize(events);
        // The game isn't running while the garden ends, so the prize must be found by the next
        // start from what was saved.
        events.Game.End();
        // Each garden begins on a Thursday.
        var week = TimeSpan.FromDays(Days);
        // The Unix epoch was a Thursday, so the remainder is the time since this garden began. On
        // a Friday at noon it is 1.5 days: 5.5 days lead to the next Thursday and 6 more to the
        // Wednesday after it. The next garden is then in its last day.
        events.LetPass(week - new TimeSpan((DeviceClock.UtcNow - DateTime.UnixEpoch).Ticks % week.Ticks) + TimeSpan.FromDays(6));
        events.Game.OpenLobby();
        var (signals, told) = (new Listeners(), new List<object?>());
        // Also notes the milestone that comes with a payment, since the prize must be reported
        // under its wish's number even after the garden's end.
        signals.Listen<InventoryUpdatedSignal>(
            (InventoryUpdateRequest request, string? _) => told.Add(request.Payload.ExtraInfoStreaming?.GetValueOrDefault("reward_milestone")));
        events.Until(() => PlayerData.Coin >= coins + 50 || (events.TryTap("Continue") && false));
        signals.End();
        Assert.Contains(1, told);
        // The new garden's energy must not be held up by paying the old prizes.
        events.Until(() => Energy(events) == atFirst);
    }

    /// <summary>The garden is just opening when its time is up.</summary>
    [Fact]
    public void APlayerInTheGardenAtItsEndCanContinueAndIsPaid()
    {
        using var events = new EventGame(level: 19);
        var coins = PlayerData.Coin;
        Open(events);
        events.LetPass(TimeSpan.FromDays(Days));
        // The events are looked at again while the garden is open. It must stay usable, as the
        // planting, merging and claiming below show.
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        events.Game.Host.Run(3);
        EarnAPrize(events);
        TakePrize(events);
        Close(events);
        events.TapUntil(() => PlayerData.Coin == coins + 50, "Continue");
        events.Game.Host.Run(3);
        // The end is reported although the player was still inside when the time was up.
        events.Game.AssertTold("special_event_ended", "merge_event_ended");
        Assert.Equal(coins + 50, PlayerData.Coin);
    }

    /// <param name="isKilled">If true, the game is killed before the player can take the prize. Otherwise it
    /// is taken at the end of the garden.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheGrandPrizeIsPaidOnce(bool isKilled)
    {
        using var events = new EventGame(level: 19);
        Open(events);
        events.Game.Host.Run(1);
        var (coins, grandPrize) = (PlayerData.Coin, 300);
        // Two pavilions are put side by side, so that a single merge makes the item of the last
        // wish and nothing else has to be played.
        for (var column = 2; column <= 3; column++)
            SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke("gardenPavilion", CellType.Free, new(6, column));
        Merge(events, new(6, 2), new(6, 3));
        if (isKilled)
        {
            // The game ends without the usual closing. The grand prize must already be saved, and
            // the next start pays it without a tap on Claim.
            events.Game.DieHere();
            events.Restart();
            events.TapUntil(() => PlayerData.Coin >= coins + grandPrize, "Continue");
        }
        else
        {
            events.Until(() => events.Finger.Sees("Grand prize"));
            // While the grand prize is shown there is no way round it: neither planting nor
            // closing is offered.
            Assert.False(events.Finger.Sees("Plant") || events.Finger.Sees("close"));
            // The garden ends while the prize is still on the screen. Claiming it afterwards must
            // pay, and the end itself must not pay as well.
            events.LetPass(TimeSpan.FromDays(Days));
            events.TapUntil(() => PlayerData.Coin >= coins + grandPrize, "Claim", "Continue");
        }
        events.Game.Host.Run(3);
        events.Restart();
        // Compared after three more seconds and another start, either of which would reveal a
        // second payment.
        Assert.Equal(coins + grandPrize, PlayerData.Coin);
    }

    [Fact]
    public void AMilestoneIsReportedWithItsNumber_EvenIfEarlierOnesAreStillOpen()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        events.Game.Host.Run(1);
        for (var column = 2; column <= 3; column++)
            SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke("gardenPavilion", CellType.Free, new(6, column));
        Merge(events, new(6, 2), new(6, 3));
        // Just one wish came true, the last one, and it is reported as 8. The number is thus its
        // place among the milestones, not the count of those reached.
        Assert.Equal(8, Assert.Single(events.Told("special_event_milestone_completed", "current_milestone")));
        Assert.Equal(2, Assert.Single(events.Told("chain_completed", "current_length")));
        // An item is reported before the wish that it fulfils.
        Assert.Equal(1, Assert.Single(events.Told("new_item_created", "current_length")));
    }

    [Theory]
    [InlineData("null", true)]
    [InlineData("['bud']", false)]
    public void AWishWaitsOnlyForThoseThatBlockIt(string blockedBy, bool comesTrue)
    {
        var (wishes, seed) = (new MergeChainOrdersController(new()), new MergeGameEntity());
        // The only wish is for a seed and is blocked either by nothing or by bud, which hasn't
        // come true. Being the only one, it decides whether the whole list is finished.
        wishes.Update([JsonConvert.DeserializeObject<OrderData>($"{{ orderId: 'seed', items: ['seed'], blockedBy: {blockedBy} }}")!]);
        seed.Add(new ItemIdComponent("seed"));
        // The entity has nothing but an item id, which is all that is needed to match a new item
        // with a wish.
        wishes.OnOrdersUpdated(seed);
        Assert.Equal(comesTrue, wishes.IsFinished);
    }

    /// <summary>A release may change the pictures of items that players already have.</summary>
    [Theory]
    [InlineData("duck", false)]
    [InlineData("pumpkin", true)]
    [InlineData("donut", true)]
    [InlineData("bell", true)]
    public void AnItemWhosePictureHasChangedShowsTheNewOne_AndMerges(string id, bool becomesMore)
    {
        using var host = NewHost();
        // Both gardens share this state. The first one writes its board into it, and the second
        // one begins with it, as after an update of the game.
        var state = new MergeChainGameStateData();
        var before = new SampleGarden(state).Garden.Engine;
        SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke(id, CellType.Free, new(6, 3));
        // Gives the item a picture name that isn't in the garden's content, as if it had been
        // saved before the picture was changed.
        before.Board.Query.GetItemEntityByPosition(new(6, 3))!.Replace(new AssetComponent("gone"));
        state.Shapshot = before.GetSnapshotAsString();
        // The first engine must be ended before the second begins. The signal that creates items
        // names no garden, so both would answer it.
        before.Deinitialize();

        var garden = new SampleGarden(state).Garden;
        SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke(id, CellType.Free, new(6, 4));
        var (board, query) = (new MergeGameBoardView(garden.Engine, 900, 900), garden.Engine.Board.Query);
        var (item, twin) = (query.GetItemEntityByPosition(new(6, 3))!, query.GetItemEntityByPosition(new(6, 4))!);
        // The twin was made just now and has the current picture, so it serves as the measure for
        // the item from the snapshot.
        Assert.Equal(board.Find(twin)!.Name, board.Find(item)!.Name);
        // The old picture name must not keep the two apart either. The duck is the exception, as
        // it can't be merged at all.
        Assert.Equal(becomesMore, garden.Engine.Board.MergeController.CanMerge(item, twin));
    }

    /// <summary>Otherwise the player would see a prize that they already have, and couldn't leave.</summary>
    [Fact]
    public void AGardenWhoseLastWishPaysNothingCloses()
    {
        using var host = NewHost();
        var player = new SampleGarden();
        var (orders, closed, signals) = (player.Garden.OrdersController, new List<MiniGamePopupClosedPayload>(), new Listeners());
        // Only the first wish is left and thereby becomes the last one. It has no prize to wait
        // for, so the garden has to close by itself.
        orders.Update([orders.Orders[0]]);
        Show(host, player);
        signals.Listen<MiniGamePopupClosedSignal>((MiniGamePopupClosedPayload popup) => closed.Add(popup), "garden");
        player.CurrencyAmount = 20;
        player.Play();
        host.Run(5);
        signals.End();
        // The reason given must be that the garden is completed, and the closing may be told just
        // once.
        Assert.Equal(new MiniGamePopupClosedPayload("main_popup", "iteration_completed", ""), Assert.Single(closed));
    }

    /// <summary>Until the grand prize arrives, the player can go on merging.</summary>
    [Fact]
    public void AnEarlierWishThatComesTrueAfterTheLastBringsNoSecondGrandPrize()
    {
        using var host = NewHost();
        Show(host, new SampleGarden());
        // The pavilions come first and fulfil the last wish. The houses then fulfil an earlier
        // one, at a time when all that the last wish brings has already been set off.
        foreach (var (row, item) in ((int, string)[])[(6, "gardenPavilion"), (5, "gardenHouse")])
        {
            for (var column = 3; column <= 4; column++)
                SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke(item, CellType.Free, new(row, column));
            SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke("garden", new DragData(new(row, 3), null));
            SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke("garden", new DragData(new(row, 3), new(row, 4)));
            // Short enough that the second merge happens before the grand prize has arrived.
            host.Run(0.2f);
        }
        host.Run(4);
        // Counted in the whole world after both merges had time to show a popup.
        Assert.Single(host.World.FindAll<MergeChainGrandPrizePopupView>());
    }

    [Fact]
    public void AfterTheLastWishTheGardenAsksForNothingMore()
    {
        using var host = NewHost();
        // The highest boost is unlocked from the start, so earning one can't add a message of its
        // own to the strip.
        var player = new SampleGarden(new() { MultiplierBalance = new() { UnlockedMultiplier = 8 } });
        Show(host, player);
        for (var column = 3; column <= 4; column++)
            SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke("gardenPavilion", CellType.Free, new(6, column));
        SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke("garden", new DragData(new(6, 3), null));
        SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke("garden", new DragData(new(6, 3), new(6, 4)));
        host.Run(1);
        // There is nothing left to work towards, so no more pairs may be pointed out.
        Assert.False(player.Garden.Engine.Board.EngineConfig.IsHintEnabled);
        var info = host.World.FindAll<ItemSelectionInfoController>().Single();
        // The strip may hold this one text only, so whatever it said about the next wish has to be
        // gone.
        Assert.Equal("It doesn’t get any better than this!", Assert.Single(info.SceneObject.GetAllInChildren<Text>()).Value);
    }

    [Fact]
    public void AfterAVisitOnlyNewEnergyMarksTheIcon()
    {
        using var events = new EventGame(level: 19);
        Open(events);
        // Plenty of energy is left after planting. The icon must stay unmarked all the same, since
        // the player knew of it when leaving.
        events.Get<IDynamicCurrencyService>().SetCurrencyAmount("garden_energy", 300);
        Plant(events);
        Close(events);
        // What the player has seen must survive a restart, or each start would mark the icon
        // again.
        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        Assert.False(IsMarked(events));
        // Another currency must not mark the garden's icon, even if it arrives in the same way.
        events.Get<IDynamicCurrencyService>().AddDynamicCurrency("hammers", 5, false, InventoryUpdateReason.MiniGame);
        Assert.False(IsMarked(events));
        events.Get<IDynamicCurrencyService>().AddDynamicCurrency("garden_energy", 5, false, InventoryUpdateReason.MiniGame);
        Assert.True(IsMarked(events));
    }

    [Fact]
    public void ALevelsEnergyArrivesOnce()
    {
        using var events = new EventGame(level: 19);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        var (purse, before) = (events.Get<IDynamicCurrencyService>(), Energy(events));
        Assert.True(IsShown(before));
        events.WinLevel();
        // The energy rises as soon as the level is won, but the icon follows when the waiting
        // amount has flown to it. Both are awaited, because the number is right only after the
        // queue is empty.
        events.Until(() => Energy(events) > before && purse.GetCurrencyQueue("garden_energy") == 0);
        Assert.True(IsShown(Energy(events)));

        bool IsShown(int energy) =>
            IconOf(events).SceneObject.GetAllInChildren<Text>(includeInactive: true).Exists(text => text.Value == $"{energy}");
    }

    /// <summary>The player may win several levels before the lobby shows what they have brought.</summary>
    [Fact]
    public void EachGainOfEnergyIsReportedByItself()
    {
        using var events = new EventGame(level: 19);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        // While the sequencer is paused, the lobby can't show the first gain before the second one
        // is added. That is how two gains come to wait together.
        events.Get<IActionSequencerService>().Pause(this);
        foreach (var amount in (ReadOnlySpan<int>)[5, 7])
            events.Get<IDynamicCurrencyService>().AddDynamicCurrency(
                "garden_energy", amount, useQueue: true, InventoryUpdateReason.PerProgress,
                InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.PerProgress, isWithCachedDefaults: false));
        // The latest report comes first. Both amounts must be there separately, and not 12 as
        // their sum.
        Assert.Equal([7, 5], events.Told("earned", "amount").Take(2));
    }

    [Fact]
    public void EnergyThatTheOldGardenDidntShowDoesntArriveInTheNextOne()
    {
        using var events = new EventGame(level: 19);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        var (purse, old) = (events.Get<IDynamicCurrencyService>(), IconOf(events).IconData!.Id);
        // The pause keeps the 5 in the queue until the garden has ended.
        events.Get<IActionSequencerService>().Pause(this);
        purse.AddDynamicCurrency("garden_energy", 5, useQueue: true, InventoryUpdateReason.PerProgress);
        Assert.Equal(5, purse.GetCurrencyQueue("garden_energy"));
        events.LetPass(TimeSpan.FromDays(Days));
        // Waits for an icon with another id, which is the sign that the next garden has taken the
        // old one's place.
        events.Until(
            () => events.Game.Host.World.FindAll<MergeChainGameIconViewController>().Any(icon => icon.IconData is { } garden && garden.Id != old));
        // What still waited belonged to the old garden. Left in the queue, it would fly to the new
        // garden's icon.
        Assert.Equal(0, purse.GetCurrencyQueue("garden_energy"));
    }

    [Fact]
    public void APlantIsThrownAwayWithOneTap()
    {
        using var host = NewHost();
        var garden = SampleGarden.Grown(-1);
        // A pair is known to be there after growing, and one of its items is enough here.
        var plant = garden.FindPair()!.Value.Item;
        var info = new ItemSelectionInfoController(garden, 900, static _ => { });
        host.World.Add(info.SceneObject);
        // Selecting the item is what brings up the bin. The strip must be in the world before,
        // because the button is searched for there.
        info.CreateNewInfoText(new(plant, false));
        var bin = host.World.FindAll<Button>().Single(static button => button.Name == "bin");
        bin.Click();
        // Checked right after the click, so there can be no question in between and no delay.
        Assert.True(plant.isDestroyed);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(8, 2)]
    public void WithoutEnergyTheBoostEnds_UnlessAnOfferGivesMore(int bought, int boost)
    {
        using var host = NewHost();
        // With a boost of 2 a tap costs 2, so the single energy isn't enough and the tap sets off
        // the signal for lack of energy.
        var player = new SampleGarden(new() { MultiplierBalance = new() { SelectedMultiplier = 2, UnlockedMultiplier = 2 } }) { CurrencyAmount = 1 };
        Show(host, player);
        var offers = new Listeners();
        // Answers at once that an offer has come up, which is the reply the garden looks for
        // before it gives up the boost.
        offers.Listen<OutOfEnergyTriggerSignal>(() => SignalBus.Get<PromotionTriggeredSignal>().Invoke(new(null!)));
        SignalBus.Get<MergeGameEngineSignals.Click>().Invoke("garden", new ClickData(MergeChainLiveOpConst.MainProducerPosition, ClickSource.Player));
        host.Run(1);
        // The boost stays while the offer is open, since the player may still buy.
        Assert.Equal(2, player.Garden.MultiplierProvider.SelectedMultiplier);
        // Buying 8 makes 9, enough for a boost of 2. Buying nothing leaves 1, and the boost falls
        // back to 1. The decision is made when the offer's popup closes, so the energy has to
        // arrive before that.
        player.CurrencyAmount += bought;
        SignalBus.Get<PromotionPopupClosedSignal>().Invoke(new(null!, []));
        host.Run(0.1f);
        Assert.Equal(boost, player.Garden.MultiplierProvider.SelectedMultiplier);
        offers.End();
    }

    /// <summary>Players who have some left shouldn't be sent away for more.</summary>
    [Theory]
    [InlineData(0, "Win levels to get water.")]
    [InlineData(3, "Not enough water for that boost! Now it’s x2.")]
    public void ATapThatCostsTooMuchIsExplained(int energy, string told)
    {
        using var host = NewHost();
        // A boost of 4 makes a tap cost 4. With 0 energy the player is told to win levels, while 3
        // still pays for a boost of 2, so the boost is lowered to that and the tap explained.
        var player =
            new SampleGarden(new() { MultiplierBalance = new() { SelectedMultiplier = 4, UnlockedMultiplier = 4 } }) { CurrencyAmount = energy };
        Show(host, player);
        SignalBus.Get<MergeGameEngineSignals.Click>().Invoke("garden", new ClickData(MergeChainLiveOpConst.MainProducerPosition, ClickSource.Player));
        host.Run(0.1f);
        Assert.Contains(
            host.World.FindAll<ItemSelectionInfoController>().Single().SceneObject.GetAllInChildren<Text>(),
            text => text.Value.StartsWith(told, StringComparison.Ordinal));
    }

    /// <summary>Otherwise every report would be one tap behind.</summary>
    [Fact]
    public void ATapIsReportedWithWhatItHasChanged()
    {
        using var host = NewHost();
        var player = new SampleGarden(new() { MultiplierBalance = new() { UnlockedMultiplier = 2 } }) { CurrencyAmount = 5 };
        Show(host, player);
        var (told, signals) = (new List<(string?, int, int)>(), new Listeners());
        // Reads boost and energy at the moment of the report, not afterwards, and so shows whether
        // the click had already taken effect.
        signals.Listen<MiniGamePopupClickedSignal>(
            (MiniGamePopupClickedPayload click) => told.Add(
                (click.ButtonType, player.Garden.MultiplierProvider.SelectedMultiplier, player.CurrencyAmount)),
            "garden");
        foreach (var name in (string[])["wateringCanStar", "Plant"])
            host.World.FindAll<Button>().Single(button => button.Name == name).Click();
        signals.End();
        // The first click turns the boost from 1 to 2 and costs nothing. The second plants with
        // it, and the report already sees 5 - 2 = 3.
        Assert.Equal([("Multiplier", 2, 5), ("producer", 2, 3)], told);
    }

    /// <summary>The backend may change the prizes while the event runs.</summary>
    [Fact]
    public void APrizeThatWasTakenIsShownAsItWas()
    {
        using var host = NewHost();
        var state = new MergeChainGameStateData();
        var player = new SampleGarden(state) { CurrencyAmount = 50 };
        player.Play();
        var taken = player.Garden.OrdersController.OrdersWithRewards.First();
        Assert.True(player.Garden.OrdersController.TryClaimOrder(taken));
        // Writes and reads the state as saving does, so a prize that was held only in memory would
        // be lost here.
        var kept = JsonConvert.DeserializeObject<MergeChainGameStateData>(JsonConvert.SerializeObject(state))!;
        // The new controller gets the saved balance but no wishes from the backend. The amount can
        // therefore come only from what was stored when the prize was claimed.
        var shown = new MergeChainOrdersController(kept.OrdersBalance).GetClaimedRewards(taken)!;
        Assert.Equal(taken.Rewards!.Rewards[0].Amount, Assert.Single(shown.Rewards).Amount);
    }

    /// <summary>Its board couldn't be displayed.</summary>
    [Fact]
    public void AGardenWhoseThingsHaveNoPicturesDoesntBegin()
    {
        using var events = new EventGame(level: 19);
        events.Until(() => events.Finger.Sees(nameof(MergeChainGameIconViewController)));
        LiveOpsResponse? told = null;
        var signals = new Listeners();
        signals.Listen<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>((LiveOpsResponse? pushed) => { told = pushed; });
        events.Change("mergeGarden", "push");
        events.Until(() => told != null);
        signals.End();
        var garden = told!.events![0];
        // The event carries its id twice, and both must agree. A new id makes it a garden of its
        // own instead of a change to the running one.
        garden.eventId = "bare_1";
        garden.data!["eventId"] = "bare_1";
        // The hits are collected in a list first, because removing from a tree while it is being
        // searched would disturb the search. The parent is the property, so the name goes together
        // with the value.
        garden.data.SelectTokens("$..assetCapability").ToList().ForEach(static picture => picture.Parent!.Remove());
        SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(told);
        // First the garden must have reached the game. Otherwise it would be inactive simply
        // because nothing has arrived yet, and the check would prove nothing.
        events.Until(() => events.Get<MiniGamesBalanceData>().GetState("bare_1") != null);
        events.Game.Host.Run(3);
        Assert.False(events.Get<ILiveOpsService>().IsEventActive("bare_1"));
    }

    [Theory]
    [InlineData("items", "items")]
    [InlineData("board", "board")]
    [InlineData("chains", "chains")]
    [InlineData("orders", "orders")]
    [InlineData("powerBoost", "PowerBoostConfig is null")]
    public void AGardenThatLacksAPartIsRefusedByItsName(string part, string missing)
    {
        using var host = NewHost();
        // The smallest garden that is accepted, with one item, one cell, one chain and one wish.
        // The check before the change makes sure that what is refused afterwards is due to the
        // removed part alone.
        var garden = JObject.Parse(
            """{ "items": [{}], "board": [[{}]], "chains": { "seeds": [{}] }, "orders": { "orders": [{ "items": ["seed"] }] }, "powerBoost": {} }""");
        Assert.Null(MergeChainGameUtils.Validate(garden.ToObject<MergeChainGameConfigData>()));
        garden[part] = null;
        // Most parts are named as in the data, but the boost is named by its property.
        Assert.Equal(missing, MergeChainGameUtils.Validate(garden.ToObject<MergeChainGameConfigData>()));
    }

    [Fact]
    public void ABannerTellsOfTheBoostWhileOneIsChosen()
    {
        using var host = NewHost();
        // With a boost of 2 unlocked, the button goes to and fro between no boost and 2. The
        // banner has to follow on the click itself, as no time passes in between.
        var player = new SampleGarden(new() { MultiplierBalance = new() { UnlockedMultiplier = 2 } });
        Show(host, player);
        var finger = new Finger(host);
        var boost = host.World.FindAll<Button>().Single(static button => button.Name == "wateringCanStar");
        Assert.False(finger.Sees("Boost: x2"));
        boost.Click();
        Assert.True(finger.Sees("Boost: x2"));
        boost.Click();
        Assert.False(finger.Sees("Boost: x2"));
    }

    [Fact]
    public void ABoostIsGreyUntilItIsEarned()
    {
        using var host = NewHost();
        var player = new SampleGarden();
        Show(host, player);
        var boost = Placing.RectOf(host.World.FindAll<Button>().Single(static button => button.Name == "wateringCanStar"));
        Assert.True(boost.IsGrey);
        // Enough to fulfil the wishes that unlock a boost. Playing goes through the garden and not
        // through the button, so the button has to learn of it from there.
        player.CurrencyAmount = 150;
        player.Play();
        Assert.False(boost.IsGrey);
    }

    [Fact]
    public void APrizeIsCountedWhenItHasFlownToWhereItWaits()
    {
        using var host = NewHost();
        var player = new SampleGarden();
        Show(host, player);
        // The button to the map carries the number of prizes that wait.
        var prizes = host.World.FindAll<Button>().Single(static button => button.Name == "map").SceneObject;
        player.CurrencyAmount = 20;
        player.Play();
        // Taken from the garden, which counts the prizes at once. The view must reach the same
        // number, but later.
        var waiting = $"{player.Garden.OrdersController.UnclaimedOrdersAmount}";
        host.Run(0.3f);
        // The prize is still flying, so there may be no number at all yet. It has arrived after
        // four more seconds.
        Assert.DoesNotContain(prizes.GetAllInChildren<Text>(), static text => int.TryParse(text.Value, out _));
        host.Run(4);
        Assert.Contains(prizes.GetAllInChildren<Text>(), text => text.Value == waiting);
    }

    /// <summary>A seed is there from the beginning, but the first animal wants a newly planted one.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(-1, false)]
    public void AnExistingItemDoesntFulfilAWishAndTheGardenSaysSo(int energy, bool isWanted)
    {
        using var host = NewHost();
        // With 0 nothing is planted and the wish for a seed stays open. With -1 the garden is
        // grown past it, and the seed gets another explanation.
        var garden = SampleGarden.Grown(energy);
        var info = new ItemSelectionInfoController(garden, 900, static _ => { });
        host.World.Add(info.SceneObject);
        // Selects a seed that lies free on the board, as a player would who takes it for the one
        // that is wanted.
        info.CreateNewInfoText(
            new(garden.Engine.Board.Query.GetFirstItemEntity(static item => item.IsFree && item.itemId.Id == "gardenSeed"), false));
        Assert.Equal(
            isWanted,
            info.SceneObject.GetAllInChildren<Text>().Exists(static text => text.Value == ItemSelectionInfoController.Plant.Sentence));
    }

    /// <summary>The next wish is a sprout: two of them make something better, and then there is none left.</summary>
    [Theory]
    [InlineData("gardenSprout", false)]
    [InlineData("gardenSeed", true)]
    public void AllPairsAreHinted_ButOnlyThoseThatLeadToTheNextWishAreAdvised(string item, bool isAdvised)
    {
        using var host = NewHost();
        var garden = SampleGarden.Grown(-1);
        var (board, shown) = (garden.Engine, new List<string?>());
        // The engine is switched off while the board is emptied and on again before new items are
        // put there, so the two of them are all that it can pair.
        board.SetEngineActive(false);
        SignalBus.Get<MergeGameEngineSignals.Cheats.ClearBoard>().Invoke();
        board.SetEngineActive(true);
        foreach (var column in (int[])[2, 3])
            SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke(item, CellType.Free, new(3, column));
        board.MergeGameEngineActions.HintActivated += pair => shown.Add(pair.Entity1.itemId.Id);
        var info = new ItemSelectionInfoController(garden, 900, static _ => { });
        host.World.Add(info.SceneObject);
        // 120 frames of 1 / 60 second are 2 seconds, long enough for a hint. Running the host
        // moves the views, while the board's own time advances by the Tick signal, so each frame
        // needs both.
        for (var frame = 0; frame < 120; frame++)
        {
            host.Run(1 / 60f);
            SignalBus.Get<MergeGameEngineSignals.Tick>().Invoke();
        }
        // The hint comes for either pair. The advice comes only for the seeds, because merging
        // them makes the sprout that is wished for, while merging the two sprouts would use them
        // up.
        Assert.Equal((true, isAdvised), (shown.Contains(item), info.SceneObject.GetAllInChildren<Text>().Exists(static text =>
            text.Value.EndsWith("Drag two of a kind together!", StringComparison.Ordinal))));
    }

    [Fact]
    public void TheGardenShowsOneMessageAtATime()
    {
        using var host = NewHost();
        var garden = SampleGarden.Grown(-1);
        var info = new ItemSelectionInfoController(garden, 900, static _ => { });
        host.World.Add(info.SceneObject);
        // The item's text is put up first, so there is something that the message has to replace.
        // If both remained, Single would fail.
        info.CreateNewInfoText(new(garden.FindPair()!.Value.Item, false));
        info.ShowMessage("", "Make this first");
        Assert.Equal("Make this first", Assert.Single(info.SceneObject.GetAllInChildren<Text>()).Value);
    }

    /// <summary>The strip shows only four wishes, and a lucky player may fulfil a later one.</summary>
    [Fact]
    public void AWishThatComesTrueBeforeItsTurnIsSeen()
    {
        using var host = NewHost();
        var player = new SampleGarden();
        Show(host, player);
        // The fountain's wish is far behind the next one and outside the part of the strip that
        // can be seen.
        var (strip, far) = (
            host.World.FindAll<MergeChainOrdersControllerView>().Single(),
            player.Garden.OrdersController.Orders.Single(static order => order.Item == "gardenFountain"));
        for (var column = 3; column <= 4; column++)
            SignalBus.Get<MergeGameEngineSignals.Cheats.CreateBoardElement>().Invoke("gardenHouse", CellType.Free, new(6, column));
        SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke("garden", new DragData(new(6, 3), null));
        SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke("garden", new DragData(new(6, 3), new(6, 4)));
        // Read after the merge. The next wish is still the early one, since a later wish doesn't
        // move the others forward.
        var next = player.Garden.OrdersController.Next!;
        host.Run(1);
        // After one second the strip shows both, the next wish and the distant one that has just
        // come true. Five seconds later it has gone back, and the distant card is out of sight
        // again.
        Assert.Equal((true, true), (IsSeen(next), IsSeen(far)));
        host.Run(5);
        Assert.Equal((true, false), (IsSeen(next), IsSeen(far)));

        // Turns the card's place in the world into the strip's own coordinates and compares only
        // the horizontal part. The height is set to 0, so it can't influence the result.
        bool IsSeen(OrderData wish) =>
            Placing.RectOf(strip).Rect.Contains(new(Placing.RectOf(strip).ToLocal(strip.CardOf(wish).Transform.Position).X, 0));
    }

    /// <summary>
    /// Boosters get an x before their number, coins don't. A range is written with both ends, 3-5,
    /// but as one number if they are equal, so 5 and 5 give x5. Limitless life is given in seconds,
    /// and 1800 of them are 30m. An amount of 0 gives no text.
    /// </summary>
    [Theory]
    [InlineData(GiftType.Booster, 2, 0, 0, "x2")]
    [InlineData(GiftType.Booster, 4, 3, 5, "3-5")]
    [InlineData(GiftType.Booster, 5, 5, 5, "x5")]
    [InlineData(GiftType.Coin, 150, 0, 0, "150")]
    [InlineData(GiftType.LimitlessLife, 1800, 0, 0, "30m")]
    [InlineData(GiftType.Coin, 0, 0, 0, "")]
    public void ATreasureTellsWhatItPays(GiftType kind, int amount, int least, int most, string told) =>
        Assert.Equal(
            told,
            MergeGameEngineViewUtils.GetText(new GenericRewardConfigData(GenericRewardData.Basic, null, 0, (int)kind, amount, least, most)));

    /// <summary>
    /// Puts the garden's main popup into the world without lobby or event service. The id passed to
    /// it is the one to which the tests address their merge signals and listeners.
    /// </summary>
    private static void Show(GameHost host, SampleGarden player)
    {
        var view = new MergeChainMainPopupView();
        host.World.Add(view.SceneObject);
        view.Initialize(new(
            "garden", 0, 1, [], new MergeChainGameViewData(player.Garden, static _ => { }),
            new BindableProperty<TimeSpan>(), 28, false, true, ""));
    }

    /// <summary>Merges two seeds into a sprout.</summary>
    private static void EarnAPrize(EventGame events)
    {
        Plant(events);
        Plant(events);
        // The cells are where two equal seeds lie after planting twice from the start. A change of
        // the first board can move them, and then no sprout is made here.
        Merge(events, new(6, 1), new(6, 5));
        events.Game.Host.Run(0.5f);
    }

    /// <summary>Takes the prize from the map. The player gets it in the lobby.</summary>
    private static void TakePrize(EventGame events)
    {
        events.Tap("map");
        events.Tap("Claim");
        // The number falls to 0 once the claim has gone through, so callers that go on to compare
        // coins or energy don't come too early.
        events.Until(() => Wishes(events).UnclaimedOrdersAmount == 0);
    }

    /// <summary>
    /// Goes from the lobby's icon to the garden behind it. The casts fail if there is no icon yet
    /// or its details are of another kind, so callers wait for the icon or open the garden first.
    /// </summary>
    private static MergeGarden GardenOf(EventGame events) => ((MergeChainGameViewData)((EventIconData)IconOf(events).IconData!).Details!).Garden;
    private static MergeChainOrdersController Wishes(EventGame events) => GardenOf(events).OrdersController;

    /// <summary>
    /// Sends the drag straight to the garden's engine, without a finger. The start has to come
    /// before the end, and the id makes sure that only this garden is meant.
    /// </summary>
    private static void Merge(EventGame events, BoardElementPosition from, BoardElementPosition to)
    {
        var garden = IconOf(events).IconData!.Id;
        SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke(garden, new DragData(from, null));
        SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke(garden, new DragData(from, to));
    }

    private static void Plant(EventGame events)
    {
        // Gives the garden time to be ready for the tap, and afterwards time to make the seed, so
        // callers can compare the energy directly.
        events.Game.Host.Run(1);
        events.Finger.Tap("Plant");
        events.Game.Host.Run(0.5f);
    }

    private static bool IsMarked(EventGame events) => ((EventIconData)IconOf(events).IconData!).BadgeIndicatorEnabled.Value;
    /// <summary>
    /// Inactive icons are included, so it is found behind an open garden too. With no icon at all
    /// the index fails, which is why tests wait for it after a restart.
    /// </summary>
    private static MergeChainGameIconViewController IconOf(EventGame events) =>
        events.Game.Host.World.FindAll<MergeChainGameIconViewController>(includeInactive: true)[0];
    /// <summary>
    /// Asks the currency service and not the display, so it works in the garden and in the lobby
    /// alike, even while an amount is still flying to the icon.
    /// </summary>
    private static int Energy(EventGame events) => events.Get<IDynamicCurrencyService>().GetCurrencyAmount("garden_energy");

    private static void Open(EventGame events)
    {
        events.Tap(nameof(MergeChainGameIconViewController));
        // The button for planting serves as the sign that the garden is open, here and in Close.
        events.Until(() => events.Finger.Sees("Plant"));
    }

    /// <summary>Also closes popups in front of it.</summary>
    private static void Close(EventGame events) => events.Until(() => !events.Finger.Sees("Plant") || (events.TryTap("close") && false));
}
