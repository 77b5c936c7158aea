/*
 * Answers what the player plays now and which boards are needed soon, for regular levels, masters'
 * levels and daily quests. The derived class only maps a progress to a level; this class supplies
 * the current progress, flattens levels into board ids and builds the properties of the level to
 * be played. Daily quests don't depend on the derived class: they come from the puzzle controller
 * or from the source's calendar. SetLevelConfigSource must run before anything reads Source, which
 * throws until then.
 */
using Core.GameLoop;
using Core.QuestNS;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels.ConfigSource;
using Modules.Level.Scripts.Service;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using DailyLevel = Nelvora.Game.GameLoop.LevelModel;

namespace Levels;

/// <summary>The common part of all progressions. Derived classes say which level is at which place.</summary>
public abstract class LevelProgressBase(
    IPlayerProgress playerProgress, INelvoMasterProgressService nelvoMasterProgressService,
    ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider,
    IConfigDefaultsService configDefaultsService, IDailyPuzzleController? dailyPuzzleController)
    : ILevelProgressService
{
    private const int MostTestTries = 100, DifficultyOfRepeatedDays = 7;

    private readonly LevelAttemptNumberService _levelAttemptNumberService = new(levelRecoveryModeStateProvider);

    private ILevelConfigSource? _levelConfigSource;

    protected ILevelConfigSource Source => _levelConfigSource ?? throw new InvalidOperationException("the order of the levels isn't known yet");
    protected IPlayerProgress PlayerProgress => playerProgress;
    protected INelvoMasterProgressService Masters => nelvoMasterProgressService;

    public void SetLevelConfigSource(ILevelConfigSource levelConfigSource) => _levelConfigSource = levelConfigSource;
    public virtual void DebugRequiredLevels(int progressLookup, int mastersLookup, DateTime date) { }

    public abstract UniqTileCountLevelModel GetLevel(int progress);
    public abstract UniqTileCountLevelModel GetNelvoMasterLevel(int progress);
    public abstract int GetNelvoMastersLoopingLevel(int mastersProgress);
    public abstract int? GetLevelIdByProgress(int progress);

    /// <summary>
    /// Board ids, regular ones first and then the masters', with duplicates kept. Each look ahead
    /// is counted from its own progress, so -1 for one of them leaves out just that part.
    /// </summary>
    public List<int> GetRequiredLevelsIds(int progressLookup, int mastersLookup) =>
        [.. GetRequiredLevelsRegular(progressLookup), .. GetRequiredLevelsNelvoMaster(mastersLookup)];

    public List<int> GetRequiredLevelsRegular(int progressLookup) => Boards(GetLevel, playerProgress.GetProgress, progressLookup);
    public List<int> GetRequiredLevelsNelvoMaster(int mastersLookup) => Boards(GetNelvoMasterLevel, Masters.GetProgress(), mastersLookup);
    public UniqTileCountLevelModel GetCurrentLevel() => GetLevel(playerProgress.GetProgress);
    public UniqTileCountLevelModel GetCurrentNelvoMasterLevel() => GetNelvoMasterLevel(Masters.GetProgress());
    /// <summary>
    /// The progress is taken as a masters' place once the player has joined and as a regular one
    /// otherwise, so the caller must pass the matching counter.
    /// </summary>
    public int GetLevelSplitCount(int progress) =>
        (Masters.HasJoined() ? GetNelvoMasterLevel(progress) : GetLevel(progress)).uniqTileBoardModels.Length;

    /// <summary>
    /// A test level goes before everything else. Masters' levels report a try count of 0, since
    /// only regular levels ask for the attempt number.
    /// </summary>
    public LevelProperty GetCurrentLevelProperty() => TestOptionsData.Instance.model is { IsTest: true } test
        ? Describe(test)
        : Masters.HasJoined()
        ? new LevelProperty(GetCurrentNelvoMasterLevel(), isDailyQuiz: false, tryCount: 0)
        : new LevelProperty(GetCurrentLevel(), isDailyQuiz: false, _levelAttemptNumberService.GetLevelAttemptNumber());

    /// <summary>Returns the day's quest from the puzzle's month, or from the older calendar.</summary>
    public DailyQuestModel GetDailyQuestModel(DateTime date, out string configName)
    {
        // One name for all outcomes below; GetRequiredLevelsDailyQuest notes the boards under it
        // whether they came from the puzzle, the calendar or a repeated day.
        configName = "NewMonthlyQuests";
        // With the toggle on there is no way back to the calendar: a day without a puzzle gives a
        // quest whose levelModel is null. With it off, the calendar day must match the date
        // exactly, or else a day is repeated.
        return configDefaultsService.GetToggle("new_daily_puzzle")
            ? new() { day = date.Day, month = date.Month, year = date.Year, levelModel = GetLevelOfPuzzle(date) }
            : Source.DailyQuest.dailyQuests.Find(day => day.GetDateTime() == date.Date) ?? RepeatADay(date);
    }

    public List<int> GetRequiredLevelsDailyQuest(DateTime date)
    {
        // A quest without a level gives an empty list, not an error.
        List<int> boards = [.. (GetDailyQuestModel(date, out var list).levelModel?.boardModels ?? []).Select(static board => board.id)];
        NoteOrigin(boards, list);
        return boards;
    }

    /// <summary>Which list of the configuration has brought these boards.</summary>
    protected static void NoteOrigin(IEnumerable<int> boards, string list)
    {
        foreach (var board in boards)
            GlobalConfigurationSourceCreator.Instance?.AddKeyConfigurationName(board, list);
    }

    /// <summary>
    /// MinValue is ruled out because its month 1 and day 1 would otherwise find the puzzle of the
    /// first of January. The lookup uses month and day, not the year.
    /// </summary>
    private DailyLevel? GetLevelOfPuzzle(DateTime date) =>
        date != DateTime.MinValue && dailyPuzzleController?.GetMonthConfiguration(date.Month)?.GetDayConfiguration(date.Day) is { } day
            ? new()
            {
                duration = day.Duration,
                boardModels =
                    [.. day.LevelModel.Select(static board => new BoardModel { id = LevelIdParser.Parse(board.LevelId), dif = board.Difficulty })],
            }
            : null;

    /// <summary>A day without a level of its own repeats one, on every device the same.</summary>
    private DailyQuestModel RepeatADay(DateTime date)
    {
        var (days, quest) = (Source.DailyQuest.dailyQuests, new DailyQuestModel { day = date.Day, month = date.Month, year = date.Year });
        // The seed makes the choice depend on the date and the number of days alone. 5 March and 4
        // April both have seed 8 and so repeat the same day, and a calendar of another length may
        // change the pick. An empty calendar, or a picked day without a level, leaves the quest
        // without one.
        if (days.Count > 0 && days[new Random(date.Day + date.Month).Next(days.Count)].levelModel is { } repeated)
        {
            // Builds new boards, since the difficulty of 7 must not be written into the calendar's
            // own ones.
            quest.levelModel = new()
            {
                duration = repeated.duration,
                boardModels = [.. repeated.boardModels.Select(static board =>
                    new BoardModel(board) { assetRef = board.assetRef, dif = DifficultyOfRepeatedDays })],
            };
        }
        return quest;
    }

    /// <summary>A developer can play any level, as if it had been tried any number of times.</summary>
    private static LevelProperty Describe(TestOptionsModel test) => new(
        [
            .. (test.IsSplitLevel ? test.TestBoardIds : [test.TestBoardId])
                .Select(id => new BoardProperty { id = id, difficulty = test.TestDifficulty })],
        GameRandom.Shared.Range(0, MostTestTries), test.TestDuration, isDailyQuiz: false);

    /// <summary>
    /// A look ahead of 2 from progress 10 asks for the levels 10, 11 and 12. Without the lower
    /// bound of 0, a look ahead below -1 would make Enumerable.Range throw. A split level adds one
    /// id for each of its boards.
    /// </summary>
    private static List<int> Boards(Func<int, UniqTileCountLevelModel> level, int first, int lookup) =>
        [.. Enumerable.Range(0, Math.Max(lookup + 1, 0)).SelectMany(i => level(first + i).uniqTileBoardModels).Select(static board => board.id)];
}
