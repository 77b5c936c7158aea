/*
 * Plays the seasonal album in the running game: its lessons and first packs, full sets and rounds,
 * restarts, a lost connection and cards for friends. An EventGame starts a player at a given
 * level; the tests tap on what the screen shows, send signals or call services, and let time pass
 * with Until and Run. GoOn stands behind "||" in many conditions: it taps whatever leads on and
 * returns false, so only the condition before it ends the wait. Tests that restart the game fetch
 * their services again afterwards. Cards are mostly counted from CardsOfFirstPacks, with four more
 * for each further pack.
 */
using Data.DataBaseNS;
using Modules.CardsLiveOp;
using Modules.CardsLiveOp.Runtime;
using Modules.CardsLiveOp.Runtime.Actions;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Features.Album.Event;
using Nelvora.Game.Friends;
using Nelvora.Game.Friends.Gifts;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CardsInventory;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Tests.Album;

/// <summary>The album in the whole game, with its season from the backend.</summary>
public sealed class AlbumTests() : FeatureTests(typeof(CardsLiveOp).Assembly)
{
    /// <summary>
    /// What a player owns once the lessons are over. Being a const, it can also stand in a pattern,
    /// as one test needs.
    /// </summary>
    private const int CardsOfFirstPacks = 5;

    /// <summary>Chests once gave packs of three stars. They wait for the album, which has four cards for each.</summary>
    private static void BringPacksOfOlderGames(EventGame events, int amount)
    {
        // Puts the packs straight into the saved list, past the code that hands out rewards. An
        // album must already run, as the signal below tells it by its id to look again.
        GiftedPacks.Instance.model.packs.AddRange(Enumerable.Repeat(new GiftedPack(3, InventoryUpdateReason.LevelChest), amount));
        GiftedPacks.SaveData();
        SignalBus.Get<CardsUpdateActiveEventSignal>().Invoke(events.Get<CardsActiveEvent>().EventId);
    }


    /// <summary>
    /// Static, so it outlives a test. The clock of the next game may show an earlier time, which
    /// GoOn takes into account.
    /// </summary>
    private static double _lastTap;

    /// <summary>
    /// The order counts: GoOn stops at the first that can be tapped. "close" is last, so a popup
    /// that offers something to collect isn't closed before that.
    /// </summary>
    private static readonly string[] WaysOn = ["Continue", "Open", "Tap to open", "Collect", "Tap to collect", "Tap to go on", "Claim", "close"];

    /// <summary>Also if an album has ended before that he couldn't join.</summary>
    [Fact]
    public void ABeginnerIsLedThroughTheAlbumAndHisFirstPacksComeOnce()
    {
        using var events = new EventGame(level: 15);
        // Sent before the player's own album has begun, as happens when an earlier one ends
        // without him.
        SignalBus.Get<CardsCancelFtueSignal>().Invoke(false);
        GoThroughTheLessons(events);
        var album = events.Get<CardsActiveEvent>();
        Assert.Equal(CardsOfFirstPacks, album.TotalCardsCollected);
        // With five cards in total, this means that all of them are different.
        Assert.True(album.UniqueCardsCollected >= 5, "no card comes twice out of one pack");

        // As if the game had ended before it could note that the packs were shown.
        var running = album.ActiveEvent!;
        // Takes back the note that the packs were shown and queues their popup again. The cards
        // are already there, so opening it must add none.
        events.Get<ICardsTutorialService>().SetSeasonalPackGranted(album.EventId, false);
        events.Get<IActionSequencerService>().AddAction(SequenceKind.Lobby | SequenceKind.Album, new CardsSeasonalPackPopupAction(
            running.AssetsController.GetCardsLiveOpAsset("season_started_pack")!,
            running.ProgressionController.LiveOpData, CancellationToken.None, 0));
        events.Tap("Open");
        events.Game.Host.Run(2);
        Assert.Equal(CardsOfFirstPacks, album.TotalCardsCollected);

        // The total must also be right after a start, when it no longer comes from this run's
        // memory.
        events.Restart();
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        Assert.Equal(CardsOfFirstPacks, events.Get<CardsActiveEvent>().TotalCardsCollected);
    }

    /// <summary>They are opened as soon as the album is there, but the backend must draw their cards first.</summary>
    [Fact]
    public void WhoClosesTheGameBeforeHisFirstPacksOpenHasHisLessonAtTheNextStart()
    {
        using var events = new EventGame(level: 15);
        // Stops as soon as the gift is shown. The left side is true then, so GoOn no longer runs
        // and doesn't open it.
        events.Until(() => events.Finger.Sees("A gift!") || GoOn(events));
        events.Game.Host.Run(2);
        events.Restart();
        GoThroughTheLessons(events);
        Assert.Equal(CardsOfFirstPacks, events.Get<CardsActiveEvent>().TotalCardsCollected);
    }

