using Nelvora.Engine.Containers;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside;

namespace Modules.NelvoMaster.Scripts.Stats;

/// <summary>Reports what the player is told around the levels.</summary>
public sealed class LiveEventAnalyticsService(OutsideServices outside) : AnalyticsServiceBase(outside)
{
    public void SendWeakConnectionImpressionStat(string impressionSource) =>
        CreateEvent("weak_connection_impression").AddParam("impression_source", impressionSource).Send();

    public void SendConnectionLostImpressionStat(string impressionSource) =>
        CreateEvent("connection_lost_impression").AddParam("impression_source", impressionSource).Send();

    public void SendConnectionLostRetryButtonClickedStat() => CreateEvent("connection_lost_click").Send();
}

[RootInstaller]
public sealed class LiveEventAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LiveEventAnalyticsService>().Single();
}
