using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.OfflineMode;

namespace Core.BoardNS;

/// <summary>The golden tiles of the running level. Without a connection none are shown.</summary>
public sealed class GoldenTileQuestController(IOfflineService offlineService) : ILevelRecoveryStateCustomData
{
    private int _inLevelGoldenTileCount, _collectedGoldenTileCount;
    private float _takenShare;

    /// <summary>This level takes part in the quest.</summary>
    public bool IsGoldenTileQuestActive { get; set; }
    public int InLevelGoldenTileCount => _inLevelGoldenTileCount;
    public bool HasUntaken => _collectedGoldenTileCount > 0;
    public int CollectedGoldenTileCount => offlineService.IsOffline ? 0 : _collectedGoldenTileCount;

    public string LevelRecoveryDomain => "GoldenTiles";

    public JToken Serialize() =>
        new JObject { ["inLevelGoldenTileCount"] = _inLevelGoldenTileCount, ["collectedGoldenTileCount"] = _collectedGoldenTileCount };
    public void SetGoldenTilesInLevel(int count)
    {
        _inLevelGoldenTileCount = count;
        _takenShare = 0;
    }
    public (int Collected, int InLevel) GetRatio() => (CollectedGoldenTileCount, InLevelGoldenTileCount);

    /// <summary>From 0 to 1. Returns 0 for a level without golden tiles.</summary>
    public float GetPercentage() => _inLevelGoldenTileCount == 0 ? 0 : (float)CollectedGoldenTileCount / _inLevelGoldenTileCount;

    /// <summary>Also counts tiles that were paid since then, or lost with the level.</summary>
    public float GetPercentageOfLevel() => Math.Max(_takenShare, GetPercentage());
    public void CollectGoldenTile() => _collectedGoldenTileCount++;
    public void ClearCollectedGoldenTiles()
    {
        _takenShare = GetPercentageOfLevel();
        _collectedGoldenTileCount = 0;
    }

    /// <summary>Returns the tiles to be paid. They count even if there was no connection at the win.</summary>
    public int TakeCollectedGoldenTiles()
    {
        var taken = _collectedGoldenTileCount;
        ClearCollectedGoldenTiles();
        return taken;
    }

    public void SetGoldenTilesFromSnapshot(int collectedGoldenTileCount) => _collectedGoldenTileCount = collectedGoldenTileCount;
}

/// <summary>Decides at the start of each level whether tiles can be golden.</summary>
public interface IGoldenTileInitializerStrategy
{
    bool ShouldUseGoldenTiles();
}
