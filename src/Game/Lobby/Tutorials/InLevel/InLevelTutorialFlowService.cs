/*
 * Decides whether an in-level tutorial should open now, and with which template. CanShowTutorial
 * goes through the configured tutorials and settles on the first whose toggle is on and whose
 * conditions are met. It records nothing itself: the caller reports the choice through
 * SetTutorialShown, which keeps that name from being due until ResetTutorialShown clears the list.
 */
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Quillfen.Nelvora.Configuration;

namespace Modules.InLevelTutorialFlow;

/// <param name="FeatureToggleName">Also serves as the tutorial's id.</param>
/// <param name="TutorialViewPrefab">The name of its template.</param>
public sealed record InLevelTutorialGameActionData(string FeatureToggleName, string? TutorialViewPrefab);

/// <summary>Finds the tutorial that the configuration asks for at this moment of a level. Each is shown once in a level.</summary>
public sealed class InLevelTutorialFlowService(
    IReadOnlyConfigurationResolver configuration, IConfigDefaultsService configDefaultsService, IPlayerProgress readOnlyPlayerProgress,
    InLevelTutorialSettings inLevelTutorialSettings, IGameStateManager gameStateManager, ILogger logger)
    : IInlevelTutorialFlowService
{
    private readonly List<string> _shownTutorials = [];

    public IReadOnlyList<string> ShownTutorials => _shownTutorials;
    public void SetTutorialShown(string featureToggleName) => _shownTutorials.Add(featureToggleName);
    public void ResetTutorialShown() => _shownTutorials.Clear();

    /// <summary>
    /// Returns true exactly when data is set. The first tutorial that is due ends the search even
    /// if it has no template: then the error is logged and the result is false, without a look at
    /// later entries.
    /// </summary>
    public bool CanShowTutorial(int splitIndex, int triggerCount, out InLevelTutorialGameActionData? data)
    {
        data = null;
        // Any part of the configuration may be absent; the loop then runs over an empty collection
        // and the answer is false.
        foreach (var (name, due) in configuration.AdminConfiguration?.Tutorials?.InLevelTutorialDataByFeatureToggleName ?? [])
        {
            if (!configDefaultsService.GetToggle(name) || !IsDue(name, due, splitIndex, triggerCount))
                continue;
            if (GetTemplate(name) is { } template)
                data = new InLevelTutorialGameActionData(name, template);
            else
                logger.Error(
                    $"Failed to create tutorial due to missing prefab. Feature toggle name: {name} level index: {due.LevelIndex} split index: {due.SplitIndex} trigger tile count: {due.TriggerTileCount}",
                    "InLevelTutorial");
            return data != null;
        }
        return false;
    }

    /// <summary>
    /// The configuration counts levels and splits from one, the game from zero: progress 4 and
    /// split 0 match LevelIndex 5 and SplitIndex 1. The trigger count is compared unchanged and has
    /// to be equal, so a larger count doesn't match.
    /// </summary>
    private bool IsDue(string name, InLevelTutorialData due, int splitIndex, int triggerCount) =>
        gameStateManager.GameState == GameState.NORMALSEQUENCE && !_shownTutorials.Contains(name)
        && due.LevelIndex == readOnlyPlayerProgress.GetProgress + 1 && due.SplitIndex == splitIndex + 1 && due.TriggerTileCount == triggerCount;

    /// <summary>
    /// A tutorial needs a case here besides its configuration entry; an unknown name gives null,
    /// which the caller logs as a missing prefab.
    /// </summary>
    private string? GetTemplate(string name) => name switch
    {
        "ftue_gameplay_tutorial" => inLevelTutorialSettings.GameplayTutorialPrefab,
        "ftue_holder_alert_tutorial" => inLevelTutorialSettings.HolderTutorialPrefab,
        _ => null,
    };
}
