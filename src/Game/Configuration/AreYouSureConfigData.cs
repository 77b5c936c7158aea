/*
 * Holds the settings for the achievements on display: which kinds, with what priority, and how
 * many at most. The classes only carry values; sorting and cutting the list is left to their user.
 */
using Nelvora.Core;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The achievements that are shown, in order.</summary>
public sealed class AreYouSureConfigData
{
    [JsonProperty("featurePriority")] public List<AreYouSureAchievementPriorityData>? AchievementPriorities { get; set; }
    [JsonProperty("maxItemsToDisplay")] public int MaxAchievementsToShow { get; set; }
    public int OutOfTimeReviveSeconds { get; set; }
}

public sealed class AreYouSureAchievementPriorityData
{
    public string? Type { get; set; }
    public string? SubType { get; set; }

    /// <summary>Lower ones first.</summary>
    public int Priority { get; set; }
    /// <summary>
    /// An entry that names no state applies to the normal sequence.
    /// </summary>
    public GameState GameState { get; set; } = GameState.NORMALSEQUENCE;
}
