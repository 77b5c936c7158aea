/*
 * Holds the switch and the two delays that ConnectionCheckService reads in each tick.
 * InitializeConfig copies them from the config defaults into the model of the shared instance and
 * then saves them.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;

namespace Modules.OnlineOnlyMode;

/// <summary>Whether the game insists on a connection, and how long it does without. Delays in seconds.</summary>
public sealed class OnlineOnlyConfigDataModel : DataModel
{
    public bool online_mode;
    public float weakConnectionAlertDelay = 10, connectionLostPopUpDelay = 60;
}

[LoadedAtStart(80)]
public sealed class OnlineOnlyConfigData : BaseData<OnlineOnlyConfigDataModel, OnlineOnlyConfigData>
{
    public static void InitializeConfig(IConfigDefaultsService configDefaults)
    {
        var model = Instance.model;
        model.online_mode = configDefaults.GetToggle("online_mode");
        // The fallbacks 10 and 60 repeat the initial values in the model; change them together.
        model.weakConnectionAlertDelay = configDefaults.GetClientDefault("weakConnectionAlertDelay", 10f);
        model.connectionLostPopUpDelay = configDefaults.GetClientDefault("connectionLostPopUpDelay", 60f);
        SaveData();
    }
}

public sealed class OnlineOnlyConfigDataSaveLoad : HolderSaveLoad<OnlineOnlyConfigDataModel, OnlineOnlyConfigData>;
