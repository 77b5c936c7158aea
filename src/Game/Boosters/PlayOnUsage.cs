/*
 * Holds the two play-on counts of the running level in an immutable record, which Count replaces
 * with a raised copy. At level initialization the record is restored from a loaded recovery
 * snapshot or set back to zero, and Serialize supplies the JSON form of it. The event handlers
 * work between InitializeAsync and DeinitializeAsync.
 */
using Core.Event;
using Levels;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Boosters;

/// <summary>What is kept of a running level's boosters.</summary>
public sealed record BoosterManagerLevelRecoveryHandlerData(int PlayOnOutOfTimeCount, int PlayOnBombCount);

/// <summary>Counts how often the player plays on in a level, also across a break: each time is dearer.</summary>
public sealed class PlayOnUsage(ILevelRecoveryModeStateProvider recovery) : IPlayOnUsage, ILevelRecoveryStateCustomData, IService
{
    private BoosterManagerLevelRecoveryHandlerData _counts = new(0, 0);

    public FailReason LastFailReason { get; private set; }
    /// <summary>
    /// Has to stay the same between storing and loading, or the counts of an interrupted level
    /// aren't found.
    /// </summary>
    public string LevelRecoveryDomain => "BoosterManager";

    public Task InitializeAsync()
    {
        EventManager.LevelInitializeEvent += OnLevelInitialize;
        EventManager.LevelFailEvent += OnLevelFail;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelInitializeEvent -= OnLevelInitialize;
        EventManager.LevelFailEvent -= OnLevelFail;
        return Task.CompletedTask;
    }

    public int GetPlayOnTotalUsage() => _counts.PlayOnOutOfTimeCount + _counts.PlayOnBombCount;
    public int GetPlayOnOutOfTimeUsage() => _counts.PlayOnOutOfTimeCount;
    public int GetPlayOnBombUsage() => _counts.PlayOnBombCount;
    /// <summary>
    /// No super undo is counted here, so the answer is fixed.
    /// </summary>
    public int GetSuperUndoUsage() => 0;

    /// <summary>
    /// Raises one of the two counts: from 1 and 0, a call with false gives 1 and 1, and a total of
    /// 2.
    /// </summary>
    public void Count(bool outOfTime) => _counts = outOfTime
        ? _counts with { PlayOnOutOfTimeCount = _counts.PlayOnOutOfTimeCount + 1 }
        : _counts with { PlayOnBombCount = _counts.PlayOnBombCount + 1 };

    public JToken Serialize() => JObject.FromObject(_counts);

    private void OnLevelInitialize(LevelEntranceDetails details) =>
        _counts = recovery.IsSnapshotLoaded && recovery.TryLoadGameStateData<BoosterManagerLevelRecoveryHandlerData>(LevelRecoveryDomain, out var kept) ? kept : new(0, 0);

    private void OnLevelFail(LevelLostEventParams lost) => LastFailReason = lost.failReason;
}
