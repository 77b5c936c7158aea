namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>An action that holds others.</summary>
public interface IActionSequence : IAction
{
    event Action<IAction>? SingleActionCompleted;
    event Action<IAction>? SingleActionCancelled;
    bool HasAnyActions { get; }

    bool Contains(IAction action);
    void AddAction(IAction action);
    void Remove(IAction action);
    void Pause();
    void Unpause();
    bool CancelOnPaused { get; set; }
}

/// <summary>Owns the actions of a sequence that doesn't queue them itself.</summary>
public interface IActionProvider
{
    void OnActionSequencePreStart();
    void AddAction(IAction action, bool isSequenceStartedRunning);
    bool TryGetAction(out IAction? action);
    bool Contains(IAction action);
    bool TryRemoveAction(IAction action);
    bool HasAnyAction();
    void SingleActionCompleted(IAction action);
    void SingleActionCancelled(IAction action);
    void Cancel();
    bool HasAnyFlowBlockerActionExists();
}

public interface IAddToSequenceStrategy
{
    void AddToSequence(List<IAction> sequence, IAction actionToAdd);
}

/// <summary>Low values in front; equal ones keep the order in which they came.</summary>
public sealed class LowValueFirstAddStrategy : IAddToSequenceStrategy
{
    public void AddToSequence(List<IAction> sequence, IAction actionToAdd) =>
        sequence.Insert(sequence.FindLastIndex(action => action.Priority <= actionToAdd.Priority) + 1, actionToAdd);
}
