using System.Diagnostics.CodeAnalysis;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Decides which items can be merged, and what the result is.</summary>
public sealed class MergeController(ChainDataProvider chains, ItemDataProvider items, MergeGameQuery query)
{
    /// <param name="dragged">The dragged item decides how items merge, not the target.</param>
    public bool CanMerge(MergeGameEntity? dragged, MergeGameEntity? target)
    {
        if (dragged is not { IsBox: false, hasItemId: true } || target is not { IsBox: false, hasItemId: true } || !dragged.hasMerge)
            return false;
        if (chains.IsMaxLevelItem(target.itemId.Id) || GetMergeResult(dragged) == null)
            return false;
        return dragged.merge.MergeType switch
        {
            MergeType.Same => dragged.itemId.Id == target.itemId.Id,
            MergeType.SpecificItem => dragged.merge.SpecificMergeItemId == target.itemId.Id,
            MergeType.AnyItemOnly or MergeType.None or MergeType.Splitter => false,
        };
    }

    /// <summary>Returns null at the end of a chain, and for items that the catalogue doesn't know. Otherwise both items would be lost.</summary>
    public string? GetMergeResult(MergeGameEntity dragged) =>
        chains.TryGetNextItemInChain(dragged.itemId.Id, out var next) && items.Find(next) != null ? next : null;

    public bool TryGetRandomItemToMerge(MergeGameEntity firstEntity, [NotNullWhen(true)] out MergeGameEntity? secondEntity)
    {
        var partners = query.GetAllItemsEntities(
            other => other != firstEntity && other.hasItemId && other.itemId.Id == firstEntity.itemId.Id && CanMerge(firstEntity, other));
        secondEntity = partners.Count == 0 ? null : partners[GameRandom.Shared.Range(0, partners.Count)];
        return secondEntity != null;
    }
}
