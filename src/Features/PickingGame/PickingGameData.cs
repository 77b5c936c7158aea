using Newtonsoft.Json;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>All boards of an event, and the items under their tiles.</summary>
public sealed class PickingGameConfigData
{
    /// <summary>The number of hammers that one tile costs.</summary>
    public int BaseMoveCost { get; set; }

    /// <summary>Without effect.</summary>
    public bool RevealAllEnabled { get; set; }

    public List<PickingGameItemData>? Items { get; set; }

    /// <summary>The boards of the stages, in order.</summary>
    public List<PickingGameStageData>? Stages { get; set; }
}

/// <summary>A kind of treasure, and its size in tiles.</summary>
public sealed record PickingGameItemData(string Id, int Width, int Height);

public sealed class PickingGameStageData
{
    /// <summary>Only for reports.</summary>
    public int Index { get; set; }
    [JsonProperty("boardWidth")] public int Width { get; set; }
    [JsonProperty("boardHeight")] public int Height { get; set; }
    [JsonProperty("itemsLocation")] public List<PickingGameStageItemData>? StageItemDataList { get; set; }

    /// <summary>Only for reports, since nothing here is random.</summary>
    public string? Seed { get; set; }
}

/// <summary>A treasure on a board. Its position is that of its upper left tile, counted from the board's upper left corner.</summary>
public sealed record PickingGameStageItemData(int X, int Y, string Id)
{
    [JsonIgnore] public string UniqueId => $"{Id}_{X}_{Y}";
}

/// <summary>The stored part of a board. Everything else is derived from it.</summary>
public sealed class PickingGameStateData
{
    public List<PickingGameRevealedTileData>? BrokenTiles { get; set; } = [];
}

public sealed record PickingGameRevealedTileData(int X, int Y);

/// <param name="RevealedItemsId">The things that were found on this board.</param>
/// <param name="BoardsConfig">All boards.</param>
/// <param name="BrokenTiles">Grows while the board is played.</param>
/// <param name="ItemsConfig">All kinds.</param>
/// <param name="Indicators">The reasons for a mark on the icon.</param>
public sealed record PickingGameViewData(
    List<string> RevealedItemsId, List<PickingGameStageData> BoardsConfig, List<PickingGameRevealedTileData> BrokenTiles,
    List<PickingGameItemData> ItemsConfig, Func<PickingGameUpdateIndicatorsPayload>? Indicators = null)
    : MiniGameBaseViewData
{
    public PickingGameItemData KindOf(PickingGameStageItemData item) => ItemsConfig.Find(kind => kind.Id == item.Id)!;
}
