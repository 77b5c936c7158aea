using Data.DataBaseNS;
using Modules.Booster.Scripts;

namespace Nelvora.Game.Boosters;

/// <summary>What the player has of one booster.</summary>
public sealed class GenericBoosterInventoryData
{
    public int Amount;

    /// <summary>The present of the level that brings the booster was given, or the player was already past it.</summary>
    public bool HasPlayerClaimInitialInventory;
}

public sealed class BoosterModel : DataModel
{
    public Dictionary<BoosterType, GenericBoosterInventoryData> InventoryData =
        Enum.GetValues<BoosterType>().ToDictionary(static type => type, static _ => new GenericBoosterInventoryData());
    public BoosterConfigModel boosterConfigModel = new();
}

/// <summary>Boosters by their older names: shuffle stands for the freeze, undo for the growing hole.</summary>
public sealed class BoosterConfigModel
{
    public int SuperUndoEffectedTileCount = 3;
    public bool isShuffleOn = true, isUndoOn = true, isSuperUndo = true;
}

public sealed class BoosterData : BaseData<BoosterModel, BoosterData>
{
    public static BoosterConfigModel BoosterConfigModel => Instance.model.boosterConfigModel;
}

public sealed class BoosterDataModelSaveLoad : ISaveLoadData<BoosterModel>
{
    public BoosterModel Load() => BoosterData.Instance.model;

    public void Save(BoosterModel model)
    {
        BoosterData.Instance.model = model;
        BoosterData.SaveData();
    }
}
