/*
 * Joins the real booster services, from stock and input locks to effects, prices and usage counts,
 * and checks them without a level on the screen. The constructor builds them once per test around
 * one shared stock, input service and controller, so what one of them does is seen by the others.
 * Surroundings plays the rest of the game: tests change its properties to cover the board, move
 * the progress or offer a snapshot. Effects run on the host's ticks, and signals report them to
 * the lists that the tests compare.
 */
using Core;
using Core.Data.Runtime;
using Core.Event;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Data.SharedData.Levels;
using Levels;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.Core.Scripts.Stats;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.NelvoMaster.Scripts.Service;
using Modules.UI.Settings.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Boosters;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.BoosterLessons;
using Nelvora.Game.Tests.HoleGame.Rules;
using Nelvora.Game.Tests.Screens;
using News = Nelvora.Game.HoleGame.Signals.HoleGameBoosterActivationStateUpdateData;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Tests.Boosters;

/// <summary>Tests boosters from the tap on their button to the end of their effect.</summary>
public sealed class BoosterTests : RulesFixture
{
    /// <summary>
    /// Shared by the services below, so a change here reaches them at once, even after they were
    /// built.
    /// </summary>
    private readonly Surroundings _around = new();
    /// <summary>
    /// The price of 90 is what the tests with coins count on: 100 coins pay for one magnet, 50
    /// don't.
    /// </summary>
    private readonly FakeToggles _toggles =
        new() { On = { "booster_improvements_on", "triggered_booster_ftue" }, Defaults = { ["magnet-default-price"] = 90 } };
    /// <summary>
    /// Its remaining time is set by hand, so a level can be out of time without being played.
    /// </summary>
    private readonly StandingClock _clock = new();
    private readonly BoosterInputService _input = new();
    private readonly BoosterInventoryService _inventory;
    private readonly HoleGameBoosterController _boosters;
    private readonly BoosterManager _manager;
    private readonly BoosterManagerStats _usage;
    /// <summary>
    /// Collects the news about the compass from the constructor on, in the order in which they
    /// come.
    /// </summary>
    private readonly List<News> _compass;

    public BoosterTests()
    {
        _inventory = new BoosterInventoryService(new BoosterDataModelSaveLoad(), _toggles, _around, _around, new DefaultTimeProvider(), Logger);
        _usage = new BoosterManagerStats(_around);
        _boosters = new HoleGameBoosterController(_input, Logger, _around, _around, _around);
        var sender = new OutsideSender();
        // The prices need services for playing on that no test here uses, so idle ones are enough.
        var prices = new PriceService(
            new LevelBasedEconomyDataSaveLoad(), _around, _toggles, IdleService.Of<IPlayOnByVideo>(), IdleService.Of<IPlayOnUsage>());
        _manager = new BoosterManager(
            _inventory, _input, _boosters, _clock, _usage, prices, _around,
            IdleService.Serve(new AppCycleAnalyticsService(sender.Events, sender.BeginSession())));
        // Without this the host's time wouldn't reach the controller, and no booster would ever
        // end.
        Host.On(FramePhase.Tick, _boosters.Tick);
        _compass = Hear<HoleGameBoosterActivationStateUpdateSignal, BoosterType, News>(BoosterType.Compass);
    }

    [Fact]
    public void ABoosterWorksForItsTime_AndWaitsWhileTheBoardIsCovered()
    {
        var pauses = Hear<HoleGameTogglePauseBoostersSignal, bool>();
        Start(_boosters);
        // With 0 the duration comes from the configuration, which is 2.5 seconds for the compass.
        Assert.True(_boosters.TryUseBooster(BoosterType.Compass, 0));
        // A booster that runs can't be started again, and the refusal must not lengthen it.
        Assert.False(_boosters.TryUseBooster(BoosterType.Compass, 0));
        Host.Run(1);
        _around.IsCovered = true;
        Host.Run(5);
        // One second of the 2.5 has passed. The five seconds under cover don't count.
        Assert.Equal(1.5f, _boosters.GetActiveBoosters()[BoosterType.Compass], 0.1f);
        _around.IsCovered = false;
        Host.Run(1);
        // About half a second is left here, and the next run of a second ends it.
        Assert.True(State.CompassBoosterActive.Value);
        Host.Run(1);
        Assert.False(State.CompassBoosterActive.Value);
        // The news carry whole seconds, so 2.5 is told as 2. The pause between start and end is
        // told by its own signal, not as a second start.
        Assert.Equal([new News(true, 2, 2), new News(false, 0, 0)], _compass);
        Assert.Equal([true, false], pauses);
    }

