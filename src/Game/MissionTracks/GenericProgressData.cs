using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>All tracks of the player, as the backend has just sent them.</summary>
public sealed class GenericProgressServerStatesData : ServerStateData
{
    public List<GenericProgressData>? Events { get; set; }
}

/// <summary>A track of missions on one scale of points: the player's progress and the rewards.</summary>
public class GenericProgressData
{
    public GenericProgressStateData? State { get; set; }
    public GenericProgressConfig? Config { get; set; }
    public Dictionary<string, object>? Analytics { get; set; }
}

/// <param name="MissionIndex">The current mission, from 0.</param>
/// <param name="CurrentAmount">Points since the beginning of the track.</param>
/// <param name="Extension">Data that only one kind of track has.</param>
public record GenericProgressStateData(
    string EventId, int MissionIndex, int CurrentAmount, bool Completed, GenericProgressMetaData? MetaData, JToken? Extension = null);

public sealed class GenericProgressMetaData
{
    /// <summary>Missions whose rewards still wait.</summary>
    public List<int> UnclaimedMissions { get; set; } = [];

    /// <summary>Grows with every change.</summary>
    public long LastTimeUpdate { get; set; }
}

public class GenericProgressConfig
{
    /// <summary>Each begins where the one before it ends.</summary>
    public List<GenericProgressMission>? Missions { get; set; }

    /// <summary>Fields that only one kind of track has.</summary>
    public JToken? Extension { get; set; }
}

public class GenericProgressMission
{
    public int PointsMultiplier { get; set; }

    /// <summary>Its place in the row.</summary>
    public int MissionIndex { get; set; }
    public int StartPoint { get; set; }
    public int TargetPoint { get; set; }

    /// <summary>A player who loses points falls back to the last checkpoint, and no further.</summary>
    public bool IsCheckpoint { get; set; }
    public string? ContainerUniqueId { get; set; }

    [JsonProperty("rewardsV2"), JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; set; }

    /// <summary>Only used if there are no other rewards.</summary>
    [JsonProperty("rewards"), JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? LegacyRewards { get; set; }
}

/// <summary>A mission as a list shows it.</summary>
public sealed class GenericProgressScrollItemData
{
    public string EventId { get; set; } = "";
    public int Index { get; set; }
    public int Start { get; set; }
    public int Target { get; set; }

    /// <summary>The progress, which is between Start and Target.</summary>
    public int Progress { get; set; }
    public string? ContainerId { get; set; }
    public bool IsCompleted { get; set; }
    public bool IsCheckpoint { get; set; }
    public bool IsClaimed { get; set; }
    public GenericRewardsData? Rewards { get; set; }
}
