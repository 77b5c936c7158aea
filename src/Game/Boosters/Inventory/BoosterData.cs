using Data.DataBaseNS.RemoteDataNS;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime;

namespace Data.DataBaseNS;

/// <summary>The boosters that the player uses inside a level.</summary>
public sealed class BoosterModel : DataModel
{
    public Dictionary<BoosterType, GenericBoosterInventoryData> InventoryData =
        Enum.GetValues<BoosterType>().ToDictionary(static type => type, static _ => new GenericBoosterInventoryData());
    public BoosterConfigModel boosterConfigModel = new();
}

/// <summary>The boosters whose buttons are shown, by their older names: shuffle is the time freeze, undo is Shrink.</summary>
public sealed class BoosterConfigModel
{
    public int SuperUndoEffectedTileCount = 3;
    public bool isShuffleOn = true, isUndoOn = true, isSuperUndo = true;
}

[LoadedAtStart(100)]
public sealed class BoosterData : BaseData<BoosterModel, BoosterData>, RemoteDataParser
{
    [Configured]
    public static BoosterConfigModel BoosterConfigModel
    {
        get => Instance.model.boosterConfigModel;
        set => Set(ref Instance.model.boosterConfigModel, value);
    }

    public static void InitializeConfig(BoosterConfigModel config) => BoosterConfigModel = config;
}

public sealed class BoosterDataModelSaveLoad : HolderSaveLoad<BoosterModel, BoosterData>;
