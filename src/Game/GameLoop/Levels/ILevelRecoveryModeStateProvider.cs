using System.Diagnostics.CodeAnalysis;
using Data.SharedData.Levels;
using Modules.HoleGame.Runtime.Recovery.Data;

namespace Levels;

/// <summary>Knows whether the level that begins continues an interrupted one.</summary>
public interface ILevelRecoveryModeStateProvider
{
    bool LevelRecoveryModeIsActive { get; }

    /// <summary>True if there is a level to continue.</summary>
    bool IsActiveAndFileExist { get; }
    bool IsSnapshotLoaded { get; }

    /// <summary>True if the player was in the middle of a level that can't be continued.</summary>
    bool HasDroppedLevel { get; }

    /// <summary>The player's first levels are too short to be kept.</summary>
    bool ShouldStartSavingLoop { get; }

    /// <summary>True if it was begun in a mode that the player has left since then.</summary>
    bool IsSnapshotFromExpiredEgt { get; }
    LevelRecoverySnapshot? LoadedSnapshot { get; }
    IBoardLayoutData? LevelLayoutData { get; }

    /// <summary>Only works while a snapshot is loaded.</summary>
    bool TryLoadGameStateData<T>(string domain, [MaybeNullWhen(false)] out T data);

    /// <summary>Reads the interrupted level, if there is one, and loads everything that it needs.</summary>
    Task PrepareSnapshotIfAvailable();
}

/// <summary>Carries whether the running level has changed since it was last saved.</summary>
public sealed class LevelRecoveryModeSaveTriggerSignal : Signal<bool>;
