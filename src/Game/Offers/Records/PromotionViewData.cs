using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Everything that the popup, the lobby's icon and the reports know of one promotion.</summary>
public sealed class PromotionViewData : IIconData, ITimeData, IGenericBadgeIndicatorData, IDynamicTextPopupData
{
    public string Id { get; init; } = "";
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();

    /// <summary>Everything has been collected.</summary>
    public BindableProperty<bool> EventCompleted { get; } = new();
    public int Priority { get; set; }
    public string PromotionName { get; set; } = "";

    /// <summary>Sorted in the order of the configuration.</summary>
    public PromotionOfferViewData[]? OffersData { get; set; }

    /// <summary>The source that opened the popup: a trigger's name, the icon, the menu or the backend.</summary>
    public string? ImpressionSource { get; set; }
    public int LastAvailableTab { get; set; } = 1;
    public IPromotionOffersHandlingStrategy? OffersHandlingStrategy { get; set; }
    public Dictionary<string, object?> AnalyticsPayload { get; } = [];
    public List<DynamicLocalizationData>? DynamicLocalizationList { get; set; }
    public IPromotionPresentationHandlingStrategy? PromotionPresentationHandlingStrategy { get; set; }

    /// <summary>Something waits to be fetched.</summary>
    public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new();
    public bool ClosePopupOnCollectedAllRewards { get; set; } = true;
    public BindableProperty<int> Progress { get; } = new();
    public BindableProperty<int> TargetProgress { get; } = new();
    public MilestoneProgressBarViewData? ProgressBar { get; set; }
    public List<IAsset?>? Sprites { get; set; }
    public List<OffersGroup>? OffersGroups { get; set; }

    /// <summary>The goals of the first group's missions.</summary>
    public List<int> GroupsTargetProgress { get; set; } = [];
}

public sealed class PromotionOfferViewData
{
    public string OfferId { get; set; } = "";
    public int OfferIndex { get; set; }
    public int DisplayType { get; set; }
    public string PromotionName { get; set; } = "";
    public string PromotionId { get; set; } = "";
    public int PurchasesLeft { get; set; }
    public int PurchaseLimit { get; set; }
    public BindableProperty<bool> IsOfferLocked { get; } = new() { Value = true };

    /// <summary>True when the offer can't be had any more.</summary>
    public bool IsConsumed { get; set; }
    public GenericRewardsData? Rewards { get; set; }
    public int MilestonePoints { get; set; }
    public string? PromotionalSaleKey { get; set; }
    public string? PromotionalSaleValue { get; set; }
    public OfferPaymentViewData PaymentData { get; } = new();
    public MissionViewData? MissionData { get; set; }
    public bool IsBlockLinear { get; set; }
    public bool IsBlockedByAllPrevious { get; set; }

    /// <summary>The picture of a point in this popup.</summary>
    public Sprite? MilestoneIcon { get; set; }
    public bool PushDownAfterClaim { get; set; }
    public OfferGroupViewData? GroupViewData { get; set; }

    public bool IsTab => MissionData is { IsTab: true };

    /// <summary>The place that reports know it by.</summary>
    public int Step => MissionData?.AnalyticsMissionIndex ?? OfferIndex + 1;
}

public sealed class OfferPaymentViewData
{
    public OfferPaymentKind PaymentKind { get; set; }
    public OfferCurrencyKind CurrencyKind { get; set; }

    /// <summary>Null until the store has sent the price.</summary>
    public string? Price { get; set; }
    public string? HardCurrencyProductId { get; set; }
    public string? Sku { get; set; }
    public bool CanPurchase { get; set; }
    public bool IsFree => PaymentKind == OfferPaymentKind.Virtual && CurrencyKind == OfferCurrencyKind.Free;
}

/// <param name="IsDisabled">True when its group was taken away before the mission was done.</param>
public sealed record OfferGroupViewData(bool IsLastInGroup, bool IsDisabled);

public class MissionViewData
{
    public string? MissionTextKey { get; set; }
    public string? MissionType { get; set; }
    public int Progress { get; set; }
    public int TargetProgress { get; set; }
    public string[]? MissionTextParams { get; set; }
    public int AnalyticsMissionIndex { get; set; }
    public int TabIndex { get; set; }
    public bool IsTab { get; set; }
    public string? MissionTooltip { get; set; }
    public string? IconSpriteName { get; set; }
    public IAsset? Icon { get; set; }

    public bool IsComplete => Progress >= TargetProgress;
}

/// <summary>The head of a tab.</summary>
public sealed class TabViewData : MissionViewData
{
    public TabTitleType TabTitleType { get; init; }
    public string TabNumber { get; init; } = "";
    public BindableProperty<bool> AllTabOffersConsumed { get; } = new();
    public BindableProperty<int> ClaimableOffersCount { get; } = new();
}

/// <summary>A tap on an offer's button, for the reports. The place is in pixels of the screen.</summary>
public sealed class PromotionOfferClickedData(
    string offerId, string offerButtonText, string clickedButtonIndex, float clickPositionX, float clickPositionY)
{
    public string OfferId => offerId;
    public string OfferButtonText => offerButtonText;
    public string ClickedButtonIndex => clickedButtonIndex;
    public float ClickPositionX => clickPositionX;
    public float ClickPositionY => clickPositionY;
}
