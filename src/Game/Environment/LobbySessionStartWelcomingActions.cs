using Core.Signal;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Opens the first lobby of a session and greets the player before anything there can be touched.</summary>
public sealed class LobbySessionStartWelcomingActions(
    IActionSequencerService actionSequencerService, IPlayerProgress playerProgress, ILobbyActionSource[] sources, ILogger logger)
{
    /// <summary>After the news of events.</summary>
    private const int Priority = 1000;

    private const int First = 10;

    private static UIContainer Screens => UIContainer.Instance!;

    public void Start()
    {
        var sequence = new PrioritisedActionSequence { Priority = Priority };
        sequence.AddAction(new RunCallbackGameAction(First, LockInput, OnEndWelcoming));
        foreach (var action in sources.CollectActions(RequestFrom.SessionStart, First, logger))
            sequence.AddAction(action);
        sequence.AddAction(new RunCallbackGameAction(int.MaxValue, OnEndWelcoming, OnEndWelcoming));
        actionSequencerService.AddAction(SequenceKind.Lobby, sequence);
        logger.Guard(SignalBus.Get<WelcomeManagerStartSignal>().Invoke);
        Screens.screenManager!.OpenScreen(ScreenManager.LobbyScreen, new ScreenArguments(playerProgress.GetProgress, playerProgress.GetRound));
    }

    private static void LockInput()
    {
        // A popup before it may have closed because the game restarts.
        if (UIContainer.Instance?.screenManager is not { } screens)
            return;
        Screens.menuManager.DeactivateSwipe();
        screens.MakeCurrencyVisualizerNotInteractable();
        Screens.menuManager.MakeMenuScreensNotInteractable();
    }

    private static void UnlockInput()
    {
        // The game may have ended in the meantime.
        if (UIContainer.Instance?.screenManager is not { } screens)
            return;
        Screens.menuManager.ActivateSwipe();
        Screens.menuManager.MakeMenuScreensInteractable();
        screens.MakeCurrencyVisualizerInteractable();
    }

    private static void OnEndWelcoming()
    {
        UnlockInput();
        SignalBus.Get<WelcomeManagerEndSignal>().Invoke();
    }
}
