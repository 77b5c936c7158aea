/*
 * Carries the loose top-level settings of the shipped configuration and turns them into a
 * dictionary. LocalConfigAsset loads an instance, calls GetConfigDictionary and drops the empty
 * texts. The keys come from the property names by reflection, so adding or renaming a property
 * here changes the keys that the game sees.
 */
using System.Reflection;

namespace Core.GameLoop;

/// <summary>
/// The settings that stand on top of the shipped configuration. All of them are texts; whoever reads one knows what it means. Nobody
/// reads the costs any more: prices stand in the economy's section.
/// </summary>
public sealed class RootLevelObjects
{
    /// <summary>
    /// Looked up once for the type. Only public properties are in it, so this field isn't; each
    /// must be a string, since GetConfigDictionary casts the value to string and another type would
    /// throw.
    /// </summary>
    private static readonly PropertyInfo[] Properties = typeof(RootLevelObjects).GetProperties();

    public string? RoomOpenPeriod { get; set; }
    public string? ExtraTileCount { get; set; }
    public string? InterLevelInterval { get; set; }
    public string? VibrationMode { get; set; }
    /// <summary>
    /// RootFieldsAdsInterstitial has a member with the same JSON name. LocalConfigAsset puts both
    /// kinds into one dictionary with Add, so if the keys match, only one place may have a value;
    /// an empty text here leaves the key free.
    /// </summary>
    public string? FirstInterLevel { get; set; }
    public string? ThemeChangeRate { get; set; }
    public string? IsCameraZoom { get; set; }
    public string? CongratsMessages { get; set; }
    public string? ThemeChangePeriodDynamic { get; set; }
    public string? IsTimer { get; set; }
    public string? IsLife { get; set; }
    public string? LifeRefillDurationInSeconds { get; set; }
    public string? MaxLifeCount { get; set; }
    public string? IsRandomLevels { get; set; }
    public string? DailyQuestUnlockAfter { get; set; }
    public string? FirstLimitlessLifeDurationAsSeconds { get; set; }
    public string? IsLuckyTilesMerged { get; set; }
    public string? ContinueGoldCost { get; set; }
    public string? RefillGoldCost { get; set; }
    public string? HintGoldCost { get; set; }
    public string? ShuffleGoldCost { get; set; }
    public string? UndoGoldCost { get; set; }
    public string? IsSuperUndo { get; set; }
    public string? SessionDifficultyReducerAsHours { get; set; }
    public string? SaleStartsNDaysLater { get; set; }
    public string? SaleDurationAsHours { get; set; }
    public string? SecondDayFreeTicketAsSeconds { get; set; }
    public string? SuperUndoCustomSelectionMode { get; set; }
    /// <summary>
    /// This and StoreSaleConfigEnabled are spelled as in the Configured attributes of
    /// LiveOpsFeatureFlagConfigData; a rename here has to be made there too.
    /// </summary>
    public string? CalendricGoldenTileEnabled { get; set; }
    public string? IsBoosterAlarms { get; set; }
    public string? CleanGameDataAvailable { get; set; }
    public string? ForceUpdate { get; set; }
    public string? IsBoosterTutorialOpen { get; set; }
    public string? ShouldRequestAds { get; set; }
    public string? IsRoomSpriteEnabled { get; set; }
    public string? IsInAppVerificationEnabled { get; set; }
    public string? IsCrownMultiplierActive { get; set; }
    public string? StoreSaleConfigEnabled { get; set; }
    public string? GoldPerLevel { get; set; }
    public string? NoAdsOffer { get; set; }
    public string? NelvoMasterRemovalRoomCompleteEnabled { get; set; }
    public string? LotusCorrectionEnabled { get; set; }

    /// <summary>The values in the order above; missing ones are empty.</summary>
    public Dictionary<string, string> GetConfigDictionary() =>
        Properties.ToDictionary(static property => property.Name, property => (string?)property.GetValue(this) ?? "");
}
