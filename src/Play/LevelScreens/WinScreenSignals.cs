using Nelvora.Core.Signals;

namespace Nelvora.Game.LevelScreens;

/// <summary>The player leaves a won level for the lobby.</summary>
public sealed class WinScreenReturnToLobbyClickedSignal : Signal;
