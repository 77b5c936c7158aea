using Core.GameLoop;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Quillfen.Nelvora.Configuration;

namespace Modules.NelvoMaster.Scripts.Data;

/// <summary>The masters' levels, in groups that are played one after another.</summary>
public sealed class NelvoMasterLevelOrderGroupsDataModel : DataModel
{
    public List<UniqTileCountLevelModel[]> levelOrders = [];

    /// <summary>Played again and again after the last group; without it that group is.</summary>
    public UniqTileCountLevelModel[]? loopingLevelOrder;
}

[LoadedAtStart(47)]
public sealed class NelvoMasterLevelOrderGroupsData : BaseData<NelvoMasterLevelOrderGroupsDataModel, NelvoMasterLevelOrderGroupsData>
{
    private const int MostGroups = 10;

    public static void Initialize(List<UniqTileCountLevelModel[]> groups, UniqTileCountLevelModel[]? looping)
    {
        Instance.model.levelOrders = groups;
        Instance.model.loopingLevelOrder = looping;
        SaveData();
    }

    /// <summary>Takes over the groups of a new configuration, in order. Those of the last one are dropped.</summary>
    [Configured(ConfigurationReceivers.Whole)]
    public static void InitializeConfig(GameConfig config) => Initialize(
        [
            .. Enumerable.Range(1, MostGroups)
                .Select(number => GameConfigKeys.All[$"NelvoMasterLevelOrderGroup_{number}"].GetValue(config))
                .OfType<UniqTileCountLevelModel[]>()],
        config.NelvoMasterLoopingLevelOrderGroup);
}

public sealed class NelvoMasterLevelOrderGroupsSaveLoad : HolderSaveLoad<NelvoMasterLevelOrderGroupsDataModel, NelvoMasterLevelOrderGroupsData>;
