/*
 * Counts each display of the asset loading message by its source, or does nothing if the locator
 * returns no reporter.
 */
using Nelvora.Core.StartUp;

namespace Nelvora.Game.Analytics;

public static class GameMetricsTrackService
{
    public static void TrackAssetLoadingMsgDisplayed(string source) =>
        ServiceLocator.Get<IMetricsReporter>()?.Send("client_asset_loading_msg_displayed", 1, new MetricDimension("source", source));
}
