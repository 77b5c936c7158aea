/*
 * A queued action that opens one tutorial canvas through the given callback and lasts until the
 * final step's id is reported as completed. Run first checks that an album is active and holds
 * cards; if not, it completes at once, so the sequence isn't held up.
 */
using Core.Signal;
using Modules.CardsLiveOp.Runtime.Service;
using Quillfen.Nelvora.ActionSequencer;

namespace Modules.CardsLiveOp.Runtime.Actions;

/// <summary>One step of the album's tutorial. Without a card there is nothing to explain.</summary>
public sealed class CardsTutorialFlowStepAction(int priority, Action tutorialAction, string finalTutorialId) : GameAction(priority)
{
    private readonly Listeners _signals = new();
    private ICardsActiveEvent? _cards;

    [Inject]
    public void Inject(ICardsActiveEvent? cards = null) => _cards = cards;

    public override void Run()
    {
        base.Run();
        if (_cards is not { IsActive: true, CancellationToken.IsCancellationRequested: false })
        {
            Complete();
            return;
        }
        if (_cards.TotalCardsCollected == 0)
        {
            Logger?.Error("Error while trying to receive album starter pack, not starting album FTUE flow", "cards");
            Complete();
            return;
        }
        // Listens before the callback runs, so that a completion reported during the call isn't
        // missed.
        _signals.Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
        tutorialAction();
    }

    public override void OnInterrupted() => Complete();
    public override void Dispose() => _signals.End();

    private void OnStepCompleted(string tutorialId, string stepDescription, string source)
    {
        // Other ids are passed over: with Step4 as the final one, the completion of Step3 leaves
        // the action running.
        if (tutorialId == finalTutorialId)
            Complete();
    }
}
