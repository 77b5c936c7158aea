/*
 * Keeps the counts of videos and revives for the running level, and which placements were watched
 * in it, in saved data. RewardedAdsInLevelDataService clears them when a level starts, unless a
 * snapshot was loaded. The installer binds the static data instances to their interfaces, so that
 * code using the container and code using Instance share the same state.
 */
using Data.DataBaseNS;
using Levels;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Ads;

/// <summary>The videos that the player has watched, and how often they have played on, in the running level.</summary>
public interface IRewardedAdsInLevelData
{
    int WatchCounter { get; }
    int ReviveCount { get; }
    bool IsPlacementWatched(string placement);
    void MarkPlacementAsWatched(string placement);
    void IncreaseWatchCounter();
    void IncreaseReviveCount();
    void Clear();
}

public sealed class RewardedAdsStateInLevelDataModel : DataModel
{
    public int WatchCounter, ReviveCount;
    public Dictionary<string, bool> PlacementWatched = [];
}

[LoadedAtStart(14)]
public sealed class RewardedAdsV2InLevelData : BaseData<RewardedAdsStateInLevelDataModel, RewardedAdsV2InLevelData>, IRewardedAdsInLevelData
{
    public int WatchCounter => model.WatchCounter;
    public int ReviveCount => model.ReviveCount;

    /// <summary>
    /// A placement that was never marked has no entry and counts as not watched.
    /// </summary>
    public bool IsPlacementWatched(string placement) => model.PlacementWatched.GetValueOrDefault(placement);

    public void MarkPlacementAsWatched(string placement)
    {
        model.PlacementWatched[placement] = true;
        // Changing an entry doesn't go through Set, so it has to be saved explicitly.
        SaveData();
    }

    public void IncreaseWatchCounter() => Set(ref model.WatchCounter, WatchCounter + 1);
    public void IncreaseReviveCount() => Set(ref model.ReviveCount, ReviveCount + 1);

    /// <summary>
    /// Writes the fields directly and saves once at the end, instead of once per field through Set.
    /// </summary>
    public void Clear()
    {
        model.WatchCounter = 0;
        model.ReviveCount = 0;
        model.PlacementWatched.Clear();
        SaveData();
    }
}

/// <summary>An interrupted level continues with its own data.</summary>
public sealed class RewardedAdsInLevelDataService(IRewardedAdsInLevelData data, ILevelRecoveryModeStateProvider recovery) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<LevelStartSignal>(OnLevelStart);
        return Task.CompletedTask;
    }

    private void OnLevelStart()
    {
        // With a loaded snapshot the player resumes an attempt, and clearing would forget the
        // videos and revives already used in it.
        if (!recovery.IsSnapshotLoaded)
            data.Clear();
    }
}

[RootInstaller]
public sealed class RewardedAdsStateDataInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Returns the existing instance instead of letting the container build a second one with
        // separate counts.
        container.BindMethod(static _ => RewardedAdsV2Data.Instance).As<IRewardedAdsData>().Single();
        container.BindMethod(static _ => RewardedAdsV2InLevelData.Instance).As<IRewardedAdsInLevelData>().Single();
        container.Bind<RewardedAdsInLevelDataService>().AsInterfaces().Single();
    }
}
