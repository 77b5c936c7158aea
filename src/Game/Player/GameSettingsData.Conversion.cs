/*
 * Moves the settings of an old installation from single keys into the model, then saves them
 * together. Fields it doesn't read, such as the gold amounts, keep the model's initial values.
 */
using DefaultNamespace;

namespace Data.DataBaseNS;

/// <summary>Installations older than the models have each setting under a key of its own.</summary>
public sealed partial class GameSettingsData
{
    public override void ConvertOldDataIfExist()
    {
        // The second argument is what a missing key yields. These literals repeat the initial
        // values in GameSettingsModel, so a changed default has to be changed in both places.
        model.IsCameraZoom = LegacyKeyValueStore.GetBool("isCameraZoom", true);
        model.IsSecret = LegacyKeyValueStore.GetBool("IsSecret", false);
        model.ThemeChangePeriodDynamic = OldNumbers("ThemeChangePeriodDynamic", model.ThemeChangePeriodDynamic);
        model.CongratsMessages =
            [.. UtilityFunctions.StringToStringList(LegacyKeyValueStore.GetString("CongratsMessages", "wonderful,wonderful,wonderful"))];
        model.TileSpeed = LegacyKeyValueStore.GetFloat("TileSpeed", 75);
        model.MinCameraSize = LegacyKeyValueStore.GetFloat("MinCameraSize", 45);
        model.MaxCameraSize = LegacyKeyValueStore.GetFloat("MaxCameraSize", 45);
        model.CameraGrowthPeriod = LegacyKeyValueStore.GetInt("CameraGrowthPeriod", 15);
        model.GroupSize = LegacyKeyValueStore.GetInt("GroupSize", 3);
        model.StackSize = LegacyKeyValueStore.GetInt("StackSize", 7);
        model.InterLevelInterval = LegacyKeyValueStore.GetInt("InterLevelInterval", 1);
        model.FirstInterLevel = LegacyKeyValueStore.GetInt("FirstInterLevel", 1);
        // The old key has a different name from the field. Text that yields no list leaves the
        // twelve default themes in place.
        model.ThemeOrder = OldNumbers("ThemeOrderText", model.ThemeOrder);
        // Saving once, after the last assignment, stores the converted record as a whole.
        SaveData();
    }

    /// <summary>A list that is missing or no list of numbers leaves the default.</summary>
    private static int[] OldNumbers(string key, int[] fallback) =>
        UtilityFunctions.StringToIntList(LegacyKeyValueStore.GetString(key, "")) is { } numbers ? [.. numbers] : fallback;
}
