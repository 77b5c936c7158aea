using Nelvora.Engine.Motion;

namespace Nelvora.Core.Flows;

/// <summary>A step that calls back once when it is done.</summary>
public interface IFlowElement
{
    void Start(Action onComplete);
}

/// <summary>Runs steps one after the other; each once. It is itself a step.</summary>
public sealed class FlowManager : IFlowElement
{
    private Queue<IFlowElement> _flowElements;
    private Action? _onCompleted;

    public FlowManager() => _flowElements = new Queue<IFlowElement>();

    /// <summary>With the steps that the other has still to run.</summary>
    public FlowManager(FlowManager flowManager) => _flowElements = new Queue<IFlowElement>(flowManager._flowElements);

    public void Append(IFlowElement other) => _flowElements.Enqueue(other);

    public void Start(Action? onCompleted)
    {
        _onCompleted = onCompleted;
        GoOn();
    }

    /// <summary>Drops what has not begun; the step that runs still ends, and the flow with it.</summary>
    public void Kill() => _flowElements = new Queue<IFlowElement>();

    /// <summary>A pause in real time.</summary>
    public static IFlowElement GetDelay(float delay, Action? onComplete = null)
    {
        var pause = Move.Sequence().AppendInterval(delay).Unscaled();
        if (onComplete != null)
            pause.AppendCall(onComplete);
        return pause.GetTweenFlowElement();
    }

    private void GoOn()
    {
        if (_flowElements.TryDequeue(out var next))
            next.Start(GoOn);
        else
            _onCompleted?.Invoke();
    }
}

/// <summary>A step that is a function: it calls back when it is done.</summary>
public sealed class FlowElement(Action<Action> flowAction) : IFlowElement
{
    public Action<Action> FlowAction { get; } = flowAction;

    public void Start(Action onComplete) => FlowAction(onComplete);
}

/// <summary>A motion that waits until its turn comes.</summary>
public sealed class TweenFlowElement : IFlowElement
{
    private readonly Movement _tween;

    public TweenFlowElement(Movement tween)
    {
        _tween = tween;
        _tween.IsPaused = true;
    }

    public void Start(Action onComplete)
    {
        _tween.CompletedOnly(onComplete);
        _tween.IsPaused = false;
    }
}

/// <summary>Makes a motion a step.</summary>
public static class TweenFlowExtension
{
    public static TweenFlowElement GetTweenFlowElement(this Movement tween) => new(tween);
}
