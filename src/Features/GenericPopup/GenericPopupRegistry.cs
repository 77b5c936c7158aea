using Nelvora.Engine.Containers;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;

namespace Modules.GenericPopup.Runtime;

/// <summary>Finds the popups that the backend has made.</summary>
public sealed class GenericPopupLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<GenericPopupLiveOp, GenericPopupLiveOpData>(TypeName, liveOps, json, metrics)
{
    public const string TypeName = "genericPopup";

    /// <summary>Badges of features that are still locked come under the same type; another registry takes them.</summary>
    private const string LockedBadge = "locked_badge";

    protected override int MinPriority => 30;
    protected override int MaxPriority => 39;

    protected override List<LiveOpData<GenericPopupLiveOpData>> ParseResponse(LiveOpsResponse backendResponse) =>
        base.ParseResponse(new LiveOpsResponse { events = backendResponse.events?.FindAll(static entry => (string?)entry.data?["eventSubType"] != LockedBadge) });
}

[RootInstaller]
public sealed class GenericPopupInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LiveOpModelProvider<GenericPopupLiveOpModel>>().AsInterfaces().Single();
        container.Bind<GenericPopupLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<GenericPopupMetricsService>().AsInterfaces().Single();
        container.Bind<GenericPopupAnalyticsService>().AsInterfaces().Single();
    }
}
