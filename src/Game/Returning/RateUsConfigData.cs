namespace Data.DataBaseNS;

public sealed class RateUsConfigDataModel : DataModel
{
    /// <summary>The numbers of won levels after which the player is asked for a rating.</summary>
    public List<int> progressListToShow = [];
}

[LoadedAtStart(31), Configured("RateUsConfigDataModel")]
public sealed class RateUsConfigData : ConfigurationData<RateUsConfigDataModel, RateUsConfigData>;
