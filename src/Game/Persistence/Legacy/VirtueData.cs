/*
 * Keeps a point count and two claim limits in one saved record, and can take their values over
 * from the old key-value store.
 */
namespace Data.DataBaseNS;

/// <summary>Points for good deeds, and how many one brings.</summary>
public sealed class VirtueModel : DataModel
{
    public int VirtuePoint, MaxVirtueToClaim = 15, MinVirtueToClaim = 10;
}

[LoadedAtStart(10, ConvertsOldData = true)]
public sealed partial class VirtueData : BaseData<VirtueModel, VirtueData>
{
    public static int VirtuePoint { get => Instance.model.VirtuePoint; set => Set(ref Instance.model.VirtuePoint, value); }
    public static int MaxVirtueToClaim { get => Instance.model.MaxVirtueToClaim; set => Set(ref Instance.model.MaxVirtueToClaim, value); }
    public static int MinVirtueToClaim { get => Instance.model.MinVirtueToClaim; set => Set(ref Instance.model.MinVirtueToClaim, value); }

    public override void ConvertOldDataIfExist()
    {
        // The property names are the old keys, so renaming a property changes what is looked up.
        model.VirtuePoint = LegacyKeyValueStore.GetInt(nameof(VirtuePoint), 0);
        // Without an old entry a limit keeps its present value, 15 or 10 in a new model, while the
        // points become 0.
        model.MaxVirtueToClaim = LegacyKeyValueStore.GetInt(nameof(MaxVirtueToClaim), model.MaxVirtueToClaim);
        model.MinVirtueToClaim = LegacyKeyValueStore.GetInt(nameof(MinVirtueToClaim), model.MinVirtueToClaim);
        SaveData();
    }
}
