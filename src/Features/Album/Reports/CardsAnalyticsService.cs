/*
 * Turns signals from the album's screens and popups into analytics events, and adds pack details
 * to the reports that other code makes about earned gifts and tooltips. InitializeAsync sets up
 * the few listeners that must work without an album; the one for a changed event ends the album's
 * listeners and, if an album is active, sets up new ones. Handlers then combine groups of fields
 * and hand them to Report, which merges and sends them. Base and the other album fields come from
 * the provider of the current event, so code that can run without an active album checks IsActive
 * first.
 */
using System.Globalization;
using Core.Analytics;
using Data;
using Modules.CardsInventory.Runtime.Services;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Modules.CardsLiveOp.Analytics;

/// <summary>Reports what players see and do in the album. If a key is added twice, the last value counts.</summary>
public sealed partial class CardsAnalyticsService(
    CardsActiveEvent album, CardsDataProviderFactory providers, PackAnalyticsProvider packs, EventMaker events, ILogger logger)
    : AnalyticsServiceBase(events), IEconomyReportPart
{
    private const string AlbumPage = "album_page";

    /// <summary>
    /// Holds only the listeners that belong to the active album. It is replaced as a whole when the
    /// event changes, and is never null, so End can be called at any time.
    /// </summary>
    private Listeners _album = new();

    /// <summary>
    /// Asked for again on each read, so that a new round's id takes effect at once. Don't keep the
    /// result in a field.
    /// </summary>
    private ICardsDataProvider Cards => providers.Create(album.EventId);

    /// <summary>
    /// These four stay outside _album. The first one rebuilds _album, and the others report things
    /// that can also happen when no album is active.
    /// </summary>
    public override Task InitializeAsync()
    {
        Listen<CardsUpdateActiveEventSignal>(OnCardsActiveEventUpdate);
        Listen<RewardClaimFailedPopupViewSignal>(OnErrorPopupView);
        Listen<RewardClaimFailedPopupClosedSignal>(OnErrorPopupClosed);
        Listen<AlbumScreenOpenedSignal>(OnCardSectionClicked);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _album.End();
        return base.DeinitializeAsync();
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // Adds nothing unless ExtraInfo holds the pack's id as a string: a missing key gives null,
        // which fails the type check just as another type does.
        if (album.IsActive && gift.giftType == GiftType.Pack && payload.ExtraInfo?.GetValueOrDefault("pack_id") is string pack)
            earned.AddParams(Cards.GetPackEarnedParams(pack, gift.amount, addExtraParams: true));
    }

    /// <summary>
    /// Adds to a dictionary that the caller owns and may already have filled. A tooltip about one
    /// pack gets the pack's type and id, and a chest gets amounts summed over its packs.
    /// </summary>
    public void DescribeTooltip(Dictionary<string, object?> told, ITooltipData tooltip)
    {
        if (!album.IsActive)
            return;
        if (tooltip is RewardInfoTooltipData<GenericRewardPackData> { Data.Name: var alone } && Cards.TryGetPackConfigById(alone, out var config))
        {
            told["pack_type"] = CardsDataUtility.GetPackTypeString(config.Tooltip);
            told["pack_id"] = alone;
        }
        foreach (var pack in tooltip is RewardsTooltipData chest ? RewardsUtil.GetPackRewards(chest.Rewards) : [])
        {
            // Packs that share a key are added up: amounts of 2 and 3 give 5, on top of what the
            // caller had there. Both casts unbox, so the values under these keys must be ints; a
            // long or a null would throw.
            foreach (var (key, amount) in Cards.GetPackEarnedParams(pack.Name, pack.Amount, addExtraParams: false) ?? [])
                told[key] = (int)(told.GetValueOrDefault(key) ?? 0) + (int)amount!;
        }
    }

    private void OnCardsActiveEventUpdate(string eventId)
    {
        // The former listeners must end before the field is replaced. Otherwise they would stay
        // subscribed with nothing left to end them, and each signal would be reported twice.
        _album.End();
        _album = new();
        // The album's state decides, not the id in the signal. Without an active album the new,
        // empty Listeners stays in place.
        if (!album.IsActive)
            return;
        ListenToSets();
        ListenToCards();
        ListenToPopups();
    }

    private void ListenToSets()
    {
        _album.Listen<SetIconClickedSignal>((SetViewData set) => Report("set_clicked", Base, SetOf(set), ProgressOf(set)));
        // The signal carries the set as a plain object, so whoever raises it must pass a
        // SetViewData, or the cast throws.
        _album.Listen<SetFocusedSignal>((string source, object set) => OnSetFocused(source, (SetViewData)set));
        // The switch has no default arm, so a new ClickedArrow value needs its own reason here, or
        // the report throws.
        _album.Listen<SetNavigationClickedSignal>((ClickedArrow arrow, SetViewData set) => Report("seasonal_navigation_clicked", Base, SetOf(set),
            new()
            {
                ["reason"] = arrow switch { ClickedArrow.Left => "left_arrow", ClickedArrow.Right => "right_arrow", ClickedArrow.None => "swipe" },
            }));
        // Progress comes after ProgressOf, so total_cards_collected and unique_cards_collected are
        // the album's counts here, while set_completed_ind is still the set's.
        _album.Listen<SetCompletedPopupDisplayedSignal>((SetViewData set) =>
            Report(
                "set_completed_popup_displayed", Base, SetOf(set), ProgressOf(set),
                Progress, Stars, new() { ["reward_value"] = GetRewardValue(set.Rewards) }));
        _album.Listen<AlbumCompletedPopupDisplayedSignal>(OnAlbumCompletedPopup);
        _album.Listen<AlbumCompletedPopupClickedSignal>(() =>
            Report(
                "album_completed_popup_clicked", Base, RewardsOf(Cards.GetAlbumGrandPrize()),
                new() { ["reward_value"] = GetRewardValue(Cards.GetTotalAlbumRewards()) }));
        _album.Listen<AlbumViewActiveSignal>(OnAlbumOpened);
        _album.Listen<AlbumInfoButtonClickedSignal>((string button, int? page) =>
            Report(
                "feature_info_popup_clicked",
                Base,
                new() { ["source"] = AlbumPage, ["clicked_button"] = button, ["type"] = Cards.EventType, ["step"] = page }));
        // Steps are sent one higher than the page: page 0 is reported as step 1.
        _album.Listen<AlbumInfoPopupImpressionSignal>((int page) =>
            Report("feature_info_popup_impression", Base, new() { ["source"] = AlbumPage, ["step"] = page + 1, ["type"] = Cards.EventType }));
        _album.Listen<AlbumInfoPopupClosedSignal>((int page) => Report("feature_info_popup_closed", Base,
            new() { ["source"] = AlbumPage, ["step"] = page + 1, ["clicked_button"] = "album_info_popup_close_button", ["type"] = Cards.EventType }));
    }

    private void ListenToPopups()
    {
        _album.Listen<CardsTutorialStepCompletedSignal>((CardsTutorialStepCompletePayload step) =>
            Report("ftue_step_completed", Base, Kind, new() { ["step"] = step.Step, ["name"] = step.StepName }));
        _album.Listen<CardsSpecialEventPopupDisplayedSignal>(
            (CardsSpecialEventPopupBasePayload popup) => Report("special_event_popup_displayed", Base, Kind, PopupOf(popup)));
        _album.Listen<CardsSpecialEventPopupClosedSignal>(
            (CardsSpecialEventPopupBasePayload popup) => Report("special_event_popup_closed", Base, Kind, PopupOf(popup)));
        _album.Listen<CardsSpecialEventPopupClickedSignal>(OnSpecialEventPopupClicked);
        _album.Listen<HelpCenterPopupDisplayed>((TooltipAnalyticData data) => OnHelpCenter("help_center_popup_displayed", data));
        _album.Listen<HelpCenterPopupClicked>((TooltipAnalyticData data) => OnHelpCenter("help_center_popup_clicked", data));
        // Trading popups share their report names with the special event popups above. The fields
        // from TradingOf, such as the friend's id, tell them apart.
        _album.Listen<TradingPopupDisplayedSignal>((TradingPopupEventPayload popup) =>
            Report(
                "special_event_popup_displayed", Base, Kind, PopupOf(popup),
                new() { ["total_friends_number"] = popup.FriendsCount }, TradingOf(popup)));
        _album.Listen<TradingPopupClickedSignal>((TradingPopupEventPayload popup) => Report("special_event_popup_clicked", Base, Kind, PopupOf(popup),
            new() { ["clicked_button"] = popup.ClickedButton }, CardOf(popup.CardId, withType: false),
            SetOf(Cards.GetSetDataByCardId(popup.CardId)), TradingOf(popup)));
        _album.Listen<TradingPopupClosedSignal>(
            (TradingPopupEventPayload popup) => Report("special_event_popup_closed", Base, Kind, PopupOf(popup), TradingOf(popup)));
    }

    private void OnErrorPopupView(Dictionary<string, object>? told) => OnErrorPopup("error_popup_view", told);
    private void OnErrorPopupClosed(Dictionary<string, object>? told) => OnErrorPopup("error_popup_closed", told);

    private void OnErrorPopup(string name, Dictionary<string, object>? told)
    {
        // Copied only to get values of a nullable type, which Report asks for.
        var extra = (told ?? []).ToDictionary(static pair => pair.Key, static pair => (object?)pair.Value);
        // The popup's own fields may replace the general type, but the last group wins over them:
        // without an album, the reason is no_active_event whatever the popup gave. Base isn't read
        // in that case.
        Report(name, new() { ["type"] = CardsLiveOpConst.CardsEventType }, extra, album.IsActive ? Base : new() { ["reason"] = "no_active_event" });
    }

    /// <summary>
    /// Also sent when there is no album to enter; then it lacks the Base fields, and is_eligible is
    /// 0.
    /// </summary>
    private void OnCardSectionClicked(string eventId, string state) =>
        Report("enter_cards_section_clicked", album.IsActive ? Base : [], new() { ["page_name"] = state, ["is_eligible"] = album.IsActive ? 1 : 0 });

    /// <summary>
    /// Sends the accumulated stars and the bar's progress under the keys that Stars and Progress
    /// use for the album, but counted over this set's cards alone.
    /// </summary>
    private void OnSetFocused(string source, SetViewData set) => Report("set_opened", Base, SetOf(set), ProgressOf(set), new()
    {
        ["source"] = source,
        ["acc_unique_rarity_collected"] = CardsDataUtility.GetAccumulatedUniqueRarityCollected(set.CardsData.Values),
        ["season_bar_progress"] = Share(CardsDataUtility.GetSetProgressBar(set)),
        ["reward_value"] = GetRewardValue(set.Rewards),
    });

    /// <summary>
    /// The two values differ in scope: coins_amount is the worth of the grand prize, and
    /// reward_value the worth of what GetTotalAlbumRewards returns.
    /// </summary>
    private void OnAlbumCompletedPopup() =>
        Report("album_completed_popup_displayed", Base, Progress, RewardsOf(Cards.GetAlbumGrandPrize()), Stars, new()
        {
            ["total_sets_completed"] = album.TotalSetsCompleted,
            ["coins_amount"] = GetRewardValue(Cards.GetAlbumGrandPrize()),
            ["reward_value"] = GetRewardValue(Cards.GetTotalAlbumRewards()),
        });

    private void OnAlbumOpened(string source) => Report("album_opened", Base, Progress, RewardsOf(Cards.GetAlbumGrandPrize()), Stars, new()
    {
        ["source"] = source,
        ["total_sets_completed"] = album.TotalSetsCompleted,
        ["total_sets"] = album.TotalSetAmount,
        ["sets_rewards"] = Cards.GetAlbumSetsReward(),
        ["sets_status"] = Cards.GetSetStatusJson(),
        ["most_wanted"] = Cards.GetSetWithMissingCardAnalytic(),
    });

    private void OnSpecialEventPopupClicked(CardsSpecialEventPopupClickedPayload popup)
    {
        // A popup without rewards sends no reward_value at all, rather than 0.
        var rewards = popup.Rewards == null ? [] : RewardsOf(popup.Rewards);
        if (popup.Rewards != null)
            rewards["reward_value"] = GetRewardValue(popup.Rewards);
        // Pack fields are written after the reward fields, so they replace those with the same
        // key.
        foreach (var pack in RewardsUtil.GetPackRewards(popup.Rewards?.Rewards ?? []))
        {
            foreach (var (key, value) in Cards.GetPackEarnedParams(pack.Name, pack.Amount, addExtraParams: false) ?? [])
                rewards[key] = value;
        }
        Report(
            "special_event_popup_clicked", Base, Kind, PopupOf(new(popup.PageName, popup.Source)),
            new() { ["clicked_button"] = popup.ClickedButton }, rewards);
    }

    /// <summary>
    /// The event is the one in the tooltip's data, not the active album, so Base isn't used. The
    /// extras come first and can't replace the three fields after them.
    /// </summary>
    private void OnHelpCenter(string name, TooltipAnalyticData data) => Report(name,
        (data.ExtraAnalytics ?? []).ToDictionary(static pair => pair.Key, static pair => (object?)pair.Value),
        new() { ["type"] = "pack", ["event_id"] = data.EventId, ["event_name"] = data.EventName });

    /// <summary>
    /// Merges the groups from left to right into one dictionary before sending. If the first has
    /// source_event_id "a" and a later one has "b", only "b" is sent. Put general groups first and
    /// the ones that must win last, and pass an empty group rather than null.
    /// </summary>
    private void Report(string name, params ReadOnlySpan<Dictionary<string, object?>> groups)
    {
        var told = new Dictionary<string, object?>();
        foreach (var group in groups)
        {
            foreach (var (key, value) in group)
                told[key] = value;
        }
        CreateEvent(name).AddParams(told).Send();
    }

    /// <summary>
    /// Always four decimals with a point, whatever the device's language: a half becomes "0.5000"
    /// and a third "0.3333".
    /// </summary>
    private static string Share(float share) => share.ToString("F4", CultureInfo.InvariantCulture);
    /// <summary>
    /// Adds up the coin value of each gift after equal gifts are aggregated, so gifts worth 100 and
    /// 50 give 150. No rewards give 0, and a sum beyond the range of int throws instead of
    /// wrapping.
    /// </summary>
    private static int GetRewardValue(GenericRewardsData? rewards) =>
        rewards == null ? 0 : RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards).Sum(GiftUtil.GetValueOfGiftInCoin);
}
