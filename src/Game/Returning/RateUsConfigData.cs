namespace Data.DataBaseNS;

public sealed class RateUsConfigDataModel : DataModel
{
    /// <summary>After so many won levels the player is asked.</summary>
    public List<int> progressListToShow = [];
}

[LoadedAtStart(31), Configured("RateUsConfigDataModel")]
public sealed class RateUsConfigData : ConfigurationData<RateUsConfigDataModel, RateUsConfigData>;
