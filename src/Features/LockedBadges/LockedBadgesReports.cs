/*
 * Reports locked badges in two ways: as analytics events when one is shown or tapped, and as a
 * metric when one is shown. Both services subscribe in InitializeAsync, so they miss signals sent
 * before it. The badge signals carry the live op's data, from which the parameters and dimensions
 * are taken.
 */
using Core.Analytics;
using Modules.GameElementsAndFeature.Signals;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Modules.GameElementsAndFeature.Analytics
{
    /// <summary>Reports badges that are shown and tapped.</summary>
    public sealed class LockedBadgesAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "locked_badge")
    {
        public override Task InitializeAsync()
        {
            // The icon's view sends this in each Initialize, so one badge is reported again when
            // its view is set up again.
            Listen<LockedBadgeIconShownSignal>(OnLockedBadgesIconShown);
            Listen<LockedBadgeIconClickedSignal>(OnLockedBadgesIconClicked);
            return Task.CompletedTask;
        }

        private void OnLockedBadgesIconShown(LockedBadgesLiveOpData data) =>
            Report("badge_in", badge => Describe(badge, data), handler: nameof(OnLockedBadgesIconShown));
        private void OnLockedBadgesIconClicked(LockedBadgesLiveOpData data) =>
            Report("badge_clicked", badge => Describe(badge, data), handler: nameof(OnLockedBadgesIconClicked));

        /// <summary>
        /// Shared by both events, so that shown and tapped badges can be compared by the same
        /// parameters. A missing priority is sent as 0.
        /// </summary>
        private static void Describe(IAnalyticsEvent badge, LockedBadgesLiveOpData data) => badge
            .AddParam("event_id", data.EventId)
            .AddParam("group_type", LiveOpConst.LiveOp)
            .AddParam("type", data.LockedBadgeInfo.LockedType)
            .AddParam("sub_type", data.LockedBadgeInfo.LockedSubType)
            .AddParam("target", data.LockedBadgeInfo.LockedTarget)
            .AddParam("unlock_level", data.LockedBadgeInfo.UnlockLevel)
            .AddParam("start_date", data.StartDate)
            .AddParam("end_date", data.EndDate)
            .AddParam("theme_id", data.Theme!.Id)
            .AddParam("priority", data.Priority ?? 0)
            .AddParam("state", "locked");
    }
}

namespace Modules.GameElementsAndFeature.Metrics
{
    /// <summary>Counts badges that are shown, also the one that golden tiles have of their own.</summary>
    public sealed class LockedBadgesMetricsService(IMetricsReporter metrics) : GameService
    {
        private const string GoldenTiles = "GAE";

        public override Task InitializeAsync()
        {
            Listen<LockedBadgeIconShownSignal>(
                (LockedBadgesLiveOpData data) => SendLockedBadgeInMetric(data.LockedBadgeInfo.LockedType, data.LockedBadgeInfo.LockedSubType));
            // This signal brings no data, so the same constant serves as type and as subtype.
            Listen<GoldenTileLockedStateShownSignal>(() => SendLockedBadgeInMetric(GoldenTiles, GoldenTiles));
            return Task.CompletedTask;
        }

        /// <summary>
        /// The subtype travels as "reason". A missing type or subtype becomes an empty text, so
        /// both dimensions are sent each time.
        /// </summary>
        private void SendLockedBadgeInMetric(string? type, string? subtype) =>
            metrics.Send("client_locked_badge_in", new MetricDimension("type", type ?? ""), new("reason", subtype ?? ""));
    }
}
