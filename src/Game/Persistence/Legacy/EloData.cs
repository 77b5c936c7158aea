/*
 * Keeps a rating record and can fill it from the old key-value store.
 */
namespace Data.DataBaseNS;

/// <summary>The player's rating in the first versions. It is saved, but not used.</summary>
public sealed class EloModel : DataModel
{
    public float CurrentElo, StartingElo;
    public float WinStep = 5, LooseStep = 5, IconCountChangeStep = 20;
    public float MinElo = -50, MaxElo = 50;
}

[LoadedAtStart(1, ConvertsOldData = true)]
public sealed class EloData : BaseData<EloModel, EloData>
{
    public override void ConvertOldDataIfExist()
    {
        // The field names are the old keys, so renaming a field would lose its old value. A
        // missing key keeps the default: WinStep stays 5.
        foreach (var rating in typeof(EloModel).GetFields())
            if (rating.FieldType == typeof(float))
                rating.SetValue(model, (float)LegacyKeyValueStore.GetInt(rating.Name, (int)(float)rating.GetValue(model)!));
        SaveData();
    }
}
