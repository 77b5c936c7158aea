using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Finds the months among the backend's events.</summary>
public sealed class DailyPuzzleLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<DailyPuzzleLiveOp, DailyPuzzleLiveOpData>(DailyPuzzleStateService.EventType, liveOps, json, metrics)
{
    protected override int MinPriority => 1001;
    protected override int MaxPriority => 1010;
}
