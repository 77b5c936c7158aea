namespace Nelvora.Game.Lobby;

/// <summary>A button at the lobby's edge has come or gone: the others close the gap.</summary>
public sealed class LegacyIconStateChangedSignal : Signal;
