/*
 * Stores an entity's components in two places: a bit for presence and an array slot for the value,
 * where a mark has only the bit. Add, Replace and Remove change the slot first and then call Mark,
 * which changes the bit and tells the context. From the old and the new bits the context works out
 * which groups the entity joins or leaves.
 */
using MessagePack;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A cell or an item. Its properties and behaviour are in its components.</summary>
[MessagePackFormatter(typeof(MergeGameEntityFormatter))]
public sealed partial class MergeGameEntity(MergeGameContext? context = null, int creationIndex = 0)
{
    /// <summary>
    /// The enum's number is both the slot and the bit, so the numbers must run from 0 without gaps.
    /// There are 30 now, and the uint has room for 32.
    /// </summary>
    private readonly MergeGameComponent?[] _components = new MergeGameComponent?[Enum.GetValues<MergeGameComponentsLookup>().Length];

    /// <summary>Entities are counted as they are made.</summary>
    public int CreationIndex => creationIndex;

    /// <summary>A bit for each component.</summary>
    internal uint Components { get; private set; }

    public bool Has(MergeGameComponentsLookup index) => (Components & 1u << (int)index) != 0;

    internal MergeGameComponent? Find(MergeGameComponentsLookup index) => _components[(int)index];

    public void Add(MergeGameComponent component)
    {
        if (Has(component.Index))
            throw new InvalidOperationException($"{this} has {component.Index} already: replace it");
        Replace(component);
    }

    public void Replace(MergeGameComponent component)
    {
        // Stored before Mark, because a listener to a group's Joined may read the value at once.
        _components[(int)component.Index] = component;
        Mark(component.Index, true);
    }

    public void Remove(MergeGameComponentsLookup index)
    {
        if (!Has(index))
            throw new InvalidOperationException($"{this} has no {index}");
        _components[(int)index] = null;
        Mark(index, false);
    }

    internal void Mark(MergeGameComponentsLookup index, bool value)
    {
        var (before, bit) = (Components, 1u << (int)index);
        Components = value ? before | bit : before & ~bit;
        if (Components != before)
            context?.OnChanged(this, before);
    }

    /// <summary>
    /// Uses Find and not itemId: Get puts this text into its exception, so for an entity without an
    /// id the two would call each other without end.
    /// </summary>
    public override string ToString() =>
        $"{(isCell ? "cell" : Find(MergeGameComponentsLookup.ItemId) is ItemIdComponent item ? item.Id : "entity")} {CreationIndex}";

    private T Get<T>(MergeGameComponentsLookup index) where T : MergeGameComponent =>
        (T)(_components[(int)index] ?? throw new InvalidOperationException($"{this} has no {index}"));
}
