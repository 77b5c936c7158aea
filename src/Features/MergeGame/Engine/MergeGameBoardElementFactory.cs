/*
 * Makes the cells and items of a board and adds them to its context. Both go through Create, which
 * gives them a number, a position and a lock. An item then gets a component or mark for each
 * enabled capability in its catalogue data, and what is disabled or missing is left out, so
 * readers have to ask before they use it.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public sealed class MergeGameBoardElementFactory(MergeGameContext context, ItemDataProvider items)
{
    public MergeGameEntity CreateCell(CellType type, BoardElementPosition position)
    {
        var cell = Create(type, position);
        // Assigned from right to left, so the entity is on the board first and a cell second. A
        // group that asks for cells gets it complete.
        cell.isCell = cell.isOnBoard = true;
        return cell;
    }

    public MergeGameEntity CreateItem(string? itemId, CellType type, BoardElementPosition position, int sourceEntityId = 0) =>
        CreateItem(new CreateEntityParams(type, position, items.GetBoardItemData(itemId), IsOnBoard: true, sourceEntityId));

    public MergeGameEntity CreateItem(CreateEntityParams entity)
    {
        var (item, data) = (Create(entity.Type, entity.Position), entity.ItemData);
        item.isItem = true;
        item.AddAnalytics(entity.SourceEntityId);
        if (data.ItemIdCapability is { Enabled: true } known)
            item.AddItemId(known.Id);
        if (data.NameCapability is { Enabled: true } named)
            item.AddName(named.Name);
        if (data.AssetCapability is { Enabled: true } shown)
            item.AddAsset(shown.AssetKey);
        if (data.LocalizationCapability is { Enabled: true } told)
            item.AddLocalization(told.LocalizationKey);
        item.isRemovable = data.RemoveCapability is { Enabled: true, IsRemovable: true };
        if (data.MergeCapability is { Enabled: true } merging)
            item.AddMerge(merging.MergeType, merging.SpecificMergeItem);
        item.isResource = data.ResourceCapability is { Enabled: true };
        // isResource is true only if ResourceCapability isn't null, which the ! relies on. With
        // null or empty Rewards the item is still a resource, but not collectable.
        item.isCollectable = item.isResource && data.ResourceCapability!.Rewards is { Rewards.Count: > 0 };
        // The stock is copied, since each item counts down its own.
        if (data.SpawnCapability is { Enabled: true } spawning)
            item.AddSpawn([.. spawning.Items.Select(static stock => stock with { })], spawning.Type);
        // Copies the list but not its entries, unlike the stock above, so treat the entries as
        // read-only.
        if (data.ProduceCapability is { Enabled: true } producing)
            item.AddProduce([.. producing.Items]);
        // Set last, so that groups of items on the board only get complete ones.
        item.isOnBoard = entity.IsOnBoard;
        return item;
    }

    private MergeGameEntity Create(CellType type, BoardElementPosition position)
    {
        var entity = context.CreateEntity();
        // Numbers begin with 1, which leaves 0 free to mean that an item has no source.
        entity.AddId(context.GetNextId());
        entity.AddPosition(position);
        entity.SetLock(type);
        return entity;
    }
}
