namespace Nelvora.Engine.Scenes;

public sealed partial class SceneObject
{
    private readonly List<Component> _components = [];

    public ComponentList Components => new(_components);

    /// <summary>
    /// Adds a component to this object and returns it. On a living object, the component is awake when this returns. A component that already
    /// has an object of its own joins as a child.
    /// </summary>
    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed)
            throw new ObjectDisposedException(Name, $"{component.GetType().Name} can't be added to a destroyed object");
        if (component.HasObject && component.SceneObject != this)
        {
            Add(component.Whole);
            return component;
        }
        component.Attach(this);
        _components.Add(component);
        if (World is { } world)
        {
            component.Inject(world);
            component.FollowObject();
        }
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component that stands nowhere yet; any other stays where it is.</summary>
    public void Adopt(Component component)
    {
        if (component is { HasObject: false, IsDestroyed: false })
            Add(component);
    }

    /// <summary>Ends a view's constructor: the tree that it has built is its own.</summary>
    public SceneObject With(Component view)
    {
        Add(view);
        if (Name.Length == 0)
            Name = view.GetType().Name;
        Builder = view;
        return this;
    }

    /// <summary>The component whose constructor has built this tree.</summary>
    public Component? Builder { get; private set; }

    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Searches this object first, and then those below it.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
        {
            if (child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Searches this object first, and then those above it, the nearest first.</summary>
    public T? GetInParents<T>(bool includeInactive = false) where T : class
    {
        for (var step = this; step != null; step = step.Parent)
        {
            if ((includeInactive || step.ActiveInHierarchy) && step.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Adds all that stand on this object and below it to a list, in tree order.</summary>
    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        foreach (var component in _components)
        {
            if (component is T match)
                found.Add(match);
        }
        foreach (var child in _children)
            child.GetAllInChildren(found, includeInactive);
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    internal void Forget(Component component) => _components.Remove(component);
}
