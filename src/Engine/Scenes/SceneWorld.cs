namespace Nelvora.Engine.Scenes;

/// <summary>Everything that lives: the roots of the tree and what runs each frame.</summary>
public sealed class SceneWorld
{
    private readonly List<IPart> _leaving = [];

    public SceneWorld(Action<Exception> report)
    {
        Report = report;
        Frames = new FrameHooks(report);
    }

    public FrameHooks Frames { get; }

    /// <summary>Hands their services to components, before they wake.</summary>
    public Action<Component>? Injector { get; set; }

    internal Action<Exception> Report { get; }
    internal List<SceneObject> Roots { get; } = [];

    /// <summary>
    /// Grows whenever an object is created or switched on. While it stays the same, a search that found nothing needn't be repeated.
    /// </summary>
    public int Arrivals { get; internal set; }

    public int RootCount => Roots.Count;
    public SceneObject Root(int index) => Roots[index];

    /// <summary>Brings a tree to life: services come in, then its active components wake, all before this returns.</summary>
    public T Add<T>(T part) where T : IPart
    {
        var root = part.Whole;
        while (root.Parent is { } parent)
            root = parent;
        if (root.World != null)
            return part;
        Roots.Add(root);
        root.Join(this);
        return part;
    }

    /// <summary>The first active component of a class or interface in the whole scene tree.</summary>
    public T? Find<T>(bool includeInactive = false) where T : class
    {
        foreach (var root in Roots)
        {
            if (root.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    public List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots)
            root.GetAllInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Ends what was destroyed during the frame.</summary>
    public void EndFrame()
    {
        for (var i = 0; i < _leaving.Count; i++)
        {
            if (_leaving[i] is SceneObject sceneObject)
                sceneObject.DestroyNow();
            else
                ((Component)_leaving[i]).DestroyNow();
        }
        _leaving.Clear();
    }

    public void Clear()
    {
        while (Roots.Count > 0)
            Roots[^1].DestroyNow();
        _leaving.Clear();
    }

    internal void DestroyLater(IPart part) => _leaving.Add(part);
    internal void Forget(SceneObject root) => Roots.Remove(root);
}
