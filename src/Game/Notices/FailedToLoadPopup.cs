using Core.MetricsNS;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Modules.UI.AssetManagement.Scripts;

/// <summary>The source names what could not be loaded.</summary>
public sealed class FailedToLoadPopupScreenArguments(string source) : ScreenArguments
{
    public string Source => source;
}

/// <summary>Shown while the next level's boards are awaited.</summary>
public sealed partial class FailedToLoadPopup : PopUp
{
    private IAppCycleAnalyticsService _analytics = null!;
    private GameMetricsTrackService _metrics = null!;

    [Inject]
    public void Construct(IAppCycleAnalyticsService analytics, GameMetricsTrackService metrics) =>
        (_analytics, _metrics) = (analytics, metrics);

    public override string GetName() => "FailedToLoadPopup";

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _loadingCircle.Activate();
        if (screenArguments is not FailedToLoadPopupScreenArguments { Source: var source })
            return;
        _analytics.SendAssetLoadingMsgDisplayed(source);
        _metrics.TrackAssetLoadingMsgDisplayed(source);
    }
}
