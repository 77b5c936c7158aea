/*
 * Puts the hole level's data, the serialized game state and the player's progress into one
 * snapshot, with the version and the XP values that were in force.
 */
using Levels;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Masters;

namespace Nelvora.Game.HoleGame.Recovery;

public sealed class LevelRecoverySnapshotProvider(
    IHoleGameRecoveryController holeGame, ILevelRecoveryGameStateSerializer gameState, IPlayerProgress playerProgress,
    INelvoMasterProgressService masters, ILevelRecoveryModeStateProvider stateProvider) : ILevelRecoverySnapshotProvider
{
    /// <summary>
    /// The outer object is new at each call, but the hole data in it may be the same object as
    /// before, since the controller reuses its last snapshot.
    /// </summary>
    public LevelRecoverySnapshot GetRecoverySnapshot() => new()
    {
        HoleGameRecoverySnapshotData = holeGame.GetRecoverySnapshotData(),
        GameState = gameState.SerializeGameState(),
        Progress = playerProgress.GetProgress,
        IsInEgt = stateProvider.IsSnapshotFromExpiredEgt || masters.HasJoined(),
        SnapshotVersion = LevelRecoveryCons.Version,
        TreatedXpValues = [.. HoleGameXpUtility.GetActiveSizeXp()],
    };
}
