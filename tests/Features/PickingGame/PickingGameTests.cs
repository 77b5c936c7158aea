/*
 * Tests the treasure dig: walls of tiles that cost a hammer each, with treasures behind them and a
 * prize for each finished wall. Most tests run the whole game: Open shows the wall, TilesOver
 * reads from it where the treasures lie, and Tap digs until the expected number of hammers is
 * left. Others change the saved balance, the time or the connection, and see what the next dig
 * takes over. The last ones need no running game: they drive a popup in a bare host, or call the
 * rules for events, reports and layout directly.
 */
using System.Text.RegularExpressions;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.PickingGame.Runtime;
using Quillfen.Nelvora.States;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.PickingGame;

public sealed class PickingGameTests() : FeatureTests(typeof(PickingGameStrategy).Assembly)
{
    /// <summary>
    /// The shipped event, read once and shared by the tests. Whoever wants to change it must work
    /// on a copy, as Config does.
    /// </summary>
    private static readonly JToken Event = JObject.Parse(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "events", "treasureDig.json")))["data"]!["config"]!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TreasuresAreFoundTileByTileAndTheLastOneBringsItsPrizeAndTheNextWall(bool leavesBeforeThePrize)
    {
        using var events = new EventGame(level: 10);
        var coins = PlayerData.Coin;
        Open(events);
        events.Finger.Tap("treasures");
        events.Until(() => events.Finger.Sees("2 more treasures will do!"));
        // The places are read once and stay valid after the restarts, because the same dig goes on
        // with the same wall.
        var (vase, gem, nothing) = (TilesOver(events, "vase"), TilesOver(events, "gem"), TilesOver(events, null));
        Tap(events, vase[0], left: 11);
        // A tile that hides nothing costs a hammer too, so 11 becomes 10.
        Tap(events, nothing[0], left: 10);
        // The game is closed, and continues with its saved data.
        events.Finger.Tap("close");
        events.Game.Host.Run(1);
        events.Restart();
        Open(events);
        Tap(events, vase[1], left: 9);
        Tap(events, gem[0], left: 8);
        // The wall is finished but its prize not taken. Leaving now must neither lose the prize
        // nor pay it unasked, so the button has to be there again after the restart.
        if (leavesBeforeThePrize)
        {
            events.Finger.Tap("close");
            events.Game.Host.Run(1);
            events.Restart();
            Open(events);
        }
        events.Until(() => events.Finger.Sees("Claim"));
        // Finding the last treasure doesn't pay yet. The coins come with the tap on the button.
        Assert.Equal(coins, PlayerData.Coin);
        events.Tap("Claim");
        events.Until(() => PlayerData.Coin == coins + 60 && events.Finger.Sees("Stage 2 of 8"));
        Assert.False(events.Finger.Sees("Claim"));
    }

    /// <summary>
    /// The next wall must not be built in a popup that no longer exists. That once took forever, so the test has a thread that can be given up.
    /// </summary>
    [Fact(Timeout = 120_000)]
    public Task ClosingThePopupWhileTheWallChangesIsSafe() => Task.Run(static () =>
    {
        using var events = new EventGame(level: 10);
        Open(events);
        // The parent of the tiles is the thing that fades when walls change, so it is kept to
        // watch its opacity.
        var wall = events.Game.Host.World.FindAll<PickingGameBoardTileComponent>()[0].SceneObject.Parent!;
        foreach (var (i, tile) in TilesOver(events, "vase").Concat(TilesOver(events, "gem")).Index())
            Tap(events, tile, left: 11 - i);
        var opacity = 1f;
        // The popup must be closed amid the change, so the test waits until the old wall has begun
        // to fade.
        events.Until(() => Placing.RectOf(wall).MotionAlpha < 1);
        events.Game.Host.World.FindAll<PickingGamePopupViewController>().Single().Close();
        // The comparison with zero is there for the assignment in it: each round notes the latest
        // opacity until the wall is destroyed. The destroyed wall isn't asked any more, because
        // the first half already ends the wait.
        events.Until(() => wall.IsDestroyed || (opacity = Placing.RectOf(wall).MotionAlpha) < 0);
        // A value near 0 or 1 would mean that the wall had faded fully or not at all, and that the
        // popup wasn't closed amid the change.
        Assert.InRange(opacity, 0.01f, 0.99f);
        events.Game.Host.Run(1);
        Open(events);
        events.Tap("close");
        // The first wall has three tiles each way, numbered from 0, so a tile 3,3 can only belong
        // to the next one.
        Assert.True(events.Finger.Sees("Stage 2 of 8") && events.Finger.Sees("tile 3,3"));
        Assert.DoesNotContain(events.Game.Errors, static error => error.Contains("mini_game"));
    });

    /// <param name="isOlder">If true, the player joined the dig before digs belonged to a series.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void InTheNextDigTheLastOneIsPaidAndTheHammersAreKept(bool isOlder)
    {
        using var events = new EventGame(level: 10);
        var coins = PlayerData.Coin;
        Open(events);
        // The 12 hammers of the start and these 20 make 32, so the first tile leaves 31.
        SignalBus.Get<MiniGameCurrencyGiftSignal>().Invoke(new MiniGameCurrencyGiftPayload("hammer", 20, UseQueue: false));
        foreach (var (i, tile) in TilesOver(events, "vase").Concat(TilesOver(events, "gem")).Index())
            Tap(events, tile, left: 31 - i);
        if (isOlder)
        {
            // Removes the link to the series from the saved record, which makes it look like one
            // from before there were series. The save is needed because the game is closed next.
            var balance = events.Get<MiniGamesBalanceData>();
            balance.GetState(events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true)[0].IconData!.Id)!.ParentId = null;
            balance.Save();
        }
        events.Game.End();
        // A dig lasts seven days, so after ten another one is running and the finished wall of the
        // old one still waits for its prize.
        events.LetPass(TimeSpan.FromDays(10));
        events.Game.OpenLobby();
        events.TapUntil(() => PlayerData.Coin == coins + 60, "Continue");
        Open(events);
        // Three tiles were dug from 32 hammers, so 29 come along. The wall doesn't: the new dig
        // begins at its first stage.
        events.Until(() => events.Finger.Sees("Stage 1 of 8") && events.Finger.Sees("29"));
    }

    /// <summary>This device knows only the first twelve hammers when the next dig begins.</summary>
    [Fact]
    public void HammersThatWereWonOnAnotherDeviceComeAlongToo()
    {
        using var events = new EventGame(level: 10);
        var balance = events.Get<MiniGamesBalanceData>();
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        SignalBus.Get<MiniGameCurrencyGiftSignal>().Invoke(new MiniGameCurrencyGiftPayload("hammer", 20, UseQueue: false));
        // The 20 hammers must have reached the backend before the player goes on elsewhere, since
        // the local record is overwritten next.
        events.Until(static () => StatesVersionData.Instance.model is var versions && !versions.Versions.Keys.Any(versions.IsUnsent));
        events.GoOnElsewhere();
        // Puts the local record back to 12. If the next dig took its hammers from this device
        // alone, it would show 12 and not 32.
        balance.GetState(NameOfDig())!.Currency = 12;
        balance.Save();
        events.LetPass(TimeSpan.FromDays(7));
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        // The name is worked out anew in each round. After seven days it is that of the next dig,
        // whose record doesn't exist at first.
        events.Until(() => balance.GetState(NameOfDig()) != null);
        events.Game.Host.Run(1);
        events.Restart();
        events.TapUntil(() => events.Finger.Sees("tile 0,0"), "OK", "Continue", nameof(PickingGameIconViewController));
        events.Until(() => events.Finger.Sees("32"));
    }

    /// <summary>The popup says so. The old record survives the first run that finds it expired, since that run's clock may be wrong.</summary>
    [Fact]
    public void HammersOfLongAgoDontComeAlong()
    {
        using var events = new EventGame(level: 10);
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        SignalBus.Get<MiniGameCurrencyGiftSignal>().Invoke(new MiniGameCurrencyGiftPayload("hammer", 20, UseQueue: false));
        // Makes sure that the hammers were there, so that the 12 at the end can only mean that
        // they were left behind.
        Assert.Equal(32, events.Get<MiniGamesBalanceData>().GetState(NameOfDig())!.Currency);
        events.Game.End();
        // Twelve digs later, the new record must hold only the 12 hammers that a dig starts with.
        events.LetPass(TimeSpan.FromDays(84));
        events.Game.OpenLobby();
        events.Until(() => events.Get<MiniGamesBalanceData>().GetState(NameOfDig()) != null);
        Assert.Equal(12, events.Get<MiniGamesBalanceData>().GetState(NameOfDig())!.Currency);
    }

    [Fact]
    public void OnlyUnusedHammersAreKeptAfterTheEnd()
    {
        using var events = new EventGame(level: 10);
        Open(events);
        SignalBus.Get<MiniGameCurrencyGiftSignal>().Invoke(new MiniGameCurrencyGiftPayload("hammer", 20, UseQueue: false));
        var nothing = TilesOver(events, null);
        Tap(events, nothing[0], left: 31);
        // Time has passed but the game hasn't fetched the new list yet, so the old wall stays
        // open. From here on NameOfDig gives the next dig.
        events.LetPass(TimeSpan.FromDays(7));
        var next = NameOfDig();
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        events.Until(() => events.Get<ILiveOpsService>().IsEventActive(next));
        events.Game.Host.Run(1);
        // The next dig is already active, but the finger still digs in the wall of the old one.
        // This hammer must be counted as used, so 30 come along and not 31.
        Tap(events, nothing[1], left: 30);
        events.Finger.Tap("close");
        events.Until(
            () => events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true).Any(icon => icon.IconData?.Id == next));
        events.Game.Host.Run(1);
        Open(events);
        events.Until(() => events.Finger.Sees("Stage 1 of 8") && events.Finger.Sees("30"));
        // The icon of the old dig must be gone, and the new one must have its place in the left
        // column of the lobby.
        var icon = Assert.Single(events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true));
        Assert.Equal(
            (next, nameof(IconContainerType.LobbyLeft)),
            (icon.IconData!.Id, icon.SceneObject.GetInParents<IconContainerView>()!.SceneObject.Name));
    }

    /// <summary>Otherwise the game would count them only after the next ones.</summary>
    [Fact]
    public void HammersWonWithoutAConnectionArriveWithIt()
    {
        using var events = new EventGame(level: 10);
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        // The level is started with a connection and won without one, so its hammers can't be
        // confirmed until the line is back.
        events.EnterLevel();
        events.GoOffline();
        var (haveArrived, news) = (false, new Listeners());
        news.Listen<MiniGameCurrencyCollectionSignal>((int _) => { haveArrived = true; }, NameOfDig());
        events.WinRunningLevel();
        events.GoOnline();
        events.Until(() => haveArrived);
        news.End();
    }

    /// <summary>
    /// Setting the number of hammers directly tells nobody, so Look opens and closes the popup to
    /// make the icon notice. A gift arrives as a signal and must change the mark without that. With
    /// 3 hammers the mark is off, with 4 it is on.
    /// </summary>
    [Fact]
    public void TheIconIsMarkedWhileTheHammersAreEnoughForTheWall()
    {
        using var events = new EventGame(level: 10);
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        var icon = events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true)[0];
        Look();
        Assert.True(IsMarked());
        // The first wall hides treasures under four tiles.
        events.Get<MiniGamesBalanceData>().GetState(NameOfDig())!.Currency = 3;
        Look();
        Assert.False(IsMarked());
        SignalBus.Get<MiniGameCurrencyGiftSignal>().Invoke(new MiniGameCurrencyGiftPayload("hammer", 1, UseQueue: false));
        Assert.True(IsMarked());

        void Look()
        {
            Open(events);
            events.Tap("close");
            events.Until(() => !events.Finger.Sees("tile 0,0"));
            events.Game.Host.Run(1);
        }

        // Reads the flag in the icon's data, not the picture on the screen.
        bool IsMarked() => ((EventIconData)icon.IconData!).BadgeIndicatorEnabled.Value;
    }

    /// <summary>A treasure without its point would keep the wall closed forever.</summary>
    [Fact]
    public void AGameThatIsKilledAmidATapLeavesHammerTileAndPointAsTheyWere()
    {
        using var events = new EventGame(level: 10);
        Open(events);
        var (before, amid, signals) = (Kept(), "", new Listeners());
        var id = events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true)[0].IconData!.Id;
        // The listener runs inside the tap and reads the file at that moment, which is what a kill
        // would leave. If the signal never came, amid would stay empty and the comparison would
        // fail.
        signals.Listen<PickingGameTileRevealedSignal>((PickingGameTileRevealedPayload _) => { amid = Kept(); }, id);
        Tap(events, (1, 0), left: 11);
        signals.End();
        Assert.Equal(before, amid);
        // After the tap the file must have changed. Otherwise a game that never saves would pass.
        Assert.NotEqual(before, Kept());

        // Opens the file anew at each call, so the result comes from the disk and not from the
        // running game's memory.
        string Kept() => new Preferences(events.Game.PathOf("preferences.json")).Get(nameof(MiniGamesBalanceData));
    }

    /// <summary>A tile that failed can be dug again.</summary>
    [Fact]
    public void ATileWhoseTreasureCouldNotBeCountedStaysWhole()
    {
        using var events = new EventGame(level: 10);
        Open(events);
        var id = events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true)[0].IconData!.Id;
        var (dig, vase, signals) = (events.Get<MiniGamesBalanceData>().GetState(id)!, TilesOver(events, "vase"), new Listeners());
        // Makes each strike fail after the tile was revealed. Hammer, tile and point must then all
        // be taken back.
        signals.Listen<PickingGameTileRevealedSignal>(static void (PickingGameTileRevealedPayload _) => throw new InvalidDataException(), id);
        foreach (var tile in vase)
            Assert.ThrowsAny<Exception>(() => Strike(tile));
        signals.End();
        Assert.Equal((12, 0), (dig.Currency, dig.Points));
        // The same tiles are struck again without the listener. Two hammers are spent, but the
        // vase gives one point, since it lies under both tiles.
        vase.ForEach(Strike);
        Assert.Equal((10, 1), (dig.Currency, dig.Points));

        // Sends the signal directly instead of tapping, so that the exception comes back to the
        // test.
        void Strike((int X, int Y) tile) =>
            SignalBus.Get<PickingGameTileClickedSignal>().Invoke(id, new PickingGameTileClickedPayload(tile.X, tile.Y, StageIndex: 0));
    }

    /// <summary>The wall was dug when the treasures were elsewhere. So the treasures that are visible now never gave a point.</summary>
    [Fact]
    public void AWallWhoseTreasuresHaveMovedCanBeFinished()
    {
        using var events = new EventGame(level: 10);
        Open(events);
        var (vase, gem, nothing, balance) =
            (TilesOver(events, "vase"), TilesOver(events, "gem"), TilesOver(events, null)[0], events.Get<MiniGamesBalanceData>());
        // Writes a record in which a tile over the gem and an empty one are dug, with no point for
        // either. The number of hammers isn't touched and stays at 12.
        balance.GetState(NameOfDig())!.MiniGameState = JsonConvert.SerializeObject(
            new PickingGameStateData { BrokenTiles = [new(gem[0].X, gem[0].Y), new(nothing.X, nothing.Y)] });
        balance.Save();
        events.Restart();
        Open(events);
        // Everything else that was dug stays open.
        var open = Assert.Single(events.Game.Host.World.FindAll<PickingGameBoardTileComponent>(), static tile => tile.IsTileBroken);
        // The tile over the gem has been closed again, so that it can be dug for its point. The
        // empty one stays open and costs nothing more.
        Assert.Equal(nothing, (open.X, open.Y));
        foreach (var (i, tile) in vase.Concat(gem).Index())
            Tap(events, tile, left: 11 - i);
        events.Until(() => events.Get<MiniGamesBalanceData>().GetState(NameOfDig())!.StageIndex == 1);
    }

    /// <summary>Nobody knows these pictures until something of the looks was loaded.</summary>
    [Fact]
    public void ADigMayBringPicturesOfItsOwn_AndStaysAsItIsIfAChangeLacksSome()
    {
        const string id = "own_1", own = "goldenFrameAndName";
        using var events = new EventGame(level: 24);
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        // The pictures come from another event: its bundle address is cut out of the data that the
        // backend sends when that event begins.
        var looks = Regex.Match($"{Hear(events, "treasureCove", "begin").events![0].data}", "bundles/treasureCovePerks[^\"]*").Value;
        var pushed = Hear(events, "treasureDig", "push");
        var dig = pushed.events![0];
        dig.eventId = id;
        // The id stands in the envelope and in the data, and both must change to make this a dig
        // of its own.
        dig.data!["eventId"] = id;
        ((JArray)dig.data["theme"]!["clientAssets"]!).Add(new JObject { ["name"] = "perks", ["url"] = looks });
        // The first round swaps the vase for a picture from the added bundle, the second swaps
        // that one for a picture that isn't there. The quotes in the replacement keep it from
        // touching parts of longer strings.
        foreach (var (before, now) in (ReadOnlySpan<(string, string)>)[("vase", own), (own, "ufo")])
        {
            dig.data = JObject.Parse($"{dig.data}".Replace($"\"{before}\"", $"\"{now}\""));
            SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(pushed);
            events.Until(() => events.Game.Host.World.FindAll<PickingGameIconViewController>(includeInactive: true)
                .Exists(static icon => icon.IconData?.Id == id));
            // In the second round the icon already exists and the wait above ends at once, so this
            // second gives the refused change time to do harm.
            events.Game.Host.Run(1);
        }
        SignalBus.Get<MiniGameBadgeClickedSignal>().Invoke(id);
        events.TapUntil(() => events.Finger.Sees("tile 0,0"), "OK", "close");
        // Tiles over the bundle's picture are found only if the second change was left out.
        Assert.NotEmpty(TilesOver(events, own));
    }

    /// <summary>The next dig may be the first one, or one that still opens during this visit.</summary>
    [Fact]
    public void HammersThatComeWhileNobodyCanDigAreThereInTheNextDigThatRuns()
    {
        using var events = new EventGame(level: 3);
        // No dig is open to a player at level 3, so the gift has no record to go to and must be
        // kept until there is one.
        GiftManager.ClaimGiftData(
            new GiftData(5, 0, GiftType.Hammer),
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAPFree, isWithCachedDefaults: false));
        // At level 10 the dig opens with the next start. It has its own 12 hammers and the 5 that
        // waited.
        PlayerData.Progress = 10;
        events.Restart();
        events.Until(() => Hammers() == 12 + 5);
        // Now a dig is already running. Hammers that are kept aside must join it at the next
        // start, and the earlier 5 must not be added twice.
        events.Get<MiniGamesBalanceData>().Keep("hammer", 3);
        events.Restart();
        events.Until(() => Hammers() == 12 + 5 + 3);

        int? Hammers() => events.Get<MiniGamesBalanceData>().GetState(NameOfDig())?.Currency;
    }

    /// <summary>The lobby leads there. The player finds the first treasure, and then the rest is explained. The next dig is known.</summary>
    [Fact]
    public void TheFirstDigIsExplained_FromTheLobbyOn()
    {
        using var events = new EventGame(level: 10, meetsMiniGames: true);
        var (steps, seen, signals) = (new List<string>(), 0, new Listeners());
        // Only the last character of each step's name is noted, which is its number.
        signals.Listen<MiniGameTutorialStepClicked>((string step) => steps.Add(step[^1..]), NameOfDig());
        signals.Listen<MiniGameTutorialSeenSignal>(() => { seen++; }, NameOfDig());
        events.TapUntil(() => steps.Count == 7, "OK", "Continue", "Tap to go on", "hand");
        signals.End();
        // The steps must come in order and without repeats, and the tutorial must be reported as
        // seen just once.
        Assert.Equal((1, "1 2 3 4 5 6 7"), (seen, string.Join(' ', steps)));
        events.Until(() => events.Finger.Sees("Find them all: each wall has its prize!"));
        // The tutorial has the player dig two tiles for real, which leaves 10 of the 12 hammers.
        Assert.Equal(10, events.Get<MiniGamesBalanceData>().GetState(NameOfDig())!.Currency);
        events.TapUntil(() => !events.Finger.Sees("tile 0,0"), "OK", "Tap to continue", "close");
        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        events.Game.Host.Run(3);
        Assert.False(events.Finger.Sees("hand"));
    }

    /// <summary>Whoever leaves the lobby before the tutorial can dig without it.</summary>
    [Fact]
    public void WhoHasDugWithoutTheTutorialKnowsTheDig()
    {
        using var events = new EventGame(level: 10, meetsMiniGames: true);
        events.Until(() => events.Finger.Sees("hand"));
        // Ends the tutorial while it still points to the icon, as leaving the lobby would.
        SignalBus.Get<AbortTutorialSignal>().Invoke(NameOfDig());
        Open(events);
        // One tile is enough to count as knowing the dig, even if it hides nothing.
        Tap(events, TilesOver(events, null)[0], left: 11);
        events.TapUntil(() => !events.Finger.Sees("tile 0,0"), "close");
        events.Restart();
        events.Until(() => events.Finger.Sees(nameof(PickingGameIconViewController)));
        events.Game.Host.Run(3);
        Assert.False(events.Finger.Sees("hand"));
    }

    [Fact]
    public void AMissingWallClosesThePopup()
    {
        using var host = NewHost();
        var popup = new PickingGamePopupViewController();
        host.World.Add(popup.SceneObject);
        var data = PickingGamePopupViewController.HalfWay();
        popup.Initialize(data);
        // The popup's data has no stage 99. It must close by itself within five seconds instead of
        // staying open without a wall.
        SignalBus.Get<MiniGameStageCompletedSignal>().Invoke(data.Id, new MiniGameStageCompletedPayload(99, false));
        Assert.True(host.RunUntil(() => popup.IsClosed, 5));
    }

    [Fact]
    public void OnlyWhoeverHasNoHammerIsSentAwayForMore()
    {
        using var host = NewHost();
        var popup = new PickingGamePopupViewController();
        host.World.Add(popup.SceneObject);
        // One hammer is the smallest number with which the player can still dig, so the hint must
        // not be there yet. It appears only when the update brings the number down to 0.
        var data = PickingGamePopupViewController.HalfWay() with { CurrencyAmount = 1 };
        popup.Initialize(data);
        Assert.False(IsSentAway());
        SignalBus.Get<MiniGameUpdateCurrencyOnViewSignal>().Invoke(data.Id, new MiniGameUpdateCurrencyOnViewPayload(0, 0));
        Assert.True(IsSentAway());

        bool IsSentAway() => popup.SceneObject.GetAllInChildren<Text>().Exists(static text => text.Value == "Win levels to get hammers!");
    }

    [Fact]
    public void TheRulesTellHowLongHammersAreKept()
    {
        using var host = NewHost();
        var popup = Templates.Create(PickingGamePopupViewController.Address).Get<PickingGamePopupViewController>()!;
        popup.Initialize(PickingGamePopupViewController.HalfWay() with { DaysKept = 14 });
        // Hidden texts are searched too, since the rules needn't be in sight when the popup opens.
        Assert.Contains(popup.SceneObject.GetAllInChildren<Text>(includeInactive: true), static text => text.Value.EndsWith("for up to 14 days."));
    }

    [Fact]
    public void ReportsKnowWhatIsLeftOfThisWallAndOfAll()
    {
        var told = new Dictionary<string, object?>();
        var config = Config("stages[0].itemsLocation", "[{ id: 'vase', x: 1, y: 0 }, { id: 'gem', x: 0, y: 2 }]");
        // The wall has 3 * 3 = 9 tiles, and two are broken, so 7 are left. Of the 3 tiles over
        // treasures, only (1, 0) was dug, which leaves 2. The broken tile (2, 2) hides nothing and
        // doesn't count there.
        PickingGameUtils.AddMiniGameAnalytics(told, config, new PickingGameStateData { BrokenTiles = [new(1, 0), new(2, 2)] }, 0);
        Assert.Equal(
            "initial_tile_count 9, tiles_left 7, status 284, mission_target 2, amount 3, board_id , amount_left 2",
            string.Join(", ", told.Select(static value => $"{value.Key} {value.Value}")));
    }

    /// <summary>
    /// Each case replaces one value of the shipped event and expects the error that names it. Tiles
    /// count from 0, so the dug tile (2, 2) lies outside a board that is 2 wide and inside one that
    /// is 3 wide. That last case shows that an event without errors passes with an empty text.
    /// </summary>
    [Theory]
    [InlineData("items", "[]", "config_items")]
    [InlineData("stages", "null", "config_stages")]
    [InlineData("stages[1].itemsLocation", "null", "config_stages_stage_item_data_list_1")]
    [InlineData("stages[1].itemsLocation[0].id", "'ufo'", "config_stages_stage_item_data_list_1_item_id_ufo_not_found_in_config_items")]
    [InlineData("stages[0].boardWidth", "2", "state_broken_tile_0_out_of_bounds, stage 0: 2x3")]
    [InlineData("stages[0].boardWidth", "3", "")]
    public void AnEventThatCantBePlayedIsRefused(string path, string value, string error)
    {
        using var host = NewHost();
        var state = new PickingGameStateData { BrokenTiles = [new(2, 2)] };
        Assert.Equal((error.Length == 0, error), PickingGameUtils.ValidateData(Config(path, value), state, 0));
    }

    /// <summary>
    /// Two small things above each other need 100 + 10 + 100 = 210. That fits into 250, where they
    /// share a column at 55 and -55, but not into 150, where they go to both sides of the big one.
    /// The 160 is half the big thing, the gap and half a small one: 100 + 10 + 50.
    /// </summary>
    [Theory]
    [InlineData(150, "<0, 0> <160, 0> <-160, 0>")]
    [InlineData(250, "<0, 0> <160, 55> <160, -55>")]
    public void SmallThingsShareAColumnOfTheBoxIfItIsHighEnough(float height, string places)
    {
        var box = new PickingGameCollectionBoxOrderingItems(new PickingGameBoxRoom(1000, height, 100, 10));
        Assert.Equal(places, string.Join(" ", box.OrderItems([(2, 2), (1, 1), (1, 1)]).Places));
    }

    /// <summary>
    /// Replaces one value in a copy, so the shared event stays as it is for the other tests. The
    /// path must exist in the event, or the call throws. Without arguments, only the cost of a move
    /// is set to 1.
    /// </summary>
    private static PickingGameConfigData Config(string path = "baseMoveCost", string value = "1")
    {
        var config = Event["miniGameConfig"]!.DeepClone();
        config.SelectToken(path)!.Replace(JToken.Parse(value));
        return config.ToObject<PickingGameConfigData>()!;
    }

    /// <summary>Presses a button of the backend's page, and returns what the game hears.</summary>
    private static LiveOpsResponse Hear(EventGame events, string name, string action)
    {
        LiveOpsResponse? told = null;
        var signals = new Listeners();
        // The listener has to be there before the button is pressed, or the answer could be
        // missed.
        signals.Listen<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>((LiveOpsResponse? pushed) => { told = pushed; });
        events.Change(name, action);
        events.Until(() => told != null);
        signals.End();
        return told!;
    }

    /// <summary>The name of the running dig.</summary>
    private static string NameOfDig() =>
        $"treasureDig-{TimeProvider.Current.ServerTimeInMilliseconds / (long)TimeSpan.FromDays(7).TotalMilliseconds}";

    /// <summary>
    /// Leaves the popup open with a wall that stands still. TilesOver and Tap need that.
    /// </summary>
    private static void Open(EventGame events)
    {
        events.Tap(nameof(PickingGameIconViewController));
        events.Until(() => events.Finger.Sees("tile 0,0"));
        // While the board slides in, a finger would hit the wrong tile.
        events.Game.Host.Run(2);
    }

    /// <summary>Tiles of the first wall. Each dig has different places.</summary>
    /// <param name="treasure">If null, returns the tiles that hide nothing.</param>
    private static List<(int X, int Y)> TilesOver(EventGame events, string? treasure)
    {
        // The places come from the wall on the screen, so the popup must be open. The list runs
        // through x first and then y, which keeps its order the same at each call. Where nothing
        // lies, the id is null and equals a null argument.
        var things = events.Game.Host.World.FindAll<PickingGameBoardItemComponent>(includeInactive: true);
        return [
            .. from x in Enumerable.Range(0, 3)
               from y in Enumerable.Range(0, 3)
               where things.FirstOrDefault(thing => thing.LiesUnder(x, y))?.Kind.Id == treasure
               select (x, y)];
    }

    /// <summary>Taps again if necessary, since a tap is ignored while the hammer strikes.</summary>
    private static void Tap(EventGame events, (int X, int Y) tile, int left) =>
        events.Until(() => events.Finger.Sees($"{left}") || (events.TryTap($"tile {tile.X},{tile.Y}") && events.Finger.Sees($"{left}")));
}
