/*
 * Builds one head view per tab offer of a promotion and keeps them by tab index, so that the popup
 * can address a tab by number alone. The constructor fetches, fills and initializes the views;
 * afterwards SelectTab moves the selection, and the other methods pass a purchase or an unlock
 * animation on to one head. An unknown index is met in different ways: SelectTab throws,
 * TryPurchaseTab logs, and the animation methods ignore it.
 */
namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The heads of a popup's tabs.</summary>
public sealed class PromotionTabsView
{
    private readonly Dictionary<int, PromotionTabMissionView> _tabViews = [];
    private readonly PromotionViewData _data;
    private readonly ILogger? _logger;
    private PromotionTabMissionView? _selectedTab;

    public PromotionTabsView(
        PromotionViewData data, OfferViewProvider viewProvider, Action<PromotionOfferClickedData> purchaseClickedCallback, ILogger? logger)
    {
        _data = data;
        _logger = logger;
        foreach (var offer in (data.OffersData ?? []).Where(static offer => offer.IsTab))
        {
            if (viewProvider.GetView(offer.DisplayType, parent: null) is not PromotionTabMissionView view)
                throw new InvalidOperationException(
                    $"Offer {offer.OfferId} is a tab offer, with display type {offer.DisplayType}. but the view is not a PromotionTabMissionView or not tab prefab.");
            // The first offer of a tab index wins. A second one is logged, and its view goes back
            // to the provider before it gets data or a callback.
            if (!_tabViews.TryAdd(offer.MissionData!.TabIndex, view))
            {
                logger?.Error($"Tab {offer.MissionData.TabIndex} is already exist on promotion view {data.Id}", "promotions");
                viewProvider.ReleaseView(view);
                continue;
            }
            view.SetPurchaseButtonClickedCallback(purchaseClickedCallback);
            view.SetData(offer);
            view.InitializeView();
        }
    }

    public void SelectTab(int tabIndex)
    {
        // Looked up before the old tab is unselected, so that an unknown index throws and leaves
        // the selection as it was.
        var tab = _tabViews.GetValueOrDefault(tabIndex) ?? throw new InvalidOperationException(NotFound(tabIndex));
        _selectedTab?.ExecuteUnselected();
        _selectedTab = tab;
        tab.ExecuteSelected();
    }

    public void TryPurchaseTab(int tabIndex)
    {
        if (_tabViews.TryGetValue(tabIndex, out var tab))
            tab.TryPurchaseTab();
        else
            _logger?.Error(NotFound(tabIndex), "Promotions");
    }

    public void PlayUnlockAnimation(int tabIndex, bool immediate, bool selectTab)
    {
        if (!_tabViews.TryGetValue(tabIndex, out var tab))
            return;
        if (immediate)
            tab.PlayImmediateUnlockAnimation(selectTab);
        else
            tab.PlayUnlockAnimation().Forget();
    }

    public Vector3 GetTabUnlockAnimationItemHolderPosition(int tabIndex) =>
        _tabViews.GetValueOrDefault(tabIndex)?.UnlockAnimationItemHolderPosition ?? default;

    private string NotFound(int tabIndex) => $"Tab view index {tabIndex} not found on promotion view {_data.Id}";
}
