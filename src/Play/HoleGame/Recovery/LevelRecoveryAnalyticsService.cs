/*
 * Sends one event when a snapshot is discarded and two when a level starts from a loaded one.
 * Serialize stores the values of the running level under LevelRecoveryDomain. After a restart
 * ReportRecovery reads them back, sends them as the state at the interruption, and then sends the
 * values of the level as it goes on. Both directions use the same dictionary, so their order
 * matters.
 */
using Core.Analytics;
using Core.Event;
using Levels;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Reports;
using Nelvora.Game.Levels;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.HoleGame.Recovery;

/// <summary>Reports how a level was interrupted, and whether it continues or why it doesn't.</summary>
public sealed class LevelRecoveryAnalyticsService(
    EventMaker events, ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider, PreboosterAnalyticService preboosterAnalyticService,
    IAreYouSureService areYouSureService, IDlbAnalyticsProvider balancing, ITimeBaseLevelAnalyticsService timeBaseLevelAnalyticsService,
    Lazy<HoleLevelReport> level)
    : AnalyticsServiceBase(events), ILevelRecoveryStateCustomData
{
    private Dictionary<string, object?> _cachedAnalytics = [];

    public string LevelRecoveryDomain => "LevelRecoveryAnalytics";

    public override Task InitializeAsync()
    {
        Listen<LevelRecoveryInvalidatedSignal>(OnInvalidated);
        // Attached by hand, so DeinitializeAsync has to detach it, or level starts would still be
        // reported after the service has ended.
        EventManager.LevelStartEvent += OnLevelStart;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        EventManager.LevelStartEvent -= OnLevelStart;
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Collects the values anew at each save, so that the stored ones match the moment of the
    /// interruption.
    /// </summary>
    public JToken Serialize()
    {
        Describe();
        return JObject.FromObject(_cachedAnalytics);
    }

    private void OnInvalidated(string reason) => Send("level_recovery_snapshot_invalidated", new Dictionary<string, object?> { ["reason"] = reason });

    private void OnLevelStart(LevelEntranceDetails details)
    {
        if (details.gameState == GameState.NORMALSEQUENCE && levelRecoveryModeStateProvider.IsSnapshotLoaded)
            ReportRecovery().Forget();
    }

    private async Task ReportRecovery()
    {
        // If nothing was kept, the dictionary stays as it is and the event is sent all the same.
        if (levelRecoveryModeStateProvider.TryLoadGameStateData<Dictionary<string, object?>>(LevelRecoveryDomain, out var kept))
            _cachedAnalytics = kept;
        // Has to be sent before Describe, which clears this very dictionary and would replace the
        // kept values with current ones.
        Send("level_snapshot", _cachedAnalytics);
        // By the end of the frame the other handlers of the start event have run, so Describe sees
        // the level after its start.
        await Wait.EndOfFrame();
        Describe();
        Send("level_recovery", _cachedAnalytics);
    }

    private void Send(string name, Dictionary<string, object?> parameters)
    {
        var report = CreateEvent(name).AddParams(parameters);
        timeBaseLevelAnalyticsService.DecorateEvent(report);
        report.Send();
    }

    private void Describe()
    {
        _cachedAnalytics.Clear();
        preboosterAnalyticService.AddTo(_cachedAnalytics);
        level.Value.DecorateLevelRecoveryEvent(_cachedAnalytics);
        // Assigned by key, so a balancing value replaces an earlier one of the same name instead
        // of throwing.
        foreach (var (key, value) in balancing.AnalyticsData)
            _cachedAnalytics[key] = value;
        _cachedAnalytics["AYS_ind"] = areYouSureService.IsPopupOpen ? 1 : 0;
        if (!areYouSureService.IsPopupOpen || areYouSureService.ViewData is not { } question)
            return;
        _cachedAnalytics["AYS_trigger"] = EnumToText.AreYouSureReasonToText(question.AnalyticsDataWrapper.Reason);
        _cachedAnalytics["coins_amount"] = question.AnalyticsDataWrapper.ReviveCost;
    }
}
