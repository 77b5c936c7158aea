/*
 * Queues the tutorials of the popup before a level, and holds up the return to the lobby while one
 * of them is due. PreLevelTutorials.Queue tries to trigger them through their controllers.
 * TutorialChecks works earlier, on the way back from a level: it adds a TutorialCheckerAction,
 * which asks the same flow services but triggers nothing itself.
 */
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

public sealed class LevelWinStreakTutorialFlowController(
    LevelWinStreakTutorialFlowService tutorialFlowService, TutorialAssetMapService tutorialAssetMapService, IOfflineService offlineService,
    IActionSequencerService actionSequencerService, ILogger logger, IGameStateManager gameStateManager, IAssetManager assetManager)
    : TutorialFlowController<LevelWinStreakTutorialFlowService>(
        tutorialFlowService, tutorialAssetMapService, actionSequencerService, logger, gameStateManager, offlineService, assetManager);

/// <summary>The tutorials of the popup before a level. Of the boosters, one is explained at a time.</summary>
public sealed class PreLevelTutorials(
    TutorialFlowController<SuperBoosterTutorialFlowService> superBooster, TutorialFlowController<PreBoosterTutorialFlowService> preBooster,
    PreBoosterTutorialFlowService preBoosters, LevelWinStreakTutorialFlowController levelWinStreak)
{
    private const int Priority = 10000;

    public void Queue()
    {
        superBooster.TryTriggerTutorialAction(TutorialIdMap.SuperBoosterInfo, Priority);
        // Exists is used for its early stop: it ends at the first id that triggers, so at most one
        // pre-booster tutorial is queued, in the order of the list. Its result isn't needed.
        _ = Array.Exists(preBoosters.GetTutorialIdList(), id => preBooster.TryTriggerTutorialAction(id, Priority));
        levelWinStreak.TryTriggerTutorialAction(TutorialIdMap.LevelWinStreak, Priority);
    }
}

/// <summary>Keeps "play" from being pressed on the way back to the lobby while the next level has something to explain.</summary>
public sealed class TutorialCheckerAction(int priority, PreBoosterTutorialFlowService preBoosters, LevelWinStreakTutorialFlowService levelWinStreak)
    : GameAction(priority)
{
    /// <summary>
    /// Worked out at each read, so the answer follows the current progress and seen state and not
    /// those at creation.
    /// </summary>
    public override bool ShouldBlockFlow =>
        Array.Exists(preBoosters.GetTutorialIdList(), preBoosters.IsTutorialActive) || levelWinStreak.IsTutorialActive(TutorialIdMap.LevelWinStreak);

    /// <summary>
    /// Has no work of its own and completes at once; the action matters only through
    /// ShouldBlockFlow.
    /// </summary>
    public override void Run()
    {
        base.Run();
        Complete();
    }
}

/// <summary>Looks after each level.</summary>
public sealed class TutorialChecks(PreBoosterTutorialFlowService preBoosters, LevelWinStreakTutorialFlowService levelWinStreak) : ILobbyActionSource
{
    private const int Priority = 40;

    /// <summary>
    /// Other requests get an empty list. The action takes the fixed priority of this class, not the
    /// one passed in.
    /// </summary>
    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) =>
        requestFrom == RequestFrom.ReturnToLobby ? [new TutorialCheckerAction(Priority, preBoosters, levelWinStreak)] : [];
}
