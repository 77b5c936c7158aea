/*
 * Tells why the player is granted something and carries the extra values that analytics get with
 * it. A caller picks a reason, builds a payload through one of the two factories, and may then add
 * or remove extras by key. AsText turns the reason into the reported name, so renaming an enum
 * member can change what is reported.
 */
namespace Modules.Gift.Scripts;

/// <summary>Why something was granted.</summary>
public enum InventoryUpdateReason
{
    /// <summary>
    /// The numbers are written out, so members can be moved without changing their values. Zero is
    /// also what a payload has when no reason was set, and AsText then returns null.
    /// </summary>
    Unknown = 0,
    PerProgress = 1,
    EveryWinStreak = 2,
    DavereVuvuvevido = 3,
    GoldenCollection = 4,
    LevelChest = 5,
    ContentChest = 6,
    Rewarded = 7,
    TreasureHunt = 8,
    NelvoPass = 9,
    IAP = 10,
    SentRemotely = 11,
    RoomReward = 12,
    GemReward = 13,
    Deeplink = 14,
    PremiumPass = 15,
    NelvoMasters = 16,
    WelcomeBack = 17,
    EndlessTreasure = 18,
    NotifyRewardSystem = 19,
    DailyPuzzle = 20,
    PurchasedWithCoin = 21,
    DailyRewardWelcomeBack = 22,
    IAPSoftCurrency = 23,
    IAPFree = 24,
    MassComp = 25,
    GenericProgress = 26,
    AccumulatedRewards = 27,
    TimeBasedReward = 28,
    FreePrebooster = 29,
    VanityStageCompleted = 30,
    VanitySeasonCompleted = 31,
    EndTournamentRound = 32,
    AreYouSurePlayOn = 33,
    DailyQuestMissionComplete = 34,
    Dailyquest = 35,
    CooldownFinished = 36,
    SkipCooldown = 37,
    InviteFriendsWelcomeChallengeCompleted = 38,
    InviteFriendsFriendsJoined = 39,
    InviteFriendsFacebookFriendConnected = 40,
    NelvoPassV2 = 41,
    SeasonalAlbumSetCompleted = 42,
    SeasonalAlbumAlbumCompleted = 43,
    SeasonalAlbumEventStarted = 44,
    AchievementUnclaimedRewards = 45,
    MilestoneRewards = 46,
    LevelGoalTilesLeft = 47,
    GiftReceived = 48,
    MiniGame = 49,
    InLevelReward = 50,
    InterstitialAds = 51,
    Collection = 52,
    ActivationReward = 53,
    BonusLevel = 54,
    PlayOffline = 55,
    SaveThePiggyProgress = 56,
    BonusRewardedVideo = 57,
}

/// <summary>
/// Reasons without an arm of their own are reported under the member's name: PerProgress gives
/// "PerProgress", while BonusLevel gives "bonus_level". A number that no member has comes out as
/// digits, so 99 gives "99".
/// </summary>
public static class InventoryUpdateReasons
{
    /// <summary>Returns the name used in analytics, or null for an unknown reason.</summary>
    public static string? AsText(this InventoryUpdateReason reason) => reason switch
    {
        InventoryUpdateReason.Unknown => null,
        InventoryUpdateReason.NelvoPassV2 => "pass&seasonal_pass",
        InventoryUpdateReason.LevelGoalTilesLeft => "level_goal_tiles_left",
        InventoryUpdateReason.Collection => "collection",
        InventoryUpdateReason.BonusLevel => "bonus_level",
        InventoryUpdateReason.SaveThePiggyProgress => "save_the_piggy_progress",
        _ => reason.ToString(),
    };
}

/// <summary>Why the player gets something, and what else analytics are told about it.</summary>
[Serializable]
public sealed class InventoryUpdatePayload
{
    public InventoryUpdateReason Reason { get; set; }
    /// <summary>
    /// Null if the payload was built without a factory and nothing was added yet.
    /// </summary>
    public Dictionary<string, object?>? ExtraInfo { get; set; }
    public Dictionary<string, object?>? ExtraInfoStreaming { get; set; }

    /// <summary>The grant belongs to the level that was just won: reports take their values from that level, not from the next one.</summary>
    public bool IsWithCachedDefaults { get; set; }
    public string? DynamicCurrencyName { get; set; }

    public static InventoryUpdatePayload CreateInventoryUpdate(InventoryUpdateReason reason, bool isWithCachedDefaults) =>
        CreateInventoryUpdateForDynamicCurrency(reason, "", isWithCachedDefaults);

    /// <summary>
    /// Gives each payload new dictionaries, so extras added to one grant don't show up in another.
    /// </summary>
    public static InventoryUpdatePayload CreateInventoryUpdateForDynamicCurrency(
        InventoryUpdateReason reason, string dynamicCurrencyName, bool isWithCachedDefaults) =>
        new()
        {
            Reason = reason,
            ExtraInfo = [],
            ExtraInfoStreaming = [],
            IsWithCachedDefaults = isWithCachedDefaults,
            DynamicCurrencyName = dynamicCurrencyName,
        };

    /// <summary>
    /// Creates the dictionary if it is missing. A key that is already there gets the new value
    /// instead of causing an error.
    /// </summary>
    public void AddExtraInfo(string key, object? value) => (ExtraInfo ??= [])[key] = value;
    /// <summary>
    /// Does nothing if the key or the whole dictionary is missing.
    /// </summary>
    public void RemoveExtraInfo(string key) => ExtraInfo?.Remove(key);
    public void AddExtraInfoStreaming(string key, object? value) => (ExtraInfoStreaming ??= [])[key] = value;
}
