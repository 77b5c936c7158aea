/*
 * Offers one entry to the level order, whichever progression stands behind it.
 * SetLevelConfigSource creates the backend's or the game's own progression, hands it the source
 * and announces that levels can be asked for. From then on the queries are passed to that object
 * through Active; before that they throw. Both kinds of progression get the same PlayerProgress
 * object, which is created here.
 */
using Core.GameLoop;
using Core.QuestNS;
using Levels.ConfigSource;
using Levels.Signals;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.GameLoop;

namespace Levels;

/// <summary>Chooses the next levels for this player. A look ahead of 2 means the next level and two more; -1 means none.</summary>
public interface ILevelProgressService
{
    void SetLevelConfigSource(ILevelConfigSource levelConfigSource);
    void DebugRequiredLevels(int progressLookup, int mastersLookup, DateTime date);
    /// <summary>
    /// The ids are those of boards, not of levels, so a split level brings several.
    /// </summary>
    List<int> GetRequiredLevelsIds(int progressLookup, int mastersLookup);
    List<int> GetRequiredLevelsRegular(int progressLookup);
    List<int> GetRequiredLevelsDailyQuest(DateTime date);
    List<int> GetRequiredLevelsNelvoMaster(int mastersLookup);
    UniqTileCountLevelModel GetCurrentLevel();
    UniqTileCountLevelModel GetCurrentNelvoMasterLevel();

    /// <summary>The number under which reports know a masters' level, or -1.</summary>
    int GetNelvoMastersLoopingLevel(int mastersProgress);
    DailyQuestModel GetDailyQuestModel(DateTime date, out string configName);
    LevelProperty GetCurrentLevelProperty();
    /// <summary>
    /// The number of boards in the level at this place, counted among the masters' levels if the
    /// player has joined them.
    /// </summary>
    int GetLevelSplitCount(int progress);
    /// <summary>
    /// Callers must expect null: the game's own lists give no id at all, and the backend's list
    /// gives none for a level without boards.
    /// </summary>
    int? GetLevelIdByProgress(int progress);
}

/// <summary>Leaves the choice to the backend's list or to the game's own; which of them is settled once in a run.</summary>
public sealed class LevelProgressService(ILevelStateService levelStateService, Container diContainer) : ILevelProgressService, IService
{
    private ILevelProgressService? _levelProgressService;

    /// <summary>
    /// Lives here and not in the progression, so that the same counters carry on when
    /// SetLevelConfigSource creates another one.
    /// </summary>
    public IPlayerProgress PlayerProgress { get; } = new PlayerProgress();
    /// <summary>
    /// Turns true within SetLevelConfigSource, not in InitializeAsync, which does nothing.
    /// </summary>
    public bool IsInitialized => _levelProgressService != null;

    private ILevelProgressService Active => _levelProgressService ?? throw new InvalidOperationException("the order of the levels isn't known yet");

    public Task InitializeAsync() => Task.CompletedTask;

    /// <summary>
    /// Matters for the backend's progression, which listens to signals until it is disposed. The
    /// game's own one isn't disposable and is passed over.
    /// </summary>
    public Task DeinitializeAsync()
    {
        (_levelProgressService as IDisposable)?.Dispose();
        return Task.CompletedTask;
    }

    /// <summary>
    /// The previous progression is disposed before it is replaced, or it would go on reacting to
    /// the signals that save and clear the current level. A level which it had kept is lost with
    /// it.
    /// </summary>
    public void SetLevelConfigSource(ILevelConfigSource levelConfigSource)
    {
        (_levelProgressService as IDisposable)?.Dispose();
        // The switch is read at each call, so a further call can choose the other kind.
        _levelProgressService = levelStateService.SegmentedLevelsEnabled
            ? diContainer.Create<OtaLevelProgressService>(PlayerProgress)
            : diContainer.Create<LegacyLevelProgressService>(PlayerProgress);
        _levelProgressService.SetLevelConfigSource(levelConfigSource);
        // Comes last, since listeners may ask for levels at once and need both the progression and
        // its source.
        SignalBus.Get<LevelProgressServiceInitializedSignal>().Invoke();
    }

    /// <summary>
    /// False for the game's own lists and before the choice is made. A round of -1 means that the
    /// regular progress decides; any other round, such as 3, is used as the masters' place.
    /// </summary>
    public bool IsNextLevelBonus() => _levelProgressService is OtaLevelProgressService chosen && (PlayerProgress.GetRound == -1
        ? chosen.GetLevel(PlayerProgress.GetProgress)
        : chosen.GetNelvoMasterLevel(PlayerProgress.GetRound)).isBonusLevel;

    public void DebugRequiredLevels(int progressLookup, int mastersLookup, DateTime date) =>
        Active.DebugRequiredLevels(progressLookup, mastersLookup, date);
    public List<int> GetRequiredLevelsIds(int progressLookup, int mastersLookup) => Active.GetRequiredLevelsIds(progressLookup, mastersLookup);
    public List<int> GetRequiredLevelsRegular(int progressLookup) => Active.GetRequiredLevelsRegular(progressLookup);
    public List<int> GetRequiredLevelsDailyQuest(DateTime date) => Active.GetRequiredLevelsDailyQuest(date);
    public List<int> GetRequiredLevelsNelvoMaster(int mastersLookup) => Active.GetRequiredLevelsNelvoMaster(mastersLookup);
    public UniqTileCountLevelModel GetCurrentLevel() => Active.GetCurrentLevel();
    public UniqTileCountLevelModel GetCurrentNelvoMasterLevel() => Active.GetCurrentNelvoMasterLevel();
    public int GetNelvoMastersLoopingLevel(int mastersProgress) => Active.GetNelvoMastersLoopingLevel(mastersProgress);
    public DailyQuestModel GetDailyQuestModel(DateTime date, out string configName) => Active.GetDailyQuestModel(date, out configName);
    public LevelProperty GetCurrentLevelProperty() => Active.GetCurrentLevelProperty();
    public int GetLevelSplitCount(int progress) => Active.GetLevelSplitCount(progress);
    public int? GetLevelIdByProgress(int progress) => Active.GetLevelIdByProgress(progress);
}
