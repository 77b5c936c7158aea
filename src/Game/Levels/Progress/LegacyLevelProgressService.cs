using Core.GameLoop;
using Core.QuestNS;
using Levels.ConfigSource;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;

namespace Levels;

/// <summary>The same levels for everybody, in the order of the game's own lists.</summary>
public sealed class LegacyLevelProgressService(
    IPlayerProgress playerProgress, INelvoMasterProgressService nelvoMasterProgressService, ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider)
    : LevelProgressBase(playerProgress, nelvoMasterProgressService, levelRecoveryModeStateProvider)
{
    private const int DifficultyOfRepeatedDays = 7;

    private ILevelConfigSource? _levelConfigSource;

    private ILevelConfigSource Source => _levelConfigSource ?? throw new InvalidOperationException("the order of the levels isn't known yet");

    public override void SetLevelConfigSource(ILevelConfigSource levelConfigSource) => _levelConfigSource = levelConfigSource;
    public override int? GetLevelIdByProgress(int progress) => null;

    public override UniqTileCountLevelModel GetLevel(int progress)
    {
        var main = Source.MainProgression;
        return progress < main.Length ? main[progress] : Looping(Source.LoopingProgression, progress - main.Length);
    }

    public override UniqTileCountLevelModel GetNelvoMasterLevel(int progress)
    {
        var (group, place, _) = FindMasters(progress);
        return Looping(group, place);
    }

    /// <summary>After the last group the count goes on from that group's length.</summary>
    public override int GetNelvoMastersLoopingLevel(int mastersProgress)
    {
        var (group, place, isLooping) = FindMasters(mastersProgress);
        return group.Length == 0 ? 0 : (isLooping ? Source.NelvoMasterMainProgression[^1].Length : 0) + place % group.Length;
    }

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
            quest.levelModel = new LevelModel
            {
                duration = repeated.duration,
                boardModels = [.. repeated.boardModels.Select(static board => new BoardModel(board) { assetRef = board.assetRef, dif = DifficultyOfRepeatedDays })],
            };
        }
        return quest;
    }

    public override List<int> GetRequiredLevelsDailyQuest(DateTime date) =>
        [.. (GetDailyQuestModel(date, out _).levelModel?.boardModels ?? []).Select(static board => board.id)];

    private (UniqTileCountLevelModel[] Group, int Place, bool IsLooping) FindMasters(int place)
    {
        var groups = Source.NelvoMasterMainProgression;
        foreach (var group in groups)
        {
            if (place < group.Length)
                return (group, place, false);
            place -= group.Length;
        }
        return Source.NelvoMasterLoopingProgression is { Length: > 0 } looping ? (looping, place, true) : (groups is [.., var last] ? last : [], place, false);
    }

    private static UniqTileCountLevelModel Looping(UniqTileCountLevelModel[] levels, int place) =>
        levels.Length == 0 ? new UniqTileCountLevelModel() : levels[Math.Max(place, 0) % levels.Length];
}
