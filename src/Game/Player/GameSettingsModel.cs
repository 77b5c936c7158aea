/*
 * Holds the settings record that GameSettingsData exposes. The initial values are the defaults,
 * and conversion from the old keys overwrites only some of them. Field names are part of the
 * stored format, mixed case included, so a renamed field would no longer match older records.
 */
namespace Data.DataBaseNS;

/// <summary>Switches and numbers of the game that the configuration sets. The names are those of the stored record.</summary>
public sealed class GameSettingsModel : DataModel
{
    public bool IsCameraZoom = true;
    public bool IsSecret;
    public int[] ThemeChangePeriodDynamic = [3, 5, 2, 7, 10];
    public string[] CongratsMessages = ["wonderful", "wonderful", "wonderful"];
    public float TileSpeed = 75;
    /// <summary>
    /// Both limits start at 45, so the default range is a single size.
    /// </summary>
    public float MinCameraSize = 45, MaxCameraSize = 45;
    public int CameraGrowthPeriod = 15;
    public int GroupSize = 3, StackSize = 7;
    public int InterLevelInterval = 1, FirstInterLevel = 1;
    /// <summary>
    /// Twelve indices from 0 to 11, each once.
    /// </summary>
    public int[] ThemeOrder = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];
    public bool IsTimer;
    public int ExtraTileCount = 3;
    public bool mergedLuckyTiles = true;
    public int GoldPerLevel = 5, GoldPerLevelProgressInterval = 7, GoldPerDailyPuzzle = 100;
    public int InitialHint = 1, InitialUndo = 1, InitialShuffle = 1, InitialMagnet = 1;
    public int roomOpenPeriod = 5;
    public bool isSuperUndo = true;
    public int sessionDifficultyReducerAsHours = 1;
    /// <summary>
    /// 1200 seconds are 20 minutes.
    /// </summary>
    public int secondDayFreeTicketAsSeconds = 1200;
    public bool superUndoCustomSelectionMode, isBoosterAlarms, isCrownMultiplierActive, cleanGameDataAvailable;
    public int interstitialIntervalSeconds = 30;
    public bool removeRoomConditionFromNelvoMasters;
    public bool lotusCorrectionEnabled = true;
}
