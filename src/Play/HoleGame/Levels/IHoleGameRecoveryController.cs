using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.HoleGame.Runtime.View;

namespace Nelvora.Game.HoleGame.Recovery;

/// <summary>The hole game's part of an interrupted level.</summary>
public interface IHoleGameRecoveryController
{
    /// <summary>Null in a level that starts from the beginning.</summary>
    LevelRecoverySnapshot? RecoverySnapshot { get; }
    void DeinitializeLevel();
    void InitializeLevel(HoleGameLevelView levelView);
    HoleGameRecoverySnapshotData GetRecoverySnapshotData();

    /// <summary>Changes the new level's state to the one that was kept.</summary>
    void InitializeRecovery(HoleGameLevelState levelState, HoleGameLevelLayout levelLayout);

    /// <summary>While this is blocked, the last snapshot of the level is kept.</summary>
    void SetRecoveryBlock(bool isBlock);
}
