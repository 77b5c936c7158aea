/*
 * Reports offline messages and changes of the offline mode, provided that a toggle allows it. Both
 * handlers go through ReportIfEnabled, which checks the toggle and then calls Report. The player
 * decorator is given to the event maker, so these events use it as well.
 */
using Core.Analytics;
using FeatureToggles.Runtime;
using Nelvora.Game.Analytics;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Reports when the game goes on without a connection, and which message the player saw.</summary>
public sealed class OfflineModeAnalyticsService(
    EventMaker events, GameAnalyticsEventDecorator player, ILogger logger, IConfigDefaultsService configDefaultsService)
    : FeatureReporter(events.With(player), logger, "offline-mode")
{
    public override Task InitializeAsync()
    {
        Listen<ShowOfflineFloatingMessageSignal>(OnFloatingMessageAppeared);
        Listen<OfflineModeChangedSignal>(OnOfflineModeChanged);
        return Task.CompletedTask;
    }

    private void OnFloatingMessageAppeared(FloatingMessageType message) =>
        ReportIfEnabled("offline_floating_message_impression", stat => stat.AddParam("source", message));
    /// <summary>
    /// Any mode other than Offline is told as leaving it.
    /// </summary>
    private void OnOfflineModeChanged(GameplayMode mode) =>
        ReportIfEnabled(mode == GameplayMode.Offline ? "offline_mode_entered" : "offline_mode_exited");

    private void ReportIfEnabled(string name, Action<IAnalyticsEvent>? fill = null)
    {
        // Asked at each event, so the listeners stay in place even while the toggle is off.
        if (configDefaultsService.GetToggle("enable_offline_mode_new_analytics"))
            Report(name, fill);
    }
}
