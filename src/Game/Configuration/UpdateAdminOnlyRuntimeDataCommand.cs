using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;

namespace Quillfen.Nelvora.Configuration;

/// <summary>A new configuration has arrived. Listeners take over their own sections.</summary>
public sealed class UpdateAdminOnlyRuntimeDataSignal : Signal<GameConfig>;

/// <summary>Keeps values of the configuration that must be there before anybody hears of it. All that are bound are asked, in their order.</summary>
public interface IConfigurationHolder
{
    void InitializeConfig(GameConfig config, IConfigDefaultsService defaults);
}

/// <summary>Hands the backend's configuration to those who use its sections.</summary>
public sealed class UpdateAdminOnlyRuntimeDataCommand(IConfigurationHolder[] holders, IConfigDefaultsService defaults, ILogger logger)
{
    public void Execute(GameConfig admin)
    {
        // A configuration without switches leaves those that the game ships with.
        if (admin.FeatureToggles != null || admin.GameplayDefaults != null)
            defaults.Init(admin.FeatureToggles, admin.GameplayDefaults);
        if (admin.GameplayConfigFeatureTogglesImprovedCalendricGae is { GaeKind: var goldenTiles })
            LiveOpsFeatureFlagConfigData.InitializeGaeFeatureToggle(goldenTiles);
        LiveOpsFeatureFlagConfigData.InitializeWinStreakFeatureToggle(admin.WinStreakKind);
        foreach (var holder in holders)
        {
            try
            {
                holder.InitializeConfig(admin, defaults);
            }
            catch (Exception error)
            {
                // An error in one section must not keep the others from their receivers.
                logger.Exception(error);
            }
        }
        logger.Guard(() => SignalBus.Get<UpdateAdminOnlyRuntimeDataSignal>().Invoke(admin));
    }
}
