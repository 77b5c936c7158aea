/*
 * Hands the player's saved journeys and the configured ones to the other journey classes;
 * AppendBlock changes only the loaded model, so its caller has to call Save afterwards.
 */
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Game.Masters;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>The player's journeys, and those that are configured.</summary>
public sealed class NelvoMasterRepository : ILastJourney
{
    private readonly NelvoMasterPlayersBlockLoadSave _player = new();
    private readonly NelvoMasterConfigSaveLoad _configuration = new();

    public NelvoMasterPlayersBlocksModel Model => _player.Load();
    public string? LastJourneyId => Model.lastJourney?.uniqueId;

    public NelvoMasterConfigDataModel GetNelvoMasterConfigModel() => _configuration.Load();
    /// <summary>
    /// Loads the model again and saves that, so it relies on Load returning the same instance that
    /// the callers have changed.
    /// </summary>
    public void Save() => _player.Save(Model);

    /// <summary>Adds a block, unless it is null.</summary>
    public void AppendBlock(NelvoBlock? block)
    {
        if (block != null)
            Model.previousAndCurrentBlocks.Add(block);
    }
}
