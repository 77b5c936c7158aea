using Nelvora.Game.LevelScreens.PreLevel;
using Newtonsoft.Json;

namespace Data.DataBaseNS;

/// <summary>Knows after which buttons an advertisement may fill the screen.</summary>
public sealed class InterstitialDataModel : DataModel
{
    public InterstitialDataModelConfig config = new();
}

public sealed class InterstitialDataModelConfig
{
    public Dictionary<ButtonLocation, InterstitialConfig> interstitialConfigs = [];

    /// <summary>For each session, the number of levels that must be won first.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public int[] doNotShowInterUntilPlayNLevelBySessions = [3, 3, 3, 1, 1, 1, 1];
}

public sealed class InterstitialConfig
{
    public ButtonLocation location;
    public bool active, force;
}

[LoadedAtStart(21)]
public sealed class InterstitialData : ConfigurationData<InterstitialDataModel, InterstitialData>
{
    [Configured("InterstitialDataModelConfig")]
    public static InterstitialDataModelConfig Config { get => Instance.model.config; set => Set(ref Instance.model.config, value); }

    /// <summary>Buttons that the configuration doesn't name are active.</summary>
    public static InterstitialConfig GetInterstitialConfig(ButtonLocation location) =>
        Config.interstitialConfigs.GetValueOrDefault(location) ?? new InterstitialConfig { location = location, active = true };
}
