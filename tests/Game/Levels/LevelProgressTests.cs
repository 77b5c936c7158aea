/*
 * Checks which level or board belongs to a progress or a day, and what is kept from earlier
 * attempts. Some tests use a single class with small data: the masters' order, the shipped
 * catalogue and the move of old attempt counts. The others run the level service in a
 * LevelsFixture: they bind their own data, March or Moved, then call LevelServiceBootstrap.Install
 * and, for the daily puzzle, choose the day with OnDailyDateTimeChangedSignal.
 */
using Core.Event;
using Core.GameLoop;
using Core.NewInitializationFlow;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.Level.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using LevelModel = Quillfen.Nelvora.DailyPuzzle.Runtime.LevelModel;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelProgressTests
{
    /// <summary>
    /// The groups hold 20 and 30 levels, so 25 is position 5 of the second. 57 lies 7 past their
    /// end: with a looping group that is board 207 and number 30 + 7 = 37, without one the last
    /// group starts over at 127. 72 lies 22 past the end, which is position 2 after two rounds of
    /// ten: board 202, number 32.
    /// </summary>
    [Theory]
    [InlineData(25, true, 125, 5, "NelvoMasterLevelOrderGroup_1")]
    [InlineData(57, true, 207, 37, "NelvoMasterLoopingLevelOrderGroup")]
    [InlineData(72, true, 202, 32, "NelvoMasterLoopingLevelOrderGroup")]
    [InlineData(57, false, 127, 7, "NelvoMasterLevelOrderGroup_1")]
    public void TheMastersGoOnAfterTheirLastGroup(int progress, bool hasLoopingGroup, int board, int number, string list)
    {
        var order = new MastersLevelOrder([Levels(100, 20), Levels(120, 30)], hasLoopingGroup ? Levels(200, 10) : null);
        Assert.Equal(board, order.LevelAt(progress).uniqTileBoardModels[0].id);
        Assert.Equal((number, list), (order.NumberAt(progress), order.ListAt(progress)));
    }

    /// <summary>Tests two levels in the editor, and leaves the number of the first one that is repeated.</summary>
    [Fact]
    public void AfterAShortListTheLastLevelIsRepeated()
    {
        var content = Directory.CreateTempSubdirectory("content");
        File.WriteAllText(Path.Combine(content.CreateSubdirectory("levels").FullName, "catalogue.json"),
            """{ "firstRepeated": 10, "levelData": [{ "uniqTileBoardModels": [{ "levelId": "Level_1" }] }, { "uniqTileBoardModels": [{ "levelId": "Level_2" }] }] }""");
        using var host = new GameHost();
        // The folder has to be set before ShippedLevelState looks for the catalogue in it.
        host.Part<GameFolders>().Content = content.FullName;
        // The firstRepeated of 10 lies beyond the two levels of the list, so there is only the
        // last one to repeat. At 1 the first level is already behind the player.
        Assert.All(new ShippedLevelState().For(1).ProgressionLevels!, static level => Assert.Equal("Level_2", level.UniqTileBoardModels[0].LevelId));
        content.Delete(recursive: true);
    }

    /// <summary>
    /// A count of -1 means that the old counts were taken over before: the attempt number stays 0
    /// and the old list is left as it is.
    /// </summary>
    [Theory]
    [InlineData(0, 5, true)]
    [InlineData(-1, 0, false)]
    public void OldCountsOfAttemptsAreTakenOverOnce(int mastersCount, int attempt, bool isTaken)
    {
        using var host = new GameHost();
        PlayerData.Progress = 7;
        LevelOptionsData.Instance.model.levelTryCounts = [2, 5, 1];
        var masters = new Masters { OldAttemptCount = mastersCount };
        LevelOptionsData.SaveData();
        // The second round acts as the next start of the game. It finds the -1 left by the first
        // and must change nothing.
        for (var start = 0; start < 2; start++)
        {
            new TryMigrateLevelAttemptNumberCommand(masters).Execute();
            var options = LevelOptionsData.LoadData(false);
            Assert.Equal((attempt, isTaken), (options.attemptNumber, options.levelTryCounts == null));
            Assert.Equal(-1, masters.OldAttemptCount);
        }
    }

    [Fact]
    public void ADayIsPlayedWithItsOwnShippedBoards()
    {
        using var levels = new LevelsFixture("new_daily_puzzle");
        levels.Container.BindInstance<IDailyPuzzleController>(new March());
        LevelServiceBootstrap.Install(levels.Container);
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(new DateTime(2026, 3, 2));

        // 2 March is the second day of the first month in March, which lists the boards 4 and 5.
        Assert.Equal([4, 5], levels.Levels.GetBoardIdsForCurrentAttempt(GameState.DAILYQUEST, levels.Masters));
        levels.Levels.AreBoardsValidForNextAttempt(GameState.DAILYQUEST, levels.Masters);
        // The levels of April are added automatically.
        Assert.Equal([false, true, true], new[] { 3, 4, 5 }.Select(id => levels.Levels.TryGetBoard(id, out _)));
        // The month has entries for two days only, so the third has no boards, and the check gives
        // that as its cause.
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(new DateTime(2026, 3, 3));
        Assert.Equal("missing_levels", levels.Levels.AreBoardsValidForNextAttempt(GameState.DAILYQUEST, levels.Masters).cause);
    }

    /// <summary>The month of the selected day may not have come yet. It would be an error to ask for it.</summary>
    [Fact]
    public void AWonLevelThatADayNeedsIsKept()
    {
        using var levels = new LevelsFixture("new_daily_puzzle");
        levels.Container.BindInstance<IDailyPuzzleController>(new March());
        PlayerData.Progress = 4;
        LevelServiceBootstrap.Install(levels.Container);
        levels.Host.Finish(levels.Levels.InitializeAsync());
        // March has no January: the index would be 1 - 3 = -2, so asking for that month would
        // throw.
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(new DateTime(2026, 1, 2));
        levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(3, -1));
        EventManager.InvokeLevelStartEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        // The progress moves on between the two starts, as after a win. Board 5 is listed for 2
        // March and must still have its layout afterwards.
        PlayerData.Progress = 5;
        EventManager.InvokeLevelStartEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        Assert.NotNull(levels.Levels.GetBoardLayout(5));
    }

    /// <summary>This also applies to players whose next levels the backend doesn't choose.</summary>
    [Fact]
    public void TheBackendTellsWhereItHasTheFileOfALevel()
    {
        using var levels = new LevelsFixture("ota_levels_on");
        levels.Container.BindInstance<IReadOnlyConfigurationResolver>(new Moved());
        LevelServiceBootstrap.Install(levels.Container);
        var files = levels.Container.Resolve<LevelDataService>();
        // Level_9 has a path of its own in the configuration. Level_8 is listed without one, so it
        // keeps a path that ends in its usual file name.
        Assert.Equal("moved/Level_9.json", files.GetLevelAssetPath(9));
        Assert.EndsWith("Level_8.json", files.GetLevelAssetPath(8));
    }

    /// <summary>
    /// Each level gets one board, with ids counting up from first, so an id tells both group and
    /// position: 125 is position 5 of the group that starts at 120.
    /// </summary>
    private static UniqTileCountLevelModel[] Levels(int first, int count) =>
        [
            .. Enumerable.Range(first, count)
                .Select(static id => new UniqTileCountLevelModel([new UniqTileCountBoardModel(id, 3)], 60, isTimer: false)),
        ];

    private sealed class Moved : IReadOnlyConfigurationResolver
    {
        public GameConfig? AdminConfiguration => null;
        public LevelDataModels LevelDataModels { get; } = new()
        {
            LevelData =
                [new() { UniqTileBoardModels = [new() { LevelId = "Level_9", AssetPath = "moved/Level_9.json" }, new() { LevelId = "Level_8" }] }],
        };
    }

    /// <summary>
    /// Two months: the first has an empty day and then one with the boards 4 and 5, the second a
    /// single day with board 3.
    /// </summary>
    private sealed class March : NoDailyPuzzle
    {
        public override IReadOnlyList<IDailyPuzzleMonth> GetAllMonthsConfiguration() =>
            [new Month(LevelAlgorithm.DailyPuzzle, [new Level(), DayOf("4", "5")]), new Month(LevelAlgorithm.Vorlanda, [DayOf("3")])];

        /// <summary>
        /// The list begins with March, so month 3 is index 0 and month 4 is index 1; any other
        /// month throws.
        /// </summary>
        public override IDailyPuzzleMonth? GetMonthConfiguration(int month) => GetAllMonthsConfiguration()[month - 3];

        private static Level DayOf(params string[] boards) => new() { LevelModel = [.. boards.Select(static id => new LevelModel { LevelId = id })] };
    }

    private sealed record Month(LevelAlgorithm LevelAlgorithm, IReadOnlyList<Level> Levels) : IDailyPuzzleMonth
    {
        /// <summary>
        /// Days count from 1 and the list from 0. A day outside the list gives null instead of an
        /// exception.
        /// </summary>
        public Level? GetDayConfiguration(int day) => Levels.ElementAtOrDefault(day - 1);
    }

    private sealed class Masters : INelvoMasterService
    {
        public int OldAttemptCount { get; set; }
        public NelvoMasterJoinState GetNelvoMasterJoinState() => NelvoMasterJoinState.NotJoined;
    }
}
