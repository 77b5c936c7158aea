using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Core.GameLoop;
using Core.QuestNS;
using Data.DataBaseNS;
using Levels.ConfigSource;
using Modules.Level.Scripts.Service;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;

namespace Levels;

/// <summary>What follows from knowing the level at each place of a progression.</summary>
public abstract class LevelProgressBase(
    IPlayerProgress playerProgress, INelvoMasterProgressService nelvoMasterProgressService, ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider)
    : ILevelProgressService
{
    private const int MostTestTries = 100;

    private readonly LevelAttemptNumberService _levelAttemptNumberService = new(levelRecoveryModeStateProvider);

    protected IPlayerProgress PlayerProgress => playerProgress;
    protected INelvoMasterProgressService Masters => nelvoMasterProgressService;

    public virtual void SetLevelConfigSource(ILevelConfigSource levelConfigSource) { }
    public virtual void DebugRequiredLevels(int progressLookup, int mastersLookup, DateTime date) { }

    public abstract UniqTileCountLevelModel GetLevel(int progress);
    public abstract UniqTileCountLevelModel GetNelvoMasterLevel(int progress);
    public abstract List<int> GetRequiredLevelsDailyQuest(DateTime date);
    public abstract int GetNelvoMastersLoopingLevel(int mastersProgress);
    public abstract DailyQuestModel GetDailyQuestModel(DateTime date, out string configName);
    public abstract int? GetLevelIdByProgress(int progress);

    public List<int> GetRequiredLevelsIds(int progressLookup, int mastersLookup) =>
        [.. GetRequiredLevelsRegular(progressLookup), .. GetRequiredLevelsNelvoMaster(mastersLookup)];

    public List<int> GetRequiredLevelsRegular(int progressLookup) => Boards(GetLevel, playerProgress.GetProgress, progressLookup);
    public List<int> GetRequiredLevelsNelvoMaster(int mastersLookup) => Boards(GetNelvoMasterLevel, Masters.GetProgress(), mastersLookup);
    public UniqTileCountLevelModel GetCurrentLevel() => GetLevel(playerProgress.GetProgress);
    public UniqTileCountLevelModel GetCurrentNelvoMasterLevel() => GetNelvoMasterLevel(Masters.GetProgress());
    public int GetLevelSplitCount(int progress) => (Masters.HasJoined() ? GetNelvoMasterLevel(progress) : GetLevel(progress)).uniqTileBoardModels.Length;

    public LevelProperty GetCurrentLevelProperty() => TestOptionsData.Instance.model is { IsTest: true } test
        ? Describe(test)
        : Masters.HasJoined()
        ? new LevelProperty(GetCurrentNelvoMasterLevel(), isDailyQuiz: false, tryCount: 0)
        : new LevelProperty(GetCurrentLevel(), isDailyQuiz: false, _levelAttemptNumberService.GetLevelAttemptNumber());

    /// <summary>As the month lists them.</summary>
    protected static List<int> GetBoardsOfDay(IDailyPuzzleController? dailyPuzzle, DateTime date) => date == DateTime.MinValue ? []
        : [.. (dailyPuzzle?.GetMonthConfiguration(date.Month)?.GetDayConfiguration(date.Day)?.LevelModel ?? []).Select(static board => LevelIdParser.Parse(board.LevelId))];

    /// <summary>A developer plays what he asks for, as if it had been tried any number of times.</summary>
    private static LevelProperty Describe(TestOptionsModel test) => new(
        [.. (test.IsSplitLevel ? test.TestBoardIds : [test.TestBoardId]).Select(id => new BoardProperty { id = id, difficulty = test.TestDifficulty })],
        GameRandom.Shared.Range(0, MostTestTries), test.TestDuration, isDailyQuiz: false);

    private static List<int> Boards(Func<int, UniqTileCountLevelModel> level, int first, int lookup) =>
        [.. Enumerable.Range(0, Math.Max(lookup + 1, 0)).SelectMany(i => level(first + i).uniqTileBoardModels).Select(static board => board.id)];
}
