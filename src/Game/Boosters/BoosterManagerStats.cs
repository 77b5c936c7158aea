/*
 * Keeps one immutable record of counts for the running level and replaces it whole at each booster
 * use or continued play. When a level is about to be initialized, the record either comes back
 * from a recovery snapshot or starts at zero. Serialize turns the same record into JSON, the form
 * in which it can be kept for recovery. InitializeAsync has to run first, since the level and fail
 * events reach the class through it.
 */
using Core.Event;
using Levels;
using Modules.Booster.Scripts;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Boosters;

/// <summary>
/// The stored booster counts of a running level, with older names: super undo is the compass, undo the shrinking, and shuffle the time freeze.
/// </summary>
public sealed record BoosterManagerLevelRecoveryHandlerData(
    int MagnetUseCount = 0, int MagnetSpentAmount = 0, int PlayOnOutOfTimeCount = 0,
    int PlayOnBombCount = 0, int SuperUndoMoveCount = 0, int UndoUseCount = 0, int ShuffleUseCount = 0);

/// <summary>Counts what the player uses in a level, also across an interruption, since each continuation costs more.</summary>
public sealed class BoosterManagerStats(ILevelRecoveryModeStateProvider recovery) : IPlayOnUsage, ILevelRecoveryStateCustomData, IService
{
    private BoosterManagerLevelRecoveryHandlerData _counts = new();

    /// <summary>
    /// Written when a level fails and at no other time here, so it outlasts the start of the next
    /// level and isn't part of the recovered data.
    /// </summary>
    public FailReason LastFailReason { get; private set; }
    /// <summary>
    /// OnPreLevelInitialize looks the record up under this key; data stored under another key
    /// wouldn't be found.
    /// </summary>
    public string LevelRecoveryDomain => "BoosterManager";

    public Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += OnPreLevelInitialize;
        EventManager.LevelFailEvent += OnLevelFail;
        return Task.CompletedTask;
    }

    /// <summary>
    /// While the handlers are attached, the events hold on to this object and keep changing its
    /// state.
    /// </summary>
    public Task DeinitializeAsync()
    {
        EventManager.PreLevelInitializeEvent -= OnPreLevelInitialize;
        EventManager.LevelFailEvent -= OnLevelFail;
        return Task.CompletedTask;
    }

    public int GetPlayOnTotalUsage() => _counts.PlayOnOutOfTimeCount + _counts.PlayOnBombCount;
    public int GetPlayOnOutOfTimeUsage() => _counts.PlayOnOutOfTimeCount;
    public int GetPlayOnBombUsage() => _counts.PlayOnBombCount;
    public int GetSuperUndoUsage() => _counts.SuperUndoMoveCount;

    /// <summary>
    /// The pairs of type and field must match those in IncreaseTotalUsageAmount: a size increase is
    /// counted as undo. A type outside these four throws a SwitchExpressionException.
    /// </summary>
    public int GetTotalBoosterUsageAmount(BoosterType type) => type switch
    {
        BoosterType.Compass => _counts.SuperUndoMoveCount,
        BoosterType.TimeFreeze => _counts.ShuffleUseCount,
        BoosterType.SizeIncrease => _counts.UndoUseCount,
        BoosterType.Magnet => _counts.MagnetUseCount,
    };

    /// <summary>
    /// Replaces entries that already have these keys, and leaves out the magnet.
    /// </summary>
    public void AddBoosterUsageStats(Dictionary<string, object> parameters)
    {
        parameters["UndoUsage"] = _counts.UndoUseCount;
        parameters["SuperUndoUsage"] = _counts.SuperUndoMoveCount;
        parameters["ShuffleUsage"] = _counts.ShuffleUseCount;
    }

    /// <summary>
    /// The coins matter for magnets alone: after 2 uses and 30 coins, one more for 15 gives 3 uses
    /// and 45 coins, while a compass for 15 just adds a use.
    /// </summary>
    public void IncreaseTotalUsageAmount(BoosterType type, int coins) => _counts = type switch
    {
        BoosterType.Compass => _counts with { SuperUndoMoveCount = _counts.SuperUndoMoveCount + 1 },
        BoosterType.TimeFreeze => _counts with { ShuffleUseCount = _counts.ShuffleUseCount + 1 },
        BoosterType.SizeIncrease => _counts with { UndoUseCount = _counts.UndoUseCount + 1 },
        BoosterType.Magnet => _counts with { MagnetUseCount = _counts.MagnetUseCount + 1, MagnetSpentAmount = _counts.MagnetSpentAmount + coins },
    };

    /// <summary>Counts one more time that the player plays on.</summary>
    public void IncreasePlaOnUsage(bool outOfTime) => _counts = outOfTime
        ? _counts with { PlayOnOutOfTimeCount = _counts.PlayOnOutOfTimeCount + 1 }
        : _counts with { PlayOnBombCount = _counts.PlayOnBombCount + 1 };

    /// <summary>
    /// The property names of the record become the JSON keys, so renaming one changes the stored
    /// format.
    /// </summary>
    public JToken Serialize() => JObject.FromObject(_counts);

    private void OnPreLevelInitialize(LevelEntranceDetails details) =>
        _counts = recovery.IsSnapshotLoaded
            && recovery.TryLoadGameStateData<BoosterManagerLevelRecoveryHandlerData>(LevelRecoveryDomain, out var kept)
            ? kept : new();

    private void OnLevelFail(LevelLostEventParams lost) => LastFailReason = lost.failReason;
}
