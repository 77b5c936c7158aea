using Nelvora.Game.Screens;

namespace Nelvora.Game.GameLoop;

/// <summary>Carries the player from the lobby into a level, and home again.</summary>
public interface IWayIntoLevels
{
    void EnterLevel(LevelEntranceDetails details);
    void ReturnToLobbyFromNormal(ScreenArguments arguments, LevelState levelState);
    void ReturnToLobbyFromDaily(ScreenArguments arguments, LevelState levelState);
}