    [Fact]
    public void ABrokenLevelGetsItsBoostersBackOnceTheSettingsClose()
    {
        // The mode and the snapshot have to be there before the start, which takes the 1.2 seconds
        // over from them.
        State.IsRecoveryMode = true;
        _around.LoadedSnapshot = new() { HoleGameRecoverySnapshotData = new() { ActiveBoosters = new() { [BoosterType.Compass] = 1.2f } } };
        Start(_boosters);
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Invoke(true);
        // While the settings are open the booster is known but not yet running.
        Assert.Empty(_compass);
        // The level may be interrupted again before that.
        Assert.Equal(1.2f, _boosters.GetActiveBoosters()[BoosterType.Compass]);
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Invoke(false);
        // Closing twice must not start the booster twice, so there is one piece of news below. It
        // tells the rest of 1.2 as 1 and the full 2.5 as 2.
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Invoke(false);
        Assert.Equal([new News(true, 1, 2)], _compass);
        // Leaving the level ends a running booster and says so, or its effect would stay on.
        _boosters.DeinitializeLevel();
        Assert.Equal(new News(false, 0, 0), _compass[^1]);
        Assert.Empty(_boosters.GetActiveBoosters());
    }

    /// <summary>
    /// Either the tap works and is paid for with one booster or 90 coins, or it is refused and
    /// takes nothing. Each refused row leaves stock and coins as they were.
    /// </summary>
    [Theory]
    [InlineData("owned", true, 1, 100)]
    [InlineData("owned and running", false, 2, 100)]
    [InlineData("bought", true, 0, 10)]
    [InlineData("too dear", false, 0, 50)]
    [InlineData("out of time", false, 2, 100)]
    [InlineData("without a duration", false, 2, 100)]
    public void ATapCostsWhatItBrings(string tried, bool isUsed, int left, int coins)
    {
        PlayerData.Coin = tried == "too dear" ? 50 : 100;
        // The configuration below gives this booster no duration, so it can't be started.
        var type = tried == "without a duration" ? BoosterType.SizeIncrease : BoosterType.Magnet;
        var booster = _inventory.GetBoosterHandler(type);
        _inventory.OnAppLoad();
        // Without stock the tap has to buy the booster. Otherwise 2 are owned and one of them is
        // used.
        booster.Set(tried is "bought" or "too dear" ? 0 : 2);
        _clock.Left = tried == "out of time" ? 0 : 50;
        Start(_boosters);
        // Goes past the manager straight to the controller, so this first use takes nothing from
        // the stock.
        if (tried == "owned and running")
            _boosters.TryUseBooster(type, 0);
        Assert.Equal(isUsed, _manager.TryClickBoosterButton(type));
        Assert.Equal((left, coins), (booster.BoosterViewData.Amount.Value, PlayerData.Coin));
    }

    /// <summary>
    /// The level is the progress plus one. The booster is locked before level 4, free for its
    /// tutorial in it and used from the stock afterwards.
    /// </summary>
    [Theory]
    [InlineData(3, BoosterStateKind.Locked, 0)]
    [InlineData(4, BoosterStateKind.FreeForTutorial, 3)]
    [InlineData(5, BoosterStateKind.Amount, 3)]
    public void ABoosterComesWithItsLevelAsAPresent(int level, BoosterStateKind state, int owned)
    {
        _toggles.Defaults["booster_compass_unlock_level"] = 4;
        _toggles.Defaults["booster_compass_initial_inventory"] = 3;
        // Goes through the levels one by one, as a player would, starting with level 3. For level
        // 5 the present is offered again after it was given, and there must still be 3.
        for (_around.GetProgress = 2; ; _around.GetProgress++)
        {
            _inventory.AttemptUnlockBoosters();
            _inventory.GiveBoosterInitialInventoryIfPlayerEligible();
            new BoosterTutorialTriggerService(_inventory, _toggles, _around, _around).ResetAndUpdateTutorialUnlockState();
            if (_around.GetProgress + 1 == level)
                break;
        }
        var compass = _inventory.GetBoosterHandler(BoosterType.Compass);
        Assert.Equal((state, owned), (compass.State, compass.BoosterViewData.Amount.Value));
    }

