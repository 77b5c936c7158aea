using System.Diagnostics.CodeAnalysis;

namespace Levels;

/// <summary>Tells whether the level that begins continues one that was broken off.</summary>
public interface ILevelRecoveryModeStateProvider
{
    bool IsSnapshotLoaded { get; }

    /// <summary>It was begun in a mode that the player has left since.</summary>
    bool IsSnapshotFromExpiredEgt { get; }
    bool TryLoadGameStateData<T>(string domain, [MaybeNullWhen(false)] out T data);
}

/// <summary>Levels that were broken off aren't continued: each begins anew.</summary>
public sealed class NoLevelRecovery : ILevelRecoveryModeStateProvider
{
    public bool IsSnapshotLoaded => false;
    public bool IsSnapshotFromExpiredEgt => false;

    public bool TryLoadGameStateData<T>(string domain, [MaybeNullWhen(false)] out T data)
    {
        data = default;
        return false;
    }
}
