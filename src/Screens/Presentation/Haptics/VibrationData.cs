/*
 * Keeps the vibration mode and the strengths for tile clicks and merges, and derives the strengths
 * from the mode. A configured mode enters through SetMode, which stores it and then has
 * UpdateVariablesForMode overwrite the strengths and save. ConvertOldDataIfExist fills the same
 * model from the older key-value store.
 */
using Data.DataBaseNS.RemoteDataNS;

namespace Data.DataBaseNS;

/// <summary>How the configuration wants the game to vibrate.</summary>
public sealed class VibrationModel : DataModel
{
    [RemoteDataIgnore] public bool IsVibrationEnabled = true;
    public int VibrationMode = 5;
    public int OnTileClickDownVibration = 5, OnTileClickUpVibration, OnTileClickFailVibration = 1, OnTileMergeVibration, OnTileMergeVibrationCount;
    public float OnTileMergeVibrationDelay;
}

[LoadedAtStart(9, ConvertsOldData = true)]
public sealed class VibrationData : BaseData<VibrationModel, VibrationData>, RemoteDataParser
{
    /// <summary>
    /// Mode 2 alone switches vibration off; the model's default of 5 counts as on.
    /// </summary>
    private const int Off = 2;

    public static int VibrationMode { get => Instance.model.VibrationMode; set => Set(ref Instance.model.VibrationMode, value); }

    public static bool IsVibrationEnabled() => VibrationMode != Off;

    [Configured("VibrationMode")]
    public static void SetMode(int mode)
    {
        // Stored first, because the next call takes no argument and reads the mode from the model.
        VibrationMode = mode;
        UpdateVariablesForMode();
    }

    /// <summary>Other modes leave the strengths as they are.</summary>
    public static void UpdateVariablesForMode()
    {
        if (VibrationMode is not (0 or 1 or Off))
            return;
        // Mode 1 gives clicks 5, 1 and 0 and silences merges; mode 0 gives merges 6, 1 and 0.1 and
        // silences clicks; mode 2 sets all six to 0.
        var model = Instance.model;
        (model.OnTileClickDownVibration, model.OnTileClickFailVibration, model.OnTileClickUpVibration) = VibrationMode == 1 ? (5, 1, 0) : (0, 0, 0);
        (model.OnTileMergeVibration, model.OnTileMergeVibrationCount, model.OnTileMergeVibrationDelay) =
            VibrationMode == 0 ? (6, 1, 0.1f) : (0, 0, 0);
        SaveData();
    }

    public override void ConvertOldDataIfExist()
    {
        // The model's present value is the default, so a missing key changes nothing. The keys are
        // the field names, so renaming a field would lose its old value.
        model.VibrationMode = LegacyKeyValueStore.GetInt(nameof(model.VibrationMode), model.VibrationMode);
        model.OnTileClickDownVibration = LegacyKeyValueStore.GetInt(nameof(model.OnTileClickDownVibration), model.OnTileClickDownVibration);
        model.OnTileClickUpVibration = LegacyKeyValueStore.GetInt(nameof(model.OnTileClickUpVibration), model.OnTileClickUpVibration);
        model.OnTileClickFailVibration = LegacyKeyValueStore.GetInt(nameof(model.OnTileClickFailVibration), model.OnTileClickFailVibration);
        model.OnTileMergeVibration = LegacyKeyValueStore.GetInt(nameof(model.OnTileMergeVibration), model.OnTileMergeVibration);
        model.OnTileMergeVibrationCount = LegacyKeyValueStore.GetInt(nameof(model.OnTileMergeVibrationCount), model.OnTileMergeVibrationCount);
        model.OnTileMergeVibrationDelay = LegacyKeyValueStore.GetFloat(nameof(model.OnTileMergeVibrationDelay), model.OnTileMergeVibrationDelay);
        SaveData();
    }
}
