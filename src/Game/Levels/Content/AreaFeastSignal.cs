using Nelvora.Core.Signals;

namespace Levels;

/// <summary>A celebration on the island begins. Everything around the island moves away until it may come back.</summary>
public sealed class AreaFeastSignal : Signal
{
    public const float SecondsToMakeRoom = 0.2f;
}

/// <summary>The parts around the island may come back: the celebration is over, or the lobby is covered anyway.</summary>
public sealed class AreaSeenSignal : Signal;
