namespace Data.DataBaseNS;

/// <summary>Knows after which levels a win leads home.</summary>
public sealed class BackToLobbyDataModel : DataModel
{
    public BackToLobbyDataModelConfig config = new();
}

public sealed class BackToLobbyDataModelConfig
{
    public bool isDecorButtonEnabled;

    /// <summary>Periods count won levels; 0 never comes round.</summary>
    public int firstReturnToLobbyLevel, returnToLobbyPeriod = 1, returnToRoomPeriod = 10;
}

[LoadedAtStart(19)]
public sealed class BackToLobbyData : ConfigurationData<BackToLobbyDataModel, BackToLobbyData>
{
    [Configured("BackToLobbyDataModelConfig")]
    public static BackToLobbyDataModelConfig Config { get => Instance.model.config; set => Set(ref Instance.model.config, value); }
}
