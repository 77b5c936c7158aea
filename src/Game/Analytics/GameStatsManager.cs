using Core.Event;
using Logger.Services;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Analytics;

/// <summary>Statistics about the player's game. Nobody collects them yet: they stand in the log.</summary>
public static class GameStatsManager
{
    public static void OnRefill() => Tell("refill");
    public static void LifeFinishedEvent() => Tell("LifeFinished");
    public static void HardcorePlayer() => Tell("hardcore_player");
    public static void OnLevelStart(LevelEntranceDetails details) => Tell($"level start {details.levelProperty?.GetLevelId()}");
    public static void OnLevelRestart() => Tell("level restart");
    public static void PreLevelWon() => Tell("pre level won");
    public static void OnLevelWon() => Tell("level won");
    public static void OnLevelCancelled(LevelState levelState) => Tell($"level cancelled {levelState}");
    public static void OnLevelRevived(FailReason failReason) => Tell($"level revived {EnumToText.FailReasonToText(failReason)}");
    public static void PreBoosterPopUpOpened(string difficulty, bool isRvEligible) => Tell($"PreBoosterPopUpOpened {difficulty} {isRvEligible}");

    private static void Tell(string statistic) => CoreLogger.Log(statistic, "statistics");
}
