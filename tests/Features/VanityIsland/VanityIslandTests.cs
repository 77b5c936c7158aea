/*
 * Checks an event in which players spend tokens on nine buildings and earn coins for finished
 * stages. Begin waits for the running island and adds tokens, Buy raises the purchase signal
 * without the list, and Enter goes there by touch as a player would. Tests of rules mostly use Buy
 * and read the balance at once, while tests of screens tap and wait for texts. Much of the state
 * is static, such as PlayerData, VanityIslandsData and the SignalBus, so listeners that a test
 * adds are removed again before it ends.
 */
using System.Numerics;
using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.VanityIsland.Migration;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.VanityIsland.Runtime;
using Raylib_cs;

namespace Nelvora.Features.Tests.VanityIsland;

public sealed class VanityIslandTests() : FeatureTests(typeof(VanityIslandLiveOp).Assembly)
{
    private const string Badge = "island";
    /// <summary>
    /// The three stages pay 200 together, and the finished island 400 more, so a complete island is
    /// worth 600 coins.
    /// </summary>
    private const int StagePrizes = 60 + 60 + 80, GrandPrize = 400;
    /// <summary>
    /// In building order, three to a stage: the first three finish stage 1, and the first six leave
    /// just the last stage.
    /// </summary>
    private static readonly string[] Things =
        ["garden", "harbour", "bakery", "windmill", "treehouse", "carousel", "balloon", "lighthouse", "ferrisWheel"];

    [Fact]
    public void ABuildingPaysOnce_EvenIfTheGameEndsDuringItsAnimation()
    {
        using var events = new EventGame(level: 41);
        // An island starts with 30 tokens and all nine buildings cost 640. Begin's usual 600 would
        // make 630, which is 10 too few; 700 leaves 90.
        var island = Begin(events, bought: 700);
        var coins = PlayerData.Coin;
        Array.ForEach(Things, Buy);
        // Checked with no frame run since the purchases, so coins and buildings must count before
        // any animation has played.
        Assert.Equal(
            (coins + StagePrizes + GrandPrize, Things.Length, 30 + 700 - 640),
            (PlayerData.Coin, island.ItemsBuiltAmount, (int)Tokens(island)));

        events.Restart();
        island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        // The building already stands, so this must pay nothing. The end of the island is awaited
        // as well, in case prizes were paid out again there.
        Buy(Things[0]);
        events.LetPass(TimeSpan.FromDays(15));
        events.Until(() => !island.IsActive);
        Assert.Equal(coins + StagePrizes + GrandPrize, PlayerData.Coin);
    }

