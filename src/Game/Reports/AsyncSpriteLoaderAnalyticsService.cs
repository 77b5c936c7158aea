using Core.Analytics;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Promotions.Runtime;

namespace UI.AsyncSpriteLoading;

/// <summary>Reports on which screens players have to wait for a picture.</summary>
public sealed class AsyncSpriteLoaderAnalyticsService(EventMaker events, ILogger logger, IMetricsReporter metricsReporter)
    : FeatureReporter(events, logger, "pictures")
{
    public override Task InitializeAsync()
    {
        Listen<AsyncSpriteLoaderImpressionSignal>(OnImpression);
        return Task.CompletedTask;
    }

    private void OnImpression(AsyncSpriteLoaderImpressionPayload loader)
    {
        if (!loader.Transform.ActiveInHierarchy)
            return;
        // Finds the nearest one, since a popup may be inside a screen.
        var page = loader.Transform;
        while (page.Parent is { } parent && page.Get<Screen>() == null && page.Get<PopupViewBase>() == null)
            page = parent;
        Report("loader_impression", stat => stat.AddParam("page_name", page.Name).AddParam("reason", loader.Asset));
        metricsReporter.Send("client_loader_impression", new MetricDimension("source", loader.Asset), new("action", page.Name));
    }
}
