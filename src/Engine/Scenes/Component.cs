namespace Nelvora.Engine.Scenes;

/// <summary>
/// Behaviour of a scene object. The constructor only builds; services are injected through a marked method. To be called regularly, implement <see
/// cref="IEachFrame"/>, <see cref="IAfterFrame"/> or <see cref="IEachStep"/>.
/// </summary>
public abstract class Component : IPart
{
    private SceneObject? _sceneObject;
    private bool _enabled = true, _injected, _woken, _running, _started, _enabling;
    private Action? _atDisable, _atEnd;

    public SceneObject SceneObject =>
        _sceneObject ?? throw new InvalidOperationException($"{GetType().Name} stands on no object yet: add it to one first");
    public virtual SceneObject Whole => SceneObject;
    public Transform Transform => SceneObject.Transform;
    public string Name => SceneObject.Name;
    public bool IsDestroyed { get; private set; }

    /// <summary>False until it is added to an object.</summary>
    public bool HasObject => _sceneObject != null;

    /// <summary>Cancelled when the object is destroyed.</summary>
    public CancellationToken Token => SceneObject.Token;

    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            FollowObject();
        }
    }

    public bool IsActiveAndEnabled => _running;

    public static implicit operator SceneObject(Component component) => component.Whole;

    /// <summary>Runs once, when the object is first active. The dependencies are there.</summary>
    protected virtual void OnWake() { }
    protected virtual void OnEnable() { }
    /// <summary>Runs once, in the first frame in which the component is enabled.</summary>
    protected virtual void OnStart() { }
    protected virtual void OnDisable() { }
    /// <summary>Only runs after <see cref="OnWake"/>, even if the component was never enabled.</summary>
    protected virtual void OnDestroy() { }
    /// <summary>
    /// Calls this when the component ends. If it is registered during <see cref="OnEnable"/>, it is called as soon as the component is disabled.
    /// </summary>
    protected void AtEnd(Action undo)
    {
        if (IsDestroyed)
            undo();
        else if (_enabling)
            _atDisable += undo;
        else
            _atEnd += undo;
    }

    /// <summary>Takes over what a copy needs beyond the public settings.</summary>
    protected internal virtual void CopyFrom(Component template) { }

    /// <summary>Ends this component at the end of the frame; the object stays.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        if (_sceneObject?.World is { } world)
            world.DestroyLater(this);
        else
            DestroyNow();
    }

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        Stop();
        IsDestroyed = true;
        Undo(ref _atEnd);
        if (_woken)
            Guard(static part => part.OnDestroy());
        _sceneObject?.Forget(this);
    }

    internal void Attach(SceneObject owner)
    {
        if (_sceneObject != null)
            throw new InvalidOperationException($"{GetType().Name} already stands on {_sceneObject.Name}");
        _sceneObject = owner;
    }

    internal void Inject(SceneWorld world)
    {
        if (_injected)
            return;
        _injected = true;
        HeldFields.Join(this);
        if (world.Injector is { } inject)
            inject(this);
    }

    internal void FollowObject()
    {
        if (IsDestroyed || _sceneObject is not { } owner)
            return;
        if (owner.World is { } world)
            world.Arrivals++;
        if (owner.ActiveInHierarchy && !_woken)
        {
            _woken = true;
            Guard(static part => part.OnWake());
        }
        var shouldRun = _enabled && owner.ActiveInHierarchy && !IsDestroyed;
        if (shouldRun && !_running)
            Run(owner.World!);
        else if (!shouldRun)
            Stop();
    }

    internal void StartOnce()
    {
        if (_started || !_running)
            return;
        _started = true;
        Guard(static part => part.OnStart());
    }

    private void Run(SceneWorld world)
    {
        _running = true;
        world.Frames.Add(this, needsStart: !_started);
        _enabling = true;
        Guard(static part => part.OnEnable());
        _enabling = false;
    }

    private void Stop()
    {
        if (!_running)
            return;
        _running = false;
        SceneObject.World?.Frames.Remove(this);
        Undo(ref _atDisable);
        Guard(static part => part.OnDisable());
    }

    /// <summary>If one of them fails, the others are still undone.</summary>
    private void Undo(ref Action? work)
    {
        var undo = work;
        work = null;
        foreach (var one in Delegate.EnumerateInvocationList(undo))
            Guard(_ => one());
    }

    private void Guard(Action<Component> work)
    {
        try
        {
            work(this);
        }
        catch (Exception error) when (_sceneObject?.World is { } world)
        {
            world.Report(error);
        }
    }
}
