/*
 * Runs a promotion popup whose missions are spread over tabs. DisplayOffersOnPopupOpen builds the
 * tab heads and opens the last available tab; later clicks go the same way through StartOpenTab,
 * which cancels the opening before it. An unlock signal puts its tab in _tabsGotUnlocked and then
 * either animates the head at once, sends a pooled item flying from a mission of the tab before,
 * or parks the flight in _tabsAnimating until the points have arrived. When an item lands,
 * OnArrived unlocks the tabs that wait in _tabsGotUnlocked; while _isDuringUnlockAnimation is set,
 * new signals just join them.
 */
using Core.ObjectPool;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.Common.Common.UI;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The tab that is unlocked, and the offer from which the animation starts.</summary>
public sealed record AnimatingTabUnlockData(int TabIndex, PromotionOfferView Source);

/// <summary>
/// Shows missions on tabs, one tab at a time. Completing a tab opens the next one.
/// </summary>
public class TabsPromotionPopupView : DynamicPromotionPopupView, IDisposable
{
    private const string UnlockAnimationItemPoolIdFormat = "UnlockAnimationItemPool_{0}";
    private const int UnlockAnimationItemPoolSize = 3;

    private readonly Queue<int> _tabsGotUnlocked = [];
    private readonly Queue<AnimatingTabUnlockData> _tabsAnimating = [];
    protected AnimatingToTargetItemView? animatingToTargetItemViewPrefab;

    private IObjectPool _poolService = null!;
    private ObjectPoolContext<AnimatingToTargetItemView>? _unlockItems;
    private PromotionTabsView? _promotionTabsView;
    private CancellationTokenSource? _openTabTokenSource;
    private int _selectedTabIndex;

    /// <summary>True while points fly into the bar: the animation that opens a tab waits for them.</summary>
    private bool _shouldQueueTabUnlockAnimation, _isDuringUnlockAnimation;

    private string PoolId => string.Format(UnlockAnimationItemPoolIdFormat, Data.Id);

    [Inject]
    public void Inject(IObjectPool poolService) => _poolService = poolService;

    /// <summary>Calls off the tab that is just opening.</summary>
    public void Dispose()
    {
        GC.SuppressFinalize(this);
        _openTabTokenSource?.Cancel();
        _openTabTokenSource?.Dispose();
        // Set to null so that Dispose can run again: StartOpenTab calls it for each new tab, and
        // OnDestroy once more.
        _openTabTokenSource = null;
    }

    protected override void OnPopupOpen()
    {
        base.OnPopupOpen();
        // Without a template there is no pool; _unlockItems stays null, and OnTabUnlocked then
        // animates the tab head directly.
        if (animatingToTargetItemViewPrefab is { } template)
        {
            _unlockItems = _poolService.Register(new ObjectPoolConfiguration<AnimatingToTargetItemView>
            {
                Id = PoolId,
                PoolIsWarmOnStart = true,
                ActivateOnGet = true,
                PoolElements = [new() { Template = template, InitialAmount = UnlockAnimationItemPoolSize }],
            });
        }
    }

    protected override void SubscribeToSignals()
    {
        base.SubscribeToSignals();
        Listen<PromotionTabClickedSignal>(
            (PromotionTabClickedSignalData clicked) => StartOpenTab(clicked.TabIndex, clicked.DisplayEntranceAnimation).Forget(), Data.Id);
        Listen<PromotionTabUnlockedSignal>((PromotionTabUnlockedSignalPayload payload) => OnTabUnlocked(payload.TabIndex), Data.Id);
        Listen<ProgressBarAnimatingAccumulationItem>(OnPointsFlying, Data.Id);
    }

    protected override PromotionOfferViewData?[] GetVisibleOffers() => Data.OffersData ?? [];

    /// <summary>For each kind of offer, the largest number that one tab has.</summary>
    protected override Dictionary<int, int> GetDisplayTypes() =>
        (Data.OffersData ?? []).Where(static offer => offer.MissionData != null).GroupBy(static offer => offer.DisplayType).ToDictionary(
            static type => type.Key,
            static type => type.GroupBy(static offer => offer.MissionData!.TabIndex).Max(static tab => tab.Count()));

