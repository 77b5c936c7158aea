/*
 * Builds the order of the masters' levels from configuration values and saves it after each one.
 * BeginWith starts the list anew, GoOnWith puts a group at its end, and RepeatAtTheEnd sets the
 * looping group. The order of these calls decides the order of play, since nothing here looks at
 * the number in a configuration name.
 */
using Core.GameLoop;
using Data.DataBaseNS;

namespace Modules.NelvoMaster.Scripts.Data;

/// <summary>The masters' levels, in groups that are played one after another.</summary>
public sealed class NelvoMasterLevelOrderGroupsDataModel : DataModel
{
    public List<UniqTileCountLevelModel[]> levelOrders = [];

    /// <summary>Played again and again after the last group; without it that group is.</summary>
    public UniqTileCountLevelModel[]? loopingLevelOrder;
}

/// <summary>The configuration tells the groups one by one, always beginning with the first.</summary>
[LoadedAtStart(47)]
public sealed class NelvoMasterLevelOrderGroupsData : BaseData<NelvoMasterLevelOrderGroupsDataModel, NelvoMasterLevelOrderGroupsData>
{
    private static NelvoMasterLevelOrderGroupsDataModel Order => Instance.model;

    /// <summary>
    /// Replaces both parts at once, so a caller that changes one must pass the present value of the
    /// other.
    /// </summary>
    public static void Initialize(List<UniqTileCountLevelModel[]> groups, UniqTileCountLevelModel[]? looping)
    {
        (Order.levelOrders, Order.loopingLevelOrder) = (groups, looping);
        SaveData();
    }

    /// <summary>
    /// Drops groups kept from an earlier configuration: [A, B] followed by BeginWith(C) leaves [C].
    /// The looping group stays.
    /// </summary>
    [Configured("NelvoMasterLevelOrderGroup_1")]
    public static void BeginWith(UniqTileCountLevelModel[] group) => Initialize([group], Order.loopingLevelOrder);

    /// <summary>
    /// Makes a new list with the group at its end, without checking for duplicates: the same group
    /// passed twice is played twice.
    /// </summary>
    [Configured("NelvoMasterLevelOrderGroup_2"), Configured("NelvoMasterLevelOrderGroup_3"), Configured("NelvoMasterLevelOrderGroup_4")]
    [Configured("NelvoMasterLevelOrderGroup_5"), Configured("NelvoMasterLevelOrderGroup_6"), Configured("NelvoMasterLevelOrderGroup_7")]
    [Configured("NelvoMasterLevelOrderGroup_8"), Configured("NelvoMasterLevelOrderGroup_9"), Configured("NelvoMasterLevelOrderGroup_10")]
    public static void GoOnWith(UniqTileCountLevelModel[] group) => Initialize([.. Order.levelOrders, group], Order.loopingLevelOrder);

    [Configured("NelvoMasterLoopingLevelOrderGroup")]
    public static void RepeatAtTheEnd(UniqTileCountLevelModel[] group) => Initialize(Order.levelOrders, group);
}

public sealed class NelvoMasterLevelOrderGroupsSaveLoad : HolderSaveLoad<NelvoMasterLevelOrderGroupsDataModel, NelvoMasterLevelOrderGroupsData>;
