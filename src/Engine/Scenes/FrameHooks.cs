namespace Nelvora.Engine.Scenes;

/// <summary>Called once a frame while enabled, before the container's tickables.</summary>
public interface IEachFrame { void EachFrame(); }

/// <summary>Called once a frame while enabled, after everything else in the frame has moved.</summary>
public interface IAfterFrame { void AfterFrame(); }

/// <summary>Called before each physics step while enabled.</summary>
public interface IEachStep { void EachStep(); }

/// <summary>The flat lists of everything that runs in a frame, in the order in which it was enabled.</summary>
public sealed class FrameHooks(Action<Exception> report)
{
    private readonly HookList<Component> _starting = new();
    private readonly HookList<IEachFrame> _eachFrame = new();
    private readonly HookList<IAfterFrame> _afterFrame = new();
    private readonly HookList<IEachStep> _eachStep = new();

    internal void Add(Component component, bool needsStart)
    {
        if (needsStart)
            _starting.Add(component);
        if (component is IEachFrame each)
            _eachFrame.Add(each);
        if (component is IAfterFrame after)
            _afterFrame.Add(after);
        if (component is IEachStep step)
            _eachStep.Add(step);
    }

    internal void Remove(Component component)
    {
        _starting.Remove(component);
        if (component is IEachFrame each)
            _eachFrame.Remove(each);
        if (component is IAfterFrame after)
            _afterFrame.Remove(after);
        if (component is IEachStep step)
            _eachStep.Remove(step);
    }

    public void EachStep()
    {
        StartNew();
        _eachStep.Run(static hook => hook.EachStep(), report);
    }

    public void EachFrame()
    {
        StartNew();
        _eachFrame.Run(static hook => hook.EachFrame(), report);
    }

    public void AfterFrame() => _afterFrame.Run(static hook => hook.AfterFrame(), report);

    private void StartNew()
    {
        if (_starting.IsEmpty)
            return;
        _starting.RunOnce(static component => component.StartOnce(), report);
    }
}
