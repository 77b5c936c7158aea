/*
 * Connects generic popups to the live ops. The registry gives its base class the type name, the
 * priority range and a filtered response, and the installer binds it together with the model
 * provider, the metrics and the analytics, one instance of each.
 */
using Modules.GenericPopup.Analytics;
using Quillfen.Nelvora.GenericPopup.Runtime.Modules.GenericPopup.Runtime.Services;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Modules.GenericPopup.Runtime;

/// <summary>Finds the popups that the backend has made.</summary>
public sealed class GenericPopupLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<GenericPopupLiveOp, GenericPopupLiveOpData>(GENERIC_POPUP_TYPE_NAME, liveOps, json, metrics)
{
    public const string GENERIC_POPUP_TYPE_NAME = "genericPopup";
    /// <summary>
    /// The range that is handed to the base class through MinPriority and MaxPriority.
    /// </summary>
    private const int GENERIC_POPUP_PRIORITY_MIN = 30, GENERIC_POPUP_PRIORITY_MAX = 39;

    /// <summary>Badges of features that are still locked come under the same type; another registry takes them.</summary>
    private const string LockedBadge = "locked_badge";

    protected override int MinPriority => GENERIC_POPUP_PRIORITY_MIN;
    protected override int MaxPriority => GENERIC_POPUP_PRIORITY_MAX;

    /// <summary>
    /// Drops locked badges before the base class parses anything. An entry without data stays,
    /// since null differs from LockedBadge, and a missing list of events is passed on as null. The
    /// filtered list is a new one, so the given response keeps all its entries.
    /// </summary>
    protected override List<LiveOpData<GenericPopupLiveOpData>> ParseResponse(LiveOpsResponse backendResponse) =>
        base.ParseResponse(
            new LiveOpsResponse { events = backendResponse.events?.FindAll(static entry => (string?)entry.data?["eventSubType"] != LockedBadge) });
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
