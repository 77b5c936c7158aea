/*
 * Turns signals about the super booster into analytics reports, and adds its state to reports that
 * others make. InitializeAsync subscribes to the signals, and the analytics reports started here
 * go through CreateReport, which puts the type on them. AddTo, DecorateLevelEvent and
 * DecorateEarnedEvent write into a report they are given instead. They read the win counts from
 * the booster at that moment, as nothing is kept here between calls.
 */
using Core.Analytics;
using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Modules.SuperBooster;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <summary>Reports how the super booster is won and lost, and adds it to other reports.</summary>
public sealed class SuperBoosterAnalyticsService(
    EventMaker events, SuperboosterService booster, IMetricsReporter metrics, IAreYouSureService areYouSure)
    : AnalyticsServiceBase(events), IEventKeys, IEconomyReportPart
{
    /// <summary>
    /// Has two uses: it is the type written into the reports, and the source by which ReportStep
    /// recognises its own tutorial steps.
    /// </summary>
    private const string Type = "super_booster";

    public override Task InitializeAsync()
    {
        Listen<SuperBoosterUnlockedSignal>(
            (SuperBoosterUnlockedSignal.Payload news) => CreateReport("feature_unlocked").AddParam("min_level", news.MinLevel).Send());
        Listen<SuperBoosterEnabledSignal>(OnEnabled);
        Listen<SuperBoosterShowLockedStateSignal>((int level) => CreateReport("feature_locked_state").AddParam("min_level", $"{level}").Send());
        Listen<FeatureActivatedPopupImpressionSignal>((string _) => CreateReport("feature_activated_popup_impression").Send());
        Listen<FeatureInfoPopupImpressionSignal>((string _) => CreateReport("feature_info_popup_impression").Send());
        Listen<FeatureInfoPopupClickSignal>((string _) => CreateReport("feature_info_clicked").Send());
        Listen<FeatureInfoPopupClosedSignal>((string _) => CreateReport("feature_info_popup_closed").Send());
        Listen<SuperBoosterViewShowFailedSignal>((string from, string view) => metrics.Send(
            "client_super_booster_view_show_failed", new MetricDimension("request_from", from), new("type", view)));
        // The second value of the signal isn't needed. Steps from other sources arrive here too,
        // and ReportStep drops them.
        Listen<TutorialStepStartedAnalyticSignal>(
            (string step, string _, string source) => ReportStep("feature_tutorial_step_impression", step, source));
        Listen<TutorialStepCompletedAnalyticSignal>(
            (string step, string _, string source) => ReportStep("feature_tutorial_step_click", step, source));
        return Task.CompletedTask;
    }

    /// <summary>Adds what every report tells.</summary>
    public void AddTo(Dictionary<string, object?> fields)
    {
        if (!booster.IsFeatureActive())
            return;
        var (handler, wins, isUnlocked) = (booster.Handler, booster.GetAccumulationData(), booster.IsFeatureActiveAndUnlocked());
        // Has three results: null if the locked state isn't to be shown, otherwise 1 when unlocked
        // and 0 when still locked.
        fields["is_super_chameleon_unlocked"] = handler.ShouldShowLockedState() ? isUnlocked ? 1 : 0 : null;
        fields["super_chameleon_total_activation_levels"] = wins.MaxStreak;
        fields["super_chameleon"] = wins.Streak;
        // Follows from the counts, not from the handler's state: with MaxStreak 3, an
        // UnlimitedStreak of 3 gives 1, and one of 2 gives 0.
        fields["is_super_chameleon_active"] = isUnlocked && wins.UnlimitedStreak >= wins.MaxStreak ? 1 : 0;
        // Counts the wins beyond those needed. With MaxStreak 3, an UnlimitedStreak of 5 gives 2,
        // and one of 2 gives 0 instead of -1.
        fields["super_chameleon_streak"] = Math.Max(0, wins.UnlimitedStreak - wins.MaxStreak);
        if (handler.IsActiveState())
            fields["speed_change"] = booster.SuperBoosterSpeederConfigData?.SpeedMultiplier;
    }

    /// <summary>The end of a level is reported before the win or loss is counted, so it is added here.</summary>
    public void DecorateLevelEvent(IAnalyticsEvent levelEvent, LevelResultKind result)
    {
        if (!booster.IsFeatureActive())
            return;
        var (wins, isActive) = (booster.GetAccumulationData(), booster.Handler.IsActiveState());
        var (progress, extra) = (wins.Streak, Math.Max(0, wins.UnlimitedStreak - wins.MaxStreak));
        if (result == LevelResultKind.Win)
        {
            // With 2 of 3 wins and the booster not yet active, this win makes progress 3 and
            // leaves extra at 0. If it is active with an UnlimitedStreak of 4, progress stays at 3
            // and extra goes from 1 to 2.
            progress = Math.Min(progress + 1, wins.MaxStreak);
            extra = isActive ? extra + 1 : extra;
        }
        else if (result == LevelResultKind.Lose && isActive)
        {
            // A loss takes the wins away just when the booster is active. With 1 of 3 wins, a loss
            // still reports 1. Results other than a win or a loss report the counts as they stand.
            progress = 0;
            extra = 0;
        }
        levelEvent.AddParam("super_chameleon", progress).AddParam("super_chameleon_streak", extra);
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // Such a reward is reported with the counts as they will be after the win. For other
        // reasons the report stays as it is.
        if (payload.Reason == InventoryUpdateReason.PerProgress)
            DecorateLevelEvent(earned, LevelResultKind.Win);
    }

    private IAnalyticsEvent CreateReport(string name) => CreateEvent(name).AddParam("type", Type);

    private void OnEnabled(SuperBoosterEnabledSignal.Payload news)
    {
        // The reason is left out when the service has no data to give.
        CreateReport(news.IsEnabled ? "feature_activated" : "feature_deactivated")
            .AddParamIfNotNull("reason", areYouSure.GetAreYouSureAnalyticsDataWrapper()?.Reason.ToString())
            .Send();
        metrics.Send("client_super_booster_activated");
    }

    private void ReportStep(string name, string step, string source)
    {
        // Without this test, the tutorials of other features would be reported under this type.
        // The steps' own names are translated into those that the reports use.
        if (source == Type)
            CreateReport(name)
                .AddParam("name", step switch
                {
                    "SuperBoosterInfo" => "introduce_pre_level_bar_and_info",
                    "SuperBoosterActivation" => "introduce_in_level_super_booster",
                    _ => "",
                })
                .Send();
    }
}
