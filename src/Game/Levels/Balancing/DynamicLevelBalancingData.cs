using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Levels;

/// <summary>How the backend eases levels for one player, by level and attempt.</summary>
public sealed class DynamicLevelBalancingData
{
    public List<DynamicLevelBalancingItem>? Config { get; set; }

    /// <summary>Not used by the game, but stored with the rest.</summary>
    public Dictionary<string, JToken?>? Meta { get; set; }

    /// <summary>An entry holds until a later attempt has one of its own.</summary>
    public DynamicLevelBalancingItem? GetDlbItem(int level, int attempt) =>
        Config?.Where(item => item.LevelIndex == level && item.Attempt <= attempt).MaxBy(static item => item.Attempt);

    public List<(string, int)>? GetSeeds(int levelIndex, int attempt) =>
        GetDlbItem(levelIndex, attempt)
            ?.Splits?.Where(static split => split.Seed != null)
            .Select(static split => (split.SeedGroup ?? "", split.Seed!.Value))
            .ToList();

    public List<int>? GetUniqTileCounts(int level, int attempt) =>
        GetDlbItem(level, attempt)?.Splits?.Select(static split => split.UniqueTiles).OfType<int>().ToList();
    public int SumTilesReduced(int levelIndex, int attempt) =>
        GetDlbItem(levelIndex, attempt)?.Splits?.Sum(static split => split.TilesReduction) ?? 0;

    /// <summary>In percent.</summary>
    public int? GetXpTreatment(int level, int attempt) => First(level, attempt)?.TilesReduction;
    public int GetExtraBatteriesTreatment(int level, int attempt) => First(level, attempt)?.Treatments?.BatteriesAddition ?? 0;
    public float GetBombReduceTreatment(int level, int attempt) => First(level, attempt)?.Treatments?.BombsReduction ?? 0;

    private DynamicLevelBalancingSplitData? First(int level, int attempt) => GetDlbItem(level, attempt)?.Splits?.FirstOrDefault();
}

public sealed class DynamicLevelBalancingItem
{
    public int LevelIndex { get; set; }

    /// <summary>The first for which it holds.</summary>
    public int Attempt { get; set; }
    public string? TreatmentType { get; set; }

    /// <summary>One entry for each board of the level.</summary>
    public List<DynamicLevelBalancingSplitData>? Splits { get; set; }

    /// <summary>Not used by the game, but stored with the rest.</summary>
    public Dictionary<string, List<RuleSet>>? TilePrioritisation { get; set; }
}

public sealed class RuleSet
{
    public int Weight { get; set; }
    public string? Formula { get; set; }
}

public sealed class DynamicLevelBalancingSplitData
{
    /// <summary>Not used by the game, but stored with the rest.</summary>
    public int? OriginalUniqueTiles { get; set; }

    /// <summary>In percent. The first board's value also applies to the hole's experience.</summary>
    public int? TilesReduction { get; set; }
    public int? UniqueTiles { get; set; }
    public string? AppliedSegment { get; set; }
    public int? Seed { get; set; }
    public string? SeedGroup { get; set; }
    public int? TreatmentIndex { get; set; }
    public Treatments? Treatments { get; set; }
}

public sealed class Treatments
{
    /// <summary>The share of the bombs that is left out.</summary>
    public float BombsReduction { get; set; }

    /// <summary>The number of hourglasses around the hole.</summary>
    public int BatteriesAddition { get; set; }
}

public sealed class DynamicLevelBalancingSettings
{
    /// <summary>The first size of the hole that other experience is asked of.</summary>
    [JsonProperty("applyFromHoleSize")] public int ApplyFromHoleSize { get; set; }
}
