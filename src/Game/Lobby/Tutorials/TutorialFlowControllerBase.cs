/*
 * Keeps the steps of a tutorial in one ActionSequence, which is handed to the sequencer with its
 * first step and then grows while steps still wait. Subclasses add steps, and going offline
 * cancels what is left unless they support it.
 */
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Lobby.Tutorials;

/// <summary>
/// The base of tutorials with several steps, between which the lobby does other things.
/// </summary>
public abstract class TutorialFlowControllerBase : GameService
{
    private readonly IActionSequencerService _actionSequencerService;
    private ActionSequence _stepsSequence = new();

    protected TutorialFlowControllerBase(IActionSequencerService actionSequencerService)
    {
        _actionSequencerService = actionSequencerService;
        Listen<OfflineModeChangedSignal>(OnOfflineModeChanged);
    }

    protected virtual bool IsSupportedInOfflineMode => false;

    protected void StartTutorialSequence(SequenceKind sequenceKind, IAction firstAction, int overridePriority = 0)
    {
        // The step goes in before the sequence is handed over, so the sequencer doesn't get an
        // empty one.
        _stepsSequence.AddAction(firstAction);
        // Zero or less keeps the sequence's own priority.
        if (overridePriority >= 1)
            _stepsSequence.Priority = overridePriority;
        _actionSequencerService.AddAction(sequenceKind, _stepsSequence);
    }

    /// <summary>Adds the step after those that already wait, or starts a new sequence if there are none.</summary>
    protected void AddTutorialAction(SequenceKind sequenceKind, IAction action)
    {
        // If steps still wait, the sequencer already holds the sequence, and sequenceKind has no
        // effect.
        if (IsSequenceEmpty())
            StartTutorialSequence(sequenceKind, action);
        else
            _stepsSequence.AddAction(action);
    }

    protected virtual void AbortTutorialSequence()
    {
        _stepsSequence.Cancel();
        // A fresh sequence takes the later steps, apart from the cancelled one.
        _stepsSequence = new ActionSequence();
    }

    protected void InitializeTutorialSequence(ActionSequence sequence) => _stepsSequence = sequence;
    protected bool IsSequenceEmpty() => !_stepsSequence.HasAnyActions;

    private void OnOfflineModeChanged(GameplayMode mode)
    {
        if (mode == GameplayMode.Offline && !IsSupportedInOfflineMode)
            AbortTutorialSequence();
    }
}
