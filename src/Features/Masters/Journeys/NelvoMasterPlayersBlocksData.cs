using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Game.Masters;

namespace Modules.NelvoMaster.Scripts.Data;

/// <summary>How often the masters have invited the player.</summary>
public sealed class PopUpVisibilityData
{
    public int currentShownCountAtSessionStart, currentShownCountAtLobbyReturn;
}

/// <summary>The saved data of the player's journeys.</summary>
public sealed class NelvoMasterPlayersBlocksModel : DataModel
{
    /// <summary>The journeys that the player has reached, in order.</summary>
    public List<NelvoBlock> previousAndCurrentBlocks = [];

    /// <summary>Follows those with which everybody begins.</summary>
    public NelvoBlock? lastJourney;
    [RemoteDataIgnore] public string? lastJourneyId;

    /// <summary>The list of an older layout.</summary>
    public List<NelvoBlock>? playerNelvoBlocks;
    public int nelvoMasterProgress;

    /// <summary>From an older format. Attempts are now counted together with all others.</summary>
    [RemoteDataIgnore] public int levelTryCount = -1;
    public bool isNelvoMasterCrownCountMigrated;
    [RemoteDataIgnore] public PopUpVisibilityData popUpVisibilityData = new();

    /// <summary>
    /// True if the backend must still be told. Only earlier versions of the game set it, when they repaired a first journey on the device.
    /// </summary>
    public bool isConversionBlockFixed;
    public NelvoMasterJoinState nelvoMasterJoinState;
    [RemoteDataIgnore] public string? nelvoMastersEventId;
    public string? NelvoMasterId;
}

[LoadedAtStart(51)]
public sealed class NelvoMasterPlayersBlocksData : BaseData<NelvoMasterPlayersBlocksModel, NelvoMasterPlayersBlocksData>, RemoteDataParser;

public sealed class NelvoMasterPlayersBlockLoadSave : HolderSaveLoad<NelvoMasterPlayersBlocksModel, NelvoMasterPlayersBlocksData>;
