using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Data.DataBaseNS;

/// <summary>The prices of boosters and of playing on, which depend on the level, and the coins of a new player.</summary>
public sealed class LevelBasedEconomyDataModel : DataModel
{
    public int initialCoinCount = 100;

    /// <summary>If true, the price of playing on depends on how often the player has played on; otherwise, on how often a compass was used.</summary>
    public bool isContinuePriceBasedPlayOn;
    public List<PriceModelLevelStep> levelSteps = [];

    /// <summary>Used for levels beyond all steps.</summary>
    public PriceModelStep loopingModelStep = new();
    [JsonProperty("stepContinuePrice")] public List<PlayOnStepContinuePrice>? stepContinuePrices;
    [JsonProperty("playOnRewards")] public List<AreYouSureReviveRewardsData>? RevivesRewardsConfig;
    [JsonProperty("playOnOutOfTime")] public List<AreYouSureOutOfTimeData>? PlayOnOutOfTime;
}

[LoadedAtStart(46), Configured("LevelBasedEconomyDataModel")]
public sealed class LevelBasedEconomyData : ConfigurationData<LevelBasedEconomyDataModel, LevelBasedEconomyData>;

public sealed class LevelBasedEconomyDataSaveLoad : HolderSaveLoad<LevelBasedEconomyDataModel, LevelBasedEconomyData>;
