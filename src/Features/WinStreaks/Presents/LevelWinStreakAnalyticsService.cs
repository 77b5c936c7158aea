/*
 * Reports win streaks in two independent ways. DecorateLevelEvent adds the pre-boosters granted by
 * the streak to a level's analytics event, while SendMetrics answers the SendLevelWinStreakMetrics
 * signal with two metrics. The streak services own the numbers, and nothing is stored or changed
 * here.
 */
using Core.Analytics;
using Core.BackendEnvironments;
using Data.DataBaseNS;
using Modules.Level.Scripts.Stats;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Tells with each level what the streak has put onto its board, and how long streaks are.</summary>
public sealed class LevelWinStreakAnalyticsService(
    ILevelWinStreakService levelWinStreakService, IGeneralLevelWinStreakService generalLevelWinStreakService, IMetricsReporter metricsReporter,
    IBackendEnvironmentService backendEnvironment) : GameService, ILevelReportPart
{
    public override Task InitializeAsync()
    {
        Listen<SendLevelWinStreakMetrics>(SendMetrics);
        return Task.CompletedTask;
    }

    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status)
    {
        // The result is ignored on purpose of the null check below: without a present, each kind
        // is still written, with 0, so events keep the same set of parameters.
        levelWinStreakService.TryGetExistentCurrentReward(out var present);
        foreach (var kind in Enum.GetValues<PreBoosterKind>().Where(static kind => kind != PreBoosterKind.None))
            analyticsEvent.AddParam($"{kind}_pre_booster_granted_from_streak", present?.PreBoosters.Contains(kind) == true ? 1 : 0);
    }

    /// <param name="inLevel">The player has left a level that was running: what counts is the streak with which it began.</param>
    private void SendMetrics(bool inLevel)
    {
        // Holds back both metrics while the feature is inactive; the level events above don't
        // depend on it.
        if (!levelWinStreakService.GetFeatureActiveState())
            return;
        // The level is one above the saved progress: with a progress of 41, "42" is sent.
        metricsReporter.Send("client_level_streak",
            new MetricDimension("level", $"{PlayerData.Progress + 1}"),
            new("step", $"{(inLevel ? levelWinStreakService.InitialProgress : levelWinStreakService.GetCurrentStep())}"),
            new("environment", $"{backendEnvironment.Environment.Type}"),
            new("profile", ProfileInformationService.ProfileGroup ?? ""),
            new("platform", "android"));
        // Sends a flag, not the length: a streak of 5 gives 1, and none gives 0.
        metricsReporter.Send("client_streak_counter", generalLevelWinStreakService.GetGeneralLevelWinStreak() > 0 ? 1 : 0);
    }
}
