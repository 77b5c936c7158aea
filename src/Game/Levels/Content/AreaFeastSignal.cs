using Nelvora.Core.Signals;

namespace Levels;

/// <summary>Something great happens on the island: what stands around it makes room, until it may come back.</summary>
public sealed class AreaFeastSignal : Signal
{
    public const float SecondsToMakeRoom = 0.2f;
}

/// <summary>What belongs around the island may come: nothing happens there any more, or nobody sees the lobby meanwhile.</summary>
public sealed class AreaSeenSignal : Signal;
