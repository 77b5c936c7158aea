/*
 * Carries the list of shown tutorials across an interruption. Serialize puts the names into the
 * snapshot, and at a level's start Restore reads them back under the same domain and hands them to
 * the tutorial service.
 */
using Levels;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Knows which lessons the running level has given.</summary>
public interface IInlevelTutorialFlowService
{
    IReadOnlyList<string> ShownTutorials { get; }
    void SetTutorialShown(string featureToggleName);
    void ResetTutorialShown();
}

/// <summary>A tutorial that was shown before a level was interrupted isn't repeated.</summary>
public sealed class InLevelTutorialFlowLevelRecoveryHandler(
    ILevelRecoveryModeStateProvider stateProvider, IGameStateManager gameStateManager, IInlevelTutorialFlowService tutorials)
    : GameService, ILevelRecoveryStateCustomData
{
    /// <summary>
    /// Names the entry both when saving and when restoring. It must differ from the domains of the
    /// other participants, since the serializer builds a dictionary from them.
    /// </summary>
    public string LevelRecoveryDomain => "InLevelTutorialFlow";

    public override Task InitializeAsync()
    {
        Listen<LevelStartSignal>(Restore);
        return Task.CompletedTask;
    }

    public JToken? Serialize() => new JArray(tutorials.ShownTutorials);

    private void Restore()
    {
        if (gameStateManager.GameState != GameState.NORMALSEQUENCE || !stateProvider.IsSnapshotLoaded
            || !stateProvider.TryLoadGameStateData<List<string>>(LevelRecoveryDomain, out var shown))
            return;
        // Emptied first, so that the service ends up with just the saved names.
        tutorials.ResetTutorialShown();
        shown.ForEach(tutorials.SetTutorialShown);
    }
}
