/*
 * Keeps the tabs of a promotion up to date and reports when a stage is completed or unlocked.
 * UpdateData supplies the config and UpdateViewData the offers on screen; the other methods work
 * from these two, and until they are set the lists of offers and tabs are empty. A purchase passes
 * through OnPurchaseCompleted and a claim through OnPurchaseClaimed, which raises
 * StageAnalyticSignal for the statistics.
 */
using System.Globalization;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Offers on tabs: each tab has a head, which is an offer itself.</summary>
public sealed class PromotionTabsManagement(ILogger logger)
{
    private const int HoursOfADay = 24;

    private PromotionLiveOpConfig? _config;
    private PromotionViewData? _promotionViewData;

    public List<PromotionOfferViewData> TabsViewData => [.. Offers.Where(static offer => offer.IsTab)];
    public List<PromotionLiveOpOffersData> TabsData => [.. (_config?.Offers ?? []).Where(static offer => offer.Mission is { IsTab: true })];

    private PromotionOfferViewData[] Offers => _promotionViewData?.OffersData ?? [];

    public int GetTotalTabs() => TabsData.Count;
    public int GetLastUnlockedTab() => _promotionViewData?.LastAvailableTab ?? 1;
    public void UpdateData(PromotionLiveOpConfig config) => _config = config;

    public TabViewData CreateTabMissionViewData(MissionData mission)
    {
        var (type, number) = (TabTitleType.Other, (double)mission.TabIndex);
        // The interval is multiplied by the tab's index: 48 hours and tab 3 give Day "6", while
        // 0.5 hours and tab 3 give Hour "1.5". Days are rounded to whole ones, halves to the even
        // number, so 60 hours count as 2 days.
        if (_config?.Config is { UnlockTabsType: UnlockTabsType.TimeInterval, TimeIntervalHours: var hours })
            (type, number) = hours >= HoursOfADay
                ? (TabTitleType.Day, Math.Round(hours / HoursOfADay) * mission.TabIndex)
                : (TabTitleType.Hour, hours * mission.TabIndex);
        return new TabViewData { TabTitleType = type, TabNumber = number.ToString("0.#", CultureInfo.InvariantCulture) };
    }

    public void UpdateViewData(PromotionViewData viewData)
    {
        // Stored first, because Offers and IsTabCompleted read this field in the loop below.
        _promotionViewData = viewData;
        foreach (var tab in TabsViewData.Select(static offer => offer.MissionData).OfType<TabViewData>())
        {
            tab.AllTabOffersConsumed.Value = IsTabCompleted(tab.TabIndex);
            tab.ClaimableOffersCount.Value = Offers.Count(
                offer => offer is { IsTab: false, MissionData: { } mission, PaymentData.CanPurchase: true } && mission.TabIndex == tab.TabIndex);
        }
        // The last tab in array order that is consumed or can be taken wins, even if an earlier
        // one is still closed; without such a tab it is 1.
        viewData.LastAvailableTab = TabsViewData.FindLast(static offer => offer.IsConsumed || offer.PaymentData.CanPurchase)?.MissionData!.TabIndex
            ?? 1;
    }

    /// <summary>
    /// The tab's own head is left out, and a tab index that no offer has counts as completed.
    /// </summary>
    public bool IsTabCompleted(int tabIndex) =>
        Array.TrueForAll(Offers, offer => offer.MissionData == null || offer.IsTab || offer.MissionData.TabIndex != tabIndex || offer.IsConsumed);

    public void OnPurchaseCompleted(PromotionLiveOpOffersData offer)
    {
        if (offer.Mission is not { } mission || !IsTabCompleted(mission.TabIndex))
            return;
        if (FindTab(mission.TabIndex)?.MissionData is TabViewData tab)
            tab.AllTabOffersConsumed.Value = true;
        else
            logger.Error($"Can't find tab view data of index {mission.TabIndex}", "promotions");
    }

    public void OnPurchaseClaimed(PromotionLiveOpOffersData offer)
    {
        // Marked before the check below, so that the claim of a tab's last offer completes the
        // tab.
        if (Array.Find(Offers, known => known.OfferId == offer.Id) is { } claimed)
            claimed.IsConsumed = true;
        if (offer.Mission is not { } mission)
            return;
        if (IsTabCompleted(mission.TabIndex))
            ReportTab("stage_completed", mission.TabIndex);
        var next = mission.TabIndex + 1;
        if (_config!.Config is { UnlockTabsType: UnlockTabsType.TimeInterval }
            || TabsData.Find(tab => tab.Mission!.TabIndex == next) is not { } nextData || FindTab(next) is not { } nextView)
            return;
        var isLocked = _promotionViewData!.OffersHandlingStrategy!
            .IsOfferLocked(nextData, [.. Offers.Where(previous => previous.OfferIndex < nextData.Index)]);
        // The view still holds the old lock state while the strategy works out the new one, so a
        // difference marks the moment of unlocking.
        if (nextView.IsOfferLocked.Value && !isLocked)
            ReportTab("stage_unlocked", next);
    }

    private PromotionOfferViewData? FindTab(int tabIndex) => TabsViewData.Find(tab => tab.MissionData!.TabIndex == tabIndex);

    private void ReportTab(string what, int tabIndex) =>
        SignalBus.Get<StageAnalyticSignal>().Invoke(new(what, _promotionViewData!.Id, tabIndex, _config!, _promotionViewData));
}