    protected override Task DisplayOffersOnPopupOpen()
    {
        // The heads must exist first, since OpenTab selects one of them before it shows the
        // offers.
        _promotionTabsView = new PromotionTabsView(Data, offerViewProvider!, OnPurchaseClicked, Logger);
        return StartOpenTab(Data.LastAvailableTab, displayEntranceAnimation: true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Dispose();
        if (_unlockItems != null)
            _poolService.Remove(PoolId);
    }

    private async Task StartOpenTab(int tabIndex, bool displayEntranceAnimation)
    {
        if (tabIndex == _selectedTabIndex)
            return;
        // Set before the await, so that a second click on the same tab during its opening is
        // ignored.
        _selectedTabIndex = tabIndex;
        Dispose();
        _openTabTokenSource = new();
        await OpenTab(tabIndex, displayEntranceAnimation, _openTabTokenSource.Token);
    }

    private async Task OpenTab(int tabIndex, bool displayEntranceAnimation, CancellationToken token)
    {
        _promotionTabsView!.SelectTab(tabIndex);
        await DisplayOffers(
            [.. (Data.OffersData ?? []).Where(offer => offer is { MissionData.IsTab: false } && offer.MissionData.TabIndex == tabIndex)],
            displayEntranceAnimation,
            token);
        // By now another tab may have been clicked or the popup destroyed. No purchase may be
        // tried then for a tab that the player has left.
        if (!token.IsCancellationRequested && !IsDestroyed)
            _promotionTabsView.TryPurchaseTab(tabIndex);
    }

    private void OnTabUnlocked(int tabIndex)
    {
        // Enqueued before the check, because a tab that comes during a flight is unlocked by
        // OnArrived, together with the others.
        _tabsGotUnlocked.Enqueue(tabIndex);
        if (_isDuringUnlockAnimation)
            return;
        // The flight starts from the last mission view of the previous tab that has an item
        // holder: for tab 3 a view of tab 2, for tab 0 one of tab 0 itself.
        var source = _offersView
            .OfType<PromotionMissionView>()
            .LastOrDefault(view => view.TabIndex == Math.Max(tabIndex - 1, 0) && view.HasUnlockAnimationItem);
        if (source == null || _unlockItems == null)
        {
            _promotionTabsView?.PlayUnlockAnimation(tabIndex, immediate: false, selectTab: true);
            // Takes only this tab out and keeps the order of the rest, which may still wait for a
            // flight.
            var others = _tabsGotUnlocked.Where(waiting => waiting != tabIndex).ToList();
            _tabsGotUnlocked.Clear();
            others.ForEach(_tabsGotUnlocked.Enqueue);
        }
        else if (_shouldQueueTabUnlockAnimation)
            _tabsAnimating.Enqueue(new(tabIndex, source));
        else
            FlyToTab(new(tabIndex, source));
    }

    private void OnPointsFlying(bool haveArrived)
    {
        _shouldQueueTabUnlockAnimation = !haveArrived;
        while (haveArrived && _tabsAnimating.TryDequeue(out var waiting))
            FlyToTab(waiting);
    }

    private void FlyToTab(AnimatingTabUnlockData unlock)
    {
        var template = animatingToTargetItemViewPrefab!;
        if (_unlockItems?.Get(template.Name) is not { } item)
            return;
        (SceneObject.Parent ?? SceneObject).Add(item.SceneObject);
        // Set only once an item is in hand: OnArrived clears it, and without an item nothing
        // arrives.
        _isDuringUnlockAnimation = true;
        item.Transform.LocalScale = template.Transform.LocalScale;
        unlock.Source.PlayUnblockScenario();
        item.AnimateItemToTarget(
            unlock.Source.UnlockAnimationItemHolderPosition,
            _promotionTabsView!.GetTabUnlockAnimationItemHolderPosition(unlock.TabIndex),
            withScaleUpAndDown: true,
            _ => OnArrived(item), targetScale: default);
    }

    private void OnArrived(AnimatingToTargetItemView item)
    {
        if (IsDestroyed)
            return;
        // The count is read after the dequeue, so only the last tab is selected. With 2 and 3
        // waiting, 2 unlocks with selectTab false and 3 with true.
        while (_tabsGotUnlocked.TryDequeue(out var tab))
            _promotionTabsView?.PlayUnlockAnimation(tab, immediate: true, selectTab: _tabsGotUnlocked.Count == 0);
        _unlockItems?.Return(item);
        _isDuringUnlockAnimation = false;
    }
}