    /// <summary>The lobby's bar can come later than the lesson, which shows a picture while there is none.</summary>
    [Fact]
    public void TheFirstLessonLeadsToTheAlbumWithoutItsTab()
    {
        using var events = new EventGame(level: 15);
        events.Until(() => events.Finger.Sees("Tap to open") || GoOn(events));
        var tab = UIContainer.Instance!.menuManager.navigationMenuManager.navigationMenuItems.Find(
            static item => item.SceneObject.Get<AlbumNavigationItemView>() != null)!.SceneObject;
        // DestroyNow works at once, so the tab is bare when AddTo furnishes it again in the same
        // frame.
        tab.Get<TutorialObject>()!.DestroyNow();
        tab.Get<AlbumNavigationItemView>()!.DestroyNow();
        AlbumNavigationItemView.AddTo("AlbumScreen");
        // AddTo has given the tab a new tutorial object. Without it the lesson has no tab to point
        // at and must show its picture.
        tab.Get<TutorialObject>()!.Destroy();
        events.Until(() => events.Finger.Sees("Your cards are here. Open your album!") || GoOn(events));
        events.Tap("cards");
        events.Tap("set");
    }

    /// <summary>Until the lesson is over no other page opens.</summary>
    [Fact]
    public void WhoseLessonCantGoOnFindsHomeFromTheAlbum()
    {
        using var events = new EventGame(level: 15);
        events.Until(() => events.Finger.Sees("Nine cards make a set. Tap it!") || GoOn(events));
        // Hides what the second step wants the player to tap, so the lesson can't be completed.
        events.Get<TutorialInjector>().GetTutorialObjectById(CardsLiveOpConst.TutorialStep2)!.SceneObject.Active = false;
        // Home must still work, or the player would be locked into the album.
        events.TapUntil(static () => UIContainer.Instance!.menuManager.IsInScreen(MenuManager.MainScreenIndex), "Home");
    }

    [Fact]
    public void AnAlbumThatEndsUnderItsFirstLessonTakesItAlong()
    {
        using var events = new EventGame(level: 15);
        events.Until(() => events.Finger.Sees("Your cards are here. Open your album!") || GoOn(events));
        events.Change("fireflyCamp", "end");
        events.Until(() => !events.Finger.Sees("Your cards are here. Open your album!"));
        // Entering a level shows that nothing of the vanished lesson still lies over the lobby.
        events.EnterLevel();
    }

    [Fact]
    public void TheBackendTellsWhomTheAlbumIsForWhereverElseTheConfigurationComesFrom()
    {
        using var events = new EventGame(level: 4);
        // The configuration names "firebase" as the source of unlock levels, but the level that
        // the backend sends, 33, has to count all the same. The trading limit stays a string.
        var told = events.Get<ConfigurationResolver>().ParseAdminOnlyConfiguration(JObject.Parse("""
            {"sectionsControl": {"unlockLevels": {"source": "firebase"}}, "gameConfig": {"unlockLevels": {"seasonal_album_seasonal_album": 33}, "cardsTrading": {"limit": "7"}}}
            """));
        // The parsing is a task that needs the game's frames to go on. If it fails, this condition
        // never comes true.
        events.Until(() => told.IsCompletedSuccessfully);
        Assert.Equal((33, "7"), (AlbumConfigData.UnlockLevel, AlbumConfigData.CardsTrading?.Limit));
    }

    /// <summary>As an event pays it.</summary>
    [Fact]
    public void WhoWinsAPackBeforeThereIsAnAlbumHearsThatItWaits()
    {
        using var events = new EventGame(level: 4);
        // Started without being awaited; the frames that Until runs carry it on.
        events.Get<IGenericRewardsDataFlowHandler>()
            .PlayRewardsClaim([new GenericRewardPackData("silver", 1)], null, claimChestSilently: false)
            .Forget();
        events.Until(() => events.Finger.Sees("Your card pack waits for the album."));
    }

