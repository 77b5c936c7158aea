using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Modules.Prebooster;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>Explains each pre-booster before the level that unlocks it.</summary>
public sealed class PreBoosterTutorialFlowService(
    IConfigDefaultsService configDefaultsService, IPlayerProgress playerProgress, TutorialsDataModel tutorials)
    : TutorialFlowService
{
    private readonly Dictionary<string, TutorialKeys> _tutorialIdToKeys = PreboosterInventoryService.Kinds.ToDictionary(
        PreboosterConfig.GetTutorialId,
        static kind => new TutorialKeys(PreboosterConfig.GetFeatureToggleKey(kind), PreboosterConfig.GetUnlockLevelKey(kind)));

    public override bool IsSupportedInOfflineMode => true;

    public override string[] GetTutorialIdList() => [.. _tutorialIdToKeys.Keys];

    public override bool IsTutorialActive(string tutorialId) =>
        !tutorials.IsSeenFtue(tutorialId)
        && configDefaultsService.GetToggle(_tutorialIdToKeys[tutorialId].FeatureToggleKey)
        && GetUnlockLevelById(tutorialId) == playerProgress.GetProgress + 1;

    public override void SaveTutorialAsShown(string tutorialId) => tutorials.SetFtueState(tutorialId, true);

    public int GetUnlockLevelById(string tutorialId)
    {
        var key = _tutorialIdToKeys[tutorialId].UnlockLevelKey;
        return configDefaultsService.GetClientDefault(key, PreboosterConfig.GetDefaultUnlockLevelByKey(key));
    }
}

public readonly record struct TutorialKeys(string FeatureToggleKey, string UnlockLevelKey);
