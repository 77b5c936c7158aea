using System.Globalization;
using Analytics.GameStats;
using Core.Analytics;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.Level.Scripts.Stats;

/// <summary>Adds data to each report of a level.</summary>
public interface ILevelReportPart
{
    void DecorateEvent(IAnalyticsEvent analyticsEvent) { }

    /// <summary>Adds values that only the level's own event has, after all others.</summary>
    void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status) { }

    /// <summary>The hole has grown.</summary>
    void DecorateGrowth(IAnalyticsEvent analyticsEvent) { }

    /// <summary>The hole has exploded, or its time is up.</summary>
    void DecorateLoss(IAnalyticsEvent analyticsEvent) { }

    /// <summary>The player is about to begin the level, and chooses boosters.</summary>
    void DecorateBeforeLevel(IAnalyticsEvent analyticsEvent) { }

    /// <summary>The game was ended in the middle of a level, and starts again.</summary>
    void DecorateBrokenOff(IAnalyticsEvent analyticsEvent, GameState gameState) { }

    /// <summary>The player has watched a video to play on.</summary>
    bool WasPlayOnRewarded => false;
}

/// <summary>Reports what happens in a level.</summary>
public sealed class LevelAnalyticsService(
    EventMaker events, ILogger logger, IGameStateManager gameStateManager, Lazy<IRunningLevel> level, Lazy<IHoleGameBombExemptionProvider> bombs,
    Lazy<ILevelReportPart[]> parts, IConfigDefaultsService configDefaultsService) : FeatureReporter(events, logger, "Global")
{
    public bool WasPlayOnRewarded => Array.Exists(parts.Value, static part => part.WasPlayOnRewarded);

    public override Task InitializeAsync()
    {
        Listen<HoleGamePlayerLevelUpSignal>(SendHoleIncreased);
        return Task.CompletedTask;
    }

    private void SendHoleIncreased(int newHoleSize)
    {
        var report = InLevel(CreateEvent("hole_increased"));
        foreach (var part in parts.Value)
            part.DecorateGrowth(report);
        report.Send();
    }

    /// <summary>A level has begun or is over, or goes on.</summary>
    /// <param name="status">Which of these.</param>
    /// <param name="duration">How long the level took, in seconds; known only at its end.</param>
    public void SendLevelEventStat(LevelStatus status, float? duration = null) => Report("level_event", report =>
    {
        var source = LevelOrigin.ResolveOtaSource(configDefaultsService, gameStateManager.GameState);
        InLevel(report).AddParam("status", (int)status).AddParamIfNotNull("duration", duration)
            .AddParam("coins_spent", LevelManager.Instance?.LevelController.SpentCoinAmount)
            .AddParam("configuration_origin", LevelOrigin.ResolveConfigurationOrigin(source)).AddParam("level_source", source);
        if (status != LevelStatus.Restart)
            report.AddParam("daily_quest_date", GameStatsManager.GetDailyQuestDateString());
        foreach (var part in parts.Value)
            part.DecorateLevelEvent(report, status);
    }, flushImmediately: true);

    public void SendLevelInitializationFinished(GameState gameState) => ReportStep("level_initialization_finished", gameState);
    public void SendLevelActionSequenceFinished(GameState gameState) => ReportStep("level_action_sequence_finished", gameState);
    public void SendLevelInitializationStarted(GameState gameState) => ReportStep("level_initialization_started", gameState);

    /// <summary>The interrupted level isn't loaded any more, so it can't add its own data.</summary>
    public void SendLevelEventFailOnRageQuit(GameState gameState) => Report("level_event", report =>
    {
        report.AddParam("status", (int)LevelStatus.Fail).AddParam("game_state", gameState).AddParam("reason", "rage_quit");
        foreach (var part in parts.Value)
            part.DecorateBrokenOff(report, gameState);
    });

    public void SenOutOfTime() => Lost("out_of_time").Send();

    public void SenBombExploded()
    {
        var isGrenade = bombs.Value.IsExplodedByGrenade();
        Lost(isGrenade ? "grenade_exploded" : "bomb_exploded")
            .AddParamIfNotNull("reason", isGrenade ? bombs.Value.GetGrenadeExplodeReason() : null)
            .AddParamIfNotNull("bomb_id", level.Value.CurrentAnalyticsData?.LastExplodedBombId)
            .Send();
    }

    /// <summary>The player has no life left, and is offered some.</summary>
    public void SendLifeFinished(RefillOffer offer) => offer.AddTo(CreateEvent("LifeFinished")).Send();

    public void SendPreBoosterPopUpOpenedStat(LevelDifficulty levelDifficulty, bool isRvEligible)
    {
        var report = CreateEvent("PreBoosterPopUpOpened")
            .AddParam("level_difficulty", $"{levelDifficulty}")
            .AddParam("rv_eligible_ind", isRvEligible ? 1 : 0);
        foreach (var part in parts.Value)
            part.DecorateBeforeLevel(report);
        report.Send();
    }

    /// <param name="duration">How much time was added to the period in which levels pay twice.</param>
    /// <param name="end">When it is over now.</param>
    public void SendClaimRewardMultiplierStat(TimeSpan duration, DateTime end) => CreateEvent("x2_claim_count")
        .AddParam("seconds", (float)duration.TotalSeconds).AddParam("x2_end_date", end.ToString(CultureInfo.InvariantCulture)).Send();

    public void SendLevelWinWithX2Stat() => CreateEvent("level_win_with_x2").Send();

    public void SendLevelDownloadingStarted(string levelId, string? configurationName, string? assetRef) =>
        Download("level_download_started", levelId, configurationName, assetRef).Send();

    /// <param name="time">In seconds.</param>
    public void SendLevelDownloadingCompleted(string levelId, float time, string? configurationName, string? assetRef) =>
        Download("level_download_completed", levelId, configurationName, assetRef).AddParam("download_time", time).Send();

    public void SendLevelDownloadingError(string levelId, string error, string? configurationName, string? assetRef) =>
        Download("level_download_failed", levelId, configurationName, assetRef).AddParam("reason", error).Send();

    /// <param name="content">The warning about losses that the player has seen.</param>
    public void SendFailScreenButtonChosenOldStat(ButtonType buttonType, string content) =>
        Choice("fail_screen_button_chose", buttonType, content).Send();

    public void SendButtonClickedOnNewFailPopupStat(NewRetryFlowButtonType buttonType) =>
        CreateEvent("button_clicked_on_new_retry_popup").AddParam("clicked_button", $"{buttonType}").Send();

    private IAnalyticsEvent Download(string name, string levelId, string? configurationName, string? assetRef) => CreateEvent(name)
        .AddParam("configuration_origin", LevelOrigin.ResolveConfigurationOrigin(LevelOrigin.ResolveOtaSource(configDefaultsService)))
        .AddParam("source", levelId).AddParam("level_id", levelId).AddParam("configuration_name", configurationName).AddParam("asset_ref", assetRef);

    private IAnalyticsEvent Lost(string name)
    {
        var report = InLevel(CreateEvent(name));
        foreach (var part in parts.Value)
            part.DecorateLoss(report);
        return report;
    }

    private void ReportStep(string name, GameState gameState) => CreateEvent(name).AddParam("game_state", $"{gameState}").Send();

    private IAnalyticsEvent InLevel(IAnalyticsEvent report)
    {
        // Only levels with a clock report more.
        report.AddParam("time_left", 0);
        foreach (var part in parts.Value)
            part.DecorateEvent(report);
        return report.AddParam("game_state", $"{gameStateManager.GameState}");
    }
}