    [Fact]
    public void APackThatWasSentBeforeThereIsAnAlbumIsOpenedByIt_AndOneThatItDoesntHaveWaitsOn()
    {
        using var events = new EventGame(level: 13);
        // No album runs at this level, so the pack has nowhere to go yet. The one called "gold"
        // comes from the backend and is seen after the restart.
        SignalBus.Get<AddPackToQueueSignal>().Invoke([new GenericRewardPackData("golden", 1)], null);
        events.Give(new { type = "pack", name = "gold" });
        events.Restart();
        events.TapUntil(() => events.Finger.Sees("Your card pack waits for the album."), "Claim");
        // The win takes the player to the level at which his album begins.
        events.WinLevel();
        events.Until(() => events.Finger.Sees("Card pack"));
        var album = events.Get<CardsActiveEvent>();
        // The album has given out cards and has no pack left in its queue.
        Assert.Equal((5, 0), (album.TotalCardsCollected, album.ActiveEvent!.DataModel.GetQueuedPacks().Count));
        // The album has no pack by this name. It stays in the store that outlasts single albums,
        // and Single fails if it is missing or not alone there.
        Assert.Equal("golden", events.Get<AlbumSeasonsDataModel>().Waiting.GetQueuedPacks().Single().Key);
    }

    [Fact]
    public void APackThatAnOlderGameHasStoredIsOpenedOnce()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        var album = events.Get<CardsActiveEvent>();
        events.Game.Host.Run(1);
        // Two packs of three stars, with four cards each.
        BringPacksOfOlderGames(events, 2);
        // On the album's page nothing is opened yet. The packs have their turn in the lobby, hence
        // the tap on "Home".
        Assert.Equal(CardsOfFirstPacks, album.TotalCardsCollected);
        events.Tap("Home");
        events.Until(() => album.TotalCardsCollected == CardsOfFirstPacks + 8 || GoOn(events));
        // Stops while "Collect" is still on the screen, so the restart cuts the show off. The
        // cards have been given by then and must not come again.
        events.Until(() => events.Finger.Sees("Collect") || GoOn(events));

