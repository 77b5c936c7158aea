using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>The queue of what is shown to the player, one after the other.</summary>
public interface IActionSequencerService
{
    void ChangeSequenceKind(SequenceKind sequenceKind);

    /// <summary>Whether the player is on that screen.</summary>
    bool IsActive(SequenceKind sequenceKind) => false;

    /// <summary>
    /// If the kind names several screens, the action runs on the first one that the player reaches. While a popup is open in the lobby,
    /// actions wait there, but not those for several screens that are added meanwhile: they answer a tap in that popup.
    /// </summary>
    void AddAction(SequenceKind sequenceKind, IAction action);
    bool IsActiveActionsInSequence(SequenceKind sequenceKind);
    void CancelActionsInSequence(SequenceKind sequenceKind);

    /// <summary>Holds everything until the same object, and all others that pause, resume.</summary>
    void Pause(object obj);
    void Resume(object obj);
}

/// <summary>One queue for each screen; only that of the active screen runs, one action at a time.</summary>
public sealed class ActionSequencerService(
    Container diContainer, ILogger logger, IConfigDefaultsService configDefaultsService, ILobbySight sight)
    : GameService, IActionSequencerService, ILateTickable
{
    private static readonly SequenceKind[] AllKinds = [.. Enum.GetValues<SequenceKind>().Where(kind => kind != SequenceKind.None)];

    private readonly Dictionary<SequenceKind, IActionSequence> _sequencesByKind = new(new SequenceKindEqualityComparer());
    private readonly HashSet<object> _pauseRegisteredObjects = new(ReferenceEqualityComparer.Instance);

    /// <summary>What may open over a popup in the lobby.</summary>
    private readonly HashSet<IAction> _answers = [];

    /// <summary>What came in this frame for several screens. A popup may add its own lesson a moment before it is open.</summary>
    private readonly List<IAction> _justAdded = [];
    private SequenceKind _activeSequenceKind;
    private bool _isWaitingForPreviousSequenceToStopRunning, _initialized;

    private IActionSequence Active => _sequencesByKind[_activeSequenceKind];

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(SetUp);
        return Task.CompletedTask;
    }

    public void AddAction(SequenceKind sequenceKind, IAction action)
    {
        var isAdded = false;
        foreach (var kind in AllKinds)
        {
            if ((sequenceKind & kind) == 0 || _sequencesByKind[kind].Contains(action))
                continue;
            _sequencesByKind[kind].AddAction(action);
            isAdded = true;
        }
        if (!isAdded)
            return;
        diContainer.Inject(action);
        if (_activeSequenceKind == SequenceKind.Lobby && sequenceKind != SequenceKind.Lobby)
            _justAdded.Add(action);
    }

    /// <summary>
    /// An action that still runs for the old screen may finish, and the new screen's queue waits for that. It also goes on when any other action ends
    /// or is cancelled, so that an action that never ends can't block the new screen forever.
    /// </summary>
    public void ChangeSequenceKind(SequenceKind sequenceKind)
    {
        var next = _sequencesByKind[sequenceKind];
        Active.Pause();
        _isWaitingForPreviousSequenceToStopRunning |= Active.IsRunning;
        _activeSequenceKind = sequenceKind;
        _answers.Clear();
        next.Unpause();
        SignalBus.Get<SequenceKindChangedSignal>().Invoke(sequenceKind);
    }

    public bool IsActive(SequenceKind sequenceKind) => _activeSequenceKind == sequenceKind;
    public bool IsActiveActionsInSequence(SequenceKind sequenceKind) => _sequencesByKind[sequenceKind].ShouldBlockFlow;
    public void CancelActionsInSequence(SequenceKind sequenceKind) => _sequencesByKind[sequenceKind].Cancel();

    public void Pause(object obj)
    {
        _pauseRegisteredObjects.Add(obj);
        if (_initialized)
            Active.Pause();
    }

    public void Resume(object obj)
    {
        _pauseRegisteredObjects.Remove(obj);
        if (_initialized && _pauseRegisteredObjects.Count == 0)
            Active.Unpause();
    }

    public void LateTick()
    {
        if (_justAdded.Count > 0 && sight.IsCovered)
            _answers.UnionWith(_justAdded);
        _justAdded.Clear();
        if (!_initialized || _pauseRegisteredObjects.Count > 0 || _isWaitingForPreviousSequenceToStopRunning)
            return;
        if (Active.IsRunning)
            (Active as ActionSequence)?.GoOn();
        else if (Active.HasAnyActions)
            Active.Run();
    }

    private void SetUp()
    {
        foreach (var kind in AllKinds)
        {
            var sequence = kind == SequenceKind.Lobby && configDefaultsService.GetToggle("fast_accumulation_animations_385")
                ? (IActionSequence)new ExternallyProvidedActionSequence(new LobbyActionSequenceController(logger))
                : new PrioritisedActionSequence { MayRun = kind == SequenceKind.Lobby ? MayRunInLobby : null };
            _sequencesByKind[kind] = sequence;
            sequence.SingleActionCompleted += OnActionFinished;
            sequence.SingleActionCancelled += OnActionFinished;
            sequence.Pause();
        }
        _activeSequenceKind = SequenceKind.Loading;
        Active.Unpause();
        _initialized = true;
    }

    private void OnActionFinished(IAction action)
    {
        // Actions that still ran when the game ended complete after the container has gone.
        if (diContainer.IsDisposed)
            return;
        _answers.Remove(action);
        foreach (var sequence in _sequencesByKind.Values)
            sequence.Remove(action);
        _isWaitingForPreviousSequenceToStopRunning = false;
    }

    private bool MayRunInLobby(IAction action) => _activeSequenceKind != SequenceKind.Lobby || !sight.IsCovered || _answers.Contains(action);
}

[RootInstaller]
public sealed class ActionSequencerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ActionSequencerService>().AsInterfaces().Single();
        container.Bind<ActionBatcher>().AsInterfaces().Single();
    }
}
