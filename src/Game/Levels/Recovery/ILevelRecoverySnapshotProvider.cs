using Modules.HoleGame.Runtime.Recovery.Data;

namespace Nelvora.Game.Levels.Recovery;

public interface ILevelRecoverySnapshotProvider
{
    /// <summary>The running level as it is now.</summary>
    LevelRecoverySnapshot GetRecoverySnapshot();
}