        events.Restart();
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        // Leaves time for a second opening, which would raise the total above 13.
        events.Game.Host.Run(4);
        Assert.Equal(CardsOfFirstPacks + 8, events.Get<CardsActiveEvent>().TotalCardsCollected);
    }

    /// <summary>Those that lay on the board have their turn after the invitations.</summary>
    [Fact]
    public void NoInvitationComesBetweenThePacksOfALevel()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessonsAndHome(events);
        events.Game.Host.Run(3);
        var (album, sequencer, cardsAtInvitation) = (events.Get<CardsActiveEvent>(), events.Get<IActionSequencerService>(), 0);
        // While the sequencer is paused, the pack and the callback both wait in the queue. Their
        // order then decides, and not which was added first.
        sequencer.Pause(this);
        BringPacksOfOlderGames(events, 1);
        // Takes the place of an invitation and notes how many cards there are when its turn comes.
        sequencer.AddAction(SequenceKind.Lobby, new RunCallbackGameAction(40, () => cardsAtInvitation = album.TotalCardsCollected));
        sequencer.Resume(this);
        events.Until(() => album.TotalCardsCollected > CardsOfFirstPacks || GoOn(events));
        // Five means that the callback ran before the pack was opened. Had it not run at all, the
        // value would still be 0.
        Assert.Equal(CardsOfFirstPacks, cardsAtInvitation);
    }

    [Fact]
    public void AFullSetPaysOnceAndAfterAFullAlbumTheNextRoundBegins()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessonsAndHome(events);
        var coins = PlayerData.Coin;
        Fill(events, SetsOf(events)[0]);
        events.Until(() => events.Finger.Sees("Set complete!") && events.TryTap("Collect"));
        // The set pays 50 coins. The wait also fails if it pays more.
        events.Until(() => PlayerData.Coin == coins + 50);

        events.Restart();
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        events.Game.Host.Run(4);
        // After a start the finished set must neither pay again nor be shown again.
        Assert.Equal((coins + 50, false), (PlayerData.Coin, events.Finger.Sees("Set complete!")));

        // Each round has its own id, so a change of it shows that the next one has begun.
        var first = events.Get<CardsActiveEvent>().EventId;
        SetsOf(events).ForEach(set => Fill(events, set));
        events.Until(() => events.Finger.Sees("Album complete!") || GoOn(events));
        // Between two rounds the id can be empty, which must not pass for a new one.
        events.Until(() => (events.Get<CardsActiveEvent>().EventId is { Length: > 0 } next && next != first) || GoOn(events));
        events.Until(() => events.Finger.Sees("Round 2") || GoOn(events));
        // The first set's 50 coins alone wouldn't reach this; the other sets and the album have to
        // pay as well.
        Assert.True(PlayerData.Coin > coins + 500);
        Assert.Equal(0, events.Get<CardsActiveEvent>().TotalCardsCollected);
    }

    [Fact]
    public void APackThatWasOpenedWithoutAShowBeforeItsPopupCameGivesItsCardsOnce()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessonsAndHome(events);
        var (album, signals) = (events.Get<CardsActiveEvent>(), new Listeners());
        // Answers the arrival of a pack with the start of a silent claim, so that the pack is
        // opened before its popup can appear.
        signals.Listen<AddPackToQueueSignal>(
            (IEnumerable<GenericRewardPackData> _, InventoryUpdatePayload? _) => SignalBus.Get<CardsSilentClaimStartSignal>().Invoke());
        BringPacksOfOlderGames(events, 1);
        // GoOn is missing here on purpose: the cards have to come without a single tap.
        events.Until(() => album.TotalCardsCollected > CardsOfFirstPacks);
        signals.End();
        // Time for the late popup, which must not hand out the four cards again.
        events.Game.Host.Run(5);
        Assert.Equal(CardsOfFirstPacks + 4, album.TotalCardsCollected);
    }

    /// <summary>One comes out of a chest, the other was won in a level.</summary>
    [Fact]
    public void PacksThatComeWithoutALineAreOpenedWhenItIsBack()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        events.Game.End();
        // Starts the game without a connection and returns the action that brings it back.
        var comeBack = events.StartWithoutLine();
        var album = events.Get<CardsActiveEvent>();
        events.Until(() => album.IsActive);
        BringPacksOfOlderGames(events, 1);
        // Goes right into the album's queue, as a pack won in a level does, while the one before
        // comes from the stored list.
        album.ActiveEvent!.DataModel.PushPack("silver", null);
        events.Game.Host.Run(5);
        // Without a connection the packs have to wait quietly; no error message may appear.
        Assert.DoesNotContain(events.Finger.Texts(), static text => text.StartsWith("Oops"));
        comeBack();
        // Four cards from each of the two packs, on top of the first five.
        events.Until(() => album.TotalCardsCollected == CardsOfFirstPacks + 8 || GoOn(events));
    }

    [Fact]
    public void APackThatIsOpenedAfterTheLastCardCameWaitsForTheNextRound()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        var album = events.Get<CardsActiveEvent>();
        var first = album.EventId;
        var cards = SetsOf(events).SelectMany(static set => set.CardsInOrder).ToList();
        // A card that the player lacks. All others are added below, so this one alone is missing
        // from the full album.
        var last = cards.Find(static card => card.Amount == 0);
        // The contents of packs are drawn ahead. Each drawing has its own id, so a changed id
        // shows that the new cards have been taken into account.
        var packs = events.Get<IPackContentProvider>();
        var drawn = packs.GetCurrentGenerationUuid();
        Add(events, [.. cards.Where(card => card != last).Select(static card => card.Id)]);
        // What was drawn before knows nothing of the last card.
        events.Until(() => packs.GetCurrentGenerationUuid() != drawn);
        // Two packs with four cards each.
        BringPacksOfOlderGames(events, 2);
        events.Tap("Home");
        events.Until(() => (album.EventId.Length > 0 && album.EventId != first && events.Finger.Sees("Round 2")) || GoOn(events));
        // The second pack must not be used up in the finished album, nor be counted before the new
        // round has given anything.
        Assert.Equal(0, album.TotalCardsCollected);
        // The new round's first five cards and the four of the pack that was left over. The other
        // pack has completed the old album.
        events.Until(() => album.TotalCardsCollected == CardsOfFirstPacks + 4 || GoOn(events));
    }

    /// <summary>From a page that covers the lobby he may go right into a level, and what the lobby would have shown is dropped.</summary>
    [Fact]
    public void WhoLeavesBeforeTheLobbyCouldShowHisFullAlbumSeesItWhenHeIsBack_AndTheNextRoundBegins()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        var album = events.Get<CardsActiveEvent>();
        var first = album.EventId;
        // The album's page covers the lobby, so the full sets can't be shown at once.
        events.TapUntil(() => events.Finger.Sees("set"), "Album");
        SetsOf(events).ForEach(set => Fill(events, set));
        events.Game.Host.Run(1);
        // Drops what waits for the lobby, as happens when the player goes into a level.
        events.Get<IActionSequencerService>().CancelActionsInSequence(SequenceKind.Lobby);
        events.Tap("Home");
        events.WinLevel();
        // The change of round hangs on the show that was dropped, so it has to be queued again
        // when the lobby returns.
        events.Until(() => (album.EventId is { Length: > 0 } next && next != first) || GoOn(events));
    }

    /// <summary>When he comes back, the album may be over.</summary>
    [Fact]
    public void AFullSetIsPaidBeforeItIsShown_AndAKilledGameStillShowsIt()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessonsAndHome(events);
        var coins = PlayerData.Coin;
        Fill(events, SetsOf(events)[0]);
        // Directly after the cards were added, with no frame between, so nothing could be shown.
        events.Game.DieHere();

        events.Restart();
        // Checked before any popup is tapped: the coins belong to the last card and not to
        // "Collect".
        Assert.Equal(coins + 50, PlayerData.Coin);
        events.Until(() => events.Finger.Sees("Set complete!") && events.TryTap("Collect"));
        events.Game.Host.Run(4);
        // Tapping "Collect" has only closed the show and must not have paid a second time.
        Assert.Equal(coins + 50, PlayerData.Coin);
    }

    [Fact]
    public void APackThatCouldNotBeOpenedIsOpenedByTheNextAlbum_BeforeThePlayersEyes()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        var album = events.Get<CardsActiveEvent>();
        var old = album.EventId;
        // The game ends without another frame, so this pack stays unopened in the queue of the old
        // album.
        album.ActiveEvent!.DataModel.PushPack("silver", null);
        events.Game.End();
        // After four weeks another album runs.
        events.LetPass(TimeSpan.FromDays(28));
        events.Game.OpenLobby();
        var (unseen, signals) = (new List<string>(), new Listeners());
        // Notes packs that are opened silently. The list has to stay empty, since the player
        // should watch this one.
        signals.Listen<CardsSilentClaimedSignal>(unseen.Add);
        // The service is fetched on each try, because the album changes during the wait. Nine
        // cards are the new album's first five and the old pack's four.
        events.TapUntil(
            () => events.Get<CardsActiveEvent>() is { IsActive: true, TotalCardsCollected: CardsOfFirstPacks + 4 }, [.. WaysOn, "OK"]);
        signals.End();
        Assert.NotEqual(old, events.Get<CardsActiveEvent>().EventId);
        Assert.Empty(unseen);
    }

    [Fact]
    public void CardsOutliveAStartWithAClockThatIsYearsAhead()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        var (album, cards) = (events.Get<CardsActiveEvent>().EventId, events.Get<CardsActiveEvent>().TotalCardsCollected);
        // First far ahead and then back to the right time. Each start runs for a while, so that a
        // wrong ending of the album would take its effect.
        foreach (var days in new[] { 1000, -1000 })
        {
            events.Game.End();
            events.LetPass(TimeSpan.FromDays(days));
            events.Game.OpenLobby();
            events.Until(() => events.Get<CardsActiveEvent>().IsActive);
            events.Game.Host.Run(4);
        }
        // Id and number must both match: a new album could bring the same number of cards.
        Assert.Equal((album, cards), (events.Get<CardsActiveEvent>().EventId, events.Get<CardsActiveEvent>().TotalCardsCollected));
    }

    [Fact]
    public void CardsThatThePlayerHasntLookedAtAreStillNewAfterAStart()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessonsAndHome(events);
        events.Game.Host.Run(1);
        var (album, cards) = (events.Get<CardsActiveEvent>().ActiveEvent!.DataModel, SetsOf(events).SelectMany(static set => set.CardsData.Keys));
        // A card that he doesn't own yet, for only such a one can become new.
        var card = cards.First(card => !album.IsCardExists(card));
        Add(events, card);
        events.Game.Host.Run(2);
        events.Restart();
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        events.Game.Host.Run(2);
        // The player has not opened the album since, so the mark must have been saved with the
        // card.
        Assert.True(events.Get<CardsActiveEvent>().ActiveEvent!.DataModel.IsNewCard(card));
    }

    /// <summary>Nothing of it was shown before the game was killed, and the next album already runs.</summary>
    [Fact]
    public void WhoComesBackDaysAfterAFullAlbumHasAllItsPrizesOnce()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessonsAndHome(events);
        // In its last days no round follows. After so long there is a present, too, which must not count below.
        events.LetPass(TimeSpan.FromDays(20));
        events.Restart();
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        // Read after the restart, so that whatever the long absence has brought is already in the
        // coins.
        var (old, sets, coins) = (events.Get<CardsActiveEvent>().EventId, SetsOf(events), PlayerData.Coin);
        // Adds up the coins of all sets and of the album itself. Rewards of other kinds are left
        // out, since only coins are compared.
        var prizes = sets.ConvertAll(static set => set.Rewards)
            .Append(events.Get<CardsActiveEvent>().ActiveEvent!.ProgressionController.ViewData.Prize)
            .Sum(static prize => RewardsUtil.GetAggregatedGiftsFromGenericRewards(prize!).Where(static gift => gift.giftType == GiftType.Coin)
                .Sum(static gift => gift.amount));
        sets.ForEach(set => Fill(events, set));
        events.Game.DieHere();
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(2));
        // The first start has to pay everything that was missed, the second nothing more. Both
        // must therefore show the same sum.
        for (var start = 0; start < 2; start++)
        {
            events.Restart();
            Assert.Equal(coins + prizes, PlayerData.Coin);
            events.Until(() => (events.Get<CardsActiveEvent>().EventId is { Length: > 0 } next && next != old) || GoOn(events));
        }
    }

    [Fact]
    public void OfTwoAlbumsOnlyTheOneOnThePageOpensItsSet()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        var shown = events.Get<CardsActiveEvent>().ActiveEvent!;
        var other = events.Get<AlbumViewController>();
        // Gets the same data as the album that is shown, so both controllers know the set that is
        // tapped. Only its id differs.
        other.Initialize(
            "other", shown.AssetsController, shown.ProgressionController.ViewData, shown.DataModel,
            shown.ProgressionController.LiveOpData, new(), CancellationToken.None);
        // The condition itself taps: "Album" is tried until a set can be tapped, and that tap ends
        // the wait.
        events.TapUntil(() => events.TryTap("set"), "Album");
        events.Game.Host.Run(3);
        // Comes before the assertion, so the second controller is taken down even if that fails.
        other.DeInitialize();
        // Two popups would mean that both controllers have answered the tap.
        Assert.Single(events.Game.Host.World.FindAll<SetsHolderPopup>());
    }

    /// <summary>The set is open, and the card is about to be.</summary>
    [Fact]
    public void AnAlbumThatIsTakenBackTakesItsOpenSetAndCardAlong()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        events.TapUntil(() => events.TryTap("set"), "Album");
        events.Tap("Firefly Jar");
        // Goes on as soon as the popup exists, so the album ends while the card is still opening.
        events.Until(() => events.Game.Host.World.Find<CardPopupView>() != null);
        events.Change("fireflyCamp", "end");
        events.Until(() => !events.Get<CardsActiveEvent>().IsActive);
        // Passes only if no leftover popup keeps the player from the lobby.
        events.TapUntil(static () => UIContainer.Instance!.menuManager.IsInScreen(MenuManager.MainScreenIndex), "close", "Home");
    }

    /// <summary>The page only changes once the lobby has shown everything else.</summary>
    [Fact]
    public void ASetOfAnAlbumThatIsGoneDoesntLockTheGame()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        events.TapUntil(() => events.Finger.Sees("set"), "Album");
        // The page changes through the sequencer. Pausing it keeps the old set on the screen after
        // its album has ended.
        events.Get<IActionSequencerService>().Pause(this);
        events.Change("fireflyCamp", "end");
        events.Until(() => !events.Get<CardsActiveEvent>().IsActive);
        // This tap meets a set without an album behind it. It may do nothing, but the way home has
        // to stay open.
        events.Tap("set");
        events.Game.Host.Run(1);
        events.Get<IActionSequencerService>().Resume(this);
        events.TapUntil(static () => UIContainer.Instance!.menuManager.IsInScreen(MenuManager.MainScreenIndex), "Home");
    }

    [Fact]
    public void ASpareCardGoesToAFriendAndOneComesBack()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        events.Befriend("join");
        var album = events.Get<CardsActiveEvent>();
        var card = SetsOf(events)[0].CardsInOrder[0];
        // Only spare cards can be sent, so at least two are needed. The loop relies on Amount
        // following each added card at once.
        while (card.Amount < 2)
            Add(events, card.Id);
        // One card always stays with the player. With three of them, two are spare, and the loop
        // below takes away both.
        var spare = card.Amount - 1;
        events.TapUntil(() => events.TryTap("set"), "Album");
        events.Tap("Firefly Jar");
        events.Tap("Send to a friend");
        events.Until(() => events.Finger.Sees("Luna"));
        events.Game.Host.Run(1);
        events.Finger.Tap("Send");
        events.Until(() => events.Finger.Sees("Send a card"));
        events.Game.Host.Run(1);

        // While the player thinks about it, the last spare one goes elsewhere.
        for (var i = 0; i < spare; i++)
            album.ActiveEvent!.ProgressionController.RemoveCard(card.Id);
        events.Finger.Tap("Send");
        // The confirmation finds no spare card any more and leads back to the list, with nothing
        // sent and the last card kept.
        events.Until(() => events.Finger.Sees("Choose a friend"));
        events.Game.Host.Run(1);
        Assert.Equal((1, 0), (card.Amount, events.Get<IGiftsService>().GetSentAmount("cards")));

        // Makes the second attempt possible: two cards again, of which one may go.
        Add(events, card.Id);
        var cards = album.TotalCardsCollected;
        events.Finger.Tap("Send");
        events.Until(() => events.Finger.Sees("Send a card"));
        events.Game.Host.Run(1);
        events.Finger.Tap("Send");
        events.Until(() => events.Get<IGiftsService>().GetSentAmount("cards") == 1);
        // The card has left the album: its amount and the total have each fallen by one.
        Assert.Equal((1, cards - 1), (card.Amount, album.TotalCardsCollected));

        events.Game.Host.Run(2);
        events.Finger.TryTap("close");
        events.Game.Host.Run(1);
        events.Tap("Home");
        // Back in the lobby, the game shows what friends have sent.
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        events.Until(() => events.Finger.Sees("For you!") && events.TryTap("Collect"));
        // One card went and one came, so the total is what it was before.
        Assert.Equal(cards, album.TotalCardsCollected);
    }

    [Fact]
    public void ACardStaysWithThePlayerWhoseFriendDeletesHisAccountMeanwhile()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        // Returns an action that deletes the friend's account later, in the middle of the sending.
        var deleteFriend = events.BefriendSomebody();
        events.Until(() => events.Get<IFriendsService>().FriendsDataModels.Count == 1);
        // Noted now, because the list is empty once the account is gone.
        var friend = events.Get<IFriendsService>().FriendsDataModels[0].HashedUserId;
        var card = SetsOf(events)[0].CardsInOrder[0];
        while (card.Amount < 2)
            Add(events, card.Id);
        var amount = card.Amount;
        events.TapUntil(() => events.TryTap("set"), "Album");
        events.Tap("Firefly Jar");
        events.Tap("Send to a friend");
        events.Until(() => events.Finger.Sees("Friend"));
        events.Game.Host.Run(1);
        events.Finger.Tap("Send");
        events.Until(() => events.Finger.Sees("Send this card to Friend?"));
        events.Game.Host.Run(1);

        deleteFriend();
        events.Until(() => events.Get<IFriendsService>().FriendsDataModels.Count == 0);
        events.Finger.Tap("Send");
        events.Until(() => events.Finger.Sees("No friends here yet"));
        // The friend was gone when the player confirmed, so he keeps all his cards and nothing
        // counts as sent.
        Assert.Equal((amount, 0), (card.Amount, events.Get<IGiftsService>().GetSentAmount("cards")));

        // What was on its way already comes back after the next level.
        events.Get<IGiftsService>().Send(friend, "cards", [new SendGiftData(long.MaxValue, "card", "late", card.Id, 1)]);
        events.Until(() => events.Get<IGiftsService>().TryGetReceivedGiftsBySource("mass_comp", out _));
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        events.TapUntil(() => card.Amount == amount + 1, "close", "Home", "Collect");
    }

    /// <summary>The card may be there before the list of friends.</summary>
    [Fact]
    public void ACardWhoseSenderIsntKnownYetComesAgainAtTheNextStart()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        events.Befriend("join");
        events.Until(() => events.Get<IFriendsService>().FriendsDataModels.Count == 1);
        events.Game.Host.Run(5);
        var cards = events.Get<CardsActiveEvent>().TotalCardsCollected;
        // Empties the local list, so that the card arrives from somebody the game doesn't know.
        events.Get<IFriendsService>().FriendsDataModels.Clear();
        events.Befriend("send");
        events.Until(() => events.Get<IGiftsService>().TryGetReceivedGiftsBySource("cards", out _));
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        events.TapUntil(
            () => events.Game.Errors.Exists(static error => error.Contains("all gifts are invalid")),
            "close", "Home", "hand", "OK", "Tap to go on");
        events.Game.Host.Run(5);
        events.Restart();
        // After the start the list of friends is complete again. The refused gift must still exist
        // and bring exactly one card.
        events.TapUntil(() => events.Get<CardsActiveEvent>().TotalCardsCollected == cards + 1, "close", "Home", "hand", "OK", "Tap to go on");
    }

    /// <summary>On the other device it isn't among his cards yet, so it must still wait for him.</summary>
    [Fact]
    public void AFriendsCardIsntLost_ThoughThePlayerGoesOnElsewhereAsItComes()
    {
        using var events = new EventGame(level: 15);
        GoThroughTheLessons(events);
        events.Befriend("join");
        events.Until(() => events.Get<IFriendsService>().FriendsDataModels.Count == 1);
        events.Game.Host.Run(5);
        var album = events.Get<CardsActiveEvent>();
        var cards = album.TotalCardsCollected;
        events.Befriend("send");
        events.Until(() => events.Get<IGiftsService>().TryGetReceivedGiftsBySource("cards", out _));
        // The gift has been received but not collected, so the album must not count it yet.
        Assert.Equal(cards, album.TotalCardsCollected);
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
        events.TapUntil(() => album.TotalCardsCollected > cards, "close", "Home", "hand", "OK", "Tap to go on");
        // The game ends right when the card has arrived in this device's album.
        events.Game.DieHere();
        // The player goes on from a state without that card, which this device then takes over. If
        // the gift counted as used up by now, the card would be lost.
        events.GoOnElsewhere();
        events.Restart();
        // Exactly one more, so the card has come back without being doubled.
        events.TapUntil(() => events.Get<CardsActiveEvent>().TotalCardsCollected == cards + 1, "close", "Home", "hand", "OK", "Tap to go on");
    }

    [Fact]
    public void DevelopersSeeWhatTheCardsAreWorthToTheBackend()
    {
        using var events = new EventGame(level: 15, scene: DeveloperTools.Start);
        GoThroughTheLessons(events);
        var (album, tool) = (events.Get<CardsActiveEvent>(), events.Get<CardsInventoryCheats>());
        // Both could be 0 at first and look equal, hence the first condition. The backend's number
        // must match the worth of the unique cards, without spare ones.
        events.Until(() => tool.CollectedXp > 0 && tool.CollectedXp == album.UniqueCardsTotalRarityValue);
    }

    /// <summary>
    /// Waits for the album and taps on until its lessons are noted as seen. ActiveEvent is null
    /// without an album, so its key is read only after the first wait. Ends on whatever page the
    /// last lesson leads to.
    /// </summary>
    private static void GoThroughTheLessons(EventGame events)
    {
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        var key = events.Get<CardsActiveEvent>().ActiveEvent!.EventKey;
        events.Until(() => events.Get<ICardsTutorialService>().IsFtueShown(key) || GoOn(events));
    }

    /// <summary>
    /// For tests that begin in the lobby. The second between gives the last lesson time to leave
    /// before "Home" is tapped.
    /// </summary>
    private static void GoThroughTheLessonsAndHome(EventGame events)
    {
        GoThroughTheLessons(events);
        events.Game.Host.Run(1);
        events.Tap("Home");
    }

    /// <summary>One tap at a time, as a person does. Never the end of waiting.</summary>
    private static bool GoOn(EventGame events)
    {
        var now = GameHost.Current.Clock.Now;
        // Taps again only after 0.6 seconds: with the last tap at 10.0 it does nothing at 10.3 and
        // acts at 10.7. A difference of 0 or less comes from another game's clock and doesn't hold
        // it back.
        if (now - _lastTap is > 0 and < 0.6)
            return false;
        _lastTap = now;
        // Any stops at the first successful tap, so there is one at most. If none succeeds, it
        // follows the hand with which a lesson points at something.
        if (!WaysOn.Any(events.Finger.TryTap))
            events.Finger.TryFollow("hand");
        return false;
    }

    /// <summary>
    /// Needs a running album and throws without one. Its cards keep showing their current amount,
    /// on which loops over Amount depend.
    /// </summary>
    private static List<SetViewData> SetsOf(EventGame events) =>
        events.Get<CardsActiveEvent>().ActiveEvent!.ProgressionController.ViewData.SetsInOrder;
    /// <summary>
    /// Adds one of each card, including those the player already has, so some become spare.
    /// </summary>
    private static void Fill(EventGame events, SetViewData set) => Add(events, [.. set.CardsData.Keys]);

    /// <summary>
    /// Brings cards by the way of a silent claim, without a popup. The first signal adds them to
    /// the running album, the second reports the claim as completed, so they have to stay in this
    /// order.
    /// </summary>
    private static void Add(EventGame events, params List<string> cards)
    {
        SignalBus.Get<AddCardsToInventorySignal>().Invoke(
            events.Get<CardsActiveEvent>().EventId, new AddCardsToInventoryPayload(cards, "", "", null, IsSilentClaim: true));
        SignalBus.Get<CardsSilentClaimCompletedSignal>().Invoke();
    }
}
