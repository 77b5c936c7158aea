namespace Data.DataBaseNS;

/// <summary>What links bring, by the id that they carry.</summary>
public sealed class DeeplinkRewardConfigDataModel : DataModel
{
    public Dictionary<string, RewardModel> rewards = [];
    public bool isEnabled = true;
}

public sealed class RewardModel
{
    public List<GiftData> gifts = [];
}

[Configured("DeeplinkRewardConfigData")]
public sealed class DeeplinkRewardConfigData : ConfigurationData<DeeplinkRewardConfigDataModel, DeeplinkRewardConfigData>;
