/*
 * Turns some of the backend's "genericPopup" events into locked badges, and binds the registry
 * with its analytics and metrics. ParseResponse keeps the entries with the subtype "locked_badge",
 * lets the base class parse them, and then copies id and type into the data, where the reports and
 * the activation cache read them. With the feature toggle off, the result is empty.
 */
using FeatureToggles.Runtime;
using Modules.GameElementsAndFeature.Analytics;
using Modules.GameElementsAndFeature.Metrics;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Modules.GameElementsAndFeature;

/// <summary>Finds the badges among the backend's popups, whose type they share.</summary>
public sealed class LockedBadgesLiveOpRegistry(
    ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics, IConfigDefaultsService configDefaults)
    : LiveOpRegistry<LockedBadgesLiveOp, LockedBadgesLiveOpData>("genericPopup", liveOps, json, metrics)
{
    protected override int MinPriority => 0;
    protected override int MaxPriority => 0;

    private bool LockedBadgesEnabled => configDefaults.GetToggle(LockedBadgesConst.LockedBadgesFeatureToggle);

    protected override List<LiveOpData<LockedBadgesLiveOpData>> ParseResponse(LiveOpsResponse backendResponse)
    {
        if (!LockedBadgesEnabled)
            return [];
        // FindAll makes a new list, so the response that was passed in keeps its other popups.
        // Entries without data or without this subtype drop out.
        var badges = base.ParseResponse(
            new LiveOpsResponse { events = backendResponse.events?.FindAll(static entry => (string?)entry.data?["eventSubType"] == "locked_badge") });
        foreach (var badge in badges)
        {
            badge.Data.EventId = badge.Id;
            badge.Data.EventType = badge.Type;
        }
        return badges;
    }
}

[RootInstaller]
public sealed class LockedBadgeInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LockedBadgesLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<LockedBadgesAnalyticsService>().AsInterfaces().Single();
        container.Bind<LockedBadgesMetricsService>().AsInterfaces().Single();
    }
}
