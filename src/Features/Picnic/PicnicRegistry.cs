/*
 * Connects the picnic's type name with its live op and data, keeps its priorities between 5001 and
 * 5010, and binds the registry and the model provider.
 */
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Nelvora.Features.Picnic;

/// <summary>Finds picnics among the backend's events.</summary>
public sealed class PicnicRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<PicnicLiveOp, PicnicData>(PicnicLiveOp.Type, liveOps, json, metrics)
{
    protected override int MinPriority => 5001;
    protected override int MaxPriority => 5010;
}

[RootInstaller]
public sealed class PicnicInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PicnicRegistry>().AsInterfaces().Single();
        // PicnicLiveOp takes this as ILiveOpModelProvider to load the player's progress.
        container.Bind<LiveOpModelProvider<PicnicModel>>().AsInterfaces().Single();
    }
}
