/*
 * Registers mission tracks with the live-ops system: the registry ties the type name
 * "generic_progress" to its event and data classes within priorities 1001 to 1010, and the
 * installer binds the services around them.
 */
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Finds tracks among the backend's events.</summary>
public sealed class GenericProgressLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<GenericProgressLiveOp, GenericProgressLiveOpData>("generic_progress", liveOps, json, metrics)
{
    /// <summary>
    /// Also the priority that GenericProgressLiveOp takes when the backend sends none.
    /// </summary>
    internal const int FirstPriority = 1001;

    protected override int MinPriority => FirstPriority;
    protected override int MaxPriority => 1010;
}

[RootInstaller]
public sealed class GenericProgressLiveOpInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LiveOpModelProvider<GenericProgressLiveOpModel>>().AsInterfaces().Single();
        container.Bind<GenericProgressLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<GenericProgressWarnings>().AsInterfaces().AsSelf().Single();
        container.Bind<BundledWarning>().AsInterfaces().Single();
        container.Bind<GenericProgressAnalyticsService>().AsInterfaces().Single();
        container.Bind<GenericProgressMetricsService>().AsInterfaces().Single();
        // Transient, since the controller holds the id, icon and popup flags of a single event; a
        // shared one would mix them up.
        container.Bind<GenericProgressLiveOpViewController>().Transient();
    }
}
