using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.GoldenTileQuest.Scripts;

/// <summary>The chest that waits at the end of a step.</summary>
public enum ChestType
{
    None = 0,
    Red = 1,
    Purple = 2,
    Blue = 3,
}

/// <summary>A number of golden tiles, and the reward for them.</summary>
public sealed class ImprovedGoldenTileQuestStep
{
    public int targetGoldenTileCount;
    public List<GiftData>? gifts;
    public ChestType chestType;
    [JsonProperty("rewardsV2"), JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards;
}

/// <summary>How far the player is in the golden tile quest that the calendar started.</summary>
public sealed class ImprovedCalendricGoldenTileDataModel : DataModel
{
    public long startTimeStamp, endTimeStamp;
    public string? segment = "";
    public ImprovedGoldenTileQuestStep? activeStep;
    public int currentStepStreak;

    /// <summary>Collected, but not yet counted.</summary>
    public int goldenTileQueue;
    public int goldenTile, totalCollectedGoldenTileCountInEvent;
    [RemoteDataIgnore] public string? configurationName;
    [RemoteDataIgnore, JsonIgnore] public int activeStepChangeCounter;

    public void SetActiveStep(ImprovedGoldenTileQuestStep? step)
    {
        activeStep = step;
        activeStepChangeCounter++;
    }
}

[LoadedAtStart(84)]
public sealed class ImprovedCalendricGoldenTileData
    : BaseData<ImprovedCalendricGoldenTileDataModel, ImprovedCalendricGoldenTileData>, RemoteDataParser;
