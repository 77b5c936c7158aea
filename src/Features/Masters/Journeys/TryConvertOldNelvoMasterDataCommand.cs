/*
 * Moves a player's journeys from playerNelvoBlocks to previousAndCurrentBlocks and lastJourney,
 * and settles the join state. UpdateLocalData picks the case: already split, an old list to split,
 * or no journeys and no decision yet. Convert fills the model first and calls Decide last, whose
 * save stores both.
 */
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.Contracts;
using Nelvora.Game.Masters;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>Journeys used to be one list. This splits it into those that the player has reached, and the last one, which follows.</summary>
public sealed class TryConvertOldNelvoMasterDataCommand(NelvoMasterRepository repository, IPlayerProgress player) : ILocalDataUpdate
{
    public LocalDataPlace Place => LocalDataPlace.OldJourneys;

    public void UpdateLocalData()
    {
        var model = repository.Model;
        // Convert leaves the old list in place. A later run finds the new one filled and drops the
        // old one here, without a save of its own.
        if (model.previousAndCurrentBlocks.Count > 0)
            model.playerNelvoBlocks = null;
        else if (model.playerNelvoBlocks is { Count: > 0 } old)
            Convert(model, old);
        else if (model.nelvoMasterJoinState == NelvoMasterJoinState.NotDetermined)
            Decide(model, NelvoMasterJoinState.NotJoined);
    }

    private void Convert(NelvoMasterPlayersBlocksModel model, List<NelvoBlock> old)
    {
        var known = repository.GetNelvoMasterConfigModel().nelvoBlocks;
        var (reached, length) = (new List<NelvoBlock>(), 0);
        foreach (var block in old)
        {
            // The count has to be filled in before Length is read for the sum below.
            if (block.levelCount == 0 && known?.GetValueOrDefault(block.uniqueId) is { } configured)
                block.levelCount = configured.levelCount;
            reached.Add(block);
            length += block.Length;
            // A journey that ends exactly at the progress isn't the current one: with lengths 20
            // and 30 and a progress of 20, the second is added too.
            if (length > player.GetProgress)
                break;
        }
        model.previousAndCurrentBlocks = reached;
        model.lastJourney = old[^1];
        model.lastJourneyId = old[^1].uniqueId;
        // The old joined flag wins. Without it, a player who is past the old journeys stays
        // NotDetermined, as the progress alone doesn't tell the decision.
        Decide(model, LegacyKeyValueStore.GetBool("NelvoMasterJoined", false) ? NelvoMasterJoinState.Joined
            : player.GetProgress < NelvoMasterService.GetTotalLevelCountOfBlocks(old) ? NelvoMasterJoinState.NotJoined
            : NelvoMasterJoinState.NotDetermined);
    }

    private void Decide(NelvoMasterPlayersBlocksModel model, NelvoMasterJoinState state)
    {
        model.nelvoMasterJoinState = state;
        repository.Save();
    }
}
