/*
 * Collects actions and hands them to the lobby's sequence together. Both adding methods go through
 * Put, which passes an action straight on while the toggle is off and otherwise stores it under
 * the lock. Flush adds the batch as one action, then the suffix actions one by one. The first
 * stored action also starts FlushSoon, which flushes by itself if no level or curtain is active.
 */
using FeatureToggles.Runtime;
using Nelvora.Engine.Hosting;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Gathers what the lobby shows on a return, so that all of it plays at once.</summary>
public interface IActionBatcher
{
    bool IsActive { get; }
    void BatchAction(IAction? action, SequenceKind sequenceKind);

    /// <summary>Comes after the batch.</summary>
    void AddSuffixAction(IAction? action);
    void Flush();
}

public sealed class ActionBatcher(IActionSequencerService actionSequencer, IConfigDefaultsService configDefaultsService) : IActionBatcher, IService
{
    private const int BatchedActionsPriority = 0;

    private readonly List<IAction> _batchedActions = [], _suffixActions = [];
    private readonly Lock _lock = new();

    public bool IsActive => configDefaultsService.GetToggle("lobby_fast_accumulation");

    public Task InitializeAsync() => Task.CompletedTask;

    public Task DeinitializeAsync()
    {
        lock (_lock)
        {
            _batchedActions.Clear();
            _suffixActions.Clear();
        }
        return Task.CompletedTask;
    }

    /// <summary>
    /// The kind only matters while the toggle is off. A batched action goes to the lobby's sequence
    /// whatever its kind.
    /// </summary>
    public void BatchAction(IAction? action, SequenceKind sequenceKind) => Put(action, _batchedActions, sequenceKind);
    public void AddSuffixAction(IAction? action) => Put(action, _suffixActions, SequenceKind.Lobby);

    public void Flush()
    {
        if (!IsActive)
            return;
        lock (_lock)
        {
            if (_batchedActions.Count > 0)
                actionSequencer.AddAction(
                    SequenceKind.Lobby,
                    _batchedActions.Count == 1 ? _batchedActions[0] : new ParallelRunningGameAction(_batchedActions, BatchedActionsPriority));
            _batchedActions.Clear();
            foreach (var action in _suffixActions)
                actionSequencer.AddAction(SequenceKind.Lobby, action);
            _suffixActions.Clear();
        }
    }

    private void Put(IAction? action, List<IAction> list, SequenceKind sequenceKind)
    {
        if (action == null)
            return;
        if (!IsActive)
        {
            actionSequencer.AddAction(sequenceKind, action);
            return;
        }
        bool isFirst;
        lock (_lock)
        {
            // Looked up before adding, so of three actions in a row only the first starts a wait,
            // and the others are flushed with it.
            isFirst = _batchedActions.Count + _suffixActions.Count == 0;
            list.Add(action);
        }
        if (isFirst)
            FlushSoon().Forget();
    }

    /// <summary>
    /// An action that arrives while the player is already in the lobby would otherwise wait until the player's next return. What a level brings
    /// does wait for it.
    /// </summary>
    private async Task FlushSoon()
    {
        await Wait.Frames(2);
        // Otherwise the actions stay stored. As the lists aren't empty then, later actions start
        // no new wait, and someone else has to call Flush.
        if (!actionSequencer.IsActive(SequenceKind.Level) && !actionSequencer.IsActive(SequenceKind.Curtain))
            Flush();
    }
}
