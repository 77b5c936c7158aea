using Core.Analytics;
using Modules.Core.Scripts.Stats;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Modules.MiniGameLiveOp.Migration.Analytics;

/// <summary>Sends the reports of all small games, including when a player enters one and what is spent there.</summary>
public sealed class MiniGameAnalyticsService(EventMaker events, AppCycleAnalyticsService spending, ITimeProvider timeProvider, ILogger logger)
    : FeatureReporter(events, logger, MiniGameLiveOpController.Tag)
{
    public override Task InitializeAsync()
    {
        Listen<MiniGameActivatedSignal>(OnMiniGameActivated);
        Listen<MiniGameSpentSignal>(OnSpent);
        return Task.CompletedTask;
    }

    /// <param name="name">The event's name.</param>
    /// <param name="describe">Collects the values to report; it may throw.</param>
    /// <param name="handler">The name that the log gives for an error, instead of the event's.</param>
    public void SendEvent(string name, Func<Dictionary<string, object?>> describe, string? handler = null) =>
        Report(name, stat => stat.AddParams(describe()), handler: handler);

    private void OnMiniGameActivated(MiniGameLiveOpData data) => SendEvent(
        "special_event_activated",
        () => new(MiniGameUtils.GetLiveOpsAnalytics(data, timeProvider.ServerTimeInMilliseconds)) { ["iteration"] = data.SubEventIndex },
        nameof(OnMiniGameActivated));

    private void OnSpent(MiniGameSpentPayload spent) => spending.SendSoftCurrencyStat(
        InventorySpendType.MiniGameCurrency, InventorySpendSource.Inventory, InventorySpendReason.Hammer, spent.Amount, 0,
        spent.AdditionalParams.Where(static entry => entry.Value != null).ToDictionary(static entry => entry.Key, static entry => entry.Value));
}

/// <summary>Counts the events of small games, by kind and by game.</summary>
public sealed class MiniGameMetricsService(IMetricsReporter metricsReporter) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<MiniGameActivatedSignal>((MiniGameLiveOpData data) => Count("event_activated", data.EventId, new MetricDimension("status", "OK")));
        Listen<MiniGameActivatedFailedSignal>((MiniGameActivatedFailedPayload failed) => Count(
            "event_activated", failed.EventId, [
                new("status", "ERROR"),
                .. failed.Error is { Length: > 0 } error ? [new MetricDimension("reason", error)] : Array.Empty<MetricDimension>()]));
        return Task.CompletedTask;
    }

    public void Count(string action, string eventId, params MetricDimension[] more) => Measure(action, eventId, 0, more);

    public void Measure(string action, string eventId, float value, params MetricDimension[] more) =>
        metricsReporter.Send(MiniGameConst.MiniGame, value, [new("type", action), new("event_id", eventId), .. more]);
}
