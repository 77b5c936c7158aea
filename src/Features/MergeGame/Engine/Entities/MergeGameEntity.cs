using MessagePack;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A cell or an item. All that it is and does lies in its traits.</summary>
[MessagePackFormatter(typeof(MergeGameEntityFormatter))]
public sealed partial class MergeGameEntity(MergeGameContext? context = null, int creationIndex = 0)
{
    private readonly MergeGameComponent?[] _components = new MergeGameComponent?[Enum.GetValues<MergeGameTrait>().Length];

    /// <summary>Entities are counted as they are made.</summary>
    public int CreationIndex => creationIndex;

    /// <summary>A bit for each trait.</summary>
    internal uint Traits { get; private set; }

    public bool Has(MergeGameTrait trait) => (Traits & 1u << (int)trait) != 0;

    internal MergeGameComponent? Find(MergeGameTrait trait) => _components[(int)trait];

    public void Add(MergeGameComponent component)
    {
        if (Has(component.Trait))
            throw new InvalidOperationException($"{this} has {component.Trait} already: replace it");
        Replace(component);
    }

    public void Replace(MergeGameComponent component)
    {
        _components[(int)component.Trait] = component;
        Mark(component.Trait, true);
    }

    public void Remove(MergeGameTrait trait)
    {
        if (!Has(trait))
            throw new InvalidOperationException($"{this} has no {trait}");
        _components[(int)trait] = null;
        Mark(trait, false);
    }

    internal void Mark(MergeGameTrait trait, bool value)
    {
        var (before, bit) = (Traits, 1u << (int)trait);
        Traits = value ? before | bit : before & ~bit;
        if (Traits != before)
            context?.OnChanged(this, before);
    }

    public override string ToString() => $"{(isCell ? "cell" : Find(MergeGameTrait.ItemId) is ItemIdComponent item ? item.Id : "entity")} {CreationIndex}";

    private T Get<T>(MergeGameTrait trait) where T : MergeGameComponent =>
        (T)(_components[(int)trait] ?? throw new InvalidOperationException($"{this} has no {trait}"));
}
