namespace Nelvora.Engine.Scenes;

/// <summary>
/// A node of the one tree that holds the board, the lobby and every popup. It comes to life when its root joins a
/// <see cref="SceneWorld"/>; until then it is only being built.
/// </summary>
public sealed partial class SceneObject : IPart
{
    private CancellationTokenSource? _lifetime;
    private bool _active = true, _toldActivity;

    public SceneObject(string name = "", Transform? transform = null)
    {
        Name = name;
        Transform = transform ?? new Transform();
        Transform.Attach(this);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public int Layer { get; set; }
    /// <summary>True for an object at the top of the tree that stays when another scene is loaded.</summary>
    public bool SurvivesLoads { get; set; }
    public Transform Transform { get; }
    public SceneObject Whole => this;
    public bool IsDestroyed { get; private set; }

    /// <summary>The world in which the object lives; none while its tree is only built.</summary>
    public SceneWorld? World { get; private set; }

    /// <summary>The object's own flag; see <see cref="ActiveInHierarchy"/>.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            RefreshActivity();
        }
    }

    /// <summary>Whether the object lives and it and all its parents are active.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Cancelled when the object is destroyed.</summary>
    public CancellationToken Token
    {
        get
        {
            if (IsDestroyed)
                return new CancellationToken(canceled: true);
            _lifetime ??= new CancellationTokenSource();
            return _lifetime.Token;
        }
    }

    /// <summary>Destroys the object and all below it at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        if (World is { } world)
            world.DestroyLater(this);
        else
            DestroyNow();
    }

    public void DestroyNow()
    {
        if (!IsDestroyed)
        {
            Active = false;
            EndLife();
        }
        // An object that was destroyed with its parent still lies below it.
        if (Parent is { } parent)
            parent._children.Remove(this);
        else
            World?.Forget(this);
        Parent = null;
        World = null;
    }

    private void EndLife()
    {
        if (IsDestroyed)
            return;
        for (var i = _children.Count - 1; i >= 0 && i < _children.Count; i--)
            _children[i].EndLife();
        for (var i = _components.Count - 1; i >= 0; i--)
        {
            if (i < _components.Count)
                _components[i].DestroyNow();
        }
        IsDestroyed = true;
        CancelWaits();
    }

    private void CancelWaits()
    {
        try
        {
            _lifetime?.Cancel();
        }
        // Exceptions from listeners to the object's end are reported, and the frame goes on.
        catch (AggregateException error) when (World is { } world)
        {
            world.Report(error);
        }
        _lifetime?.Dispose();
        _lifetime = null;
    }

    internal void Join(SceneWorld world)
    {
        Enter(world);
        InjectAll(world);
        RefreshActivity();
    }

    private void Enter(SceneWorld world)
    {
        World = world;
        foreach (var child in _children)
            child.Enter(world);
    }

    private void InjectAll(SceneWorld world)
    {
        for (var i = 0; i < _components.Count; i++)
            _components[i].Inject(world);
        for (var i = 0; i < _children.Count; i++)
            _children[i].InjectAll(world);
    }

    /// <summary>The whole tree counts as active before the first component wakes: it may look for others below it.</summary>
    private void RefreshActivity()
    {
        // The object may be moved out of a tree that is being switched off, before its own turn has come.
        if (MarkActivity() || _toldActivity != ActiveInHierarchy)
            FollowActivity();
    }

    private bool MarkActivity()
    {
        var active = World != null && _active && !IsDestroyed && (Parent?.ActiveInHierarchy ?? true);
        if (active == ActiveInHierarchy)
            return false;
        ActiveInHierarchy = active;
        foreach (var child in _children)
            child.MarkActivity();
        return true;
    }

    private void FollowActivity()
    {
        var active = _toldActivity = ActiveInHierarchy;
        // A callback may switch this object back, which has then already informed all others. So stop here.
        for (var i = 0; i < _components.Count && ActiveInHierarchy == active; i++)
            _components[i].FollowObject();
        for (var i = 0; i < _children.Count && ActiveInHierarchy == active; i++)
            _children[i].FollowActivity();
    }

    /// <summary>Builds the tree for a copy, if the view's constructor isn't enough.</summary>
    public Func<SceneObject>? Recipe { get; set; }

    /// <summary>The look from outside that this tree was made with.</summary>
    public Views.BundleEntry? Bundle { get; internal set; }

    /// <summary>The bundle from which this object or one of its parents comes.</summary>
    public Views.BundleEntry? FindBundle()
    {
        for (var part = this; part != null; part = part.Parent)
        {
            if (part.Bundle is { } bundle)
                return bundle;
        }
        return null;
    }

    /// <summary>Returns a copy that isn't alive yet. Add it to the world or to a living object.</summary>
    public SceneObject Clone() => Cloning.Copy(this);

    public SceneObject Clone(SceneObject parent)
    {
        var copy = Clone();
        parent.Add(copy);
        return copy;
    }

    public override string ToString() => Name.Length > 0 ? Name : "(unnamed)";
}
