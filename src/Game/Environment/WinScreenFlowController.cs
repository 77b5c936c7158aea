/*
 * Picks the next destination from the total progress, a first level for returning and two
 * configured periods.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.LevelScreens;

/// <summary>Decides where the player goes after a won level.</summary>
public sealed class WinScreenFlowController
{
    public enum WinScreenAction { ReturnToLobby, ReturnToRoom, GoToNextLevel }

    public WinScreenAction GetCurrentWinScreenAction(int totalProgress)
    {
        var config = BackToLobbyData.Config;
        if (totalProgress <= config.firstReturnToLobbyLevel)
            return WinScreenAction.GoToNextLevel;
        // The room is asked first and wins a tie. With periods 10 and 5, progress 20 gives the
        // room, 15 the lobby and 12 the next level.
        return IsMultiple(totalProgress, config.returnToRoomPeriod) ? WinScreenAction.ReturnToRoom
            : IsMultiple(totalProgress, config.returnToLobbyPeriod) ? WinScreenAction.ReturnToLobby
            : WinScreenAction.GoToNextLevel;
    }

    /// <summary>
    /// Period 0 switches a destination off, and also avoids a division by zero.
    /// </summary>
    private static bool IsMultiple(int number, int period) => period != 0 && number % period == 0;
}
