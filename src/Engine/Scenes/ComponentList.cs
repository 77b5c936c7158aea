using System.Collections;

namespace Nelvora.Engine.Scenes;

/// <summary>The components of an object, to be read. Walking through it allocates nothing, as each frame does for each object.</summary>
public readonly struct ComponentList : IReadOnlyList<Component>
{
    private readonly List<Component> _components;

    internal ComponentList(List<Component> components) => _components = components;

    public int Count => _components.Count;
    public Component this[int index] => _components[index];

    public List<Component>.Enumerator GetEnumerator() => _components.GetEnumerator();
    IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => _components.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => _components.GetEnumerator();
}
