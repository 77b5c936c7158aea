/*
 * Tests how the level services choose, download, replace and forget levels, and what they ask of
 * the backend. LevelsFixture supplies the container and the host, and Host.Finish drives
 * asynchronous work to its end. A test first sets the static PlayerData, then runs
 * LevelServiceBootstrap if it needs LevelService, and often swaps in a FakeLevels source
 * afterwards to control the texts and record which levels were asked for. PlayerData, SignalBus
 * and EventManager are static, so each test sets the progress it relies on.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Levels.FileSource;
using Levels.Signals;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelServiceTests
{
    /// <summary>
    /// The board is progress + 1 up to progress 59. From 60 on the expected boards resume at 11, so
    /// 72 gives 11 + (72 - 60) = 23.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(59, 60)]
    [InlineData(60, 11)]
    [InlineData(72, 23)]
    public void EveryPlayerFindsALevelThatCanBegin(int progress, int board)
    {
        using var levels = new LevelsFixture("level_progression_by_segment");
        PlayerData.Progress = progress;
        levels.Host.Finish(levels.Container.Resolve<ILevelStateService>().LoadCachedLevelStateDataAsync());
        LevelServiceBootstrap.Install(levels.Container);

        // The logged errors serve as the failure message, because the bare result does not tell
        // which level failed.
        Assert.True(levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(1, 1)), string.Join('\n', levels.Logger.Errors));
        Assert.Equal([board], levels.Levels.GetBoardIdsForCurrentAttempt(GameState.NORMALSEQUENCE, levels.Masters));
        Assert.Equal((true, false, 0, ""), levels.Levels.AreBoardsValidForNextAttempt(GameState.NORMALSEQUENCE, levels.Masters));
        // The first argument of 1 adds one level to the current one, hence 2.
        Assert.Equal(2, levels.Levels.ConsecutiveAvailableLevelsCount);
    }

    [Fact]
    public void BrokenAndMissingLevelsAreReportedDifferently()
    {
        using var levels = new LevelsFixture();
        PlayerData.Progress = 4;
        LevelServiceBootstrap.Install(levels.Container);
        // Nothing has been downloaded yet, so level 5, which follows progress 4, counts as missing
        // rather than broken.
        Assert.Equal((false, false, 5, "missing_source"), Check());

        // This is valid JSON without any level in it, so the source answers but no layout can be
        // built.
        var source = new FakeLevels(_ => "{\"format_version\":3}");
        levels.Container.Resolve<LevelDataService>().SetLevelFileSource(source);
        Assert.False(levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(0, -1)));
        Assert.Equal((false, false, 5, "serialization_invalid"), Check());
        Assert.Null(levels.Levels.GetBoardLayout(5));
        // Unreadable text makes the service ask a second time. Readable text is asked for once, as
        // ALevelIsFetchedOnceHoweverManyWaitForIt shows.
        Assert.Equal([5, 5], source.Asked);

        // A later download repairs it.
        levels.Container.Resolve<LevelDataService>().SetLevelFileSource(new LevelBuildInSource());
        Assert.True(levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(0, -1)));
        Assert.True(Check().valid);

        (bool valid, bool, int, string) Check() => levels.Levels.AreBoardsValidForNextAttempt(GameState.NORMALSEQUENCE, levels.Masters);
    }

    /// <summary>
    /// Unreadable text and no text at all must lead to the same replacement, so both cases share
    /// one expected level.
    /// </summary>
    [Theory]
    [InlineData("{\"format_version\":3}")]
    [InlineData(null)]
    public void ABrokenOrMissingLevelAlwaysHasTheSameReplacement(string? broken)
    {
        using var levels = new LevelsFixture("level_progression_by_segment", "qv_backup_level_160");
        levels.Host.Finish(levels.Container.Resolve<LevelBackupDataModel>().Load());
        PlayerData.Progress = 11;
        levels.Host.Finish(levels.Container.Resolve<ILevelStateService>().LoadCachedLevelStateDataAsync());
        LevelServiceBootstrap.Install(levels.Container);
        // Only level 12, the one after progress 11, is spoiled. All others, including possible
        // replacements, come from the built-in source. This Finish runs while the outer Finish is
        // still waiting for the download.
        var source = new FakeLevels(index => index == 12 ? broken : levels.Host.Finish(new LevelBuildInSource().GetLevel(index)));
        levels.Container.Resolve<LevelDataService>().SetLevelFileSource(source);
        // The second pass proves that the choice is stable: a repeated download must end at the
        // same replacement instead of picking another.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Assert.True(levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(0, -1)), string.Join('\n', levels.Logger.Errors));
            Assert.True(levels.Container.Resolve<ILevelBackupService>().IsBackupLevel(12, out var backup));
            // Checking the last level asked for as well shows that level 14 was really fetched,
            // not just noted as the backup of 12.
            Assert.Equal((14, 14), (backup.BackupLevelId, source.Asked[^1]));
        }
    }

    /// <summary>One failed download must not exchange the level for good.</summary>
    [Fact]
    public void ALevelThatComesOverTheAirIsWaitedFor()
    {
        // Compared with the test above, the added toggle is ota_levels_on. With it, a missing
        // level 12 makes the download fail and no backup is recorded, so a later attempt can still
        // get the real level.
        using var levels = new LevelsFixture("level_progression_by_segment", "ota_levels_on", "qv_backup_level_160");
        levels.Host.Finish(levels.Container.Resolve<LevelBackupDataModel>().Load());
        PlayerData.Progress = 11;
        levels.Host.Finish(levels.Container.Resolve<ILevelStateService>().LoadCachedLevelStateDataAsync());
        levels.Container.BindIdle<IReadOnlyConfigurationResolver>();
        LevelServiceBootstrap.Install(levels.Container);
        levels.Container.Resolve<LevelDataService>()
            .SetLevelFileSource(new FakeLevels(index => index == 12 ? null : levels.Host.Finish(new LevelBuildInSource().GetLevel(index))));
        Assert.False(levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(0, -1)));
        Assert.False(levels.Container.Resolve<ILevelBackupService>().IsBackupLevel(12, out _));
    }

    [Fact]
    public void ALevelIsFetchedOnceHoweverManyWaitForIt()
    {
        using var levels = new LevelsFixture();
        PlayerData.Progress = 4;
        LevelServiceBootstrap.Install(levels.Container);
        var text = levels.Host.Finish(new LevelBuildInSource().GetLevel(5));
        var source = new FakeLevels(_ => text);
        levels.Container.Resolve<LevelDataService>().SetLevelFileSource(source);
        // Both downloads start before the host runs a frame. FakeLevels answers one frame later,
        // so the second caller arrives while the first request is open and has to share it.
        var both = Task.WhenAll(levels.Levels.DownloadLevelsForFutureAttemptsAsync(0, -1), levels.Levels.DownloadLevelsForFutureAttemptsAsync(0, -1));
        Assert.Equal([true, true], levels.Host.Finish(both));
        Assert.Equal([5], source.Asked);
    }

    [Fact]
    public void OnlyWonLevelsAreForgotten()
    {
        using var levels = new LevelsFixture();
        PlayerData.Progress = 4;
        LevelServiceBootstrap.Install(levels.Container);
        levels.Host.Finish(levels.Levels.InitializeAsync());
        levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(3, -1));
        // Starting a level twice without progress is what a retry looks like, so level 5 must
        // still be there.
        for (var attempt = 0; attempt < 2; attempt++)
            EventManager.InvokeLevelStartEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        Assert.NotNull(levels.Levels.GetBoardLayout(5));
        // Progress 5 means that level 5 is won. The next start drops it but keeps 6 and 7, which
        // are still to come.
        PlayerData.Progress = 5;
        EventManager.InvokeLevelStartEvent(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        Assert.Equal([false, true, true], new[] { 5, 6, 7 }.Select(id => levels.Levels.TryGetBoard(id, out _)));
    }

    /// <summary>Only the first few levels are downloaded at once.</summary>
    [Fact]
    public void AmongTheMastersTheirLevelsAreFetchedFirst()
    {
        using var levels = new LevelsFixture("level_progression_by_segment");
        (PlayerData.Progress, PlayerData.Round) = (60, 0);
        // EndlessLevels then reports the end of the content too, which places the player among the
        // masters.
        levels.Container.Resolve<EndlessLevels>().IsAlreadyEnteredEGT = true;
        levels.Container.Resolve<Preferences>().Set("offline_mode_toggle", 1);
        levels.Host.Finish(levels.Container.Resolve<OfflineService>().InitializeAsync());
        LevelServiceBootstrap.Install(levels.Container);
        var source = new FakeLevels(index => levels.Host.Finish(new LevelBuildInSource().GetLevel(index)));
        levels.Container.Resolve<LevelDataService>().SetLevelFileSource(source);
        ((LevelStateService)levels.Container.Resolve<ILevelStateService>())
            .OnMessageReceivedAction(new() { EventTimestamp = 1, ProgressionLevels = Row(60, 11), NelvoMasterLevels = Row(0, 31) });
        // Both rows offer ten levels: 11 to 20 for the regular progression and 31 to 40 for the
        // masters. The order of the requests shows which row goes first.
        levels.Host.Finish(levels.Levels.DownloadLevelsForFutureAttemptsAsync(9, 9));
        // All except the first one are requested in parallel.
        Assert.Equal(31, source.Asked[0]);
        // Parallel requests may be recorded in any order, so the first six are sorted before they
        // are compared.
        Assert.Equal([31, 32, 33, 34, 35, 36], source.Asked.Take(6).Order());

        // Builds ten consecutive entries: Row(60, 11) maps index 60 to Level_11 and index 69 to
        // Level_20.
        static List<LevelConfig> Row(int place, int board) =>
            [
                .. Enumerable.Range(0, 10)
                    .Select(i => new LevelConfig { LevelIndex = place + i, UniqTileBoardModels = [new() { LevelId = $"Level_{board + i}" }] }),
            ];
    }

    [Fact]
    public void TheLevelThatIsAboutToBePlayedStaysWhenTheBackendChangesItsList()
    {
        using var levels = new LevelsFixture("level_progression_by_segment");
        PlayerData.Progress = 0;
        // The cast gives access to the message handler, which the test calls itself because
        // FakeLine drops subscriptions.
        var state = (LevelStateService)levels.Container.Resolve<ILevelStateService>();
        LevelServiceBootstrap.Install(levels.Container);
        var progress = levels.Container.Resolve<LevelProgressService>();
        state.OnMessageReceivedAction(List(timestamp: 2, board: 7));
        SignalBus.Get<LevelProgressSaveCurrentLevelSignal>().Invoke();
        // The list with timestamp 3 is newer but must not replace the saved board 7 yet. The one
        // with timestamp 1 is older than what has already arrived and must never win, so clearing
        // the saved level reveals board 8, not 9.
        state.OnMessageReceivedAction(List(timestamp: 3, board: 8));
        state.OnMessageReceivedAction(List(timestamp: 1, board: 9));
        Assert.Equal(7, progress.GetLevelIdByProgress(0));
        SignalBus.Get<LevelProgressClearCurrentLevelSignal>().Invoke();
        Assert.Equal(8, progress.GetLevelIdByProgress(0));
        // The list holds a single level, so there is no board for the next progress.
        Assert.Null(progress.GetLevelIdByProgress(1));
    }

    [Fact]
    public void TheBackendIsAskedOnceForTheLevelsOfASession()
    {
        using var levels = new LevelsFixture("level_progression_by_segment");
        (PlayerData.Progress, PlayerData.Round) = (4, -1);
        var requests = (IService)levels.Container.Resolve<ILevelStateRequestService>();
        levels.Host.Finish(requests.InitializeAsync());
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        // A repeated authentication must not send another request. Only the explicit signal below
        // adds the second message, with SessionStart false.
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        SignalBus.Get<RequestLevelStateSignal>().Invoke(false);
        // SignalBus is static, so the service has to stop listening before other tests send
        // signals.
        levels.Host.Finish(requests.DeinitializeAsync());

        var sent = levels.Container.Resolve<FakeLine>().Sent;
        Assert.All(sent, static message => Assert.Equal(("levelProgression", "getProgression"), (message.Topic, message.Action)));
        Assert.Equal([true, false], sent.Select(static message => ((RequestLevelPayloadData)message.Payload!).SessionStart));
        // The text is compared as a whole, so names, order and default values of the members all
        // count. Line endings are removed because the serializer writes one line. Although Round
        // is -1, the expected nelvomaster index is 0.
        Assert.Equal(
            """
            {"progressionsLevel":[{"progressionType":"regular","levelIndex":4},{"progressionType":"nelvomaster","levelIndex":0}],
            "dlbParams":{"progressionType":"regular","attemptNumber":0,"lastActiveTime":0,"levelStreak":0,"superboosterStreak":0,"superboosterRequiredStreak":0,"winStreak":0},
            "sessionStart":true,"regularLevelsCount":0,"nelvomasterLevelsCount":0}
            """.ReplaceLineEndings(""),
            JsonConvert.SerializeObject(sent[0].Payload));
    }

    /// <summary>
    /// Makes a list with one level, so that two lists differ only in timestamp and board.
    /// </summary>
    private static LevelStateData List(long timestamp, int board) => new()
    {
        EventTimestamp = timestamp,
        ProgressionLevels = [new LevelConfig { UniqTileBoardModels = [new() { LevelId = $"Level_{board}" }] }],
    };
}
