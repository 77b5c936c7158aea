/*
 * Runs the island popup, from its data to the purchase of an item and the finale. Initialize hands
 * the holders their data and starts listening; ShowAsync sets the camera and lets the holders make
 * their items. VanityIslandPreviewItemSignal starts PreviewItemFocus, which locks the island,
 * flies to the holder, awaits its offer and flies back, with the completion flow after the last
 * item. Other screens lock the island through VanityIslandLockUIToggleSignal, and it is free again
 * when no requester is left.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Storage;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using UI.ScreenNS;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The island, which the player can pan and zoom. Things that can be built now react to a tap.</summary>
public sealed partial class VanityIslandView : PopupViewBase, IPopupDataInitializable<VanityIslandViewData>
{
    private const float IslandCenterZoomTarget = 0.6f, CameraSeconds = 1, RoomForStore = 200;

    /// <summary>
    /// Kept by requester, not as a number: locking twice counts once. If a screen and this view
    /// both hold a lock and the screen lets go, one is left and the island stays locked.
    /// </summary>
    private readonly HashSet<object> _islandViewUILocks = [];
    private readonly Listeners _completion = new();
    private VanityIslandViewData _viewData = new();
    /// <summary>
    /// A request that comes while another item is in focus is dropped, not queued.
    /// </summary>
    private bool _onFocusOnItem;

    public void Initialize(VanityIslandViewData data)
    {
        _viewData = data;
        // Fails at once if the data lacks an item that has a place here.
        foreach (var holder in _itemHolders)
        {
            holder.UpdateData(data, data.Items.FirstOrDefault(item => item.Name == holder.ItemName)
                ?? throw new InvalidOperationException($"Vanity {data.Id} can't find the data for item {holder.ItemName}"));
        }
        _currencyView.Initialize(data);
        _storePurchaseAvailableIndicator.Initialize(data);
        Listen<VanityIslandPreviewItemSignal>((string itemName, bool fromStore) => PreviewItemFocus(itemName, fromStore).Forget());
        Listen<VanityIslandVisualStageStartedSignal>(ShowPreviewsItems);
        _timer.BindTimer(data.TimeLeft);
        _grandPrize.SetRewards(data.GrandPrizeRewards, default);
        ShowGoal(isFree: true);
        SignalBus.Get<VanityIslandVanityShownSignal>().Invoke(data);
        PlayerPrefs.Current.Set(VanityIslandStoreView.TooltipAlreadyDisplayKey, 0);
        PlayerPrefs.Current.Flush();
    }

    public override Task ShowAsync()
    {
        CenterOn(IslandCenterZoomTarget, FrameMiddle);
        if (_viewData.IsBuilt)
            ShowEvening();
        // With three sections and the first completed, the index is 0 + 1 = 1; with none it is -1
        // + 1 = 0; with all three the Min keeps it at 2. InitState makes the completed items and
        // PreviewItems the others, so the two can run side by side.
        return Task.WhenAll(
            [base.ShowAsync(), .. _itemHolders.Select(static holder => holder.InitState()), PreviewItems(_viewData.Sections[SectionForPreviews])]);
    }

    public override void Close()
    {
        // Lets the items go and makes creations still under way discard their results.
        Array.ForEach(_itemHolders, static holder => holder.Clear());
        base.Close();
    }

    protected override void OnWake()
    {
        Listen<VanityIslandLockUIToggleSignal>(MakeRoom);
        Listen<VanityIslandCloseVanitySignal>(Close);
        Listen<OpenStoreSignal>(() => MakeWay(true));
        Listen<CloseStoreSignal>(() => MakeWay(false));
    }

    protected override void OnDestroy() => _completion.End();

    /// <summary>The coin store belongs to the lobby, and lies behind the island.</summary>
    private void MakeWay(bool isForStore)
    {
        // Once closed, the island must not be made active again by a store that closes later.
        if (IsClosed)
            return;
        SceneObject.Active = !isForStore;
        SignalBus.Get<ToggleGeneralCanvasesVisibilitySignal>().Invoke(isForStore);
    }

    /// <summary>The stage after the last completed one.</summary>
    private int SectionForPreviews =>
        Math.Min(_viewData.Sections.FindLastIndex(static section => section.Completed.Value) + 1, _viewData.Sections.Count - 1);

    private void ShowPreviewsItems(VanityIslandSectionViewData section) => PreviewItems(section).Forget();

    /// <summary>
    /// The previews start together, and the task ends with the slowest.
    /// </summary>
    private Task PreviewItems(VanityIslandSectionViewData section) =>
        Task.WhenAll(section.Items.Where(static item => !item.Completed.Value).Select(item => HolderOf(item.Name).ShowPreview()).ToList());

    private VanityIslandItemHolderView HolderOf(string itemName) =>
        Array.Find(_itemHolders, holder => holder.ItemName == itemName)
        ?? throw new InvalidOperationException($"The island has no place for {itemName}");

    /// <summary>A screen that locks the island covers its lower part, so the island rises until all of it can be seen.</summary>
    private void MakeRoom(object requester, bool interactable)
    {
        // PreviewItemFocus calls this method directly, so its own lock doesn't raise the island.
        ToggleUIInteractAbility(requester, interactable);
        RiseTo(interactable ? 0 : RoomForStore);
    }

    private void ToggleUIInteractAbility(object requester, bool interactable)
    {
        if (interactable)
            _islandViewUILocks.Remove(requester);
        else
            _islandViewUILocks.Add(requester);
        // Looks at the remaining locks and not at the argument, since another requester may still
        // hold one.
        var isFree = _islandViewUILocks.Count == 0;
        _closeButton.Active = isFree;
        _storeButton.Active = isFree;
        ShowGoal(isFree);
        _scroll.IsFrozen = !isFree;
        _scroll.DragEnabled = _pinch.Enabled = isFree;
    }

    /// <summary>
    /// Moves the camera to a thing, offers it, plays its building, and comes back. If anything fails, the island can be touched again.
    /// </summary>
    private async Task PreviewItemFocus(string itemName, bool fromStore)
    {
        if (_onFocusOnItem)
            return;
        _onFocusOnItem = true;
        // Becomes true with the last item; the lock taken below is then kept.
        var isComplete = false;
        try
        {
            var holder = HolderOf(itemName);
            ToggleUIInteractAbility(this, interactable: false);
            ShowPricesBeside(holder, isShown: false);
            await MoveCameraTo(holder.CameraZoom, PlaceOf(holder));
            // The view may be destroyed during any of the waits, so this is asked again after
            // them.
            if (!IsDestroyed)
                await holder.ShowPurchasePopup();
            ShowPricesBeside(holder, isShown: true);
            if (!IsDestroyed)
                await MoveCameraTo(IslandCenterZoomTarget, FrameMiddle);
            if (IsDestroyed)
                return;
            isComplete = _viewData.IsBuilt;
            if (isComplete)
                await ShowCompletionFlow();
            if (!isComplete)
                ToggleUIInteractAbility(this, interactable: true);
            // The shop comes back after a purchase, or when the request came from the store. After
            // a tap on the island that bought nothing, the player stays here.
            if (!IsDestroyed && (holder.IsCompleted || fromStore))
                SignalBus.Get<VanityIslandOpenShopSignal>().Invoke(new("item_placed", itemName));
        }
        finally
        {
            // Reset even after an exception, or no item could be chosen any more.
            _onFocusOnItem = false;
            // After a normal run the lock is already gone and removing it again changes nothing;
            // after an exception this is what frees the island.
            if (!IsDestroyed && !isComplete)
                ToggleUIInteractAbility(this, interactable: true);
        }
    }

    /// <summary>While one thing is offered no other can be chosen.</summary>
    private void ShowPricesBeside(VanityIslandItemHolderView offered, bool isShown)
    {
        // Turns the outer group of the bubble, so a price that its holder hasn't shown yet stays
        // hidden when the others return.
        foreach (var other in _itemHolders.Where(other => other != offered))
            other.PriceBubble.Active = isShown;
    }

    /// <summary>Evening falls, the lamps are lit, and the island gets its ribbon.</summary>
    private async Task ShowCompletionFlow()
    {
        await FallEvening();
        var closed = new TaskCompletionSource();
        // Listens before the popup is asked for, so a quick close isn't missed.
        _completion.Listen<VanityIslandCompletionPopupClosedSignal>(closed.SetResult);
        SignalBus.Get<VanityIslandCurrencyVisibleToggleSignal>().Invoke(false);
        SignalBus.Get<VanityIslandShowCompletionPopupSignal>().Invoke();
        try
        {
            await closed.Task;
            _name.Active = true;
        }
        finally
        {
            // The finally brings the token counter back even if the wait fails.
            _completion.End();
            SignalBus.Get<VanityIslandCurrencyVisibleToggleSignal>().Invoke(true);
        }
    }

    private void OpenShop()
    {
        SignalBus.Get<VanityIslandBadgeClickedSignal>().Invoke(new(_viewData, "vanity_island_shop"));
        SignalBus.Get<VanityIslandOpenShopSignal>().Invoke(new("vanity_shop_badge_clicked", lastItemClicked: null));
    }

    /// <summary>
    /// Asks for leave and doesn't close by itself; the view closes on
    /// VanityIslandCloseVanitySignal.
    /// </summary>
    private void CloseVanitySafely() => SignalBus.Get<VanityIslandExitVanitySignal>().Invoke();
    private void ClickOnAddMoreVanity() => SignalBus.Get<AddMoreVanityTokensSignal>().Invoke();

    // The camera. Places are those of the content, from its upper left corner, y down.

    private Vector2 FrameMiddle => _scroll.Content.Size / 2;

    private Vector2 PlaceOf(VanityIslandItemHolderView holder)
    {
        var local = _scroll.Content.ToLocal(holder.Transform.ToWorld(new Vector3(holder.CameraCenterOffset, 0)));
        // The content's own coordinates have y up, so x is counted from the left edge and y down
        // from the top. With the left edge at -500 and the top at 400, (100, 50) becomes (600,
        // 350).
        return new Vector2(local.X - _scroll.Content.Rect.X, _scroll.Content.Rect.Max.Y - local.Y);
    }

    private void CenterOn(float zoom, Vector2 place)
    {
        _pinch.SetScale(zoom, lerp: false);
        // The scroll position is the view's upper left corner in zoomed content. The place (1000,
        // 800) at zoom 0.6 lies at (600, 480); in a view of 800 by 600 the jump goes to (200,
        // 180).
        _scroll.JumpTo(place * zoom - Placing.RectOf(_scroll).Size / 2);
    }

    private Task MoveCameraTo(float zoom, Vector2 place)
    {
        var (fromZoom, view) = (_scroll.Content.LocalScale.X, Placing.RectOf(_scroll).Size / 2);
        // CenterOn backwards, to find the place now in the middle: (200, 180) + (400, 300) = (600,
        // 480), divided by 0.6 gives (1000, 800).
        var from = (new Vector2(_scroll.X.Position, _scroll.Y.Position) + view) / fromZoom;
        // When the camera is already there, the caller is spared a second of waiting for a move
        // that can't be seen.
        return (from - place).Length() < 1 && MathF.Abs(fromZoom - zoom) < 0.001f
            ? Task.CompletedTask
            : Move.Value(0, 1, CameraSeconds, share => CenterOn(fromZoom + (zoom - fromZoom) * share, Vector2.Lerp(from, place, share)))
                .Ease(Ease.InOutCubic)
                .For(SceneObject).Done;
    }
}
