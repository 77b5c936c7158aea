/*
 * Starts a real level without the lobby and checks its play screen together with the board: goals,
 * boosters, compass, camera, gates and the older screen. Play stores the progress, starts the game
 * on a stage and returns when the level's state exists; Draw does the same with a board written as
 * text. After that, most steps are signals or events sent in place of a player's action, followed
 * by a run of frames and a look at the screen or the world. Level and Screen read the running
 * game, so they are of use only after Play.
 */
using System.Numerics;
using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Modules.SuperBooster;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Boosters;
using Nelvora.Game.Gallery;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.Play;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>Tests a real level with its whole screen.</summary>
public sealed class PlayScreenTests : IDisposable
{
    private readonly WholeGame _game;
    /// <summary>
    /// Read by the function given to the game, which captures the field and not its value. Play
    /// must therefore set it before it starts the game.
    /// </summary>
    private int _progress;

    /// <summary>
    /// The game is created here and not at its field, because a field initializer can't refer to
    /// another field of the instance.
    /// </summary>
    public PlayScreenTests() => _game = new(() => PlayerData.Progress = _progress);

    private GameHost Host => _game.Host;
    /// <summary>
    /// Resolved at each use, since the root container is only there once Play has started the game.
    /// </summary>
    private static IHoleGameController Level => NelvoApplication.RootContainer.Resolve<IHoleGameController>();
    private static HoleGamePlayScreen Screen => (HoleGamePlayScreen)UIContainer.Instance!.screenManager!.GetScreen("HoleGamePlayScreen")!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void SwallowedGoalsFlyToTheirCount_AndBoostersCanBeUsed()
    {
        Play(progress: 8);
        var goal = Level.CurrentLevelState!.Goals!.GetAt(0);
        // The count is noted before the signal, together with an item on the board whose id is the
        // goal's key. The signal then reports that very item as swallowed.
        var (left, item) = (goal.Value.Value, Level.CurrentLevelState.Items.First(item => item.Value.Id == goal.Key));
        SignalBus.Get<HoleGameItemEnteredHoleSignal>().Invoke(item.Key, goal.Key);
        // The number must change when the thing arrives, not when it is swallowed: after 0.3
        // seconds it is the old one, after 1.8 one less.
        Host.Run(0.3f);
        Assert.True(_game.Finger.Sees($"{left}"));
        Host.Run(1.5f);
        Assert.True(_game.Finger.Sees($"{left - 1}"));

        var compass = NelvoApplication.RootContainer.Resolve<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Compass);
        // With the tutorial's free state off, a use is taken from the stock, so 2 become 1.
        compass.EnableToggleTriggeredTutorialFreeState(false);
        compass.Set(2);
        Tap("compass");
        Assert.Equal(1, compass.BoosterViewData.Amount.Value);
        Assert.Equal(3, Host.World.FindAll<HoleGameCompassItemView>().Count());
    }

    /// <summary>The game may restart while prizes still fly.</summary>
    [Fact]
    public void APrizeCanLandOnAButtonThatGoes()
    {
        Play(progress: 8);
        var compass = NelvoApplication.RootContainer.Resolve<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Compass);
        compass.EnableToggleTriggeredTutorialFreeState(false);
        compass.Set(2);
        var button = Host.World.FindAll<BoosterButtonController>().First(static button => button.BoosterType == BoosterType.Compass);
        // The order matters: the prize arrives first and the button is destroyed right after. The
        // following second gives anything the arrival has begun the time to run without its
        // button.
        SignalBus.Get<CollectibleArrivedSignal>().Invoke(new GiftData(1, (int)BoosterType.Compass, GiftType.Booster));
        button.SceneObject.Destroy();
        Host.Run(1);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void TheSuperBoostersDoorTellsWhatItTakes()
    {
        Play(progress: 3);
        Tap("superBooster");
        // The text begins with the Unicode object replacement character, which holds the place of
        // a picture within text.
        Assert.True(_game.Finger.Sees("\uFFFC Unlocks at\nlevel 22"));
        // Without a config and switched off, the same button must answer "Coming soon" instead of
        // naming a level.
        NelvoApplication.RootContainer.Resolve<SuperboosterService>().Handler.Initialize(config: null, isOn: false, hasLeftLevel: false);
        Host.Run(5);
        Tap("superBooster");
        Assert.True(_game.Finger.Sees("Coming soon"));
    }

    [Fact]
    public void TheCompassPointsToEachOfTheNearestGoals_WhateverTheirSize()
    {
        // Counted from the top left, the hole is in column 2 of row 3. The balls lie in row 2, at
        // most about 1.4 cells away, and the watermelons in row 0, at least 3 away. Both are
        // goals, so only the distance should decide, though a watermelon is larger.
        Draw("""
            goals watermelon ball
            map
            .....
            .....
            .....
            ..@..
            .....
            drawing
            watermelon 0,0 to 4,0 x5
            ball 1,2 2,2 3,2
            """);
        var level = Level.CurrentLevelState!;
        SignalBus.Get<HoleGameBoosterActivationStateUpdateSignal>().Invoke(BoosterType.Compass, new(true, 10, 10));
        // Each pointer's target index is turned back into an item's id. One pointer to a
        // watermelon would already fail the test.
        Assert.Equal(
            ["ball", "ball", "ball"], Host.World.FindAll<HoleGameCompassItemView>().Select(pointer => level.Items[pointer.TargetIndex].Id));
    }

    [Fact]
    public void ABonusLevelCountsItsCoins()
    {
        Play(progress: 8, "level_08");
        // The coins are the only goal in such a level, so there must be exactly one goal view.
        Assert.Single(Host.World.FindAll<HoleGameGoalItemView>());
    }

    /// <summary>Tests the market of level 16. Things below a cart must not press it and its load through each other.</summary>
    [Fact]
    public void CartsDriveToAndFroWithTheirLoad()
    {
        Play(progress: 15, "level_16");
        var layout = Level.CurrentLevelLayout!;
        var cart = layout.Elements.Where(element => element.ItemId == "cart").ElementAt(1);
        // Puts four cookies around the second cart, 1.7 to each side and 1.36 before and behind
        // it, where they can get below it as it drives.
        foreach (var corner in (Vector3[])[new(1.7f, 0, 1.36f), new(-1.7f, 0, 1.36f), new(1.7f, 0, -1.36f), new(-1.7f, 0, -1.36f)])
            layout.Elements.Add(new() { Id = $"{corner}", ItemId = "cookie", Position = cart.Position + corner });
        // The level is ended and started again, because the cookies were added to a layout that
        // had already been built.
        Level.DeinitializeLevel();
        Level.StartLevel(layout, 75, 10, 16, isBonusLevel: false);
        var (level, items) = (Level.CurrentLevelState!, Level.LevelView!.ItemsView);
        Level.LevelView.PlayerView.SetPlayerPosition(new Vector3(0, 0, 14));
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        Host.Run(6.5f);
        // The load must have gone sideways with its cart by more than 0.3, in either direction. A
        // height from -0.1 to 0.3 of where it began means that it has neither sunk into the cart
        // nor been thrown up.
        Assert.All(level.Items.Values.Where(item => item.IsGrouped), item =>
            Assert.True(WayOf(item) is { X: > 0.3f or < -0.3f, Y: > -0.1f and < 0.3f }, $"{item.Id} {WayOf(item)}"));
        // Nothing lies in the way of the other two, so they mustn't catch on the floor either.
        Assert.All(level.Items.Values.Where(item => item.Id == "cart").Skip(2), item => Assert.Equal(1.5f, WayOf(item).X, 0.1f));

        // Gives how far an item is from where it was placed, so 0 on an axis means no movement
        // along it.
        Vector3 WayOf(HoleGameLevelItemState item) => items.GetItemPosition(item.Index) - item.SpawnPosition;
    }

    /// <summary>The board is seen after the lessons, and until the hole moves.</summary>
    [Fact]
    public void TheWholeBoardIsSeenUntilTheHoleMoves()
    {
        Play(progress: 8);
        // The zoom is switched on before the level starts again, with its distance and duration in
        // the layout. Otherwise the start would already be over without it.
        NelvoApplication.RootContainer.Resolve<IHoleGameConfigService>().GeneralLevelConfig!.StartLevelZoomEnabled = true;
        var layout = Level.CurrentLevelLayout!;
        (layout.StartLevelZoomDistance, layout.StartLevelZoomDuration) = (2, 1);
        Level.DeinitializeLevel();
        Level.StartLevel(layout, 75, 10, 5, isBonusLevel: false);
        Host.Run(0.1f);
        var camera = ((HoleGamePlayerView)Level.LevelView!.PlayerView).CameraFollow;
        // FirstZoom is the normal view. Before the lessons end, the camera may be at most 6%
        // further out; after them, it must be more than 10% out.
        Assert.InRange(camera.Zoom, 0, HoleGamePlayerView.FirstZoom * 1.06f);
        SignalBus.Get<HoleGameBlockerTutorialsCompletedSignal>().Invoke(true);
        Host.Run(4);
        Assert.True(camera.Zoom > HoleGamePlayerView.FirstZoom * 1.1f, $"{camera.Zoom}");
        // The start of the clock stands for the hole's first move and must bring the camera back
        // within two seconds, aimed near the hole and not at the middle of the board.
        SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Invoke("");
        Host.Run(2);
        Assert.InRange(camera.Zoom, 0, HoleGamePlayerView.FirstZoom * 1.06f);
        Assert.True(Vector3.Distance(Host.Part<BoardRenderer>().Camera.Target, Level.LevelView.PlayerView.PlayerPosition) < 5);
    }

    [Fact]
    public void ANewPlayerHasNothingToDoButPlay()
    {
        Play(progress: 0);
        Assert.False(_game.Finger.Sees("compass") || _game.Finger.Sees("gear"));
        // Ending the lesson brings back the gear alone. The compass has to stay away at this
        // progress.
        SignalBus.Get<HoleGameLevelTutorialCompletedSignal>().Invoke();
        Host.Run(0.1f);
        Assert.False(_game.Finger.Sees("compass"));
        Assert.True(_game.Finger.Sees("gear"));
    }

    /// <summary>Anything that covers the middle of the board stops the level. In the smaller window, the gear is where the middle was.</summary>
    [Fact]
    public void ALevelGoesOnInAWindowOfAnotherSize()
    {
        Play(progress: 8);
        Host.Part<CanvasRenderer>().HeadlessSize = new(267, 505);
        // Gives the screen a moment to be laid out in the new size before the detector is asked.
        Host.Run(0.1f);
        Assert.False(NelvoApplication.RootContainer.Resolve<ILevelRaycastDetectorController>().IsBlocked());
    }

    [Fact]
    public void OnlyTwoGatesAreFollowedAtOnce_TheEasiestFirst()
    {
        Play(progress: 8);
        // The ids follow the places in the array, so gate 0 needs 9, gate 1 needs 5 and gate 2
        // needs 7. The easiest isn't the first, which shows that the screen sorts them.
        var gates = new[] { 9, 5, 7 }.Select((amount, id) =>
            new HoleGameGoalBlockerGroupData { BlockerGroupId = id, BlockerGoalAmount = amount, BlockerType = HoleGameBlockerType.Gate });
        var layout = new HoleGameLevelLayout
        {
            BlockersConfigurationData =
                new() { GoalBlockerDataByType = new() { [HoleGameBlockerType.Gate] = gates.ToDictionary(gate => gate.BlockerGroupId) } },
        };
        // The screen gets its gates through its arguments, so it is closed and opened again with
        // the new layout. The level and its view stay the same.
        Screen.Deactivate(new CloseScreenArguments());
        Screen.Activate(new HoleGamePlayScreenArguments(Level.CurrentLevelState!, Level.LevelView!, layout));
        Host.Run(1);
        Assert.Equal([true, true, false], Followed());
        // Gate 1 is the one that needs 5. When it is done, its place goes to the gate that needs
        // 9, and 7 stays.
        SignalBus.Get<GoalBlockerProgressCompletedSignal>().Invoke(HoleGameBlockerType.Gate, 1);
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Gate, 1);
        Host.Run(2);
        Assert.Equal([false, true, true], Followed());

        // Asks for the counts in the fixed order 5, 7, 9, so the expected values don't depend on
        // where the screen puts them.
        IEnumerable<bool> Followed() => ((int[])[5, 7, 9]).Select(amount => _game.Finger.Sees($"0/{amount}"));
    }

    [Fact]
    public void TheSecondLevelShowsItsOwnExtraExperience()
    {
        Play(progress: 8);
        // Started without ending the first level, so the single view below proves that the new
        // level has replaced the old one.
        Level.StartLevel(Level.CurrentLevelLayout!, 50, 10, 5, isBonusLevel: false);
        Assert.Single(Host.World.FindAll<HoleGameLevelView>());
        Host.Run(1);
        Assert.False(_game.Finger.Sees("xpExtra"));
        NelvoApplication.RootContainer.Resolve<IHoleGameExtraXpPreBoosterController>().Activate();
        Host.Run(0.2f);
        // The extra experience must show on the second level's screen, with its clock at 20
        // seconds.
        Assert.True(_game.Finger.Sees("xpExtra") && _game.Finger.Sees("0:20"));
    }

    [Fact]
    public void TheOlderPlayScreenShowsTheWayThroughTheBoards()
    {
        Play(progress: 8);
        var screens = UIContainer.Instance!.screenManager!;
        screens.OpenScreen("PlayScreen", new ScreenArguments(8, 0, true));
        ((PlayScreen)screens.GetScreen("PlayScreen")!).GetTopUISelectorInLevel()!.Initialize();
        // Announces three boards with the first one, index 0, in play.
        EventManager.InvokeOnBoardCreated(0, 3);
        EventManager.InvokeTimerChanged(125.9);
        Host.Run(1.5f);
        // 125.9 seconds are 2 minutes and 5.9 seconds. The fraction is cut off and not rounded, or
        // it would be 02:06.
        Assert.True(_game.Finger.Sees("02:05"));
        Assert.Equal([true, false, false], Filled());
        // Index 2 is the last of the three boards. Going there directly must also fill the one
        // that was skipped.
        EventManager.InvokeOnBoardChangedEvent(2);
        Host.Run(1.5f);
        Assert.Equal([true, true, true], Filled());
        screens.CloseScreen("PlayScreen");
        Host.Run(1.5f);
        Assert.False(_game.Finger.Sees("02:05"));

        // Takes the found items at the odd places 1, 3 and 5, one for each board, and tells
        // whether each picture is completely filled.
        IEnumerable<bool> Filled() =>
            Host.World.FindAll<BoardProgressItem>().Where((_, i) => i % 2 == 1).Select(item => item.SceneObject.Get<Image>()!.FillAmount == 1);
    }

    /// <summary>
    /// Turns a written plan into a stage. The task is already complete, so the level has no file to
    /// wait for.
    /// </summary>
    private void Draw(string plan) =>
        Play(progress: 8, () => LevelStage.Build("drawn", () => Task.FromResult(TrickStages.Compose(LevelPlanFile.Parse(plan)))));

    /// <summary>
    /// The level's name must be a known one, since a missing stage isn't handled here. The progress
    /// and the stage are independent of each other.
    /// </summary>
    private void Play(int progress, string level = "level_05") => Play(progress, LevelStage.Find(level)!);

    private void Play(int progress, Func<SceneObject> stage)
    {
        _progress = progress;
        _game.Start(stage);
        // The context is checked first, because Level can't be resolved before it exists. The
        // three seconds after that let the start of the level pass.
        _game.Until(static () => NelvoApplication.RootContext != null && Level.CurrentLevelState != null);
        Host.Run(3);
    }

    private void Tap(string icon)
    {
        _game.Finger.Tap(icon);
        Host.Run(0.1f);
    }
}
