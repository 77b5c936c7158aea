/*
 * Carries the free uses of boosters over an interrupted level. Serialize notes for each booster
 * whether the level's use is still there, and Restore, which runs at a level start, sets it again
 * through the inventory's handlers. The number of owned boosters isn't part of this data.
 */
using Core.Event;
using Levels;
using Modules.Booster.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Boosters;

/// <summary>The boosters whose free use was still available in the level.</summary>
public sealed record BoosterLevelRecoveryData
{
    public Dictionary<BoosterType, bool> BoosterInTimeLimitedState { get; init; } = [];
}

/// <summary>A free use that was spent before a level was interrupted stays spent.</summary>
public sealed class BoosterLevelRecoveryHandler(ILevelRecoveryModeStateProvider stateProvider, IBoosterInventoryService inventory)
    : ILevelRecoveryStateCustomData, IService
{
    public string LevelRecoveryDomain => "Boosters";

    public Task InitializeAsync()
    {
        EventManager.LevelStartEvent += Restore;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelStartEvent -= Restore;
        return Task.CompletedTask;
    }

    public JToken Serialize() => JObject.FromObject(new BoosterLevelRecoveryData
    {
        BoosterInTimeLimitedState = inventory.BoosterHandlersByKind.ToDictionary(
            static booster => booster.Key, static booster => booster.Value.CanUseTimed()),
    });

    private void Restore(LevelEntranceDetails details)
    {
        // A start that fails these checks leaves the subscription in place, so a later one can
        // still restore.
        if (details.gameState != GameState.NORMALSEQUENCE || !stateProvider.IsSnapshotLoaded
            || !stateProvider.TryLoadGameStateData<BoosterLevelRecoveryData>(LevelRecoveryDomain, out var kept))
            return;
        // Restoring happens once; later levels keep the free use that the inventory service gives
        // them.
        EventManager.LevelStartEvent -= Restore;
        foreach (var (type, canUse) in kept.BoosterInTimeLimitedState)
        {
            // Replaces the handler's current count: false makes it 0 even while free time is
            // running. A type without a handler is skipped.
            if (inventory.BoosterHandlersByKind.TryGetValue(type, out var booster))
                booster.UpdateTimeLimitedStateImmediate(canUse);
        }
        SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
    }
}
