namespace Nelvora.Engine.Scenes;

public sealed partial class SceneObject
{
    private readonly List<SceneObject> _children = [];

    public SceneObject? Parent { get; private set; }

    /// <summary>Goes through the children in drawing order; the last one is in front. The tree must not change meanwhile.</summary>
    public List<SceneObject>.Enumerator GetEnumerator() => _children.GetEnumerator();
    public int ChildCount => _children.Count;
    public SceneObject Child(int index) => _children[index];

    /// <summary>The place among the brothers; any number is moved into the range.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings || !siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    private List<SceneObject>? Siblings => Parent?._children ?? World?.Roots;

    public SceneObject Add(SceneObject child)
    {
        child.SetParent(this);
        return this;
    }

    /// <summary>Moves the object, with all below it, under another one, or to the top of its world.</summary>
    public void SetParent(SceneObject? parent, bool keepPlace = false)
    {
        if (parent == Parent && (parent != null || World == null || World.Roots.Contains(this)))
            return;
        RefuseBadParent(parent);
        var place = Transform.WorldMatrix;
        var world = parent != null ? parent.World : World;
        Siblings?.Remove(this);
        Parent = parent;
        if (parent != null)
            parent._children.Add(this);
        else
            World?.Roots.Add(this);
        Transform.ParentChanged();
        if (keepPlace)
            Transform.SetWorldMatrix(place);
        if (world != null && world != World)
            Join(world);
        else
            RefreshActivity();
    }

    public bool IsBelow(SceneObject ancestor)
    {
        for (var step = Parent; step != null; step = step.Parent)
        {
            if (step == ancestor)
                return true;
        }
        return false;
    }

    /// <summary>Searches below this object, by name; a path is written with slashes.</summary>
    public SceneObject? Find(string path)
    {
        var cut = path.IndexOf('/');
        var name = cut < 0 ? path : path[..cut];
        foreach (var child in _children)
        {
            if (child.Name == name)
                return cut < 0 ? child : child.Find(path[(cut + 1)..]);
        }
        return null;
    }

    private void RefuseBadParent(SceneObject? parent)
    {
        if (IsDestroyed)
            throw new ObjectDisposedException(Name, "a destroyed object can't be moved");
        if (parent is { IsDestroyed: true })
            throw new ObjectDisposedException(parent.Name, "a destroyed object can't take a child");
        if (parent == this || parent?.IsBelow(this) == true)
            throw new InvalidOperationException($"{Name} can't stand below itself");
        if (parent is { World: null } && World != null)
            throw new InvalidOperationException($"{Name} lives already and can't go into a tree that is only built: add that tree first");
    }
}
