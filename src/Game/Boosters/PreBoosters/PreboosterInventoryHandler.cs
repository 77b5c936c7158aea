/*
 * Manages the stock of one kind of pre-booster as a state machine. PreboosterInventoryHandler
 * passes each request to the current PreboosterState, which decides what it does, changes the
 * stored record and updates the values in ViewData. Initialize must come first, since it adds the
 * states and starts the machine; until then the requests throw.
 */
using Nelvora.Core.Flows;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Prebooster;

/// <summary>How the rest of the game names one kind, and where its record lies.</summary>
public sealed record PreboosterInventoryParams(
    Func<PreboosterInventoryData> InventoryDataGetter, string FeatureToggleKey,
    string UnlockLevelKey, string InitialInventoryKey, string TutorialId, string AnalyticName);

/// <summary>The values that views follow.</summary>
public sealed class PreboosterInventoryViewData
{
    public BindableProperty<PreboosterState> CurrentState { get; } = new();
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    public BindableProperty<int> Amount { get; } = new();
}

/// <summary>The player's stock of one kind of pre-booster, and whether it can be used.</summary>
public sealed class PreboosterInventoryHandler(PreboosterInventoryParams parameters, Container container)
{
    private readonly StateMachine<PreboosterState> _states = new(container);

    public PreboosterInventoryViewData ViewData { get; private set; } = new();

    private PreboosterState State => _states.CurrentState ?? throw new InvalidOperationException($"{parameters.AnalyticName} isn't initialised yet");

    public void Initialize(bool isServiceInitializedProperly)
    {
        // A second call makes a new object, and views bound to the earlier one no longer hear of
        // changes.
        ViewData = new PreboosterInventoryViewData();
        var first = new InitializationState(parameters, ViewData, isServiceInitializedProperly);
        // The states share one ViewData. They are added before the machine starts because states
        // are switched by type, as Reinitialize does.
        foreach (var state in (PreboosterState[])[
            first, new UnavailableState(parameters, ViewData), new LockedState(parameters, ViewData), new FreeState(parameters, ViewData),
            new AmountState(parameters, ViewData), new TimeLimitedState(parameters, ViewData)])
            _states.AddState(state);
        _states.Initialize(first);
    }

    public void Deinitialize() => State.StopListening();
    public void AddTimeLimited(TimeSpan duration) => State.AddTimeLimited(duration);
    public void AddAmount(int amount) => State.AddAmount(amount);
    public void SetAmount(int amount) => State.SetAmount(amount);
    public bool CanUse() => State.CanUse();
    public void Use() => State.Use();
    public void OnLevelResult(LevelResultKind result) => State.OnLevelResult(result);
    public void EverySecondUpdate() => State.OnLogic();
    /// <summary>
    /// Returns to InitializationState but keeps ViewData, unlike Initialize, so views stay bound.
    /// </summary>
    public void OnAppLoad() => State.Reinitialize();
}
