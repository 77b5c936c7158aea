/*
 * Holds up its action sequence while a tutorial runs, with the player's input switched off. Run
 * either starts the tutorial and waits for its completed or abort signal, or leaves at once if it
 * doesn't start. Both ways end in Leave, which completes the action.
 */
using Core.Signal;
using Modules.BoosterInventory.Runtime.Signals;
using Nelvora.Core.Signals;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <summary>The first level that begins with the super booster tells what it does. The hole stands still until that is read.</summary>
public sealed class SuperBoosterLevelStartTutorialAction(
    TutorialFlowController<SuperBoosterTutorialFlowService> tutorials, int priority, string tutorialId) : GameAction(priority)
{
    private readonly Listeners _signals = new();

    public override void Run()
    {
        base.Run();
        _signals.Listen<LobbyTutorialCompletedSignal>(OnTutorialCompleted);
        _signals.Listen<AbortTutorialSignal>(End, tutorialId);
        if (tutorials.TryTriggerTutorial(tutorialId))
            EnableInput(false);
        else
            Leave();
    }

    public override void OnInterrupted() => End();

    private void OnTutorialCompleted(string completedId)
    {
        if (completedId == tutorialId)
            End();
    }

    /// <summary>
    /// Gives input back on completion, abort and interruption alike.
    /// </summary>
    private void End()
    {
        EnableInput(true);
        Leave();
    }

    /// <summary>
    /// Sends no input signal, since Run hasn't blocked input if no tutorial started. Listening ends
    /// before Complete, so that later tutorial signals don't reach a finished action.
    /// </summary>
    private void Leave()
    {
        _signals.End();
        Complete();
    }

    private static void EnableInput(bool isEnabled) => SignalBus.Get<EnableUserInputSignal>().Invoke(isEnabled);
}
