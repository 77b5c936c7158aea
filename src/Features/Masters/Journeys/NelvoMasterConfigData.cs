/*
 * Holds the configured journeys and the rewards of the league. Each model is plain data, and its
 * holder ties it to a configuration key and gives the rest of the game access to it. Only the
 * journeys are checked here before a new model is accepted.
 */
using Data;
using Data.DataBaseNS;
using Modules.DavereVuvuvevido.Tournament.Scripts;
using Nelvora.Game.Rewards.ContentChests;

namespace Modules.NelvoMaster.Scripts.Data;

/// <summary>How often the masters may invite a player.</summary>
public sealed class PopUpVisibilityConfigData
{
    public int nTimesShowAtSessionStartPerEvent = 3, nTimesShowAtLobbyReturnPerEvent = 3;
}

public sealed class NelvoMasterConfigDataModel : DataModel
{
    public Dictionary<string, NelvoBlock>? nelvoBlocks;

    /// <summary>The journeys with which everybody begins, in order.</summary>
    public List<string>? initialNelvoBlockIds;
    public string? thisJourneyBlockId, nextJourneyBlockId;
    public int conversionRoomId = 80;
    public List<ContentChestBlock>? conversionJourneyBlocks;
    public int conversionCollectableId = 99999;
    public ChestInfo? conversionCollectableReward;
    public PopUpVisibilityConfigData popUpVisibilityConfigData = new();
}

/// <summary>A configuration without blocks leaves those that the game ships with.</summary>
[LoadedAtStart(52), Configured("NelvoMasterConfigDataModel")]
public sealed class NelvoMasterConfigData : ConfigurationData<NelvoMasterConfigDataModel, NelvoMasterConfigData>
{
    /// <summary>
    /// The blocks decide for the whole model. Without them its other values, such as
    /// conversionRoomId or the popup limits, are dropped as well, because a new model takes its
    /// place.
    /// </summary>
    protected override NelvoMasterConfigDataModel Check(NelvoMasterConfigDataModel newModel) =>
        newModel.nelvoBlocks is { Count: > 0 } ? newModel : NewModel();
}

public sealed class NelvoMasterRewardConfigDataModel : DataModel
{
    /// <summary>By the place in the league.</summary>
    public Dictionary<int, GiftData>? rewards;
}

/// <summary>
/// Adds no check of its own, so rewards can be null, and readers must allow for that.
/// </summary>
[LoadedAtStart(53), Configured("NelvoMasterRewardConfigDataModel")]
public sealed class NelvoMasterRewardConfigData : ConfigurationData<NelvoMasterRewardConfigDataModel, NelvoMasterRewardConfigData>;

public sealed class NelvoMasterConfigSaveLoad : HolderSaveLoad<NelvoMasterConfigDataModel, NelvoMasterConfigData>;
