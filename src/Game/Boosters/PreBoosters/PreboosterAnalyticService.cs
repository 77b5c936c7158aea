/*
 * Turns pre-booster signals into analytics reports and metrics. InitializeAsync connects the
 * signals with their handlers, which report at once or, for the current level, keep counts in
 * _atEntry and _usageCounts until DecorateLevelEvent adds them to the level's events. Whether a
 * booster is reported as limited depends on its state in the inventory at the moment of the
 * signal. The flow ids come from PlayerPrefs, where DecorateEarnedEvent has put them.
 */
using Core.Analytics;
using Modules.Core.Scripts.Stats;
using Modules.Prebooster.Analytics;
using Nelvora.Engine.Storage;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.Prebooster;

/// <summary>Reports what players do with the boosters that are chosen before a level, and with which of them a level begins.</summary>
public sealed partial class PreboosterAnalyticService(
    EventMaker events, IMetricsReporter metrics, AppCycleAnalyticsService spending, IPreBoosterProviderContainer sources,
    IPreboosterInventoryService inventory, IReadOnlyConfigurationResolver configuration, ILogger logger)
    : FeatureReporter(events, logger, "Prebooster"), IEventKeys, IEconomyReportPart
{
    /// <summary>
    /// Limited appears in reports and, like FlowId, in PlayerPrefs keys, so a new value would miss
    /// the ids that are already stored.
    /// </summary>
    private const string Limited = "LimitedTime", FlowId = "flow_id_";

    /// <summary>
    /// Uses since the last LevelPreAttemptSignal. A kind without a use has no entry and is read as
    /// 0.
    /// </summary>
    private readonly Dictionary<PreBoosterKind, int> _usageCounts = [];
    private Dictionary<PreBoosterKind, NumberOfPreboosterWhenStartingTheLevelPayload> _atEntry = [];

    public override Task InitializeAsync()
    {
        Listen<PreboosterUnlockedSignal>(OnUnlocked);
        Listen<PreboosterSelectedSignal>(OnSelected);
        Listen<PreboosterUnSelectedSignal>((PreBoosterKind kind) => ReportBooster("pre_booster_unselected", kind));
        Listen<PreBoosterButtonSignal>((PreBoosterKind kind) => ReportBooster("pre_booster_click_to_purchase", kind));
        Listen<TimeLimitedPreboosterActivated>(OnActivated);
        Listen<PreBoosterUsedInLevelSignal>(OnUsed);
        Listen<PreboosterSpentFromTheInventorySignal>(OnSpent);
        Listen<PreboosterFreeUsedSignal>(OnFreeUsed);
        Listen<NumberOfPreboosterWhenStartingTheLevel>(OnLevelEntry);
        // Some do their work while the board is built, before the level's start is reported.
        Listen<LevelPreAttemptSignal>(_usageCounts.Clear);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Keeps the dictionary that was sent, until the next signal replaces it.
    /// </summary>
    private void OnLevelEntry(Dictionary<PreBoosterKind, NumberOfPreboosterWhenStartingTheLevelPayload> counts) => _atEntry = counts;

    private void ReportBooster(string name, PreBoosterKind kind) => Report(name, stat => stat.AddParam("type", $"{kind}"));

    private void OnUnlocked(PreboosterUnlockedSignal.Payload unlocked) => Report("pre_booster_unlock", stat => stat
        .AddParam("type", unlocked.preboosterName).AddParam("min_level", unlocked.minLevel).AddParam("is_default", unlocked.isDefault ? 1 : 0));

    private void OnSelected(PreBoosterKind kind, bool isAutomatic)
    {
        Report("pre_booster_selected", stat => stat.AddParam("type", $"{kind}").AddParam("is_autoselected", isAutomatic ? 1 : 0));
        // The reward type is empty if the kind has no handler or no state yet.
        metrics.Send("client_prebooster_selected", new MetricDimension("type", $"{kind}"), new("reward_type", StateOf(kind)?.StateName ?? ""));
    }

    /// <summary>
    /// The id is looked up by type, which therefore has to be spelled like the enum name under
    /// which DecorateEarnedEvent stored it. The cast cuts off fractions: 59.9 seconds become 59.
    /// </summary>
    private void OnActivated(TimeLimitedPreboosterActivated.Payload activated) => Report("limited_time_pre_booster_activated", stat => stat
        .AddParam("type", Limited + activated.type).AddParam("duration", (int)activated.duration).AddParam("flow_id", LimitedFlowOf(activated.type)));

    private void OnUsed(PreBoosterKind kind)
    {
        _usageCounts[kind] = _usageCounts.GetValueOrDefault(kind) + 1;
        ReportBooster("pre_booster_in_level_use", kind);
        metrics.Send("client_prebooster_used", new MetricDimension("type", $"{kind}"));
        // A TimeLimitedState can only come from an existing handler, so the ! below holds. The
        // duration is TimeLeft at this use, cut to whole seconds.
        if (IsLimited(kind))
            Report("limited_time_pre_booster_used", stat => stat.AddParam("type", $"{Limited}{kind}")
                .AddParam("duration", (int)inventory.GetPreboosterInventoryHandler(kind)!.ViewData.TimeLeft.Value.TotalSeconds)
                .AddParam("flow_id", LimitedFlowOf($"{kind}")));
    }

    private void OnFreeUsed(string tutorialId)
    {
        // GetTutorialId gives lower-case names, hence ignoreCase: lightning is read as Lightning.
        // Ids that name no kind are ignored, as are boosters that weren't taken from the inventory
        // for this level or aren't in FreeState.
        if (Enum.TryParse<PreBoosterKind>(tutorialId, ignoreCase: true, out var kind)
            && sources.IsPreBoosterAvailable(kind, PreBoosterSource.Inventory) && StateOf(kind) is FreeState)
            Report("prebooster_tutorial_free_use", static stat => stat.AddParam("amount", 1));
    }

    private void OnSpent(PreboosterSpentFromTheInventorySignal.Payload spent)
    {
        // The same name is parsed twice, as a kind here and as a spend reason below. A failed
        // parse leaves the enum's zero value, and an unknown kind is never limited.
        var isLimited = Enum.TryParse<PreBoosterKind>(spent.AnalyticName, ignoreCase: true, out var kind) && IsLimited(kind);
        Enum.TryParse<InventorySpendReason>(spent.AnalyticName, out var reason);
        Try("spent", () => spending.SendSoftCurrencyStat(
            isLimited ? InventorySpendType.LimitedTimePreBooster : InventorySpendType.PreBooster, InventorySpendSource.Inventory, reason, 1, 0, new()
            {
                ["flow_id"] = isLimited ? LimitedFlowOf($"{kind}") : PlayerPrefs.Current.Get($"{FlowId}{kind}"),
                ["group_type"] = isLimited ? "time_limited_pre_booster" : "pre_booster",
                ["duration"] = isLimited ? spent.TimeLeft : null,
                // Free minutes take nothing from the inventory.
                ["source"] = isLimited ? null : InventorySpendSource.Inventory,
            }));
    }

    /// <summary>
    /// Null if the kind has no handler; IsLimited is then false, since null matches no type
    /// pattern.
    /// </summary>
    private PreboosterState? StateOf(PreBoosterKind kind) => inventory.GetPreboosterInventoryHandler(kind)?.ViewData.CurrentState.Value;
    private bool IsLimited(PreBoosterKind kind) => StateOf(kind) is TimeLimitedState;
    private static string LimitedFlowOf(string kind) => PlayerPrefs.Current.Get($"{FlowId}Limited{Limited}{kind}");
}
