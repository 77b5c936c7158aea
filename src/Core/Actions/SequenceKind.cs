using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>The screen on which an action may run; an action can wait for several.</summary>
[Flags]
public enum SequenceKind
{
    None = 0,
    Loading = 2,
    Lobby = 4,
    Level = 8,
    Curtain = 16,
    Vanity = 32,
    Album = 64,
    MiniGame = 128,
}

public static class SequenceKinds
{
    /// <summary>Only loading, lobby and level, although there are more.</summary>
    public const SequenceKind Any = SequenceKind.Loading | SequenceKind.Lobby | SequenceKind.Level;

    /// <summary>Each screen on which the player can tap something.</summary>
    public const SequenceKind Everywhere =
        SequenceKind.Lobby | SequenceKind.Level | SequenceKind.Vanity | SequenceKind.Album | SequenceKind.MiniGame;
}

public sealed class SequenceKindEqualityComparer : IEqualityComparer<SequenceKind>
{
    public bool Equals(SequenceKind x, SequenceKind y) => x == y;
    public int GetHashCode(SequenceKind kind) => (int)kind;
}

public sealed class SequenceKindChangedSignal : Signal<SequenceKind>;
