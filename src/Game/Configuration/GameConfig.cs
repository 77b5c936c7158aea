/*
 * Declares the configuration as data that other code walks by reflection. GameConfigKeys.All
 * indexes these properties by their JsonProperty name, FirebaseParser fills the ones not marked
 * AdminOnly from key texts, and CacheFirebaseConfig serializes the whole object under the same
 * names. The attributes are therefore what steers reading: the name selects the key, AdminOnly
 * excludes it from the texts, and the property type selects the parser. Two properties with the
 * same JSON name would make the building of All throw, and a property without a setter would make
 * the parser fail.
 */
using Core.GameLoop;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.InApp.Scripts;
using Modules.UI.Curtain.Scripts;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.Localization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Common.Common;

namespace Core.NewInitializationFlow;

/// <summary>
/// The game's configuration, with one property for each key. A new property is read, merged and compared without further code. A key
/// that the backend doesn't send leaves its property null; a number that is missing from the game's own files stops the start. Settings
/// that only one feature understands stay JSON.
/// </summary>
public sealed class GameConfig
{
    /// <summary>
    /// AdminOnly makes FirebaseParser skip the property without looking for its key. After
    /// ResolveToGameConfig this is null even if the texts hold a "featureToggles" entry, so code
    /// that reads it must cope with null.
    /// </summary>
    [AdminOnly, JsonProperty("featureToggles")] public Dictionary<string, bool>? FeatureToggles { get; set; }
    [AdminOnly, JsonProperty("unlockLevels")] public Dictionary<string, int>? UnlockLevels { get; set; }
    [AdminOnly, JsonProperty("cardsTrading")] public CardsTradingConfig? CardsTrading { get; set; }
    /// <summary>
    /// Both the dictionary and its values may be null, so finding a name here doesn't mean that it
    /// has a value.
    /// </summary>
    [AdminOnly, JsonProperty("gameplayDefaults")] public Dictionary<string, string?>? GameplayDefaults { get; set; }
    [JsonProperty("BackToLobbyDataModelConfig")] public BackToLobbyDataModelConfig? BackToLobbyDataModelConfig { get; set; }
    [AdminOnly, JsonProperty("BadgeConfigDataModel")] public BadgeConfigDataModel? BadgeConfigDataModel { get; set; }
    /// <summary>
    /// As a JToken, the text of this key is only checked for being valid JSON, not for its shape.
    /// Malformed text throws while the configuration is built, but a wrong member name or type goes
    /// unnoticed until the feature converts the token.
    /// </summary>
    [JsonProperty("BannerConfigDataModel")] public JToken? BannerConfigDataModel { get; set; }
    [JsonProperty("BoosterConfigModel")] public JToken? BoosterConfigModel { get; set; }
    /// <summary>
    /// GetGAEConfigSource looks up this key by the literal "CalendricGoldenTileConfigData" to name
    /// the source of a calendric event. Change the JSON name here and there together, or the lookup
    /// finds nothing and returns null.
    /// </summary>
    [JsonProperty("CalendricGoldenTileConfigData")] public JToken? CalendricGoldenTileConfigData { get; set; }
    [JsonProperty("CoinChestConfigDataModel")] public JToken? CoinChestConfigDataModel { get; set; }
    [JsonProperty("CommunityPopUpConfigDataModel")] public JToken? CommunityPopUpConfigDataModel { get; set; }
    [JsonProperty("ContentChestConfigDataModel")] public JToken? ContentChestConfigDataModel { get; set; }
    [JsonProperty("CurtainConfigData")] public CurtainConfigDataModel? CurtainConfigData { get; set; }
    [JsonProperty("DailyDataModelConfig")] public JToken? DailyDataModelConfig { get; set; }
    [JsonProperty("ErrorReporterDataModel")] public JToken? ErrorReporterDataModel { get; set; }
    /// <summary>
    /// An empty text gives null, while the text "[]" gives an array of length zero. Check for both
    /// before indexing.
    /// </summary>
    [JsonProperty("FullRandomLevels")] public UniqTileCountLevelModel[]? FullRandomLevels { get; set; }
    /// <summary>
    /// The same tie as for the calendric key: GetGAEConfigSource uses "GoldenTileQuestConfigData"
    /// as a literal for the user-triggered kind.
    /// </summary>
    [JsonProperty("GoldenTileQuestConfigData")] public JToken? GoldenTileQuestConfigData { get; set; }
    [JsonProperty("InAppConfigDataModel")] public JToken? InAppConfigDataModel { get; set; }
    [JsonProperty("InAppWithRewardedConfigData")] public JToken? InAppWithRewardedConfigData { get; set; }
    [JsonProperty("InGameExperienceConfigDataModel")] public JToken? InGameExperienceConfigDataModel { get; set; }
    [JsonProperty("InboxConfigDataModel")] public JToken? InboxConfigDataModel { get; set; }
    [JsonProperty("InterstitialDataModelConfig")] public InterstitialDataModelConfig? InterstitialDataModelConfig { get; set; }
    [JsonProperty("LevelBasedEconomyDataModel")] public JToken? LevelBasedEconomyDataModel { get; set; }
    [JsonProperty("LevelDifficultyConfigDataModel")] public JToken? LevelDifficultyConfigDataModel { get; set; }
    [JsonProperty("LobbyAnimationConfigDataModel")] public JToken? LobbyAnimationConfigDataModel { get; set; }
    [JsonProperty("LobbyNotificationsConfigData")] public JToken? LobbyNotificationsConfigData { get; set; }
    /// <summary>
    /// The key comes from the attribute, not from the property name: GameConfigKeys.All holds this
    /// one under "gameplayConfig_globalRoundingRules" and has no entry "RoundingRules". Renaming
    /// the property is harmless to the stored data; renaming the attribute's text isn't.
    /// </summary>
    [AdminOnly, JsonProperty("gameplayConfig_globalRoundingRules")] public JToken? RoundingRules { get; set; }
    [JsonProperty("NewInAppModels")] public Dictionary<string, InAppModel>? NewInAppModels { get; set; }
    [JsonProperty("NewMonthlyQuests")] public JToken? NewMonthlyQuests { get; set; }
    /// <summary>
    /// A separate key from NewMonthlyQuests, not a newer reading of it. A configuration built from
    /// key texts can fill only the older property, because this one is skipped there.
    /// </summary>
    [AdminOnly, JsonProperty("NewMonthlyQuestsV2")] public JToken? NewMonthlyQuestsV2 { get; set; }
    [AdminOnly, JsonProperty("NewShouldRequestAds")] public JToken? NewShouldRequestAds { get; set; }
    [JsonProperty("NewStoreConfigDataModel")] public JToken? NewStoreConfigDataModel { get; set; }
    [AdminOnly, JsonProperty("storeV2_display")] public JToken? DynamicStoreConfigDisplayDataModel { get; set; }
    [AdminOnly, JsonProperty("storeV2_sale")] public JToken? DynamicStoreConfigSaleDataModel { get; set; }
    [JsonProperty("NotifyRewardSystemConfigData")] public JToken? NotifyRewardSystemConfigData { get; set; }
    [JsonProperty("PiggyBankDataModelConfig")] public JToken? PiggyBankDataModelConfig { get; set; }
    [JsonProperty("PremiumPassConfigDataModel")] public JToken? PremiumPassConfigDataModel { get; set; }
    [JsonProperty("RateUsConfigDataModel")] public JToken? RateUsConfigDataModel { get; set; }
    [JsonProperty("RefillBundlePackConfigDataModel")] public JToken? RefillBundlePackConfigDataModel { get; set; }
    [JsonProperty("RewardedBoostersConfigDataModel")] public JToken? RewardedBoostersConfigDataModel { get; set; }
    /// <summary>
    /// Read from its own key with no fallback to FullRandomLevels; if its text is empty, this is
    /// null even when the first list is filled.
    /// </summary>
    [JsonProperty("SecondFullRandomLevels")] public UniqTileCountLevelModel[]? SecondFullRandomLevels { get; set; }
    [JsonProperty("SocialLoginConfigData")] public JToken? SocialLoginConfigData { get; set; }
    [JsonProperty("StoreReturnConfigData")] public JToken? StoreReturnConfigData { get; set; }
    [JsonProperty("StoreSaleConfigDataModel")] public JToken? StoreSaleConfigDataModel { get; set; }
    [JsonProperty("TimedRewardedButtonsDataConfig")] public JToken? TimedRewardedButtonsDataConfig { get; set; }
    [JsonProperty("UserAdsInfoConfigData")] public JToken? UserAdsInfoConfigData { get; set; }
    [JsonProperty("WelcomeBackConfigDataModel")] public JToken? WelcomeBackConfigDataModel { get; set; }
    [JsonProperty("WinStreakConfigData")] public JToken? WinStreakConfigData { get; set; }
    [JsonProperty("NelvoMasterConfigDataModel")] public JToken? NelvoMasterConfigDataModel { get; set; }
    [JsonProperty("NelvoMasterEconomyDataModel")] public JToken? NelvoMasterEconomyDataModel { get; set; }
    /// <summary>
    /// Each group is a key of its own, with an underscore before the number that the property name
    /// lacks. A missing group leaves just its own property null, so a gap in the middle is
    /// possible. An eleventh group would need another property, since the number is never computed.
    /// </summary>
    [JsonProperty("NelvoMasterLevelOrderGroup_1")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup1 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_2")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup2 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_3")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup3 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_4")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup4 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_5")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup5 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_6")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup6 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_7")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup7 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_8")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup8 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_9")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup9 { get; set; }
    [JsonProperty("NelvoMasterLevelOrderGroup_10")] public UniqTileCountLevelModel[]? NelvoMasterLevelOrderGroup10 { get; set; }
    [JsonProperty("NelvoMasterLoopingLevelOrderGroup")] public UniqTileCountLevelModel[]? NelvoMasterLoopingLevelOrderGroup { get; set; }
    [JsonProperty("NelvoMasterRewardConfigDataModel")] public JToken? NelvoMasterRewardConfigDataModel { get; set; }
    [JsonProperty("NelvoPassConfigData")] public JToken? NelvoPassConfigData { get; set; }
    /// <summary>
    /// How such a section is read from texts depends on its type. If the type implements
    /// IGroupOfKeys, the parser always creates the object and reads each member from a separate
    /// key, so the section isn't null even when no key exists. Otherwise the whole section is one
    /// JSON text under this key.
    /// </summary>
    [JsonProperty("ads_adMigration_settings")] public RootFieldsAdsMigrationSettings? AdsAdMigrationSettings { get; set; }
    [JsonProperty("ads_interstitial")] public RootFieldsAdsInterstitial? AdsInterstitial { get; set; }
    [JsonProperty("boosters_inLevel")] public RootFieldsBoostersInLevel? BoostersInLevel { get; set; }
    [JsonProperty("dailyPuzzle")] public RootFieldsDailyPuzzle? DailyPuzzle { get; set; }
    [JsonProperty("events_nelvoMasters")] public RootFieldsEventsNelvoMasters? EventsNelvoMasters { get; set; }
    /// <summary>
    /// The spelling "calendarikGae" is part of the key and must match the stored one exactly,
    /// although the type's name is spelled differently.
    /// </summary>
    [JsonProperty("gameplayConfig_featureToggles_calendarikGae")]
    public RootFieldsFeatureTogglesCalendaricGae? GameplayConfigFeatureTogglesCalendarikGae { get; set; }
    [AdminOnly, JsonProperty("gaeToggle")]
    public RootFieldsFeatureTogglesImprovedCalendricGae? GameplayConfigFeatureTogglesImprovedCalendricGae { get; set; }
    /// <summary>
    /// Declared without a question mark, unlike the other properties. A missing key leaves the
    /// type's default value here, which can't be told apart from a backend that sent that same
    /// value.
    /// </summary>
    [AdminOnly, JsonProperty("fortunePathKind")] public WinStreakKind WinStreakKind { get; set; }
    [JsonProperty("gameplayConfig_featureToggles_newStoreSale")]
    public RootFieldsFeatureTogglesNewStoreSale? GameplayConfigFeatureTogglesNewStoreSale { get; set; }
    [JsonProperty("gameplayConfig_featureToggles_noAds")] public RootFieldsFeatureTogglesNoAds? GameplayConfigFeatureTogglesNoAds { get; set; }
    [JsonProperty("gameplayConfig_forceUpdate")] public RootFieldsForceUpdate? GameplayConfigForceUpdate { get; set; }
    /// <summary>
    /// ResolveToGameConfig sets IsLife on this object right after its loop, without a null check.
    /// Marking the property AdminOnly would leave it null there, and building the configuration
    /// would end in a NullReferenceException.
    /// </summary>
    [JsonProperty("gameplayConfig_lives")] public RootFieldsLives? GameplayConfigLives { get; set; }
    [AdminOnly, JsonProperty("gameplayConfig_blueHearts")] public RootFieldsBlueHearts? GameplayConfigBlueHeart { get; set; }
    [JsonProperty("gameplayConfig_rateUs")] public RootFieldsRateUs? GameplayConfigRateUs { get; set; }
    [JsonProperty("gameplayConfig_settingsCenter")] public RootFieldsSettingsCenter? GameplayConfigSettingsCenter { get; set; }
    [JsonProperty("levels_boardBehavior")] public RootFieldsBoardBehavior? LevelsBoardBehavior { get; set; }
    [JsonProperty("levels_progressionSettings")] public RootFieldsLevelsProgressionSettings? LevelsProgressionSettings { get; set; }
    [JsonProperty("store_saleConfig")] public RootFieldsStoreSaleConfig? StoreSaleConfig { get; set; }
    [AdminOnly, JsonProperty("improveLevelChest")] public RootFieldsImprovedLevelChestConfig? ImprovedLevelChestConfig { get; set; }
    [AdminOnly, JsonProperty("hardCurrencyProducts")] public HardCurrencyProductsConfig? HardCurrencyProducts { get; set; }
    [AdminOnly, JsonProperty("RemoteLocalizationConfigDataModel")]
    public RemoteLocalizationConfigDataModel? RemoteLocalizationConfigDataModel { get; set; }
    [JsonProperty("NelvoMasterIntroductionConfigData")] public JToken? NelvoMasterIntroductionConfigDataModel { get; set; }
    [JsonProperty("gameplayConfig_featureToggles_nelvoMaster_removalRoomComplete")]
    public NelvoMasterRemovalRoomCompleteEnabled? NelvoMasterRemovalRoomCompleteEnabled { get; set; }
    [JsonProperty("gameplayConfig_featureToggles_lotusCorrection")] public LotusCorrectionEnabled? LotusCorrectionEnabled { get; set; }
    [AdminOnly, JsonProperty("tutorials")] public RootFieldsTutorials? Tutorials { get; set; }
    [AdminOnly, JsonProperty("preBoostersPlacements")] public Dictionary<string, PreBoosterPlacement>? PreBoosterPlacementData { get; set; }
    [AdminOnly, JsonProperty("superBooster")] public JToken? SuperBoosterConfigDataByName { get; set; }
    [AdminOnly, JsonProperty("areYouSure")] public AreYouSureConfigData? AreYouSureConfigData { get; set; }
    [AdminOnly, JsonProperty("rewardedAdsV2")] public JToken? RewardedAdsConfigData { get; set; }
    [AdminOnly, JsonProperty("secondaryRewardedAds")] public JToken? SecondaryRewardedAdsConfigData { get; set; }
    /// <summary>
    /// Distinct from DailyPuzzle, whose key is "dailyPuzzle". With key texts alone, that section
    /// can be read while this one stays null, so code using both must not infer one from the other.
    /// </summary>
    [AdminOnly, JsonProperty("dailyPuzzleSettings")] public DailyPuzzleSettings? DailyPuzzleSettings { get; set; }
    /// <summary>
    /// Null is possible at each level below this too: the ftueUnlock wrapper, its elements, the
    /// priority list and the four dictionaries are all nullable.
    /// </summary>
    [AdminOnly, JsonProperty("levelCompleteFeatureUnlock")] public FeatureUnlockConfigData? LevelCompleteFeatureUnlock { get; set; }
    [AdminOnly, JsonProperty("clientFiles")] public ClientFiles? ClientFiles { get; set; }
    /// <summary>
    /// The defaults in HoleGameSettingsConfig apply only once an object exists; with the key
    /// missing, this is null and they aren't available. Within a sent object, omitted members keep
    /// their defaults: a timer that sends only Star1 as 50 still has Star2 at 120. Sent hole levels
    /// are appended to the 12 default ones, so sending two gives 14.
    /// </summary>
    [AdminOnly, JsonProperty("holeGameplayGameSettings")] public HoleGameSettingsConfig? HoleGameSettings { get; set; }
    /// <summary>
    /// Json.NET by itself throws on a key that isn't a member of the enum. Skipping unknown names
    /// takes a serializer that has DictionaryEnumKeyJsonConverter registered for exactly this pair
    /// of key and value types.
    /// </summary>
    [AdminOnly, JsonProperty("boostersConfig")] public Dictionary<BoosterType, GenericBoosterConfig>? BoostersConfig { get; set; }
    /// <summary>
    /// Needs its own closed converter type, as the one for BoosterType doesn't match this
    /// dictionary.
    /// </summary>
    [AdminOnly, JsonProperty("preBoostersConfig")] public Dictionary<PreBoosterKind, GenericPreBoosterConfig>? PreBoostersConfig { get; set; }
    [AdminOnly, JsonProperty("powers_config")] public JToken? PowersConfig { get; set; }
    [AdminOnly, JsonProperty("contentPacks")] public JToken? ContentPacks { get; set; }
    /// <summary>
    /// Not nested in ContentPacks but a key of its own, so either can arrive without the other.
    /// </summary>
    [AdminOnly, JsonProperty("contentPacksItems")] public JToken? ContentPackAssetsConfig { get; set; }
    [AdminOnly, JsonProperty("interstitialAds")] public JToken? InterstitialAdsConfig { get; set; }
    [AdminOnly, JsonProperty("rewardedAdUnits")] public JToken? RewardedAdUnits { get; set; }
    [AdminOnly, JsonProperty("interstitialAdUnits")] public JToken? InterstitialAdUnits { get; set; }
}
