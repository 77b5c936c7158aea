using Quillfen.Nelvora.OfflineMode;

namespace Core.BoardNS;

/// <summary>The golden tiles of the running level. Without a connection none count.</summary>
public sealed class GoldenTileQuestController(IOfflineService offlineService)
{
    private int _collectedGoldenTileCount;

    /// <summary>This level takes part in the quest.</summary>
    public bool IsGoldenTileQuestActive { get; set; }
    public int CollectedGoldenTileCount => offlineService.IsOffline ? 0 : _collectedGoldenTileCount;

    public void CollectGoldenTile() => _collectedGoldenTileCount++;
    public void ClearCollectedGoldenTiles() => _collectedGoldenTileCount = 0;
    public void SetGoldenTilesFromSnapshot(int collectedGoldenTileCount) => _collectedGoldenTileCount = collectedGoldenTileCount;
}
