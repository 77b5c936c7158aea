using System.Diagnostics.CodeAnalysis;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>What becomes of what. An item belongs to the first chain that names it.</summary>
public sealed class ChainDataProvider(Dictionary<string, List<ChainItemData>> chains)
{
    private Dictionary<string, List<ChainItemData>> _chains = chains;

    public void UpdateData(Dictionary<string, List<ChainItemData>> chains) => _chains = chains;

    /// <summary>False for an item without a chain.</summary>
    public bool IsMaxLevelItem(string? itemId) => GetChain(itemId) is [.., var last] && last.ItemId == itemId;

    /// <summary>From 0; -1 for an item without a chain.</summary>
    public int GetIndex(string? itemId) => GetChain(itemId)?.FindIndex(step => step.ItemId == itemId) ?? -1;

    public bool TryGetNextItemInChain(string? itemId, [NotNullWhen(true)] out string? nextItemId) =>
        (nextItemId = GetChain(itemId)?.ElementAtOrDefault(GetIndex(itemId) + 1)?.ItemId) != null;

    public string? GetChainId(string? itemId) => Find(itemId).Key;
    public List<ChainItemData>? GetChain(string? itemId) => Find(itemId).Value;

    private KeyValuePair<string, List<ChainItemData>> Find(string? itemId) =>
        _chains.FirstOrDefault(chain => chain.Value.Exists(step => step.ItemId == itemId));
}

/// <summary>The catalogue of items.</summary>
public sealed class ItemDataProvider(List<BoardItemData> items)
{
    private List<BoardItemData> _items = items;

    public void UpdateData(List<BoardItemData> items) => _items = items;
    public BoardItemData? Find(string? itemId) => _items.Find(item => item.ItemIdCapability is { } known && known.Id == itemId);

    public BoardItemData GetBoardItemData(string? itemId) =>
        Find(itemId) ?? throw new KeyNotFoundException($"the catalogue has no item \"{itemId}\": every item that a board can make must stand there");
}
