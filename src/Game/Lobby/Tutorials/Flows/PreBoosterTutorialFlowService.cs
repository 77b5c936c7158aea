/*
 * Ties each pre-booster's tutorial id to its feature toggle and unlock level, and from these
 * decides whether the tutorial is due before the coming level.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Modules.Prebooster;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>Explains each pre-booster before the level that unlocks it.</summary>
public sealed class PreBoosterTutorialFlowService(IConfigDefaultsService configDefaultsService, IPlayerProgress playerProgress) : TutorialFlowService
{
    /// <summary>
    /// Built once from the kinds. Two kinds with the same tutorial id would throw here, and an id
    /// outside the map throws in the lookups below.
    /// </summary>
    private readonly Dictionary<string, TutorialKeys> _tutorialIdToKeys = PreboosterInventoryService.Kinds.ToDictionary(
        PreboosterConfig.GetTutorialId,
        static kind => new TutorialKeys(PreboosterConfig.GetFeatureToggleKey(kind), PreboosterConfig.GetUnlockLevelKey(kind)));

    public override bool IsSupportedInOfflineMode => true;

    public override string[] GetTutorialIdList() => [.. _tutorialIdToKeys.Keys];

    /// <summary>
    /// Due for exactly one value of progress: with an unlock level of 8 it is active at progress 7,
    /// since 7 + 1 = 8, but not at 6 or 8.
    /// </summary>
    public override bool IsTutorialActive(string tutorialId) =>
        LegacyKeyValueStore.GetInt(tutorialId, 0) != 1
        && configDefaultsService.GetToggle(_tutorialIdToKeys[tutorialId].FeatureToggleKey)
        && GetUnlockLevelById(tutorialId) == playerProgress.GetProgress + 1;

    public int GetUnlockLevelById(string tutorialId)
    {
        var key = _tutorialIdToKeys[tutorialId].UnlockLevelKey;
        return configDefaultsService.GetClientDefault(key, PreboosterConfig.GetDefaultUnlockLevelByKey(key));
    }
}

public readonly record struct TutorialKeys(string FeatureToggleKey, string UnlockLevelKey);
