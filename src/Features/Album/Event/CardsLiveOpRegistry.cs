/*
 * Ties the album event type to CardsLiveOp and its data for the shared registry base, and gives
 * 920 and 930 as the bounds of its priority.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Modules.CardsLiveOp.Runtime.Registry;

/// <summary>Finds albums among the backend's events.</summary>
public sealed class CardsLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<CardsLiveOp, CardsLiveOpData>(CardsLiveOpConst.CardsEventType, liveOps, json, metrics)
{
    protected override int MinPriority => 920;
    protected override int MaxPriority => 930;
}
