using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Milestones;
using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

public enum OfferPaymentKind
{
    /// <summary>Coins, or nothing at all.</summary>
    Virtual = 0,

    /// <summary>Money, through the device's store.</summary>
    Real = 1,
}

public enum OfferCurrencyKind
{
    Coins = 0,
    Free = 1,
}

public enum UnlockTabsType
{
    PreviousIndex = 0,
    StageCompletion = 1,
    TimeInterval = 2,
    BlockLinear = 3,
}

public enum TabTitleType
{
    Day = 0,
    Hour = 1,
    Other = 2,
}

/// <summary>Which offers can be had now, given those before them.</summary>
public enum OfferTypeStrategy
{
    Sequential = 0,
    Parallel = 1,
    PickOne = 2,
}

/// <summary>Where in the lobby the promotion's icon stands.</summary>
public enum BadgeSide
{
    Right = 0,
    Left = 1,
    Top = 2,
}

/// <summary>One promotion, as the backend describes it. Times are server times in milliseconds.</summary>
public sealed class PromotionLiveOpConfig : ITimedLiveOpData, ILockedLiveOpData
{
    /// <summary>The type of those that can always be had.</summary>
    public const string Permanent = "permanent_promotion";

    public string Name = "";

    /// <summary>Other features look after promotions of their own types.</summary>
    public string Type = "";
    public string SubType = "";
    public string GroupType = "";
    public long StartDate;
    public long EndDate;

    /// <summary>The lower is shown first.</summary>
    public int? Priority;
    public bool IsPickOne;
    public OfferTypeStrategy OfferTypeStrategy;
    public List<LiveOpTriggerData> DisplayTriggers = [];
    public LiveOpThemeData? Theme;
    public List<PromotionLiveOpOffersData> Offers = [];
    [JsonProperty("uiKeys")] public List<DynamicLocalizationData>? DynamicLocalizationList;
    public bool DisplayIcon = true;
    public BadgeSide BadgeSide;

    /// <summary>True if the promotion's progress is that of the last offer's mission.</summary>
    public bool HasMission;
    public EventProgressBarData? EventProgressBar;
    public PromotionLiveOpConfigData? Config;
    public List<OffersGroup>? OffersGroups;

    string ILockedLiveOpData.EventType => Type;
    string ILockedLiveOpData.EventSubType => SubType;
    long ITimedLiveOpData.StartDate => StartDate;
    long ITimedLiveOpData.EndDate => EndDate;
    int? ITimedLiveOpData.Priority { get => Priority; set => Priority = value; }
}

/// <summary>One thing that can be had.</summary>
public sealed class PromotionLiveOpOffersData
{
    public string Id = "";

    /// <summary>The store's product, for an offer that costs money.</summary>
    public string? Sku;

    /// <summary>The number that the backend uses; its place among the offers may be another.</summary>
    public int Index;
    public int MilestonePoints;
    [JsonProperty("gifts"), JsonConverter(typeof(PromotionOfferRewardsJsonConverter))] public GenericRewardsData? LegacyRewards;
    [JsonProperty("rewardsV2"), JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards;
    [JsonProperty("rewardsV2PerLimitBuy"), JsonConverter(typeof(GenericRewardsJsonConverter))] public List<GenericRewardsData>? RewardsWithLimit;
    public PromotionLiveOpLimitData Limit = new(0, 1);
    public PromotionLiveOpPaymentData Payment = new(OfferPaymentKind.Virtual, 0, OfferCurrencyKind.Coins, HardCurrencyConfigId: null);

    /// <summary>The label on a sale, and the number in it.</summary>
    public string? PromotionalSaleKey, PromotionalSaleValue;
    public MissionData? Mission;

    /// <summary>Where offers stand side by side, later ones wait for the last of these.</summary>
    public bool IsBlockLinear;
    public bool IsBlockedByAllPrevious;

    /// <summary>Which template shows it.</summary>
    public int DisplayType;

    /// <summary>The rewards that views show.</summary>
    [JsonIgnore] public GenericRewardsData? ShownRewards => Rewards ?? LegacyRewards;
    [JsonIgnore] public IEnumerable<GenericRewardData> BasicRewards => ShownRewards?.Rewards.OfType<GenericRewardData>() ?? [];
    [JsonIgnore] public bool IsMissionComplete => Mission == null || Mission.Progress >= Mission.TargetProgress;

    /// <summary>The place that reports know it by.</summary>
    [JsonIgnore] public int Step => Mission?.AnalyticsMissionIndex ?? Index + 1;

    /// <summary>The rewards of a purchase, where 1 is the first. Later purchases than there are sets get the last set again.</summary>
    public GenericRewardsData? RewardsOf(int purchase) =>
        RewardsWithLimit is { Count: > 0 } sets ? sets[Math.Clamp(purchase - 1, 0, sets.Count - 1)] : ShownRewards;
}

/// <param name="Max">The offer is used up after so many purchases.</param>
public sealed record PromotionLiveOpLimitData(int Current, int Max);

/// <param name="Price">In coins.</param>
public sealed record PromotionLiveOpPaymentData(OfferPaymentKind Type, int Price, OfferCurrencyKind Currency, string? HardCurrencyConfigId);

/// <param name="RewardsExpirationDays">For how many days after the end earned rewards can still be claimed.</param>
/// <param name="TimeIntervalHours">The hours between two tabs, if tabs open with time.</param>
public sealed record PromotionLiveOpConfigData(
    double RewardsExpirationDays, float TimeIntervalHours, UnlockTabsType UnlockTabsType,
    bool PushDownAfterClaim, bool EndWhenCollectedAllRewards, bool Ftue, bool ButtonEnable);

/// <summary>A task that unlocks an offer.</summary>
/// <param name="IsTab">The offer represents a whole tab.</param>
/// <param name="SpriteName">The name of a picture in the theme.</param>
public sealed record MissionData(
    string? MissionTextKey, string? MissionType, int Progress, int TargetProgress, string[]? MissionTextParams,
    int AnalyticsMissionIndex, int TabIndex, bool IsTab, string? MissionTooltip, string? SpriteName);

/// <param name="OffersIndex">Places among the offers.</param>
public sealed record OffersGroup(string? ID, int Progress, int Index, string? Type, List<int>? OffersIndex);

public sealed class EventProgressBarData
{
    public bool AutoClaim, EvenSpacing;
    public List<MilestoneData>? Milestones;
}
