using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Finds passes among the backend's events.</summary>
public sealed class NelvoPassLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<NelvoPassLiveOp, NelvoPassLiveOpData>(NelvoPassLiveOpConst.NelvoPass, liveOps, json, metrics)
{
    private const int NelvoPassMinPriority = 1201, NelvoPassMaxPriority = 1210;

    protected override int MinPriority => NelvoPassMinPriority;
    protected override int MaxPriority => NelvoPassMaxPriority;
}

/// <summary>Receives from the backend how points are counted. Other features send their progress under the same name.</summary>
public sealed class NelvoPassStateService(ILogger logger, IMetricsReporter metrics)
    : ServerStateServiceBase<NelvoPassServerStateData>(logger, metrics)
{
    public override string Domain => "GPE";

    protected override void DeserializeState(NelvoPassServerStateData data) => SignalBus.Get<NelvoPassStateUpdateSignal>().Invoke(data);
}
