/*
 * Gives the stages of a level one callback each; LevelEventDependent subscribes them to the
 * matching events of EventManager, except LevelCompleted, which runs there only when it is called
 * directly.
 */
using Core.Event;

namespace Nelvora.Game.GameLoop;

/// <summary>Follows a level through its life.</summary>
public interface ILevelStateResponse
{
    void LevelRestart(LevelEntranceDetails levelEntranceDetails);
    void LevelInitialize(LevelEntranceDetails levelEntranceDetails);
    void LevelStart(LevelEntranceDetails levelEntranceDetails);
    void LevelFail(LevelLostEventParams levelLostEventParams);
    void LevelCancel(LevelCancelParams levelCancelParams);
    void LevelRevive(LevelReviveParams levelReviveParams);
    void LevelWin(LevelWinParams levelWinParams);
    void LevelCompleted();
}
