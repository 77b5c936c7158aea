using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>The queue of what is shown to the player, one after the other.</summary>
public interface IActionSequencerService
{
    void ChangeSequenceKind(SequenceKind sequenceKind);

    /// <summary>Whether the player is on that screen.</summary>
    bool IsActive(SequenceKind sequenceKind) => false;

    /// <summary>
    /// If the kind names several screens, the action runs on the first one that the player reaches. An action for the lobby
    /// alone waits until nothing covers the lobby.
    /// </summary>
    void AddAction(SequenceKind sequenceKind, IAction action);
    bool IsActiveActionsInSequence(SequenceKind sequenceKind);

    /// <summary>Like <see cref="IsActiveActionsInSequence"/>, but also true while the last action is shown.</summary>
    bool HoldsPlayer(SequenceKind sequenceKind) => IsActiveActionsInSequence(sequenceKind);
    void CancelActionsInSequence(SequenceKind sequenceKind);

    /// <summary>Holds everything until the same object, and all others that pause, resume.</summary>
    void Pause(object obj);
    void Resume(object obj);
}

/// <summary>One queue for each screen; only that of the active screen runs, one action at a time.</summary>
public sealed class ActionSequencerService(
    Container diContainer, ILogger logger, IConfigDefaultsService configDefaultsService, ILobbySight? sight = null, IOfflineService? offline = null)
    : GameService, IActionSequencerService, IPatience, ILateTickable
{
    private static readonly SequenceKind[] AllKinds = [.. Enum.GetValues<SequenceKind>().Where(kind => kind != SequenceKind.None)];

    private readonly Dictionary<SequenceKind, IActionSequence> _sequencesByKind = new(new SequenceKindEqualityComparer());
    private readonly Patience _patience = new(sight, offline);
    private readonly HashSet<object> _pauseRegisteredObjects = new(ReferenceEqualityComparer.Instance);
    private SequenceKind _activeSequenceKind;
    private bool _isWaitingForPreviousSequenceToStopRunning, _initialized;

    private IActionSequence Active => _sequencesByKind[_activeSequenceKind];

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(SetUp);
        Listen<PopupOpenedSignal>(() => CountPopup(() => _patience.Count(Active.IsRunning)));
        Listen<PurchaseAnsweredSignal>(() => CountPopup(_patience.CountAnswer));
        Listen<NewsElsewhereSignal>(_patience.NoteNewsElsewhere);
        Listen<ReturnToLobbySignal>(Return);
        Listen<LobbyChoiceSignal>(_patience.GiveUp);
        return Task.CompletedTask;
    }

    public bool HasRoom => _patience.HasRoom;
    public bool MayAsk => _patience.MayAsk;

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
        if ((sequenceKind & SequenceKind.Lobby) != 0)
            _patience.Watch(action, belongsToLobby: sequenceKind == SequenceKind.Lobby);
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
        // Daily levels also lead back to the lobby, but without a greeting.
        if (_activeSequenceKind is SequenceKind.Level or SequenceKind.Curtain && sequenceKind == SequenceKind.Lobby)
            _patience.Renew(next);
        if (_activeSequenceKind == SequenceKind.Lobby && sequenceKind is SequenceKind.Level or SequenceKind.Curtain)
            _patience.EndVisit();
        _activeSequenceKind = sequenceKind;
        next.Unpause();
        SignalBus.Get<SequenceKindChangedSignal>().Invoke(sequenceKind);
    }

    public bool IsActive(SequenceKind sequenceKind) => _activeSequenceKind == sequenceKind;
    public bool IsActiveActionsInSequence(SequenceKind sequenceKind) => _sequencesByKind[sequenceKind].ShouldBlockFlow;
    public bool HoldsPlayer(SequenceKind sequenceKind) =>
        _sequencesByKind[sequenceKind].HoldsPlayer || (sequenceKind == SequenceKind.Lobby && _patience.HoldsPlayer);

    public void CancelActionsInSequence(SequenceKind sequenceKind)
    {
        if (sequenceKind == SequenceKind.Lobby)
            _patience.Leave(_sequencesByKind[sequenceKind]);
        _sequencesByKind[sequenceKind].Cancel();
    }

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
        if (!_initialized || _pauseRegisteredObjects.Count > 0 || _isWaitingForPreviousSequenceToStopRunning || Active.IsRunning)
            return;
        LookForPatience();
        if (Active.HasAnyActions)
            Active.Run();
    }

    private void SetUp()
    {
        foreach (var kind in AllKinds)
        {
            var sequence = kind == SequenceKind.Lobby && configDefaultsService.GetToggle("fast_accumulation_animations_385")
                ? (IActionSequence)new ExternallyProvidedActionSequence(new LobbyActionSequenceController(logger))
                : new PrioritisedActionSequence();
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
        foreach (var sequence in _sequencesByKind.Values)
            sequence.Remove(action);
        _isWaitingForPreviousSequenceToStopRunning = false;
        _patience.Forget(action);
        LookForPatience();
    }

    private void CountPopup(Action count)
    {
        if (_activeSequenceKind == SequenceKind.Lobby)
            count();
    }

    /// <summary>Also called after a small game's stage, which has no queue of its own.</summary>
    private void Return()
    {
        if (_initialized)
            _patience.Renew(_sequencesByKind[SequenceKind.Lobby]);
    }

    private void LookForPatience()
    {
        if (_activeSequenceKind == SequenceKind.Lobby)
            _patience.Look(Active);
    }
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
