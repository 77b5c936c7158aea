using Core.Signal;
using Data.DataBaseNS;
using Modules.Analytics.Scripts.Config;

namespace Nelvora.Game.LevelScreens;

/// <summary>The player leaves a won level for the lobby.</summary>
public sealed class WinScreenReturnToLobbyClickedSignal : Signal;

/// <summary>The player has had enough levels for now.</summary>
public static class WinScreenHome
{
    /// <summary>At this progress, only the lobby is new to the player.</summary>
    private const int ProgressAtFirstVisit = 2;

    public static void ReportClick()
    {
        SignalBus.Get<WinScreenReturnToLobbyClickedSignal>().Invoke();
        if (PlayerData.Progress == ProgressAtFirstVisit)
            SignalBus.Get<FtueStepCompletedAnalyticSignal>().Invoke(new("forced_return_to_lobby_meta_open", FtueEventType.DefaultEvent));
    }
}
