/*
 * Runs HoleGameLevelManager through starting, winning, restarting and giving up a level, with
 * fakes around it. The constructor registers the services and starts a level, so each test begins
 * in the middle of a running one. Tests then send signals, let the host run for a while and
 * compare the player's data, the board's calls and the win screen. PlayerData and the signal bus
 * are static, so values are compared with those read at the beginning, and a test's own listeners
 * are removed again.
 */
using Core.Analytics;
using Core.Signal;
using Data.DataBaseNS;
using Data.SharedData.Levels;
using Levels;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Nelvora.Core.StartUp;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Masters;
using Nelvora.Game.Rewards.ContentChests;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.HoleGame.Rules;

public sealed class LevelFlowTests : RulesFixture
{
    /// <summary>
    /// Field initializers run before the base constructor, so this manager is built before the
    /// service locator is cleared and filled.
    /// </summary>
    private readonly HoleGameLevelManager _manager = new();
    private readonly FakeLevel _board = new();
    private readonly StandingClock _clock = new();
    private readonly WinScreen _winScreen = new();
    private readonly CoinsOnBoard _coinsOnBoard = new();

    public LevelFlowTests()
    {
        ReflectionUtility.Register(typeof(PlayerData).Assembly);
        // The base constructor has emptied the locator, so these services have to be put back
        // before the manager is initialized.
        ServiceLocator.Add(IdleService.Of<IPreboosterInventoryService>());
        ServiceLocator.Add(IdleService.Of<ILevelResultService>());
        ServiceLocator.Add(IdleService.Of<IRewardMultiplierService>());
        var settings = new HoleGameConfigService(Logger, new FakeToggles());
        // The settings are applied without any data, so the tests run on what the service makes of
        // null.
        settings.Apply(null);
        // The duration of 45 given here is the fallback for a level that the clock has no config
        // for. The clock normally says 100.
        ShownAlone.In(
            Host, _board, Logger, _clock, settings, _coinsOnBoard, _winScreen, new LevelPrizes([new StoreCoinState(Logger)], new(Logger, []), Logger),
            new OneLevel(), new RegularLevels(), new NoLevelRecovery(), FakeLevel.Answering<IRewardMultiplierService>(static (_, _) => 1),
            FakeLevel.Answering<ILevelProgressService>(static (_, _) => new LevelProperty([], tryCount: 0, duration: 45, isDailyQuiz: false)));
        Host.World.Add(_manager.Whole);
        // The services must be in place by now. Initialize comes before the two level steps, and
        // both steps get the same details.
        _manager.Initialize();
        var details = new LevelEntranceDetails(GameState.NORMALSEQUENCE);
        _manager.LevelInitialize(details);
        _manager.LevelStart(details);
    }

