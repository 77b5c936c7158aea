namespace Nelvora.Game.LevelScreens;

public static class WinScreenFlowController
{
    /// <summary>Where the player goes after a won level.</summary>
    public enum WinScreenAction { ReturnToLobby, ReturnToRoom, GoToNextLevel }
}