    /// <summary>The tutorial unlocks the booster, so players who have already seen it in this attempt must get it, too.</summary>
    [Fact]
    public async Task AResumedLevelHasItsBoosterWithoutAnotherLesson()
    {
        // Without this toggle the tutorial belongs to the start of the level. The progress of 3
        // means that level 4 is played.
        _toggles.On.Remove("triggered_booster_ftue");
        (_toggles.Defaults["booster_compass_unlock_level"], _around.GetProgress) = (4, 3);
        var seen = new TutorialsDataModel(new DataModelDirtyObserver(), null!, Logger) { Data = new() };
        (_around.LoadedSnapshot, _around.Kept) = (new(), true);
        var triggers = new BoosterTutorialTriggerService(_inventory, _toggles, _around, _around);
        // Gets the same trigger service as the test. The parts that would show a lesson are left
        // out or answer with null, as no lesson should be played.
        var lessons = new BoosterTutorialController(
            triggers, new(null!, null!, _boosters, _toggles, seen, new GameStateManagerWrapper()),
            _toggles, seen, _inventory, FakeLevel.Answering<IActionSequencerService>(static (_, _) => null), _around, Logger);
        var (compass, shown, button) = (_inventory.GetBoosterHandler(BoosterType.Compass), BoosterStateKind.None, new Listeners());
        // Notes the state at the moment when the button is told to update. Unlocked any later, the
        // button would still be drawn as locked.
        button.Listen<UpdateBoosterButtonUISignal>(() => { shown = compass.State; });
        await lessons.InitializeAsync();
        EventManager.InvokeLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        triggers.ResetAndUpdateTutorialUnlockState();
        // Preparing the level doesn't unlock the booster. That happens when the play screen is
        // ready.
        Assert.Equal(BoosterStateKind.Locked, compass.State);
        SignalBus.Get<HoleGamePlayScreenActivateCompleted>().Invoke();
        Assert.Equal(BoosterStateKind.FreeForTutorial, shown);
        button.End();
        await lessons.DeinitializeAsync();
    }

    /// <summary>
    /// If a level has several new boosters, only the first is announced. A tutorial at the start of a level hasn't waited for a moment.
    /// </summary>
    [Fact]
    public async Task ATutorialAtTheStartIsReportedAsNews()
    {
        _toggles.On.Remove("triggered_booster_ftue");
        (_toggles.Defaults["booster_compass_unlock_level"], _toggles.Defaults["booster_magnet_unlock_level"], _around.GetProgress) = (4, 4, 3);
        var seen = new TutorialsDataModel(new DataModelDirtyObserver(), null!, Logger) { Data = new() };
        var triggers = new BoosterTutorialTriggerService(_inventory, _toggles, _around, _around);
        var lessons = new BoosterTutorialController(
            triggers, new(null!, null!, _boosters, _toggles, seen, new GameStateManagerWrapper()),
            _toggles, seen, _inventory, FakeLevel.Answering<IActionSequencerService>(static (_, _) => null), _around, Logger);
        // Both signals write into one list, so the single entry also proves that no moment was
        // reported.
        var (told, reports) = (new List<string>(), new Listeners());
        reports.Listen<BoosterUnlockedSignal>((BoosterUnlockedSignal.Payload unlocked) => told.Add($"{unlocked.BoosterType}"));
        reports.Listen<BoosterTutorialTriggerMatchedSignal>((BoosterType type) => told.Add($"{type} at its moment"));
        await lessons.InitializeAsync();
        EventManager.InvokeLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        SignalBus.Get<HoleGamePlayScreenActivateCompleted>().Invoke();
        Assert.Equal(["Compass"], told);
        reports.End();
        await lessons.DeinitializeAsync();
    }

