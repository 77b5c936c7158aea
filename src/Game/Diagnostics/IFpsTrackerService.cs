namespace Nelvora.Game.Diagnostics;

/// <summary>Where frames are counted. Quest is a daily level.</summary>
public enum GamePhase { None, Lobby, Game, Quest }

/// <summary>Tells how smoothly each part of the game runs.</summary>
public interface IFpsTrackerService
{
    void SetGamePhase(GamePhase phase);
    void OnApplicationPause(bool pauseStatus);
}
