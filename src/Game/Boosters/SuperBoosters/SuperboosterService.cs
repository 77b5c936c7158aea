using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.Level.Scripts.Service;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Configuration;

namespace Modules.SuperBooster;

/// <summary>The game's only super booster, which makes the hole faster. Its configured name is older than this effect.</summary>
public sealed class SuperboosterService(
    ISaveLoadData<SuperBoosterModel> store, IPlayerProgress progress, IConfigDefaultsService defaults, IReadOnlyConfigurationResolver configuration,
    IGameStateManager gameState, ILevelResultService results, Lazy<ILevelRecoveryModeStateProvider> recovery,
    Lazy<ILevelAttemptNumberService> attempts, ILogger logger)
    : GameService, ISuperBoosterService
{
    public SuperBoosterHandler Handler { get; } = new(SuperBoosterConsts.SuperChameleon, store, progress);

    public bool IsReadyToUse => IsFeatureActiveAndUnlocked() && Handler.IsActiveState() && gameState.GameState == GameState.NORMALSEQUENCE;
    public SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData =>
        configuration.AdminConfiguration?.HoleGameSettings?.SuperBoosterSpeederConfigData;

    public override Task InitializeAsync()
    {
        results.Register(OnLevelResult);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        results.Unregister(OnLevelResult);
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Prepares the super booster before the backend is asked for levels, since that also chooses them by how far the player is here.
    /// If this fails, the game starts without it.
    /// </summary>
    public void OnAppLoad()
    {
        try
        {
            Handler.Initialize(
                SuperBoosterSpeederConfigData, IsFeatureActive(),
                hasLeftLevel: !recovery.Value.IsSnapshotLoaded && attempts.Value.GetLevelAttemptNumber() != 0);
        }
        catch (Exception error)
        {
            logger.Error($"Could not initialize SuperboosterService properly. Reason: {error}", "Superbooster");
        }
    }

    public bool IsFeatureActive() => defaults.GetToggle("qv_super_booster");
    public bool IsFeatureActiveAndUnlocked() => IsFeatureActive() && Handler.Record.Unlocked;
    public ISuperBoosterHandler? GetHandlerByName(string name) => name == SuperBoosterConsts.SuperChameleon ? Handler : null;
    public SuperBoosterAccumulationData GetAccumulationData() => Handler.GetAccumulationData();
    public bool ShouldShowEntryAnimation() => Handler.Record.IsActivated && Handler.CanActivateSuperBooster() && !Handler.Record.EntryAnimationPlayed;

    public void MarkEntryAnimationAsPlayed()
    {
        Handler.Record.EntryAnimationPlayed = true;
        Handler.Save();
    }

    private void OnLevelResult(IReadonlyLevelResultData result)
    {
        if (result.LevelKind == LevelKind.Normal)
            Handler.OnLevelResult(result.LevelResultKind);
    }
}

public sealed class SuperBoosterDataModelSaveLoad : HolderSaveLoad<SuperBoosterModel, SuperBoosterData>;

[RootInstaller]
public sealed class SuperBoosterInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<SuperBoosterDataModelSaveLoad>().AsInterfaces().Single();
        container.Bind<SuperboosterService>().AsInterfaces().AsSelf().Single();
        container.Bind<SuperBoosterInLevelService>().AsInterfaces().Single();
    }
}
