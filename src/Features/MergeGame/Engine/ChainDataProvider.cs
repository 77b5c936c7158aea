using System.Diagnostics.CodeAnalysis;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Knows which item comes next when two are merged. An item belongs to the first chain that contains it.</summary>
public sealed class ChainDataProvider(Dictionary<string, List<ChainItemData>> chains)
{
    private Dictionary<string, List<ChainItemData>> _chains = chains;

    public void UpdateData(Dictionary<string, List<ChainItemData>> chains) => _chains = chains;

    /// <summary>False for an item without a chain.</summary>
    public bool IsMaxLevelItem(string? itemId) => TryGetChainItemData(itemId, out var chain) && chain[^1].ItemId == itemId;

    /// <summary>From 0.</summary>
    public bool TryGetChainItemIndex(string? itemId, out int itemIndex)
    {
        itemIndex = TryGetChainItemData(itemId, out var chain) ? chain.FindIndex(step => step.ItemId == itemId) : 0;
        return chain != null;
    }

    public bool TryGetNextItemInChain(string? itemId, [NotNullWhen(true)] out string? nextItemId)
    {
        nextItemId = TryGetChainItemData(itemId, out var chain) && TryGetChainItemIndex(itemId, out var index)
            ? chain.ElementAtOrDefault(index + 1)?.ItemId : null;
        return nextItemId != null;
    }

    public bool TryToGetChainId(string? itemId, [NotNullWhen(true)] out string? chainId) => (chainId = Find(itemId).Key) != null;
    public bool TryGetChainItemData(string? itemId, [NotNullWhen(true)] out List<ChainItemData>? chainData) =>
        (chainData = Find(itemId).Value) != null;

    private KeyValuePair<string, List<ChainItemData>> Find(string? itemId) =>
        _chains.FirstOrDefault(chain => chain.Value.Exists(step => step.ItemId == itemId));
}

/// <summary>The catalogue of items.</summary>
public sealed class ItemDataProvider(List<BoardItemData> items)
{
    private List<BoardItemData> _items = items;

    public void UpdateData(List<BoardItemData> items) => _items = items;
    public BoardItemData? Find(string? itemId) => _items.Find(item => item.ItemIdCapability is { } known && known.Id == itemId);

    /// <summary>The event's present picture, even for items on an older board.</summary>
    public string? PictureOf(string? itemId) => Find(itemId)?.AssetCapability is { Enabled: true } shown ? shown.AssetKey : null;

    /// <summary>The thing that spawns this item, if any does.</summary>
    public string? FindSource(string? itemId) =>
        _items.Find(item => item.SpawnCapability is { Enabled: true } inside && inside.Items.Exists(stock => stock.ItemId == itemId))
            ?.ItemIdCapability?.Id;

    public BoardItemData GetBoardItemData(string? itemId) =>
        Find(itemId) ?? throw new KeyNotFoundException($"the catalogue has no item \"{itemId}\": every item that a board can make must stand there");
}
