using Core.Analytics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using System.Globalization;

namespace Nelvora.Game.Analytics;

/// <summary>Has something to tell in each report of a level.</summary>
public interface ILevelReportPart
{
    void DecorateEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>Reports what happens in a level.</summary>
public sealed class LevelAnalyticsService(
    EventMaker events, IGameStateManager gameStateManager, Lazy<IRunningLevel> level, Lazy<IHoleGameBombExemptionProvider> bombs,
    Lazy<ILevelReportPart[]> parts) : AnalyticsServiceBase(events)
{
    public void SendLevelInitializationFinished(GameState gameState) => InLevel("level_initialization_finished", gameState).Send();
    public void SendLevelActionSequenceFinished(GameState gameState) => InLevel("level_action_sequence_finished", gameState).Send();
    public void SendLevelEventFailOnRageQuit(GameState gameState) => InLevel("level_event", gameState).AddParam("reason", "rage_quit").Send();
    public void SenOutOfTime() => InLevel("out_of_time", gameStateManager.GameState).Send();

    public void SenBombExploded()
    {
        var isGrenade = bombs.Value.IsExplodedByGrenade();
        InLevel(isGrenade ? "grenade_exploded" : "bomb_exploded", gameStateManager.GameState)
            .AddParamIfNotNull("reason", isGrenade ? bombs.Value.GetGrenadeExplodeReason() : null)
            .AddParamIfNotNull("bomb_id", level.Value.CurrentAnalyticsData?.LastExplodedBombId)
            .Send();
    }

    public void SendPreBoosterPopUpOpenedStat(LevelDifficulty levelDifficulty, bool isRvEligible) =>
        CreateEvent("PreBoosterPopUpOpened").AddParam("level_difficulty", $"{levelDifficulty}").AddParam("rv_eligible_ind", isRvEligible ? 1 : 0).Send();

    /// <param name="duration">What was added to the while in which levels pay twice.</param>
    /// <param name="end">When it is over now.</param>
    public void SendClaimRewardMultiplierStat(TimeSpan duration, DateTime end) => CreateEvent("x2_claim_count")
        .AddParam("seconds", (float)duration.TotalSeconds).AddParam("x2_end_date", end.ToString(CultureInfo.InvariantCulture)).Send();

    public void SendLevelDownloadingStarted(string levelId, string? configurationName, string? assetRef) =>
        Download("level_download_started", levelId, configurationName, assetRef).Send();

    /// <param name="time">In seconds.</param>
    public void SendLevelDownloadingCompleted(string levelId, float time, string? configurationName, string? assetRef) =>
        Download("level_download_completed", levelId, configurationName, assetRef).AddParam("download_time", time).Send();

    public void SendLevelDownloadingError(string levelId, string error, string? configurationName, string? assetRef) =>
        Download("level_download_failed", levelId, configurationName, assetRef).AddParam("reason", error).Send();

    /// <param name="content">What the player was told that he would lose.</param>
    public void SendFailScreenButtonChosenOldStat(ButtonType buttonType, string content) => Choice("fail_screen_button_chose", buttonType, content).Send();

    public void SendButtonClickedOnNewFailPopupStat(NewRetryFlowButtonType buttonType) =>
        CreateEvent("button_clicked_on_new_retry_popup").AddParam("clicked_button", $"{buttonType}").Send();

    private IAnalyticsEvent Download(string name, string levelId, string? configurationName, string? assetRef) => CreateEvent(name)
        .AddParam("source", levelId).AddParam("level_id", levelId).AddParam("configuration_name", configurationName).AddParam("asset_ref", assetRef);

    private IAnalyticsEvent InLevel(string name, GameState gameState)
    {
        var report = CreateEvent(name);
        foreach (var part in parts.Value)
            part.DecorateEvent(report);
        return report.AddParam("game_state", $"{gameState}");
    }
}
