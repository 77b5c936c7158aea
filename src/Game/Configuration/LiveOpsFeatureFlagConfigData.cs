/*
 * Stores live event settings in one saved model and lets the configuration change them one at a
 * time. Two setters are tied to configuration keys by attribute; the two for the kinds are called
 * by UpdateAdminOnlyRuntimeDataCommand when a configuration arrives. The save-load class works on
 * the same Instance, so both ways reach one state.
 */
using Core.NewInitializationFlow;
using Data.DataBaseNS;

namespace Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;

/// <summary>Which kind of golden tiles and of win streak the game uses.</summary>
public sealed class LiveOpsFeatureFlagConfigDataModel : DataModel
{
    public bool storeSaleConfigEnabled, calendricGoldenTileEnabled;
    public GaeKind gaeKind;
    public WinStreakKind winStreakKind;
}

[LoadedAtStart(78)]
public sealed class LiveOpsFeatureFlagConfigData : BaseData<LiveOpsFeatureFlagConfigDataModel, LiveOpsFeatureFlagConfigData>
{
    [Configured("CalendricGoldenTileEnabled")]
    public static void InitializeCalendricGoldenTileEnabled(bool enabled) => Set(ref Instance.model.calendricGoldenTileEnabled, enabled);
    [Configured("StoreSaleConfigEnabled")]
    public static void InitializeStoreSaleConfigEnabled(bool enabled) => Set(ref Instance.model.storeSaleConfigEnabled, enabled);
    public static void InitializeGaeFeatureToggle(GaeKind kind) => Set(ref Instance.model.gaeKind, kind);
    public static void InitializeWinStreakFeatureToggle(WinStreakKind kind) => Set(ref Instance.model.winStreakKind, kind);
}

public static class LiveOpsFeatureFlagConfigDataSaveLoad
{
    public static LiveOpsFeatureFlagConfigDataModel Load() => LiveOpsFeatureFlagConfigData.Instance.model;
    public static void Save(LiveOpsFeatureFlagConfigDataModel model)
    {
        // The whole model is replaced before saving, so a reference from an earlier Load goes
        // stale unless it is the object passed in.
        LiveOpsFeatureFlagConfigData.Instance.model = model;
        LiveOpsFeatureFlagConfigData.SaveData();
    }
}
