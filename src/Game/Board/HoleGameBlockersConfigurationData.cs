using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Drawing;
using Newtonsoft.Json;

namespace Modules.HoleGame.Runtime.Blockers.Data;

/// <summary>The gates and chests that open when enough of something was swallowed, by kind and group.</summary>
public sealed class HoleGameBlockersConfigurationData
{
    [JsonProperty("goal_blocker_data_by_type")]
    public Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>>? GoalBlockerDataByType { get; set; }

    public Dictionary<int, HoleGameGoalBlockerGroupData>? GetAllChestGroups() => GoalBlockerDataByType?.GetValueOrDefault(HoleGameBlockerType.Chest);

    /// <summary>What all chests hold as long as none is open.</summary>
    public IEnumerable<ChestContentItemData> GetChestContents() =>
        GetAllChestGroups()?.Values.SelectMany(static chest => chest.ChestContents ?? []) ?? [];
}

public sealed class HoleGameGoalBlockerGroupData
{
    [JsonProperty("blocker_group_id")]
    public int BlockerGroupId { get; set; }

    /// <summary>The number of things that the group asks for. With 0, it never gives way.</summary>
    [JsonProperty("blocker_goal_amount")]
    public int BlockerGoalAmount { get; set; }

    /// <summary>The item to swallow.</summary>
    [JsonProperty("blocker_goal_type")]
    public string? BlockerGoalType { get; set; }

    [JsonProperty("blocker_type")]
    public HoleGameBlockerType BlockerType { get; set; }

    [JsonProperty("chest_contents", NullValueHandling = NullValueHandling.Ignore)]
    public List<ChestContentItemData>? ChestContents { get; set; }

    [JsonIgnore] public int GoalProgress { get; set; }
    [JsonIgnore] public Sprite? BlockerTargetSprite { get; set; }
    [JsonIgnore] public bool AnimationShown { get; set; }
    [JsonIgnore] public bool IsCompleted => BlockerGoalAmount != 0 && GoalProgress >= BlockerGoalAmount;

    /// <summary>The contents are shared.</summary>
    public HoleGameGoalBlockerGroupData Copy() => (HoleGameGoalBlockerGroupData)MemberwiseClone();
}

[method: JsonConstructor]
public sealed class ChestContentItemData(string itemId, int amount)
{
    [JsonProperty("item_id")]
    public string ItemId { get; set; } = itemId;

    [JsonProperty("amount")]
    public int Amount { get; set; } = amount;
}