    [Fact]
    public void ABoosterThatIsFreeForAWhileCostsNothingOnceInEachLevel()
    {
        _toggles.Defaults["booster_compass_unlock_level"] = 4;
        // Two boosters and 15 minutes are given while the compass is locked. The state has to stay
        // locked in spite of both.
        _around.GetProgress = 1;
        _inventory.AttemptUnlockBoosters();
        var compass = _inventory.GetBoosterHandler(BoosterType.Compass);
        compass.Set(2);
        compass.AddTimeLimited(TimeSpan.FromMinutes(15));
        Assert.Equal(BoosterStateKind.Locked, compass.State);

        // Unlimited use that was given too early begins when the player knows the booster.
        _around.GetProgress = 4;
        _inventory.AttemptUnlockBoosters();
        // Adds to the time that was waiting: 15 and 15 minutes make the 30 that are checked below.
        compass.AddTimeLimited(TimeSpan.FromMinutes(15));
        // The clock was a year ahead when the time began.
        BoosterData.Instance.model.InventoryData[BoosterType.Compass].TimeLimitedActivationDateMs += 365 * TimeSpan.MillisecondsPerDay;
        // Has to notice that the time begins in the future and bring it back to now. Otherwise
        // more than a year would be left.
        _inventory.UpdateData();
        Assert.InRange(compass.TimeLeft.TotalMinutes, 29, 30);
        for (var level = 0; level < 2; level++)
        {
            // Stands for a new level, which brings one free use. After it the state falls back to
            // the stock, and the 2 owned boosters are untouched.
            _inventory.ResetTimeLimitedUsageCounts();
            Assert.Equal(BoosterStateKind.TimeLimited, compass.State);
            compass.Use();
            Assert.Equal((BoosterStateKind.Amount, 2), (compass.State, compass.BoosterViewData.Amount.Value));
        }
        // 1,800,000 milliseconds are 30 minutes. With the beginning moved back that far the time
        // is over, and a new level brings no free use.
        BoosterData.Instance.model.InventoryData[BoosterType.Compass].TimeLimitedActivationDateMs -= 1_800_000;
        _inventory.ResetTimeLimitedUsageCounts();
        Assert.Equal((BoosterStateKind.Amount, false), (compass.State, compass.IsTimeLimitedRemaining()));
    }

    /// <summary>Otherwise leaving the game would make it cheaper to play on.</summary>
    [Fact]
    public async Task ABrokenLevelRemembersWhatWasUsedInIt()
    {
        await _usage.InitializeAsync();
        _usage.IncreasePlaOnUsage(outOfTime: true);
        _usage.IncreasePlaOnUsage(outOfTime: false);
        _usage.IncreasePlaOnUsage(outOfTime: false);
        _usage.IncreaseTotalUsageAmount(BoosterType.Compass, coins: 0);
        // The count is the same whether a use was paid for with coins or not.
        _usage.IncreaseTotalUsageAmount(BoosterType.Magnet, coins: 90);
        (_around.LoadedSnapshot, _around.Kept) = (new(), _usage.Serialize());
        EventManager.InvokePreLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        // The loaded counts replace the present ones. If they were added, this would be 2 and 4.
        Assert.Equal((1, 2), (_usage.GetPlayOnOutOfTimeUsage(), _usage.GetPlayOnBombUsage()));
        Assert.Equal((1, 1), (_usage.GetTotalBoosterUsageAmount(BoosterType.Compass), _usage.GetTotalBoosterUsageAmount(BoosterType.Magnet)));
        // The kept counts can still be loaded, but without a snapshot it is a new attempt, which
        // starts from 0.
        _around.LoadedSnapshot = null;
        EventManager.InvokePreLevelInitializeEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        Assert.Equal((0, 0), (_usage.GetPlayOnTotalUsage(), _usage.GetTotalBoosterUsageAmount(BoosterType.Magnet)));
        await _usage.DeinitializeAsync();
    }

    [Fact]
    public void WithoutBoostersAnOfferOpens_IfThereIsOne()
    {
        // With this promotion on, a tap without stock opens an offer instead of buying, although
        // 1000 coins would pay for the magnet.
        _toggles.On.Add("qv_boosters_permanent_promotion");
        var offered = Hear<BoosterClickToPurchaseSignal, BoosterType>();
        PlayerData.Coin = 1000;
        _inventory.OnAppLoad();
        Start(_boosters);
        Assert.False(_manager.TryClickBoosterButton(BoosterType.Magnet));
        Assert.Equal([BoosterType.Magnet], offered);
        _inventory.GetBoosterHandler(BoosterType.Magnet).Set(1);
        Assert.True(_manager.TryClickBoosterButton(BoosterType.Magnet));
        // Neither the offer nor the use of an owned booster takes coins.
        Assert.Equal(1000, PlayerData.Coin);
    }

