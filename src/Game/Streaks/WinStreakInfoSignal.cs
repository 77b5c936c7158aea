namespace Nelvora.Game.Streaks;

/// <summary>The player asks what the win streak is, at its "i" before a level.</summary>
public sealed class WinStreakInfoSignal : Signal;
