using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.Gift.Scripts;
using Nelvora.Engine;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CardsInventory.Runtime
{
    /// <summary>Another album counts from now on; empty if there is none.</summary>
    public sealed class CardsUpdateActiveEventSignal : Signal<string>;

    /// <summary>The backend has drawn the cards of the next packs.</summary>
    public sealed class CardGenerationReceivedSignal : Signal<CardGenerationResponsePayload>;

    /// <summary>Sent by the album's event when cards have arrived.</summary>
    public sealed class CardsInventoryUpdatedSignal : IdentitySignal<string>;
}

// Signals with a key use the id of the album's event.
namespace Modules.CardsLiveOp.Runtime.Signals
{
    public sealed class CardsEventActivationSignal : IdentitySignal<string, CardsLiveOpData>;

    /// <summary>The packs that waited are open.</summary>
    public sealed class CardsSilentClaimCompletedSignal : Signal;

    /// <summary>Carries the reason: "season_ended".</summary>
    public sealed class CardsEventEndedSignal : Signal<string>;
    public sealed class CardsEndEventActionCompletedSignal : Signal;

    public sealed class AlbumViewDataInitializedSignal : IdentitySignal<string>;
    public sealed record AlbumSetCompleteSignalPayload(CardsLiveOpData LiveOpData, string SetId);

    /// <summary>Sent for each complete set, and again with every change of the album.</summary>
    public sealed class AlbumSetCompletedSignal : IdentitySignal<string, AlbumSetCompleteSignalPayload>;
    public sealed class AlbumCompletedSignal : IdentitySignal<string, CardsLiveOpData>;

    /// <summary>Whether there is something new.</summary>
    public sealed class AlbumBadgeIndicatorUpdateSignal : Signal<bool>;

    /// <summary>Carries the id of the set or the album.</summary>
    public sealed class CardMilestoneFinishedSignal : Signal<CompletionPopupType, string>;

    /// <param name="Pack">Everything that has arrived together.</param>
    /// <param name="OldCardSequence">How many cards had come before it since the last new one.</param>
    public sealed record CardsCollectedAnalyticPayload(AddCardsToInventoryPayload Pack, int TotalNewCards, int OldCardSequence);
    public sealed class CardsCollectedAnalyticSignal : Signal<CardsCollectedAnalyticPayload>;

    /// <param name="CompletedIndicator">True if the card completes its set.</param>
    /// <param name="UniqueCardsCollected">The stars of all different cards.</param>
    public sealed record NewCardCollectedPayload(
        string CardId, string PackId, string PackUuid, int OldCardSequence, InventoryUpdatePayload? InventoryUpdatePayload, bool CompletedIndicator,
        int UniqueCardsCollected, bool IsSilentClaim);
    public sealed class NewCardCollectedSignal : Signal<NewCardCollectedPayload>;

    /// <summary>Carries the album's event and the state of the page.</summary>
    public sealed class AlbumScreenOpenedSignal : Signal<string, string>;
    public sealed class AlbumScreenClosedSignal : IdentitySignal<string>;

    /// <summary>Carries the action that has opened it.</summary>
    public sealed class AlbumViewActiveSignal : Signal<string>;

    /// <summary>Carries the button and, if it belongs to a page, the page's number from 1.</summary>
    public sealed class AlbumInfoButtonClickedSignal : Signal<string, int?>;

    /// <summary>Carries the page's index, which begins at 0.</summary>
    public sealed class AlbumInfoPopupImpressionSignal : Signal<int>;

    /// <summary>Carries the page's index, which begins at 0.</summary>
    public sealed class AlbumInfoPopupClosedSignal : Signal<int>;

    public sealed class SetIconClickedSignal : Signal<SetViewData>;
    public sealed class SetNavigationClickedSignal : Signal<View.ClickedArrow, SetViewData>;
    public sealed class SetPopupCloseButtonClickedSignal : Signal;

    /// <summary>Carries the card's id.</summary>
    public sealed class CardItemClickedSignal : Signal<string>;
    public sealed class CardPopupOpenSignal : Signal<CardViewData, Color>;

    /// <summary>The player has seen the cards of a pack fly to the album's tab.</summary>
    public sealed class CardsFlownToAlbumSignal : Signal;

    /// <summary>The buttons that a card's popup offers.</summary>
    public sealed class TradeCardParams
    {
        /// <summary>1 if it can be sent now, -1 if not before tomorrow.</summary>
        public int IsSend;
        public int IsAsk;
        public int RemainedCardsToSend;
    }

    public sealed class CardPopupFocusedSignal : Signal<CardViewData, TradeCardParams>;
    public sealed class CardPopupCloseSignal : Signal;
    public sealed class SendCardPressedSignal : Signal<CardViewData>;

    /// <summary>Whether the card has gone.</summary>
    public sealed class TradingConfirmationSignal : Signal<bool>;

    public sealed record CardSentAnalyticsPayload(string CardId, string FriendId, string? MyHashedUserId);
    public sealed class CardSentSignal : Signal<CardSentAnalyticsPayload>;

    public record CardsSpecialEventPopupBasePayload(string PageName, string Source);
    public sealed record TradingPopupEventPayload(
        string PageName, string Source, int RemainedCardsToSend, string? CardId,
        int FriendsCount, string? FriendId, string? MyHashedId, string? ClickedButton)
        : CardsSpecialEventPopupBasePayload(PageName, Source);
    public sealed class TradingPopupDisplayedSignal : Signal<TradingPopupEventPayload>;
    public sealed class TradingPopupClickedSignal : Signal<TradingPopupEventPayload>;
    public sealed class TradingPopupClosedSignal : Signal<TradingPopupEventPayload>;

    public sealed record BaseCardEventPayload(string Name, Dictionary<string, object?>? ExtraParams);
    public sealed class SendCardsBaseAnalyticsSignal : Signal<BaseCardEventPayload>;

    public sealed record CardsSpecialEventPopupClickedPayload(string PageName, string Source, string ClickedButton, GenericRewardsData? Rewards);
    public sealed class CardsSpecialEventPopupDisplayedSignal : Signal<CardsSpecialEventPopupBasePayload>;
    public sealed class CardsSpecialEventPopupClickedSignal : Signal<CardsSpecialEventPopupClickedPayload>;
    public sealed class CardsSpecialEventPopupClosedSignal : Signal<CardsSpecialEventPopupBasePayload>;

    public sealed class HelpCenterPopupDisplayed : Signal<TooltipAnalyticData>;
    public sealed class HelpCenterPopupClicked : Signal<TooltipAnalyticData>;
}

namespace Modules.CardsLiveOp.Runtime.View
{
    /// <summary>How the player has turned to another set: none for a swipe.</summary>
    public enum ClickedArrow
    {
        None = 0,
        Left = 1,
        Right = 2,
    }

    public sealed class SetCompletedPopupDisplayedSignal : Signal<SetViewData>;
    public sealed class AlbumCompletedPopupDisplayedSignal : Signal;
    public sealed class AlbumCompletedPopupClickedSignal : Signal;
}

namespace Modules.CardsLiveOp.Runtime.Data
{
    public enum CompletionPopupType
    {
        SetCompleted = 0,
        AlbumCompleted = 1,
    }
}
