using System.Text.RegularExpressions;
using Logger.Services;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;

namespace Quillfen.Nelvora.Configuration.Configuration.Runtime
{
    /// <summary>Holds all levels as the administration lists them.</summary>
    public sealed class LevelDataModels
    {
        public List<TileBoardGroupLevel>? LevelData { get; set; }

        /// <summary>The levels before this place only teach: after the last one it goes on here.</summary>
        public int FirstRepeated { get; set; }
        public Dictionary<string, TileBoardGroupLevel[]> LevelConfig { get; set; } = [];
    }

    /// <summary>One level: a board, or several that are played one after another.</summary>
    public class TileBoardGroupLevel
    {
        [JsonProperty("uniqTileBoardModels")] public List<TileBoardModel> UniqTileBoardModels { get; set; } = [];
    }

    public sealed class TileBoardModel
    {
        [JsonProperty("assetPath")] public string? AssetPath { get; set; }
        [JsonProperty("levelId")] public string? LevelId { get; set; }
        [JsonProperty("uniqTileCount")] public int UniqTileCount { get; set; }
        [JsonProperty("goals")] public List<Goals>? Goals { get; set; }
        [JsonProperty("duration")] public int Duration { get; set; }
        [JsonProperty("isBonusLevel")] public bool IsBonusLevel { get; set; }
    }

    /// <summary>One kind of item that a board asks for.</summary>
    public sealed class Goals
    {
        [JsonProperty("name")] public string? Name { get; set; }
        [JsonProperty("maxDepth")] public int MaxDepth { get; set; }
    }
}

namespace Core.GameLoop
{
    /// <summary>One board of a level. Two boards are equal even if their files are in different places.</summary>
    public sealed class UniqTileCountBoardModel : IEquatable<UniqTileCountBoardModel>
    {
        public int id, uniqTileCount;
        public string? AssetPath;

        public UniqTileCountBoardModel() { }

        public UniqTileCountBoardModel(int id, int uniqTileCount) => (this.id, this.uniqTileCount) = (id, uniqTileCount);

        public UniqTileCountBoardModel(TileBoardModel board) : this(Levels.LevelIdParser.Parse(board.LevelId!), board.UniqTileCount) =>
            AssetPath = board.AssetPath;

        public bool Equals(UniqTileCountBoardModel? other) => other != null && (id, uniqTileCount) == (other.id, other.uniqTileCount);
        public override bool Equals(object? obj) => Equals(obj as UniqTileCountBoardModel);
        public override int GetHashCode() => unchecked(uniqTileCount ^ (id * 397));
    }

    /// <summary>One level with its boards in the order of play.</summary>
    public sealed class UniqTileCountLevelModel : IEquatable<UniqTileCountLevelModel>
    {
        public UniqTileCountBoardModel[] uniqTileBoardModels = [];
        public int duration;
        public bool isTimer, isBonusLevel;

        public UniqTileCountLevelModel() { }

        public UniqTileCountLevelModel(UniqTileCountBoardModel[] uniqTileBoardModels, int duration, bool isTimer) =>
            (this.uniqTileBoardModels, this.duration, this.isTimer) = (uniqTileBoardModels, duration, isTimer);

        /// <summary>The first board decides the level's time, and whether it is a bonus level.</summary>
        public UniqTileCountLevelModel(TileBoardGroupLevel level)
        {
            uniqTileBoardModels = [.. level.UniqTileBoardModels.Select(static board => new UniqTileCountBoardModel(board))];
            if (level.UniqTileBoardModels is [var first, ..])
            {
                duration = first.Duration;
                isBonusLevel = first.IsBonusLevel;
            }
        }

        public bool Equals(UniqTileCountLevelModel? other) =>
            other != null && uniqTileBoardModels.SequenceEqual(other.uniqTileBoardModels) && (duration, isTimer) == (other.duration, other.isTimer);

        public override bool Equals(object? obj) => Equals(obj as UniqTileCountLevelModel);
        public override int GetHashCode() => HashCode.Combine(uniqTileBoardModels.Length, duration, isTimer);
    }
}

namespace Levels
{
    public static partial class LevelIdParser
    {
        /// <summary>The first number in the text: "Level_12" is board 12.</summary>
        public static int Parse(string levelIdString)
        {
            var digits = Digits().Match(levelIdString).Value;
            try
            {
                return int.Parse(digits);
            }
            catch (Exception error)
            {
                CoreLogger.LogException(error, nameof(LevelIdParser));
                throw;
            }
        }

        [GeneratedRegex("[0-9]+")]
        private static partial Regex Digits();
    }
}
