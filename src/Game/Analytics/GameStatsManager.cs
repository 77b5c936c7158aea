using Logger.Services;

namespace Nelvora.Game.Analytics;

/// <summary>Statistics about the player's game. Nobody collects them yet: they stand in the log.</summary>
public static class GameStatsManager
{
    public static void OnRefill() => Tell("refill");
    public static void LifeFinishedEvent() => Tell("LifeFinished");
    public static void PreBoosterPopUpOpened(string difficulty, bool isRvEligible) => Tell($"PreBoosterPopUpOpened {difficulty} {isRvEligible}");

    private static void Tell(string statistic) => CoreLogger.Log(statistic, "statistics");
}
