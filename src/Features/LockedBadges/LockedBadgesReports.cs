using Core.Analytics;
using Modules.GameElementsAndFeature.Signals;
using Nelvora.Core.Signals;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Modules.GameElementsAndFeature.Analytics
{
    /// <summary>Reports badges that are shown and tapped.</summary>
    public sealed class LockedBadgesAnalyticsService(EventMaker events, ILogger logger) : AnalyticsServiceBase(events)
    {
        public override Task InitializeAsync()
        {
            Listen<LockedBadgeIconShownSignal>(OnLockedBadgesIconShown);
            Listen<LockedBadgeIconClickedSignal>(OnLockedBadgesIconClicked);
            return Task.CompletedTask;
        }

        private void OnLockedBadgesIconShown(LockedBadgesLiveOpData data) => Report("badge_in", data, nameof(OnLockedBadgesIconShown));
        private void OnLockedBadgesIconClicked(LockedBadgesLiveOpData data) => Report("badge_clicked", data, nameof(OnLockedBadgesIconClicked));

        private void Report(string name, LockedBadgesLiveOpData data, string what)
        {
            try
            {
                var info = data.LockedBadgeInfo;
                CreateEvent(name)
                    .AddParam("event_id", data.EventId)
                    .AddParam("group_type", LiveOpConst.LiveOp)
                    .AddParam("type", info.LockedType)
                    .AddParam("sub_type", info.LockedSubType)
                    .AddParam("target", info.LockedTarget)
                    .AddParam("unlock_level", info.UnlockLevel)
                    .AddParam("start_date", data.StartDate)
                    .AddParam("end_date", data.EndDate)
                    .AddParam("theme_id", data.Theme!.Id)
                    .AddParam("priority", data.Priority ?? 0)
                    .AddParam("state", "locked")
                    .Send();
            }
            catch (Exception error)
            {
                logger.Error($"Error reporting {what}. {error}", "locked_badge");
            }
        }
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
            Listen<LockedBadgeIconShownSignal>((LockedBadgesLiveOpData data) => SendLockedBadgeInMetric(data.LockedBadgeInfo.LockedType, data.LockedBadgeInfo.LockedSubType));
            Listen<GoldenTileLockedStateShownSignal>(() => SendLockedBadgeInMetric(GoldenTiles, GoldenTiles));
            return Task.CompletedTask;
        }

        private void SendLockedBadgeInMetric(string? type, string? subtype) => metrics.Send("client_locked_badge_in", new MetricDimension("type", type ?? ""), new("reason", subtype ?? ""));
    }
}
