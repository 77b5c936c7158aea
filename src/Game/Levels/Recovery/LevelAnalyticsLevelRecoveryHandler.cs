using Core.Event;
using Levels;
using Nelvora.Game.GameLoop;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Levels.Recovery;

public record struct LevelAnalyticsRecoveryData(bool IsFirstTilePickedReported, bool BombExplodedIndicators);

/// <summary>Remembers across a break that a bomb has exploded in the level.</summary>
public sealed class LevelAnalyticsLevelRecoveryHandler(ILevelRecoveryModeStateProvider stateProvider) : ILevelRecoveryStateCustomData, IService
{
    public string LevelRecoveryDomain => "LevelAnalytics";

    public Task InitializeAsync()
    {
        EventManager.LevelStartEvent += Restore;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelStartEvent -= Restore;
        return Task.CompletedTask;
    }

    public JToken Serialize() =>
        JObject.FromObject(new LevelAnalyticsRecoveryData(IsFirstTilePickedReported: false, LevelManager.Instance?.BombExplosionOccured == true));

    /// <summary>Only the first level after the start of the game can be an interrupted one.</summary>
    private void Restore(LevelEntranceDetails details)
    {
        EventManager.LevelStartEvent -= Restore;
        if (stateProvider.IsSnapshotLoaded && stateProvider.TryLoadGameStateData<LevelAnalyticsRecoveryData>(LevelRecoveryDomain, out var kept))
            LevelManager.Instance!.BombExplosionOccured = kept.BombExplodedIndicators;
    }
}
