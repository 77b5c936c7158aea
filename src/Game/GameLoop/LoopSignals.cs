using Nelvora.Core.Signals;

namespace Nelvora.Game.GameLoop;

/// <summary>The player's finger moves the hole, or doesn't.</summary>
public sealed class EnableUserInputSignal : Signal<bool>;

/// <summary>The level's chances are drawn anew.</summary>
public sealed class InitializeSeedSignal : Signal;
