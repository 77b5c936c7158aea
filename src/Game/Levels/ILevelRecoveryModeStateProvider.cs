using System.Diagnostics.CodeAnalysis;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Core.Signals;

namespace Levels;

/// <summary>Tells whether the level that begins continues one that was broken off.</summary>
public interface ILevelRecoveryModeStateProvider
{
    bool IsSnapshotLoaded { get; }
    LevelRecoverySnapshot? LoadedSnapshot { get; }

    /// <summary>It was begun in a mode that the player has left since.</summary>
    bool IsSnapshotFromExpiredEgt { get; }
    bool TryLoadGameStateData<T>(string domain, [MaybeNullWhen(false)] out T data);
}

/// <summary>Levels that were broken off aren't continued: each begins anew.</summary>
public sealed class NoLevelRecovery : ILevelRecoveryModeStateProvider
{
    public bool IsSnapshotLoaded => false;
    public LevelRecoverySnapshot? LoadedSnapshot => null;
    public bool IsSnapshotFromExpiredEgt => false;

    public bool TryLoadGameStateData<T>(string domain, [MaybeNullWhen(false)] out T data)
    {
        data = default;
        return false;
    }
}

/// <summary>The running level should be kept; true when at once.</summary>
public sealed class LevelRecoveryModeSaveTriggerSignal : Signal<bool>;
