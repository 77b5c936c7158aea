/*
 * Writes the masters' keys into the dictionary that it is given, replacing values already stored
 * under them. Apart from ever_in_jx, a key is written only if its source has a value, so a missing
 * key differs from a zero.
 */
using Core.Analytics;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Masters;

namespace Nelvora.Features.Masters.Reports;

/// <summary>Adds the player's position among the masters to every report.</summary>
public sealed class MastersEventKeys(
    NelvoMasterController masters, NelvoMasterService journeys, INelvoMasterStatus status, INelvoMasterProgressService progress)
    : IEventKeys
{
    public void AddTo(Dictionary<string, object?> parameters)
    {
        parameters["ever_in_jx"] = NelvoMasterGeneralStats.IsInNelvoMasterEver;
        if (status.TryGetRoundProgress(out var round))
            parameters["round_progress"] = round;
        // Joining is checked first, so an id is not reported for a player who hasn't joined. Both
        // keys get the same id.
        if (progress.HasJoined() && masters.State.TryGetEventId(out var id))
            parameters["nelvo_master_event_id"] = parameters["nelvo_master_configuration_id"] = id;
        if (masters.TryGetMyPlayerRank(out var rank))
            parameters["nelvo_master_rank"] = rank;
        if (journeys.TryGetCurrentCollectableProgressData(out var gem))
        {
            parameters["collectable_id"] = gem!.collectableId;
            parameters["collectable_count"] = gem.currentProgress;
        }
    }
}
