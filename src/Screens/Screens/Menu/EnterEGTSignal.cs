using Nelvora.Core.Signals;

namespace Levels;

/// <summary>The player has gone on to what comes after the last level.</summary>
public sealed class EnterEGTSignal : Signal;
