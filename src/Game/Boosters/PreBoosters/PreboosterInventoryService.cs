/*
 * Keeps the player's pre-booster stock in step with app loads, levels and the clock.
 * PreboosterInventoryService makes one handler for each kind, with the keys from PreboosterConfig,
 * and passes app loads, level results and ticks on to them. InitializeAsync must run first;
 * ticking starts with OnAppLoad and ends with DeinitializeAsync. A booster spent for a level is
 * marked in its record until Settle confirms it after a result or returns it when the level's
 * start is taken back. PreboosterInventoryInstaller binds the services and their storage.
 */
using Data.DataBaseNS;
using Nelvora.Core.Contracts;
using Nelvora.Core.StartUp;
using Nelvora.Core.Ticking;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Prebooster;

/// <summary>What the player has of the boosters that are chosen before a level.</summary>
public interface IPreboosterInventoryService
{
    /// <summary>Null for a kind that doesn't exist.</summary>
    PreboosterInventoryHandler? GetPreboosterInventoryHandler(PreBoosterKind kind);
    void OnAppLoad();
    void OnLevelResult(LevelResultKind result);
    string GetUnlockLevelKey(PreBoosterKind kind);
}

public sealed class PreboosterInventoryService(
    Container container, IPreBoosterProviderContainer preBoosterProviderContainer, ISaveLoadData<PreboosterModel> saveLoadData, ILogger logger)
    : GameService, IPreboosterInventoryService, ILocalDataUpdate
{
    private const string Tag = "Prebooster";

    private readonly Dictionary<PreBoosterKind, PreboosterInventoryHandler> _handlers = [];

    /// <summary>
    /// None is left out because PreboosterModel has no record for it, so a handler's getter would
    /// throw.
    /// </summary>
    public static IEnumerable<PreBoosterKind> Kinds => Enum.GetValues<PreBoosterKind>().Where(static kind => kind != PreBoosterKind.None);
    public LocalDataPlace Place => LocalDataPlace.PreBoosters;

    public override Task InitializeAsync()
    {
        foreach (var kind in Kinds)
            _handlers[kind] = new PreboosterInventoryHandler(ParametersOf(kind), container);
        // The look-up takes its kinds from _handlers, which must therefore be filled by now.
        preBoosterProviderContainer.InitializePreBoosterLookUp([.. _handlers.Keys]);
        foreach (var handler in _handlers.Values)
            handler.Initialize(true);
        Listen<LevelStartTakenBackSignal>(() => Settle(areGivenBack: true));
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // SecondsUpdate would otherwise go on calling this service. Removing a method that was
        // never added does nothing, so this also works without an app load.
        UpdateRunner.SecondsUpdate -= EverySecondUpdate;
        foreach (var handler in _handlers.Values)
            handler.Deinitialize();
        return base.DeinitializeAsync();
    }

    public PreboosterInventoryHandler? GetPreboosterInventoryHandler(PreBoosterKind kind)
    {
        if (_handlers.TryGetValue(kind, out var handler))
            return handler;
        logger.Error($"Requested prebooster {kind} does not exist in the PreboosterInventoryService!", Tag);
        return null;
    }

    public void UpdateLocalData() => OnAppLoad();

    public void OnAppLoad()
    {
        ForAll(static handler => handler.OnAppLoad(),
            "An error occured during app load call of PreboosterInventoryService, this may affect user experience adversely.  ");
        // Only now is the server's clock known: by the device's an hour might seem to be over.
        UpdateRunner.SecondsUpdate -= EverySecondUpdate;
        // Removing it first leaves a single subscription, however often UpdateLocalData repeats
        // the load; otherwise two loads would mean two calls each second.
        UpdateRunner.SecondsUpdate += EverySecondUpdate;
    }

    public void OnLevelResult(LevelResultKind result)
    {
        ForAll(handler => handler.OnLevelResult(result),
            "An error occured on level result call of PreboosterInventoryService, this may affect user experience adversely. ");
        // Comes after the states, which can thus still read IsTakenAlong. ForAll catches their
        // exceptions, so boosters are settled even then.
        Settle(areGivenBack: false);
    }

    public string GetUnlockLevelKey(PreBoosterKind kind) => PreboosterConfig.GetUnlockLevelKey(kind);

    private PreboosterInventoryParams ParametersOf(PreBoosterKind kind) => new(
        () => saveLoadData.Load().InventoryData[kind], PreboosterConfig.GetFeatureToggleKey(kind), PreboosterConfig.GetUnlockLevelKey(kind),
        PreboosterConfig.GetInitialValueKey(kind), PreboosterConfig.GetTutorialId(kind), $"{kind}");

    /// <summary>Either confirms what was spent for the last level, or gives it back.</summary>
    private void Settle(bool areGivenBack)
    {
        foreach (var (kind, booster) in saveLoadData.Load().InventoryData.Where(static entry => entry.Value.IsTakenAlong))
        {
            // Cleared first, because AddAmount saves the model with it; a second call then finds
            // nothing to settle.
            booster.IsTakenAlong = false;
            // Adding 0 leaves the amount but stores the cleared flag. From a stock of 3, Use
            // leaves 2; a start that is taken back makes it 3 again, while a result keeps it at 2.
            _handlers[kind].AddAmount(areGivenBack ? 1 : 0);
        }
    }

    private void EverySecondUpdate()
    {
        foreach (var handler in _handlers.Values)
            handler.EverySecondUpdate();
    }

    /// <summary>
    /// The try encloses the whole loop: the first exception is logged and ends it, and the caller
    /// goes on.
    /// </summary>
    private void ForAll(Action<PreboosterInventoryHandler> call, string failure)
    {
        try
        {
            foreach (var handler in _handlers.Values)
                call(handler);
        }
        catch (Exception error)
        {
            logger.Error(failure + error, Tag);
        }
    }
}

