using Core.GameLoop;
using Core.QuestNS;
using Levels.Data;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Configuration.Configuration.Runtime.DailyModels;

namespace Levels.Data
{
    /// <summary>Data about a board that isn't in its file.</summary>
    public sealed class LevelData
    {
        public LevelData() { }

        public LevelData(int id, int uniqueTilesCount, int seed) => (Id, UniqueTilesCount, Seed) = (id, uniqueTilesCount, seed);

        public int Id { get; set; }
        public int UniqueTilesCount { get; set; }
        public int Seed { get; set; }
    }
}

namespace Levels.ConfigSource
{
    /// <summary>The order of all levels, for players whose levels the backend doesn't choose.</summary>
    public interface ILevelConfigSource
    {
        UniqTileCountLevelModel[] MainProgression { get; }

        /// <summary>Played again and again after the last.</summary>
        UniqTileCountLevelModel[] LoopingProgression { get; }
        List<UniqTileCountLevelModel[]> NelvoMasterMainProgression { get; }
        UniqTileCountLevelModel[] NelvoMasterLoopingProgression { get; }
        MonthlyQuestModel DailyQuest { get; }

        /// <summary>The first board with that number, regular levels first.</summary>
        LevelData? GetLevelData(int levelId);
    }

    /// <summary>The levels as they are shipped; the later ones come again when all are won.</summary>
    public abstract class ShippedLevelConfigSource : ILevelConfigSource
    {
        private readonly MonthlyQuestModel? _daily;

        /// <param name="daily">The operator's daily levels, if there are any.</param>
        /// <param name="masters">Another order for the masters' levels, if there is one.</param>
        protected ShippedLevelConfigSource(MonthlyQuestModel? daily, NelvoMasterLevelOrderGroupsDataModel? masters = null)
        {
            _daily = daily;
            MainProgression = [.. LevelCatalogue.Levels.Select(static level => new UniqTileCountLevelModel(level))];
            LoopingProgression = MainProgression[^LevelCatalogue.Repeated.Count..];
            NelvoMasterMainProgression = masters is { levelOrders.Count: > 0 } ? masters.levelOrders : [LoopingProgression];
            NelvoMasterLoopingProgression = masters?.loopingLevelOrder ?? [];
        }

        public UniqTileCountLevelModel[] MainProgression { get; }
        public UniqTileCountLevelModel[] LoopingProgression { get; }
        public List<UniqTileCountLevelModel[]> NelvoMasterMainProgression { get; }
        public UniqTileCountLevelModel[] NelvoMasterLoopingProgression { get; }

        /// <summary>Without a list of its own, each day takes one of the shipped daily levels.</summary>
        public MonthlyQuestModel DailyQuest => field ??= _daily is { dailyQuests.Count: > 0 } own ? own
            : new() { dailyQuests = [.. LevelCatalogue.DailyLevels.Select(static level => new DailyQuestModel { levelModel = LevelOf(level) })] };

        public LevelData? GetLevelData(int levelId)
        {
            var board = MainProgression.Concat(LoopingProgression)
                .Concat(NelvoMasterMainProgression.SelectMany(static group => group))
                .Concat(NelvoMasterLoopingProgression)
                .SelectMany(static level => level.uniqTileBoardModels)
                .FirstOrDefault(board => board.id == levelId);
            if (board != null)
                return new LevelData(levelId, board.uniqTileCount, 0);
            var daily = DailyQuest.dailyQuests.SelectMany(static day => day.levelModel?.boardModels ?? [])
                .FirstOrDefault(board => board.id == levelId);
            return daily == null ? null : new LevelData(levelId, daily.dif, 0);
        }

        private static LevelModel LevelOf(TileBoardGroupLevel level) => new()
        {
            duration = level.UniqTileBoardModels.Sum(static board => board.Duration),
            boardModels = [.. level.UniqTileBoardModels.Select(static board =>
                new BoardModel { id = LevelIdParser.Parse(board.LevelId ?? ""), dif = board.UniqTileCount, assetRef = board.AssetPath })],
        };
    }

    /// <summary>Used while the level files are those of the game.</summary>
    public sealed class LevelConfigFirebaseSource(MonthlyQuestModel? daily = null)
        : ShippedLevelConfigSource(daily, new NelvoMasterLevelOrderGroupsSaveLoad().Load());

    /// <summary>The levels as the configuration lists them, for downloaded files. Only used if <c>ota_levels_on</c> is true.</summary>
    public sealed class LevelConfigOtaSource(MonthlyQuestModel? daily = null) : ShippedLevelConfigSource(daily)
    {
        public UniqTileCountLevelModel[]? ConvertLevelsFromAdminConfig(Dictionary<string, TileBoardGroupLevel[]> configDict, string key)
        {
            if (configDict.TryGetValue(key, out var levels))
                return [.. levels.Select(static level => new UniqTileCountLevelModel(level))];
            Log.Error("Levels OTA config doesn't exist: " + key);
            return null;
        }

        public MonthlyQuestModel? ConvertDailyQuestFromAdminConfig(NewMonthlyQuestsV2Model? newMonthlyQuestsV2Model)
        {
            if (newMonthlyQuestsV2Model is { } month)
                return new MonthlyQuestModel
                {
                    dailyQuests = [.. month.DailyQuests.Select(static quest => new DailyQuestModel(quest))],
                    isTimerOn = month.IsTimerOn,
                };
            Log.Error("Levels OTA config doesn't exist: NewMonthlyQuests");
            return null;
        }
    }

    /// <summary>The list that is shipped beside the level files.</summary>
    public static class LevelCatalogue
    {
        private const string Regular = "levels/catalogue";

        public static List<TileBoardGroupLevel> Levels => LevelsOf(Regular);

        /// <summary>The levels that repeat after the last one, also in the backend. If the list is too short, only its last level repeats.</summary>
        public static List<TileBoardGroupLevel> Repeated => Levels[Math.Min(Load(Regular)!.FirstRepeated, Levels.Count - 1)..];

        /// <summary>More than any month has days.</summary>
        public static List<TileBoardGroupLevel> DailyLevels => LevelsOf("levels/daily");

        private static List<TileBoardGroupLevel> LevelsOf(string list) =>
            Load(list)?.LevelData ?? throw new FileNotFoundException("a list of levels is missing", $"{list}.json");
        private static LevelDataModels? Load(string list) => GameHost.Current.Part<ContentResources>().Load<LevelDataModels>(list);
    }
}
