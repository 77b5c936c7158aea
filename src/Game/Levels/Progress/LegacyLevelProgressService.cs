using Core.GameLoop;
using Core.QuestNS;
using FeatureToggles.Runtime;
using Levels.ConfigSource;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Levels;

/// <summary>The same levels for everybody, in the order of the game's own lists.</summary>
public sealed class LegacyLevelProgressService(
    IPlayerProgress playerProgress, INelvoMasterProgressService nelvoMasterProgressService, ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider,
    IConfigDefaultsService configDefaultsService, IDailyPuzzleController? dailyPuzzleController = null)
    : LevelProgressBase(playerProgress, nelvoMasterProgressService, levelRecoveryModeStateProvider)
{
    private const int DifficultyOfRepeatedDays = 7;

    private ILevelConfigSource? _levelConfigSource;

    private ILevelConfigSource Source => _levelConfigSource ?? throw new InvalidOperationException("the order of the levels isn't known yet");
    private MastersLevelOrder MastersOrder => new(Source.NelvoMasterMainProgression, Source.NelvoMasterLoopingProgression);

    public override void SetLevelConfigSource(ILevelConfigSource levelConfigSource) => _levelConfigSource = levelConfigSource;
    public override int? GetLevelIdByProgress(int progress) => null;

    public override UniqTileCountLevelModel GetLevel(int progress)
    {
        var main = Source.MainProgression;
        return progress < main.Length ? main[progress] : MastersLevelOrder.Repeat(Source.LoopingProgression, progress - main.Length);
    }

    public override UniqTileCountLevelModel GetNelvoMasterLevel(int progress) => MastersOrder.LevelAt(progress);
    public override int GetNelvoMastersLoopingLevel(int mastersProgress) => MastersOrder.NumberAt(mastersProgress);

    /// <summary>A day without a level of its own repeats one, on every device the same.</summary>
    public override DailyQuestModel GetDailyQuestModel(DateTime date, out string configName)
    {
        configName = "NewMonthlyQuests";
        var days = Source.DailyQuest.dailyQuests;
        if (days.Find(day => day.GetDateTime() == date.Date) is { } own)
            return own;
        var quest = new DailyQuestModel { day = date.Day, month = date.Month, year = date.Year };
        if (days.Count > 0 && days[new Random(date.Day + date.Month).Next(days.Count)].levelModel is { } repeated)
        {
            quest.levelModel = new Nelvora.Game.GameLoop.LevelModel
            {
                duration = repeated.duration,
                boardModels = [.. repeated.boardModels.Select(static board => new BoardModel(board) { assetRef = board.assetRef, dif = DifficultyOfRepeatedDays })],
            };
        }
        return quest;
    }

    public override List<int> GetRequiredLevelsDailyQuest(DateTime date) => configDefaultsService.GetToggle("new_daily_puzzle")
        ? GetBoardsOfDay(dailyPuzzleController, date)
        : [.. (GetDailyQuestModel(date, out _).levelModel?.boardModels ?? []).Select(static board => board.id)];
}
