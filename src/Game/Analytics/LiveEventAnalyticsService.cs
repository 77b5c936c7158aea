using Core.Analytics;
using Nelvora.Engine.Containers;
using Nelvora.Game.Analytics;

namespace Modules.NelvoMaster.Scripts.Stats;

/// <summary>Reports what the player is told around the levels.</summary>
public sealed class LiveEventAnalyticsService(EventMaker events) : AnalyticsServiceBase(events)
{
    public void SendWeakConnectionImpressionStat(string impressionSource) =>
        CreateEvent("weak_connection_impression").AddParam("impression_source", impressionSource).Send();

    public void SendConnectionLostImpressionStat(string impressionSource) =>
        CreateEvent("connection_lost_impression").AddParam("impression_source", impressionSource).Send();

    public void SendConnectionLostRetryButtonClickedStat() => CreateEvent("connection_lost_click").Send();

    /// <param name="content">What the player is told that he would lose.</param>
    public void LevelWinStreakSendAreYouSureStat(string content) => CreateEvent("are_you_sure_popup_displayed").AddParam("reason", content).Send();
    public void SendOnAreYouSureScreenButtonSelectionStat(ButtonType buttonType, string content) => Choice("areyousure_screen_button_chose", buttonType, content).Send();
}

[RootInstaller]
public sealed class LiveEventAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LiveEventAnalyticsService>().Single();
}