    [Theory]
    [InlineData("lock", false)]
    [InlineData("other lock", true)]
    [InlineData("disabled", false)]
    [InlineData("running action", false)]
    [InlineData("next level", true)]
    public async Task ABoosterStartsOnlyWhenNobodyHoldsIt(string held, bool canStart)
    {
        await _input.InitializeAsync();
        _input.Lock("popup");
        // The same name locks twice but is unlocked once. The row "other lock" expects that to be
        // enough, so locks are held by name and not counted.
        _input.Lock("popup");
        if (held != "lock")
            _input.Unlock("popup");
        if (held == "disabled")
            _input.Disable(BoosterType.Compass);
        // An action that was begun and not ended blocks boosters. In the last row the start of a
        // level has to clear it.
        if (held is "running action" or "next level")
            _input.RecordInputActionStart(InputActionType.Tutorial);
        if (held == "next level")
            SignalBus.Get<LevelStartSignal>().Invoke();
        Assert.Equal(canStart, _input.CanStartBooster(BoosterType.Compass));
        await _input.DeinitializeAsync();
    }

    /// <summary>An interrupted level must neither lose nor repeat its free use, and must never use up the unlimited time.</summary>
    [Fact]
    public void AFreeUseComesBackWithItsLevel()
    {
        _inventory.OnAppLoad();
        var compass = _inventory.GetBoosterHandler(BoosterType.Compass);
        compass.AddTimeLimited(TimeSpan.FromMinutes(15));
        compass.Use();
        // Brings the free use back, as at the start of a level. The next line then has to take it
        // away again.
        _inventory.ResetTimeLimitedUsageCounts();
        // False says that the free use of this level is gone. With nothing in stock the booster
        // can just be bought.
        compass.UpdateTimeLimitedStateImmediate(false);
        Assert.Equal((BoosterStateKind.WithPrice, false), (compass.State, compass.CanUse()));
        compass.UpdateTimeLimitedStateImmediate(true);
        Assert.Equal((BoosterStateKind.TimeLimited, true), (compass.State, compass.CanUse()));
        // Taking the use away and giving it back changes nothing about the time that is left.
        Assert.InRange(compass.TimeLeft.TotalMinutes, 14, 15);
    }

    /// <summary>
    /// One object for several interfaces, so that a test sets the whole situation in one place.
    /// Members without a setter answer with a quiet default: online, no expired event, nothing
    /// dropped.
    /// </summary>
    private sealed class Surroundings
        : ILevelRaycastDetectorController, ILevelRecoveryModeStateProvider,
        IReadOnlyConfigurationResolver, IPlayerProgress, IGameStateManager, IOfflineService
    {
        public bool IsCovered { get; set; }
        public LevelRecoverySnapshot? LoadedSnapshot { get; set; }
        public int GetProgress { get; set; } = 20;
        public int GetRound => -1;
        public GameState GameState => GameState.NORMALSEQUENCE;
        public string FailReason => "";
        public bool IsSnapshotLoaded => LoadedSnapshot != null;
        public bool IsSnapshotFromExpiredEgt => false;
        public bool HasDroppedLevel => false;
        public bool LevelRecoveryModeIsActive => false;
        public bool IsActiveAndFileExist => false;
        public bool ShouldStartSavingLoop => false;
        public IBoardLayoutData? LevelLayoutData => null;
        public Task PrepareSnapshotIfAvailable() => Task.CompletedTask;
        /// <summary>
        /// The durations are chosen to differ: 2.5 seconds for the compass, 2 for the magnet and
        /// none for the third. Only two boosters have a tutorial.
        /// </summary>
        public GameConfig? AdminConfiguration { get; } = JsonConvert.DeserializeObject<GameConfig>(
            """{"boostersConfig":{"Compass":{"metadata":{"duration":2.5}},"Magnet":{"metadata":{"duration":2}},"SizeIncrease":{"metadata":{}}},"tutorials":{"boosterTutorials":{"Magnet":{},"Compass":{}}}}""");

        public bool IsEnable => true;
        public GameplayMode CurrentMode => GameplayMode.Online;
        public bool IsOffline => false;
        public bool IsOnline => true;
        public bool OfflineModeIsReadyToUse => true;
        public void OnLoginFailure() { }

        public bool IsBlocked() => IsCovered;
        public void Register(LevelRaycastDetector detector) { }
        public void Unregister(LevelRaycastDetector detector) { }

        /// <summary>
        /// Null means that nothing was stored. Otherwise it has to fit the type that the reader
        /// asks for.
        /// </summary>
        public JToken? Kept { get; set; }

        /// <summary>
        /// Answers every domain with the same value, so a test can keep the data of one service at
        /// a time.
        /// </summary>
        public bool TryLoadGameStateData<T>(string domain, out T data)
        {
            data = Kept == null ? default! : Kept.ToObject<T>()!;
            return Kept != null;
        }
    }
}
