/*
 * Connects events of the type in DailyPuzzleStateService to DailyPuzzleLiveOp, leaving the work to
 * the base registry and giving it only the event type and a priority range.
 */
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Finds the months among the backend's events.</summary>
public sealed class DailyPuzzleLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<DailyPuzzleLiveOp, DailyPuzzleLiveOpData>(DailyPuzzleStateService.EventType, liveOps, json, metrics)
{
    /// <summary>
    /// DailyPuzzleCheatRegistry has its own copy of these numbers, so change both together.
    /// </summary>
    public const int GENERIC_PROGRESS_PRIORITY_MIN = 1001, GENERIC_PROGRESS_PRIORITY_MAX = 1010;

    protected override int MinPriority => GENERIC_PROGRESS_PRIORITY_MIN;
    protected override int MaxPriority => GENERIC_PROGRESS_PRIORITY_MAX;
}
