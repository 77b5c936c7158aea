using Core.GameLoop;
using Data.DataBaseNS;

namespace Modules.NelvoMaster.Scripts.Data;

public enum NelvoMasterJoinState { NotDetermined, Joined, NotJoined }

/// <summary>What is kept of the player in the masters mode.</summary>
public sealed class NelvoMasterPlayersBlocksModel : DataModel
{
    public int nelvoMasterProgress;

    /// <summary>Of an older layout: attempts are counted with all others now.</summary>
    public int levelTryCount = -1;
    public bool isConversionBlockFixed;
    public NelvoMasterJoinState nelvoMasterJoinState;
}

[LoadedAtStart(51)]
public sealed class NelvoMasterPlayersBlocksData : BaseData<NelvoMasterPlayersBlocksModel, NelvoMasterPlayersBlocksData>;

public sealed class NelvoMasterPlayersBlockLoadSave : ISaveLoadData<NelvoMasterPlayersBlocksModel>
{
    public NelvoMasterPlayersBlocksModel Load() => NelvoMasterPlayersBlocksData.Instance.model;

    public void Save(NelvoMasterPlayersBlocksModel model)
    {
        NelvoMasterPlayersBlocksData.Instance.model = model;
        NelvoMasterPlayersBlocksData.SaveData();
    }
}

/// <summary>The masters' levels, in groups that are played one after another.</summary>
public sealed class NelvoMasterLevelOrderGroupsDataModel : DataModel
{
    public List<UniqTileCountLevelModel[]> levelOrders = [];

    /// <summary>Played again and again after the last group; without it that group is.</summary>
    public UniqTileCountLevelModel[]? loopingLevelOrder;
}

[LoadedAtStart(47)]
public sealed class NelvoMasterLevelOrderGroupsData : BaseData<NelvoMasterLevelOrderGroupsDataModel, NelvoMasterLevelOrderGroupsData>;

public sealed class NelvoMasterLevelOrderGroupsSaveLoad : ISaveLoadData<NelvoMasterLevelOrderGroupsDataModel>
{
    public NelvoMasterLevelOrderGroupsDataModel Load() => NelvoMasterLevelOrderGroupsData.Instance.model;

    public void Save(NelvoMasterLevelOrderGroupsDataModel model)
    {
        NelvoMasterLevelOrderGroupsData.Instance.model = model;
        NelvoMasterLevelOrderGroupsData.SaveData();
    }
}
