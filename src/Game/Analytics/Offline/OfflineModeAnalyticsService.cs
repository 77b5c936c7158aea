/*
 * Turns two signals into analytics events. InitializeAsync subscribes to both, and their handlers
 * go through Tell, which reports only while a toggle is on.
 */
using Core.Analytics;
using FeatureToggles.Runtime;
using Nelvora.Game.Analytics;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Tells when the game goes on without a connection, and what the player was told then.</summary>
public sealed class OfflineModeAnalyticsService(EventMaker events, ILogger logger, IConfigDefaultsService configDefaultsService) : FeatureReporter(events, logger, "offline-mode")
{
    public override Task InitializeAsync()
    {
        Listen<ShowOfflineFloatingMessageSignal>((FloatingMessageType message) => Tell("offline_floating_message_impression", told => told.AddParam("source", message)));
        // Each mode other than Offline counts as an exit.
        Listen<OfflineModeChangedSignal>((GameplayMode mode) => Tell(mode == GameplayMode.Offline ? "offline_mode_entered" : "offline_mode_exited"));
        return Task.CompletedTask;
    }

    private void Tell(string name, Action<IAnalyticsEvent>? fill = null)
    {
        // Asked at each event, so the listeners stay subscribed even while it is off.
        if (configDefaultsService.GetToggle("enable_offline_mode_new_analytics"))
            Report(name, fill);
    }
}
