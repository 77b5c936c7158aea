namespace Data.DataBaseNS;

/// <summary>The rewards of links, by the id in the link.</summary>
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