/// <summary>The names of a kind in the configuration.</summary>
public static class PreboosterConfig
{
    /// <summary>
    /// The other keys build on this one: Lightning gives lightning, prebooster_lightning and
    /// prebooster_lightning_unlock_level. A change here also renames the key under which
    /// PreboosterState stores the free use.
    /// </summary>
    public static string GetTutorialId(PreBoosterKind kind) => $"{kind}".ToLowerInvariant();
    public static string GetFeatureToggleKey(PreBoosterKind kind) => "prebooster_" + GetTutorialId(kind);
    /// <summary>
    /// A new kind also needs a branch in GetDefaultUnlockLevelByKey. PreboosterState.UnlockLevel
    /// works out the default before it asks the configuration, so a missing branch throws even if
    /// the key is configured.
    /// </summary>
    public static string GetUnlockLevelKey(PreBoosterKind kind) => GetFeatureToggleKey(kind) + "_unlock_level";
    public static string GetInitialValueKey(PreBoosterKind kind) => GetFeatureToggleKey(kind) + "_initial_inventory";

    /// <summary>For a configuration without these keys: the shipped one has them all.</summary>
    public static int GetDefaultUnlockLevelByKey(string key) =>
        key == GetUnlockLevelKey(PreBoosterKind.Lightning) ? 5
        : key == GetUnlockLevelKey(PreBoosterKind.Hourglass) ? 6
        : key == GetUnlockLevelKey(PreBoosterKind.XpExtra) ? 7
        : throw new NotSupportedException($"The value of Unlock level key {key} is not supported.");
}

public sealed class PreboosterDataModelSaveLoad : HolderSaveLoad<PreboosterModel, NewPreboosterData>;

/// <summary>A level has ended.</summary>
public sealed class PreboosterInventoryOnLevelResultCommand(LevelResultKind result)
{
    /// <summary>
    /// The service must be registered by now: the ! only quiets the compiler, and null would throw
    /// here.
    /// </summary>
    public void Execute() => ServiceLocator.Get<IPreboosterInventoryService>()!.OnLevelResult(result);
}

[RootInstaller]
public sealed class PreboosterInventoryInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PreboosterDataModelSaveLoad>().AsInterfaces().Single();
        // Shared on purpose: the inventory service sets up the look-up that the analytics service
        // reads, and an instance of its own would stay empty.
        container.Bind<PreBoosterProviderContainer>().AsInterfaces().Single();
        container.Bind<PreboosterInventoryService>().AsInterfaces().Single();
        container.Bind<PreboosterAnalyticService>().AsInterfaces().AsSelf().Single();
    }
}
