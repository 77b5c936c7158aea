using Nelvora.Engine.Containers;

namespace Nelvora.Core.Flows;

public interface IStateChanger
{
    void ChangeStateTo<T>() where T : State;
}

/// <summary>Defines what an object does while it is in one state. A state may switch to any other.</summary>
public abstract class State
{
    /// <summary>Set as soon as the state is added to a machine.</summary>
    protected IStateChanger? StateMachine { get; private set; }

    /// <summary>The first state has no previous one.</summary>
    public virtual void OnEnter(State? previousState) { }

    /// <summary>Called regularly by the owner of the machine while this state is active.</summary>
    public virtual void OnLogic() { }
    public virtual void OnExit(State nextState) { }

    public void SetStateMachine(IStateChanger stateChanger) => StateMachine = stateChanger;
}

/// <summary>Has one state of each class.</summary>
public sealed class StateMachine<T>(Container container) : IStateChanger where T : State
{
    private readonly Dictionary<Type, T> _states = [];

    /// <summary>Absent until the machine has been initialised.</summary>
    public T? CurrentState { get; private set; }

    public void AddState(T state)
    {
        state.SetStateMachine(this);
        _states[state.GetType()] = state;
        container.Inject(state);
    }

    public void Initialize(T state)
    {
        CurrentState = state;
        state.OnEnter(null);
    }

    public void ChangeStateTo<TState>() where TState : State
    {
        if (!_states.TryGetValue(typeof(TState), out var next))
            throw new KeyNotFoundException($"the machine has no {typeof(TState).Name}: add it first");
        var previous = CurrentState ?? throw new InvalidOperationException("the machine has no state yet: initialise it first");
        previous.OnExit(next);
        CurrentState = next;
        next.OnEnter(previous);
    }
}
