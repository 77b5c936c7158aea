/*
 * Gives the rest of the game static access to the single stored settings record. Each getter reads
 * a field of the loaded model, and each setter passes that field by reference to Set, so nothing
 * is cached here and a read sees the latest value. The record must be loaded before any of these
 * properties is used. RefillGoldCost is the exception: it asks the EconomyManager's price
 * calculator and throws if there is no such manager.
 */
using Core.EconomyNS;

namespace Data.DataBaseNS;

/// <summary>
/// Kept as older versions have stored it. Still read are the advertisements' three numbers, the words of praise, the second day's free ticket,
/// crowns for several attempts, and what the masters' levels ask for. All else changes nothing: the coins of a
/// win, for example, lie in <c>game.json</c>.
/// </summary>
[LoadedAtStart(2, ConvertsOldData = true)]
public sealed partial class GameSettingsData : BaseData<GameSettingsModel, GameSettingsData>
{
    /// <summary>
    /// The field can be passed by reference because the model is a class: Set then writes to the
    /// live record and not to a copy.
    /// </summary>
    [Configured] public static bool IsCameraZoom { get => Model.IsCameraZoom; set => Set(ref Model.IsCameraZoom, value); }
    /// <summary>
    /// The whole array is replaced through the setter. Changing an element of the returned array
    /// alters the model without going through Set.
    /// </summary>
    [Configured]
    public static int[] ThemeChangePeriodDynamic { get => Model.ThemeChangePeriodDynamic; set => Set(ref Model.ThemeChangePeriodDynamic, value); }
    [Configured] public static string[] CongratsMessages { get => Model.CongratsMessages; set => Set(ref Model.CongratsMessages, value); }
    public static float TileSpeed { get => Model.TileSpeed; set => Set(ref Model.TileSpeed, value); }
    public static float MaxCameraSize { get => Model.MaxCameraSize; set => Set(ref Model.MaxCameraSize, value); }
    [Configured] public static int InterLevelInterval { get => Model.InterLevelInterval; set => Set(ref Model.InterLevelInterval, value); }
    [Configured] public static int FirstInterLevel { get => Model.FirstInterLevel; set => Set(ref Model.FirstInterLevel, value); }
    [Configured] public static bool IsTimer { get => Model.IsTimer; set => Set(ref Model.IsTimer, value); }
    [Configured] public static int ExtraTileCount { get => Model.ExtraTileCount; set => Set(ref Model.ExtraTileCount, value); }
    [Configured] public static int GoldPerLevel { get => Model.GoldPerLevel; set => Set(ref Model.GoldPerLevel, value); }
    public static int GoldPerDailyPuzzle { get => Model.GoldPerDailyPuzzle; set => Set(ref Model.GoldPerDailyPuzzle, value); }
    public static int InitialHint { get => Model.InitialHint; set => Set(ref Model.InitialHint, value); }
    public static int InitialUndo { get => Model.InitialUndo; set => Set(ref Model.InitialUndo, value); }
    public static int InitialShuffle { get => Model.InitialShuffle; set => Set(ref Model.InitialShuffle, value); }
    public static int InitialMagnet { get => Model.InitialMagnet; set => Set(ref Model.InitialMagnet, value); }
    /// <summary>
    /// The property and the stored field differ in case. The field's spelling belongs to the stored
    /// record, so rename only the property.
    /// </summary>
    [Configured] public static bool IsSuperUndo { get => Model.isSuperUndo; set => Set(ref Model.isSuperUndo, value); }
    [Configured]
    public static int SessionDifficultyReducerAsHours
    {
        get => Model.sessionDifficultyReducerAsHours;
        set => Set(ref Model.sessionDifficultyReducerAsHours, value);
    }
    /// <summary>
    /// PlayerData.StartNewSession grants this many seconds of free play, once, at the first session
    /// that starts more than 24 hours after the very first. Zero or less grants nothing, because
    /// AddToFreeTicketAsSeconds ignores such amounts.
    /// </summary>
    [Configured]
    public static int SecondDayFreeTicketAsSeconds
    {
        get => Model.secondDayFreeTicketAsSeconds;
        set => Set(ref Model.secondDayFreeTicketAsSeconds, value);
    }
    [Configured]
    public static bool SuperUndoCustomSelectionMode
    {
        get => Model.superUndoCustomSelectionMode;
        set => Set(ref Model.superUndoCustomSelectionMode, value);
    }
    [Configured] public static bool IsBoosterAlarms { get => Model.isBoosterAlarms; set => Set(ref Model.isBoosterAlarms, value); }
    [Configured]
    public static bool IsCrownMultiplierActive { get => Model.isCrownMultiplierActive; set => Set(ref Model.isCrownMultiplierActive, value); }
    [Configured]
    public static bool CleanGameDataAvailable { get => Model.cleanGameDataAvailable; set => Set(ref Model.cleanGameDataAvailable, value); }
    /// <summary>
    /// The configuration's name for this value is given explicitly, since it is written differently
    /// from the property.
    /// </summary>
    [Configured("interstitial_interval_seconds")]
    public static int InterstitialIntervalSeconds
    {
        get => Model.interstitialIntervalSeconds;
        set => Set(ref Model.interstitialIntervalSeconds, value);
    }
    /// <summary>
    /// The configured name shares little with the property or the field, so a search for one
    /// doesn't find the others.
    /// </summary>
    [Configured("NelvoMasterRemovalRoomCompleteEnabled")]
    public static bool RemoveRoomConditionFromNelvoMasters
    {
        get => Model.removeRoomConditionFromNelvoMasters;
        set => Set(ref Model.removeRoomConditionFromNelvoMasters, value);
    }

    [Configured]
    public static bool LotusCorrectionEnabled { get => Model.lotusCorrectionEnabled; set => Set(ref Model.lotusCorrectionEnabled, value); }

    /// <summary>The current price of a full set of lives. It is calculated from the price settings and never saved.</summary>
    public static int RefillGoldCost =>
        (EconomyManager.Instance ?? throw new InvalidOperationException("no loaded scene has an EconomyManager")).priceCalculator.GetRefillPrice();

    /// <summary>
    /// Looked up at each access, so that the properties follow the instance if its model is
    /// replaced.
    /// </summary>
    private static GameSettingsModel Model => Instance.model;
}
