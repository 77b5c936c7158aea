/*
 * Links the boosters' unlock levels with the tutorials from the configuration. When a play screen
 * opens, ResetAndUpdateTutorialUnlockState locks or unlocks each booster whose tutorial level
 * isn't passed yet; the query methods then tell which tutorials fit the current level, and
 * TryActivateTutorial unlocks a booster when its tutorial is taken up. The service keeps no state
 * of its own: locks live in the inventory's handlers, and toggles and configuration are read anew
 * at each call.
 */
using System.Diagnostics.CodeAnalysis;
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Boosters;

public sealed record BoosterTutorialRuntimeData(BoosterTutorialData BoosterTutorialData, BoosterType BoosterType);

/// <summary>Decides which boosters the player may see at work for the first time.</summary>
public interface IBoosterTutorialTriggerService
{
    /// <summary>The first booster that this level unlocks, if there is a tutorial for it.</summary>
    bool TryGetBoosterTutorialRuntimeData([NotNullWhen(true)] out BoosterTutorialRuntimeData? data);

    /// <summary>The boosters that may be explained in this level.</summary>
    Dictionary<BoosterType, BoosterTutorialData> GetBoosterTutorialsDataByType();

    /// <summary>The player has it from now on. False when there is nothing to explain.</summary>
    bool TryActivateTutorial(BoosterType type);
    int GetBoosterUnlockLevel(BoosterType type);

    /// <summary>Whenever a play screen opens.</summary>
    void ResetAndUpdateTutorialUnlockState();
}

public sealed class BoosterTutorialTriggerService(
    IBoosterInventoryService inventory, IConfigDefaultsService defaults, IGameStateManager gameState, IReadOnlyConfigurationResolver configuration)
    : IBoosterTutorialTriggerService
{
    private bool IsTriggered => defaults.GetToggle("triggered_booster_ftue");
    private bool HasUnlockLevels => defaults.GetToggle("booster_improvements_on");
    /// <summary>
    /// Empty while any part of the configuration is missing, so callers find no tutorial instead of
    /// meeting a null.
    /// </summary>
    private Dictionary<BoosterType, BoosterTutorialData> Known => configuration.AdminConfiguration?.Tutorials?.BoosterTutorialDataByType ?? [];

    public bool TryGetBoosterTutorialRuntimeData([NotNullWhen(true)] out BoosterTutorialRuntimeData? data)
    {
        data = null;
        // Just the first handler on its tutorial level is looked at. If that one has no configured
        // tutorial the answer is false, even when a second booster unlocks in the same level.
        if (gameState.GameState != GameState.NORMALSEQUENCE || !HasUnlockLevels
            || inventory.BoosterHandlersByKind.Values.FirstOrDefault(static booster => booster.IsTutorialLevel()) is not { } first
            || !Known.TryGetValue(first.BoosterType, out var known))
            return false;
        data = new(known, first.BoosterType);
        return true;
    }

    public Dictionary<BoosterType, BoosterTutorialData> GetBoosterTutorialsDataByType() =>
        Known.Where(tutorial => inventory.GetBoosterHandler(tutorial.Key).IsTutorialLevel()).ToDictionary();

    public bool TryActivateTutorial(BoosterType type)
    {
        var handler = inventory.GetBoosterHandler(type);
        // With the trigger toggle on, the booster may already have been unlocked when the play
        // screen opened, so being unlocked is a reason to refuse only with the toggle off.
        if (!handler.IsTutorialLevel() || !IsTriggered && handler.IsBoosterUnlocked || !Known.ContainsKey(type))
            return false;
        handler.Unlock();
        handler.UpdateData();
        return true;
    }

    public int GetBoosterUnlockLevel(BoosterType type) => inventory.GetBoosterHandler(type).GetBoosterUnlockLevel();

    public void ResetAndUpdateTutorialUnlockState()
    {
        if (!HasUnlockLevels)
            return;
        foreach (var handler in inventory.BoosterHandlersByKind.Values)
        {
            // Boosters past their tutorial level keep their state; without this check the branch
            // below would lock them again.
            if (handler.IsPassedTutorialLevel())
                continue;
            // With the toggle off, a booster on its tutorial level is locked here and waits for
            // TryActivateTutorial.
            if (IsTriggered && handler.IsTutorialLevel())
                handler.Unlock();
            else
                handler.Lock();
            handler.UpdateData();
        }
    }
}
