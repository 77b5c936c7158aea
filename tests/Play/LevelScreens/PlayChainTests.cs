/*
 * Taps its way from the lobby through the popup before a level and into play, and checks the stops
 * on that way: missing lives, bonus and daily levels, boosters, the curtain and levels that can't
 * be loaded. The constructor opens the lobby with a progress of 10, so a test that needs another
 * popup changes the progress first. EnterLevel is the shared way into a running level, and IsOpen
 * asks the screen manager which popup is active. Game state lies in static data and in the root
 * container, while time passes only as a test runs frames or waits for a condition.
 */
using Core.Event;
using Data.DataBaseNS;
using Levels;
using Levels.FileSource;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.Play;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using KeyboardKey = Raylib_cs.KeyboardKey;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>From "Play" in the lobby into a level, and everything that can come in between.</summary>
public sealed class PlayChainTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 10);

    public PlayChainTests() => _game.OpenLobby();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheLastSecondsOfALevelAreSeen()
    {
        EnterLevel();
        var timer = ServiceLocator.Get<ITimeBaseLevelViewProvider>()!.GetTimerView()!;
        Assert.NotNull(timer.SceneObject.Get<HoleGamePlayScreen>());
        var clock = timer.timer.SceneObject.Get<Image>()!;
        // The picture at rest is kept, because a change of picture is how the last seconds show.
        // Of the 7 seconds set below, about 4 are left after the run of 3.
        var calm = clock.Sprite;
        ServiceLocator.Get<ITimeBaseLevelTimerController>()!.StartLevel();
        ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(7);
        _game.Host.Run(3);
        Assert.NotSame(calm, clock.Sprite);
    }

    /// <summary>The clock is reset while the board is still visible.</summary>
    [Fact]
    public void NoStarGoesOutInAWonLevel()
    {
        EnterLevel();
        var stars = _game.Host.World.FindAll<HoleGameStarsView>()[0].SceneObject.GetAllInChildren<Image>();
        // The signal wins the level without anything being swallowed. The stars are looked at 1.3
        // seconds later, when a reset clock could already have turned one grey.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1);
        _game.Host.Run(1.3f);
        Assert.DoesNotContain(stars, static star => star.IsGrey);
    }

    /// <summary>This is the second before the win screen.</summary>
    [Fact]
    public void InAWonLevelOnlyTheHoleMoves_AndTheNextOneCanBeTouchedAgain()
    {
        EnterLevel();
        var (hole, touch, middle) = (
            _game.Host.World.FindAll<PlayerTouchMovement>()[0].ContentRoot!,
            _game.Host.Part<TouchInput>(),
            _game.Host.Part<CanvasRenderer>().ScreenSize / 2);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1);
        Assert.True(_game.Finger.Sees("compass") && _game.Finger.Sees("gear"));
        // The buttons must stay visible but take no tap, which is why seeing and tapping are
        // checked separately.
        Assert.False(_game.Finger.TryTap("compass") || _game.Finger.TryTap("gear"));
        // Escape must not open the menu either. That is checked only at the end, by "Home" not
        // being visible, so that a late menu is caught too.
        _game.Host.Part<KeyInput>().Press(KeyboardKey.Escape);
        var start = hole.Position;
        touch.Press(middle);
        _game.Host.Run(0.1f);
        // The finger goes right by 40% of half the width: in a window 360 wide, from 180 to 252.
        // The half second after it gives the hole time to follow.
        touch.MoveTo(middle with { X = middle.X * 1.4f });
        _game.Host.Run(0.5f);
        touch.Release(middle);
        Assert.NotEqual(start, hole.Position);
        Assert.False(_game.Finger.Sees("Home"));

        // The block on touches must end with the won level, so the gear of the next one has to
        // open its menu.
        _game.Tap("Continue");
        EnterLevel();
        _game.Finger.Tap("gear");
        _game.Until(() => _game.Finger.Sees("Home"));
    }

    [Fact]
    public void WithoutALifeAFullSetIsSold_AndThenTheLevelOpens()
    {
        // One coin less than the price is the nearest case that must be refused. Neither the lives
        // nor the coins may change by the tap.
        var price = GameSettingsData.RefillGoldCost;
        (LifeSystemData.CurrentLifeCount, PlayerData.Coin) = (0, price - 1);
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Refill"));
        _game.Host.Run(1);
        _game.Finger.Tap("Refill");
        _game.Host.Run(0.5f);
        Assert.Equal((0, price - 1), (LifeSystemData.CurrentLifeCount, PlayerData.Coin));

        // Exactly the price must be enough: it leaves 0 coins and a full set of lives.
        PlayerData.Coin = price;
        _game.Finger.Tap("Refill");
        _game.Host.Run(1);
        Assert.Equal((LifeSystemData.MaxLifeCount, 0), (LifeSystemData.CurrentLifeCount, PlayerData.Coin));
        // The refill only sells lives. The way into the level is begun again with "Play", and this
        // time it reaches the popup.
        _game.Tap("Play");
        _game.Until(() => IsOpen("PreBoosterPopUp"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
    }

    /// <summary>A bonus level's popup is so low that the second tap could miss it. In a wide window, it is larger.</summary>
    [Fact]
    public void TwoTapsAtOnePlaceBeginTheLevel()
    {
        // The constructor has opened the lobby for a progress of 10. The game is ended and opened
        // again, so that the lobby and its popup belong to the bonus level that comes at 7.
        PlayerData.Progress = 7;
        _game.End();
        _game.OpenLobby();
        _game.Host.Part<CanvasRenderer>().HeadlessSize = new(360, 640);
        _game.Host.Run(0.5f);
        // The place is looked up once, after the narrow window has had time to take effect. The
        // second tap doesn't search for the popup's button, so it only works if that button covers
        // the same point.
        var place = _game.Finger.PlaceOf("Play")!.Value;
        _game.Finger.TapAt(place);
        _game.Host.Run(2);
        _game.Finger.TapAt(place);
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
    }

    /// <summary>Otherwise the lobby would be visible for a moment between the level's popup and the curtain.</summary>
    [Fact]
    public void ThePopupIsSeenUntilTheCurtainHasClosed()
    {
        const string words = "Bigger start";
        _game.Tap("Play");
        _game.Until(() => _game.Finger.Sees(words));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        // The screen manager counts the popup as closed before it is gone from view. The test
        // looks into that gap: 0.2 seconds later its words must still be there, and in the level
        // they must not.
        _game.Until(static () => !IsOpen("PreBoosterPopUp"));
        _game.Host.Run(0.2f);
        Assert.True(_game.Finger.Sees(words));
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.False(_game.Finger.Sees(words));
    }

    /// <summary>
    /// The way into a daily level is the same. Without the level's things, an empty hole would be all there is to see while it loads.
    /// </summary>
    [Fact]
    public void WithoutAPopupTheCurtainStillShowsTheLevelsThings()
    {
        // The first goal's name is also its sprite's name, so finding that sprite below the
        // curtain proves that the curtain shows the level's things. StartGame is called directly,
        // which leaves out the popup.
        var goals = NelvoApplication.RootContainer.Resolve<INextLevel>().GoalsOf(GameState.NORMALSEQUENCE);
        GameStateManager.Instance!.StartGame(GameState.NORMALSEQUENCE);
        _game.Until(() => UIContainer.Instance!.curtain.SceneObject.GetAllInChildren<Image>().Exists(image => image.Sprite?.Name == goals[0].Name));
    }

    /// <summary>The next normal level is a bonus level, which has its own popup.</summary>
    [Fact]
    public void ADailyLevelIsNeverCalledABonus()
    {
        PlayerData.Progress = 7;
        var popup = NelvoApplication.RootContainer.Resolve<ShowPreLevelPopupCommand>();
        // The command isn't awaited, because the test itself has to run the frames in which the
        // popup opens. The wait below is the check: a bonus popup wouldn't fulfil it.
        popup.ExecuteAsync(GameState.DAILYQUEST, ButtonLocation.FailScreenRestartButton, isFromContinue: false, GameState.DAILYQUEST).Forget();
        _game.Until(() => IsOpen("PreBoosterPopUp"));
    }

    /// <summary>It is the same popup, and the level before has left its banner there.</summary>
    [Fact]
    public void ADailyLevelShowsNoSuperBooster()
    {
        PlayerData.Progress = 20;
        _game.Finger.Tap("Play");
        // The banner must have been visible once in the normal popup. Otherwise its absence in the
        // daily one would prove nothing.
        _game.Until(() => IsOpen("PreBoosterPopUp") && _game.Finger.Sees("wingedShoe"));
        _game.Host.Run(1);
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        var popup = NelvoApplication.RootContainer.Resolve<ShowPreLevelPopupCommand>();
        popup.ExecuteAsync(GameState.DAILYQUEST, ButtonLocation.FailScreenRestartButton, isFromContinue: false, GameState.DAILYQUEST).Forget();
        _game.Until(() => IsOpen("PreBoosterPopUp"));
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees("wingedShoe"));
    }

    /// <summary>
    /// A progress of 7 leads to a bonus level and 8 to a normal one, so both kinds of popup are
    /// tried.
    /// </summary>
    [Theory]
    [InlineData(7, "Bonus level")]
    [InlineData(8, "Bigger start")]
    public void TwoTapsOpenOnePopupBeforeTheLevel(int progress, string words)
    {
        PlayerData.Progress = progress;
        NelvoApplication.RootContainer.Create<ContinueCommand>().Execute();
        _game.Host.Run(0.1f);
        // The second command comes 0.1 seconds after the first, while the first popup is still on
        // its way.
        NelvoApplication.RootContainer.Create<ContinueCommand>().Execute();
        _game.Until(() => _game.Finger.Sees(words));
        _game.Host.Run(2);
        // One tap must be enough to close everything. A second popup, open below or opened late,
        // would still be there after the two seconds.
        _game.Finger.Tap("close");
        _game.Host.Run(2);
        Assert.False(_game.Finger.Sees(words) || IsOpen("PreBoosterPopUp"));
    }

    [Fact]
    public void ChosenBoostersWorkInTheLevelAndAreSpent()
    {
        var (lightning, hourglass) = (Owned(PreBoosterKind.Lightning), Owned(PreBoosterKind.Hourglass));
        _game.Finger.Tap("Play");
        _game.Until(() => IsOpen("PreBoosterPopUp"));
        _game.Host.Run(1);
        _game.Finger.Tap("Lightning");
        _game.Host.Run(0.5f);
        _game.Finger.Tap("Play");
        _game.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
        // Only the chosen kind is paid for: Lightning falls by one and Hourglass stays as it was.
        Assert.Equal((lightning - 1, hourglass), (Owned(PreBoosterKind.Lightning), Owned(PreBoosterKind.Hourglass)));
        var level = NelvoApplication.RootContainer.Resolve<IHoleGameController>().CurrentLevelState!;
        Assert.Equal([PreBoosterKind.Lightning], level.ActivePreBoosters);
        // Lightning lets the hole begin at level 2.
        Assert.Equal(2, level.PlayerLevel.Value);
        // The next level may be a bonus level, whose popup has no boosters.
        EventManager.InvokePreLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        // Announcing another level without a new choice must not take a second Lightning.
        Assert.Equal(lightning - 1, Owned(PreBoosterKind.Lightning));

        static int Owned(PreBoosterKind kind) => NewPreboosterData.Instance.model.InventoryData[kind].Amount;
    }

    /// <summary>
    /// The error is told at the later of two moments, 3 seconds after the tap or the end of the
    /// download. A download of 1 second is told after 3, one of 4 seconds after 4.
    /// </summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(4, 4)]
    public void TheGameWaitsForAMissingLevelBeforeItReportsAnError(float download, float toldAfter)
    {
        var container = NelvoApplication.RootContainer;
        // The source has no file for any level, and the state below names level 4711 for index 10,
        // which is the player's progress. With the highest possible timestamp, no other state can
        // be newer.
        container.Resolve<LevelDataService>().SetLevelFileSource(new SilentSource(download));
        ((LevelStateService)container.Resolve<ILevelStateService>()).OnMessageReceivedAction(new LevelStateData
        {
            EventTimestamp = long.MaxValue,
            ProgressionLevels = [new LevelConfig { LevelIndex = 10, UniqTileBoardModels = [new TileBoardModel { LevelId = "4711", Duration = 60 }] }],
        });
        _game.Finger.Tap("Play");
        var (seconds, loadsFrom) = (0f, 0f);
        // Frames are run one by one to measure when each popup first appears. The limit of 10
        // seconds ends the loop if the error never comes, and the range check on the time then
        // fails.
        for (; !IsOpen("ConnectionLostPopup") && seconds < 10; seconds += 0.02f)
        {
            _game.Host.RunFrame(0.02f);
            if (loadsFrom == 0 && IsOpen("FailedToLoadPopup"))
                loadsFrom = seconds;
        }
        // Files are read in real time, and a busy machine has less of it.
        Assert.InRange(loadsFrom, 0.4f, 1.5f);
        // For an expected 3 seconds, anything from 2.85 to 4 passes. The upper side is wider
        // because a busy machine can only make the error later.
        Assert.InRange(seconds, toldAfter - 0.15f, toldAfter + 1);
        // The error must be alone: the loading popup has to go when it comes, and the level's own
        // popup must not open.
        Assert.False(IsOpen("FailedToLoadPopup") || IsOpen("PreBoosterPopUp"));
        _game.Host.Run(1);
        Assert.True(_game.Finger.Sees("Try again"));
    }

    /// <summary>
    /// Needs the lobby and a normal level next, since it waits for words that a bonus popup doesn't
    /// have. The pauses let the popup and then the level settle before the next step.
    /// </summary>
    private void EnterLevel()
    {
        _game.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Bigger start"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(2);
        _game.ReadLessons();
    }

    /// <summary>
    /// Tells what the screen manager counts as active, which can differ from what is still visible
    /// while a popup closes.
    /// </summary>
    private static bool IsOpen(string screen) => UIContainer.Instance!.screenManager!.IsScreenActive(screen);

    /// <summary>Has no level, and takes some time to answer the first request.</summary>
    private sealed class SilentSource(float seconds) : ILevelFileSource
    {
        /// <summary>
        /// Falls to 0 only after a wait has ended. With 4 seconds, a later request is answered at
        /// once, but one that comes during the first wait also takes 4.
        /// </summary>
        private float _seconds = seconds;

        public string? GetLevelAssetPath(int index) => null;

        public async Task<string?> GetLevel(int index)
        {
            await Wait.Seconds(_seconds);
            _seconds = 0;
            return null;
        }
    }
}
