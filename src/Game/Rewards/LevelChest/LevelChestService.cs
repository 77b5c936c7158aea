/*
 * Chooses between two kinds of level chest and passes each call on to the chosen one. Initialize
 * stores the newest configuration, reads the saved switch and sets up the matching service. The
 * same happens again whenever UpdateLocalData is called, so callers should keep this object rather
 * than what lies behind it.
 */
using Data;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.Contracts;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Streaks;

/// <summary>The chest that this player's game is set to. The choice is made once in each run.</summary>
public sealed class LevelChestService(
    IPlayerProgress playerProgress, IConfigDefaultsService configDefaults, IReadOnlyConfigurationResolver configuration)
    : ILevelChestService, ILocalDataUpdate
{
    /// <summary>
    /// Lets calls made before Initialize find a working service.
    /// </summary>
    private ILevelChestService _active = new OldLevelChestService();
    private ImprovedLevelChestService? _improved;

    public LocalDataPlace Place => LocalDataPlace.LevelChest;

    public void UpdateLocalData() => Initialize();

    public void Initialize()
    {
        // Must run before the switch is read, since it may change it. If the configuration has no
        // chests, the switch saved earlier still decides.
        ImprovedLevelChestConfigData.InitializeConfig(configuration.AdminConfiguration, configDefaults);
        if (IsImprovedLevelChestEnable())
        {
            _improved = new ImprovedLevelChestService(
                new ImprovedLevelChestDataSaveLoad(), new ImprovedLevelChestConfigDataSaveLoad(), playerProgress);
            // Makes sure that a next chest is stored, which the progress ratio depends on, before
            // calls are passed to this service.
            _improved.Initialize();
            _active = _improved;
        }
        else
        {
            // Forgets the chest being filled, so that turning the improved chests on later starts
            // from the progress of that time and not from an old chest.
            ResetImprovedLevelChestData();
            _improved = null;
            _active = new OldLevelChestService();
        }
    }

    public static bool IsImprovedLevelChestEnable() => ImprovedLevelChestConfigData.Instance.model.improvedLevelChestEnabled;

    public (int Current, int Target) GetCurrentProgressRatio() => _active.GetCurrentProgressRatio();
    public List<GiftData>? GetGiftData() => _active.GetGiftData();
    public List<GiftData>? GetPromisedGifts() => _active.GetPromisedGifts();
    public void ClaimedLevelChest() => _active.ClaimedLevelChest();
    /// <summary>
    /// Does nothing while the old service is active, as that one stores no chest.
    /// </summary>
    public void InitializeForDebugger() => _improved?.InitializeForDebugger();

    private static void ResetImprovedLevelChestData() => new ImprovedLevelChestDataSaveLoad().Save(new ImprovedLevelChestDataModel());
}

public sealed class ImprovedLevelChestDataSaveLoad : HolderSaveLoad<ImprovedLevelChestDataModel, ImprovedLevelChestData>;

public sealed class ImprovedLevelChestConfigDataSaveLoad : HolderSaveLoad<ImprovedLevelChestConfigDataModel, ImprovedLevelChestConfigData>;

[RootInstaller]
public sealed class LevelChestInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LevelChestService>().AsInterfaces().AsSelf().Single();
}
