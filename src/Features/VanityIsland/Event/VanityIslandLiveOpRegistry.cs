/*
 * Ties islands to the rest of the game. The registry gives its base class the type name, the
 * configuration type and the priorities 900 to 910. The installer binds it together with the
 * services around the islands, which are single and so keep their state from one island to the
 * next.
 */
using Modules.VanityIsland;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Finds islands among the backend's events.</summary>
public sealed class VanityIslandLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<VanityIslandLiveOp, VanityIslandLiveOpConfig>(VanityTypeName, liveOps, json, metrics)
{
    public const string VanityTypeName = "vanity";
    public const int VanityPriorityMin = 900, VanityPriorityMax = 910;

    protected override int MinPriority => VanityPriorityMin;
    protected override int MaxPriority => VanityPriorityMax;
}

[RootInstaller]
public sealed class VanityIslandInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<VanityIslandLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<VanityIslandActiveEvent>().AsInterfaces().Single();
        container.Bind<TokensWithoutIsland>().AsInterfaces().Single();
        container.Bind<VanityIslandAnalyticsService>().AsInterfaces().Single();
        container.Bind<VanityIslandFtueService>().AsInterfaces().Single();
        // Not shared like the services above: two islands can overlap for a moment, and each gets
        // its own controller.
        container.Bind<VanityIslandAssetsController>().Transient();
    }
}