    [Fact]
    public void AnErrorOnTheWayLeavesNobodyInAWonLevel()
    {
        // Two listeners throw, one on the pause and one on the win. Fail subscribes ahead of Give,
        // so Give is reached only if the error doesn't stop the later listeners.
        static void FailToPause() => throw new InvalidDataException("nobody can pause");
        static void Fail(int progress, int next, LevelDifficulty difficulty) => throw new InvalidDataException("a listener fails");
        var (progress, coins, prizes) = (PlayerData.Progress, PlayerData.Coin, 0);
        void Give(int progress, int next, LevelDifficulty difficulty) => prizes++;
        SignalBus.Get<LevelPauseSignal>().Subscribe(FailToPause);
        SignalBus.Get<PreLevelWinSignal>().Subscribe(Fail);
        SignalBus.Get<PreLevelWinSignal>().Subscribe(Give);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1);
        // Naming the same local function again yields an equal delegate, so it is found and
        // removed. Left in place, these would throw in later tests, as the bus is static.
        SignalBus.Get<LevelPauseSignal>().Unsubscribe(FailToPause);
        SignalBus.Get<PreLevelWinSignal>().Unsubscribe(Fail);
        SignalBus.Get<PreLevelWinSignal>().Unsubscribe(Give);
        Assert.Equal(1, prizes);
        // A loss that comes after the win must not change the state or keep the screen away.
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        // The win was sent with 1, and the screen comes between 0.9 and 1.2 seconds later. Tests
        // that send 0 find it after 0.1.
        Host.Run(0.9f);
        Assert.Equal((LevelState.LevelWon, 0), (_manager.levelState, _winScreen.Shown));
        Host.Run(0.3f);
        Assert.Equal((1, progress + 1, coins + 10), (_winScreen.Shown, PlayerData.Progress, PlayerData.Coin));
        Assert.Equal(["nobody can pause", "a listener fails"], Logger.Errors);
    }

    [Fact]
    public void AWinsPrizesAreSavedBeforeTheyAreShown()
    {
        var (progress, coins) = (PlayerData.Progress, PlayerData.Coin);
        _coinsOnBoard.Swallowed = 30;
        ContentChestManager.Initialize();
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1);
        // No frame has run yet: the level's 10 coins and the 30 swallowed ones are booked within
        // the signal. The chest sees the raised progress, so saving comes before it.
        Assert.Equal((progress + 1, coins + 40, progress + 1), (PlayerData.Progress, PlayerData.Coin, _winScreen.ChestTakenAt));
        Assert.Equal((1, 10), ContentChestData.GetCompleteRatio(isOffSeason: false));
        // Coins swallowed while the screen is awaited are still paid. The total becomes 10 + 35 =
        // 45, so just the 5 new ones are added.
        _coinsOnBoard.Swallowed = 35;
        Host.Run(0.5f);
        Assert.Equal((coins + 45, 0), (PlayerData.Coin, _winScreen.Shown));
        // Showing the screen must not pay anything again.
        Host.Run(1);
        Assert.Equal((coins + 45, 1), (PlayerData.Coin, _winScreen.Shown));
        // All of them are given again if another device's states replace these.
        Assert.Equal(45, StatesVersionData.Instance.model.Prizes[progress + 1]["coins"]);
    }

    /// <summary>
    /// The win itself counts: 4 + 1 = 5 leads to the lobby, 5 + 2 + 1 = 8 goes on, and 5 + 4 + 1 =
    /// 10 leads to the room. As 10 fits both periods, the room goes before the lobby. A round of -1
    /// takes nothing away.
    /// </summary>
    [Theory]
    [InlineData(4, -1, WinScreenFlowController.WinScreenAction.ReturnToLobby)]
    [InlineData(5, 2, WinScreenFlowController.WinScreenAction.GoToNextLevel)]
    [InlineData(5, 4, WinScreenFlowController.WinScreenAction.ReturnToRoom)]
    public void MastersRoundsCountForTheWayHomeAsLevelsDo(int progress, int round, WinScreenFlowController.WinScreenAction way)
    {
        BackToLobbyData.Config = new() { returnToLobbyPeriod = 5, returnToRoomPeriod = 10 };
        (PlayerData.Progress, PlayerData.Round) = (progress, round);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        Host.Run(0.1f);
        Assert.Equal(way, _winScreen.Way);
    }

    [Fact]
    public void WithoutTheBackendsListALevelLastsAsLongAsTheGamesOwnSays()
    {
        // The clock now returns null for a level's config, and the restart has to turn to the
        // progress service with its 45 seconds.
        _clock.KnowsLevels = false;
        _manager.LevelRestart(new(GameState.NORMALSEQUENCE));
        Assert.Equal("start 7 for 45 s", _board.Calls[^1]);
    }

    [Fact]
    public void ALevelThatWasGivenUpCannotBeWon_ThoughItsBoardIsSeenUntilTheLobby()
    {
        _manager.LevelCancel(new LevelCancelParams(GameState.NORMALSEQUENCE));
        Assert.Equal(("quit", LevelState.LevelCancelled), (_manager.LevelFailReason, LevelHistoryData.GetLastLevelHistory().levelState));
        // Sent with 0, a win would show its screen within the time run here.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        Host.Run(0.1f);
        // The end belongs to the level before.
        Assert.Equal(("end, start 7 for 100 s", 0), (string.Join(", ", _board.Calls), _winScreen.Shown));
    }

    private sealed class WinScreen : IWinScreenRevampService
    {
        public int Shown { get; private set; }
        public int? ChestTakenAt { get; private set; }
        public WinScreenFlowController.WinScreenAction? Way { get; private set; }
        /// <summary>
        /// Keeps the progress at the moment of the call, which tells whether it was raised before
        /// or after.
        /// </summary>
        public void TakeChests(WinScreenArguments winScreenArguments, IAsset? overrideScreen) => ChestTakenAt = PlayerData.Progress;
        public void Show(WinScreenArguments winScreenArguments, IAsset? overrideScreen) =>
            (Shown, Way) = (Shown + 1, winScreenArguments.WinScreenAction);
    }

    private sealed class CoinsOnBoard : IHoleGameInLevelRewardsController
    {
        /// <summary>
        /// Tests raise this during a level, also after the win, to act as coins swallowed late.
        /// </summary>
        public int Swallowed { get; set; }
        public int GetCoinsAmount() => Swallowed;
        public int GetPackAmount() => 0;
        public List<GenericRewardsData> ConsumedRewards => [];
        public void OnLevelWin(InventoryUpdatePayload? inventoryUpdatePayload) { }
        public int GetConsumedGoalItemCount() => 0;
        public List<string> GetBonusLevelGoalIds(HoleGameLevelState state) => [];
        public string GetGoalGroupId(string itemId) => "";
        public void DecorateEventLevelStart(IAnalyticsEvent analyticsEvent) { }
        public void DecorateEventLevelEnd(IAnalyticsEvent analyticsEvent) { }
    }

    private sealed class OneLevel : ILevelService
    {
        public DateTime CurrentlySelectedDailyDate => default;
        public int ConsecutiveAvailableLevelsCount => 1;
        public bool CanBeginNextLevel => true;
        /// <summary>
        /// The empty accessors drop each listener, so the event is never raised.
        /// </summary>
        public event Action<IBoardLayoutData>? OnLevelDownloaded { add { } remove { } }
        public IBoardLayoutData GetBoard(int id) => new HoleGameBoardLayoutData { HoleGameLayout = new HoleGameLevelLayout() };
        /// <summary>
        /// The first id is the one played, as the board's "start 7" shows.
        /// AreBoardsValidForNextAttempt names the same id and has to agree with it.
        /// </summary>
        public List<int> GetBoardIdsForCurrentAttempt(GameState gameState, INelvoMasterProgressService masters) => [7, 8];
        public Task<bool> DownloadLevelsForFutureAttemptsAsync(int normalAttempts, int nelvoMastersAttempts) => Task.FromResult(true);
        public void Deinitialize() { }

        public bool TryGetBoard(int id, out IBoardLayoutData? board)
        {
            board = GetBoard(id);
            return true;
        }

        public (bool valid, bool compatibilityPopupOpened, int boardId, string cause) AreBoardsValidForNextAttempt(
            GameState gameState, INelvoMasterProgressService masters) =>
            (true, false, 7, "");
    }
}