    [Fact]
    public void AStagesPrizeIsShownOnce()
    {
        using var events = new EventGame(level: 41);
        Begin(events);
        var seen = new HashSet<string>();
        SignalBus.Get<VanityIslandSectionClaimRewardsPlayedSignal>().Invoke(
            new VanityIslandSectionViewData(
                new GenericRewardsData([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 60)]), [], completed: true));
        events.Until(() =>
        {
            // Gathers all texts with a plus that are visible in the same moment. A further amount
            // beside the prize, such as "+120", would make the set differ from the single "+60".
            seen.UnionWith(events.Finger.Texts().Where(static text => text.StartsWith('+')));
            return seen.Count > 0;
        });
        Assert.Equal(["+60"], seen);
    }

    /// <summary>Another device has continued the game. A purchase on this one must not be added to the replaced data.</summary>
    [Fact]
    public void APurchaseCountsAlsoAfterTheBackendHasReplacedWhatIsKept()
    {
        using var events = new EventGame(level: 41);
        var island = Begin(events);
        var kept = VanityIslandsData.Instance.model;
        // New objects take the place of the old ones, so an island that held on to its former data
        // would book the purchase where nobody reads it.
        kept.Islands = kept.Islands.ToDictionary(static entry => entry.Key, entry => new VanityIslandDataModel
        {
            Tokens = entry.Key == island.EventId ? 25 : 0,
            ExpirationTime = entry.Value.ExpirationTime,
            CompletedItems = ["harbour"],
        });
        Buy("garden");
        // The garden costs 20 of the 25 tokens, which leaves 5, and it joins the harbour as the
        // second building. The 5 don't buy the bakery below, so the count stays at 2.
        Assert.Equal((5, 2), (kept.Islands[island.EventId!].Tokens, island.ItemsBuiltAmount));
        Buy("bakery");
        Assert.Equal(2, island.ItemsBuiltAmount);
    }

    [Fact]
    public void WonLevelsBringTokensThatArriveTogether()
    {
        using var events = new EventGame(level: 41);
        var island = Begin(events);
        var before = Tokens(island);
        foreach (var difficulty in (LevelDifficulty[])[LevelDifficulty.Normal, LevelDifficulty.SuperHard])
            BaseData.SaveTogether(() => SignalBus.Get<PreLevelWinSignal>().Invoke(12, 13, difficulty));
        // A normal level brings 4 tokens and a very hard one 6. Both are in the balance at once,
        // but are shown later as one "+10", not as "+4" and "+6".
        Assert.Equal(before + 4 + 6, Tokens(island));
        events.Until(() => events.Finger.Sees("+10"));
    }

    [Fact]
    public void TokensThatHadNoTimeToArriveDoSoAtTheNextVisit()
    {
        using var events = new EventGame(level: 41);
        Begin(events);
        var queue = events.Get<IActionSequencerService>();
        // While the queue is paused, the arrival of the tokens can't be played before the level
        // begins. Resume is given the same owner as Pause.
        queue.Pause(this);
        BaseData.SaveTogether(static () => SignalBus.Get<PreLevelWinSignal>().Invoke(12, 13, LevelDifficulty.Normal));
        events.EnterLevel();
        queue.Resume(this);
        // Returns as after a lost level, which brings no tokens of its own, so the "+4" must come
        // from the win before.
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelFailed);
        events.TapUntil(() => events.Finger.Sees("+4"), "Tap to go on");
    }

    [Fact]
    public void APlayerGoesToTheIslandAndBuildsTheFirstThing()
    {
        using var events = new EventGame(level: 41);
        var island = Begin(events);
        Enter(events);
        events.Until(() => events.Finger.Sees("Stage 3"));
        events.TapUntil(() => island.ItemsBuiltAmount == 1, "buy", "build garden", "Tap to go on");
        events.Until(() => events.Finger.Sees("1/9"));
        events.TapUntil(() => events.Finger.Sees("Play"), "Tap to go on", "close");
        events.Until(() => events.Finger.Sees(Badge));

        events.TapUntil(() => events.Finger.Sees("400"), Badge);
        events.Game.Host.Run(1);
        var (bubble, cross) = (events.Game.Host.World.Find<RewardsTooltip>()!.SceneObject.Child(0),
            events.Game.Host.World.Find<VanityIslandStoreView>()!
                .SceneObject.GetAllInChildren<Button>()
                .Find(static button => button.Name == "close")!);
        // Heights grow upwards, so the bubble's lower edge must lie above the cross's upper edge,
        // or it would cover the cross.
        Assert.True(Edges(bubble).Bottom > Edges(cross.SceneObject).Top, $"{Edges(bubble)} {Edges(cross.SceneObject)}");
        events.Game.Host.Part<KeyInput>().Press(KeyboardKey.Escape);
        events.Game.Host.Run(1);
        Assert.False(events.Finger.Sees("400"), "the great chest's bubble stays behind without the list it belongs to");
    }

    /// <summary>The list was about to open, but couldn't sell anything any more.</summary>
    [Fact]
    public void OpeningTheIslandAtItsEndLeadsBack()
    {
        using var events = new EventGame(level: 41);
        var island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        var (signals, isListWanted) = (new Listeners(), false);
        // Marks the moment when the list has been asked for. Removing the event earlier would test
        // a different case, in which the island is already gone on the way there.
        signals.Listen<VanityIslandOpenShopSignal>((VanityIslandOpenShopSignalPayload _) => { isListWanted = true; });
        Enter(events);
        events.Until(() => isListWanted);
        signals.End();
        events.Get<ILiveOpsService>().RemoveEvent(island.EventId!);
        events.Game.Host.Run(4);
        Assert.False(events.Finger.Sees("Stage 3"));
        // The text "Play" shows that the player is back in the lobby and not left on an island
        // without its list.
        events.Until(() => events.Finger.Sees("Play"));
    }

    [Fact]
    public void TheIslandStaysOpenToWhoHasTappedItInABusyLobby_AndPlaysALevelInstead()
    {
        using var events = new EventGame(level: 41);
        Begin(events);
        events.WinLevel();
        events.Game.Host.Run(5);
        // Popups from the won level would lie over the badge, so they are cleared before it is
        // tapped.
        events.TapUntil(() => !UIContainer.Instance!.HasPopupOverLobby, "close", "OK");
        var queue = events.Get<IActionSequencerService>();
        queue.Pause(this);
        events.Tap(Badge);
        events.Game.Host.Run(1);
        // The level begins before the queue goes on, so the visit that was asked for is overtaken
        // by it. After the next win, the island must still open as usual.
        events.EnterLevel();
        queue.Resume(this);
        events.WinLevel();
        Enter(events);
        events.Until(() => events.Finger.Sees("Stage 3"));
    }

    [Fact]
    public void TheListOpensAtTheStageThatIsToBeBuilt()
    {
        using var events = new EventGame(level: 41);
        Begin(events);
        Array.ForEach(Things[..6], Buy);
        Enter(events);
        events.Until(() => events.Game.Host.World.Find<VanityIslandStoreView>() != null);
        events.Game.Host.Run(1);
        var list = events.Game.Host.World.Find<VanityIslandStoreView>()!.SceneObject.GetInChildren<ScrollView>()!;
        // Without this check, a list that fits its window would pass the next one too, as 0 minus
        // 0 is within the margin.
        Assert.True(list.Y.Range > 0);
        // Below the last stage, there is only a small margin.
        Assert.InRange(list.Y.Range - list.Y.Position, 0, 40);
    }

    [Fact]
    public void WhoClosesTheListBeforeItHasShownAFullStageGetsItsPrize()
    {
        using var events = new EventGame(level: 41);
        var island = Begin(events);
        // Two purchases by signal leave the bakery as the last part of stage 1, so that the one
        // made by touch completes the stage.
        Array.ForEach(Things[..2], Buy);
        Enter(events);
        events.TapUntil(() => island.ItemsBuiltAmount == 3, "buy", "build bakery", "Tap to go on");
        // The pattern also rules out a list that is just closing; tapping its cross would prove
        // nothing about the one that shows the stage.
        events.Until(() => events.Game.Host.World.Find<VanityIslandStoreView>() is { IsLeaving: false });
        events.TapUntil(() => events.Game.Host.World.Find<VanityIslandStoreView>() == null, "close");
        // An empty queue means that the prize isn't left waiting although its display was cut
        // short.
        events.Until(() => events.Finger.Sees("Stage 2") && PlayerData.Instance.model.coinQueue == 0);
    }

    [Fact]
    public void TokensCanBeBoughtOnTheIsland_AndSoCanTheCoinsForThem()
    {
        using var events = new EventGame(level: 41);
        var island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        PlayerData.Coin = 1200;
        Enter(events);
        events.Until(() => events.Finger.Sees("Stage 3"));
        // At the first visit, the player has to build something before.
        events.TapUntil(() => events.Finger.Sees("Island Tokens"), "plus", "buy", "build garden");
        Assert.Contains("1,200", events.Finger.Texts());
        var before = Tokens(island);
        events.TapUntil(() => PlayerData.Coin == 1000, "Buy \uFFFC 200");
        Assert.Equal(before + 20, Tokens(island));
        events.Game.Host.Run(3);
        Assert.True(events.Finger.Sees($"{before + 20}"), $"{before + 20} of {string.Join(" | ", events.Finger.Texts())}");

        PlayerData.Coin = 0;
        // With no coins, the same button must lead away to another page, which hides "Stage 1".
        // Closing that page has to bring the island back.
        events.TapUntil(() => !events.Finger.Sees("Stage 1"), "Buy \uFFFC 200", "plus");
        events.TapUntil(() => events.Finger.Sees("Stage 1"), "close");
    }

    [Fact]
    public void EachIslandHasItsOwnTokens()
    {
        using var events = new EventGame(level: 41);
        Begin(events);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(30));
        events.Game.OpenLobby();
        var island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        // The first island had 630 tokens. Only the 30 every island starts with may be here, so
        // nothing is carried over.
        Assert.Equal(30, Tokens(island));
    }

    /// <summary>Saved games may have all tokens there, though an island runs.</summary>
    [Fact]
    public void TokensWithoutAnIslandGoToTheRunningOneOnce()
    {
        using var events = new EventGame(level: 41);
        Begin(events, bought: 0);
        VanityIslandsData.Instance.GetOrCreate("none", long.MaxValue, out var kept);
        kept.SetTokens(200);
        for (var start = 0; start < 2; start++)
        {
            events.Restart();
            var island = events.Get<IVanityIslandActiveEvent>();
            events.Until(() => island.IsActive);
            // The 200 tokens join the 30 at the first start. The second start must find 230 again;
            // moving them twice would give 430.
            Assert.Equal(230, Tokens(island));
        }
    }

    [Fact]
    public void AFailedBuildingCostsNothingAndCanBeBuiltLater()
    {
        using var events = new EventGame(level: 41);
        var island = Begin(events);
        var (before, signals) = (Tokens(island), new Listeners());
        // Makes the purchase fail while the building is being placed, so the tokens must be
        // untouched or given back by the time Buy throws.
        signals.Listen<VanityIslandItemPlacedSignal>(
            static void (VanityIslandViewData _, VanityIslandItemViewData _) => throw new InvalidDataException());
        Assert.ThrowsAny<Exception>(() => Buy(Things[0]));
        signals.End();
        Assert.Equal(before, Tokens(island));
        // With the listener gone, the same building can still be bought, so the failed attempt
        // hasn't marked it as built.
        Buy(Things[0]);
        Assert.True(Tokens(island) < before);
    }

    [Fact]
    public void TokensThatComeAfterTheEndWaitForTheNextIsland()
    {
        using var events = new EventGame(level: 41);
        var island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        events.LetPass(TimeSpan.FromDays(15));
        events.Until(() => !island.IsActive);
        // Given while no island is active, so there is no balance to add it to. The next island
        // must start with these 50 besides its own 30.
        GiftManager.ClaimGiftData(
            new GiftData(50, 0, GiftType.VanityTokenCurrency),
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAPFree, isWithCachedDefaults: false));
        events.Until(() => island.IsActive);
        Assert.Equal(50 + 30, Tokens(island));
    }

    /// <summary>A developer can begin one by hand while another runs.</summary>
    [Fact]
    public void OfTwoIslandsOnlyTheLaterOnePaysAndSells()
    {
        using var events = new EventGame(level: 41);
        var island = Begin(events);
        var first = island.EventId;
        events.Change("sunnyIsland", "begin");
        // The same object now stands for the later island, so its id has to change before the
        // balance is read.
        events.Until(() => island.EventId != first);
        var before = Tokens(island);
        SignalBus.Get<VanityIslandGiftTokensSignal>().Invoke((50, false));
        Buy(Things[0]);
        // One gift of 50 and one garden for 20 make +30. A gift or a price that was booked twice
        // would change the sum.
        Assert.Equal(before + 50 - 20, Tokens(island));
    }

    /// <summary>The device's own list still has the island.</summary>
    [Fact]
    public void AnIslandThatEndsWithoutAConnectionEndsOnce()
    {
        using var events = new EventGame(level: 41);
        var island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        var lists = 0;
        // Counts how often the list of events is announced. An island that ended again and again
        // would raise the number with each round, and the extra run below gives it time to do so.
        void Count() => lists++;
        SignalBus.Get<AllEventsUpdatedSignal>().Subscribe(Count);
        // The connection is cut before the time passes, so the device has to end the island by
        // itself.
        events.GoOffline();
        events.LetPass(TimeSpan.FromDays(7));
        events.Until(() => !island.IsActive);
        events.Game.Host.Run(5);
        SignalBus.Get<AllEventsUpdatedSignal>().Unsubscribe(Count);
        Assert.InRange(lists, 0, 3);
    }

    /// <summary>Waits for the island of these weeks. If the backend began another one, both would sell.</summary>
    private static IVanityIslandActiveEvent Begin(EventGame events, int bought = 600)
    {
        // Waiting comes first because the gift would otherwise find no island to go to.
        var island = events.Get<IVanityIslandActiveEvent>();
        events.Until(() => island.IsActive);
        SignalBus.Get<VanityIslandGiftTokensSignal>().Invoke((bought, false));
        return island;
    }

    /// <summary>The island has a cross, too, while its list isn't open.</summary>
    private static void Enter(EventGame events) => events.TapUntil(() => events.Finger.Sees("Build"), "close", "OK", Badge);

    /// <summary>
    /// Skips the list and its confirmation. The signal's listeners run within this call, so callers
    /// can read the result, or catch an exception, right after it.
    /// </summary>
    private static void Buy(string thing) => SignalBus.Get<VanityIslandItemPurchaseClickedSignal>().Invoke(thing);
    private static long Tokens(IVanityIslandActiveEvent island) => (long)island.GetDefaultAnalyticsPayload()["user_vanity_island_token"];

    private static (float Bottom, float Top) Edges(SceneObject part)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        Placing.RectOf(part).GetWorldCorners(corners);
        // The corners begin at the lower left and go on to the upper left, so the first two give
        // both heights.
        return (corners[0].Y, corners[1].Y);
    }
}
