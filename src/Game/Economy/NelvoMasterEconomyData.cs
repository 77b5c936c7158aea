using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Data.DataBaseNS;

/// <summary>The prices for players among the masters.</summary>
public sealed class NelvoMasterEconomyDataModel : DataModel
{
    public PriceModelStep nelvoMasterModel = new();
    [JsonProperty("stepContinuePrice")] public List<PlayOnStepContinuePrice>? stepContinuePrices;
    [JsonProperty("playOnRewards")] public List<AreYouSureReviveRewardsData>? RevivesRewardsConfig;

    /// <summary>Not used: players in the masters mode pay the usual price for more time.</summary>
    [JsonProperty("playOnOutOfTime")] public List<AreYouSureOutOfTimeData>? PlayOnOutOfTime;
}

[LoadedAtStart(59), Configured("NelvoMasterEconomyDataModel")]
public sealed class NelvoMasterEconomyData : ConfigurationData<NelvoMasterEconomyDataModel, NelvoMasterEconomyData>;
