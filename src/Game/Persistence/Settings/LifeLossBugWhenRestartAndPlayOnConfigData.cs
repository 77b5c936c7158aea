namespace Data.DataBaseNS;

/// <summary>Whether a life that a lost level has taken stays lost when the player plays on.</summary>
public sealed class LifeLossBugWhenRestartAndPlayOnConfigDataModel : DataModel
{
    public bool active = true;
}

[LoadedAtStart(50), Configured("RestartBugActiveConfigDataModel")]
public sealed class LifeLossBugWhenRestartAndPlayOnConfigData
    : ConfigurationData<LifeLossBugWhenRestartAndPlayOnConfigDataModel, LifeLossBugWhenRestartAndPlayOnConfigData>;
