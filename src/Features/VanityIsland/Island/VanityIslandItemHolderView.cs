/*
 * Keeps one place on the island and makes its item when a caller first needs it. UpdateData has to
 * come first, because the later calls read the asset and the price from it. InitState, ShowPreview
 * and ShowPurchasePopup go through CreateItemViewIfNotCreated, which lets callers at the same time
 * share one running creation. Clear drops the view and raises a counter, by which a creation still
 * under way learns that its result is unwanted. A tap buys nothing here: it sends a signal, and
 * the island view answers by calling ShowPurchasePopup.
 */
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The place of one thing on the island. The thing itself comes when it is first needed.</summary>
public sealed class VanityIslandItemHolderView : GameView
{
    private const float TapWidth = 250, TapHeight = 190;

    private readonly string _itemName;
    private readonly Button _itemButton;
    private readonly SceneObject _priceBubble;

    /// <summary>Lies there until the thing can be built.</summary>
    private readonly SceneObject _supplies = Icon("islandSupplies", 122).SceneObject.Off();

    private readonly LocalizedText _price;
    private readonly ScenarioBase _showPrice;
    private VanityIslandViewData _islandViewData = new();
    private VanityIslandItemViewData? _itemViewData;
    private VanityIslandItemView? _itemView;
    private Task<VanityIslandItemView?>? _itemCreationTask;
    /// <summary>
    /// A creation notes this number at its start and compares it when the object arrives. If it
    /// began at 0 and Clear ran meanwhile, 0 no longer equals 1 and the new object is released.
    /// </summary>
    private int _clearings;
    private ILogger _logger = null!;
    private IAssetManager _assetManager = null!;

    /// <param name="itemName">The event's name for the item.</param>
    public VanityIslandItemHolderView(string itemName)
    {
        _itemName = itemName;
        _itemButton = Pressable(Group(TapWidth, TapHeight), itemName, OnClickOnItem);
        // Taps stay off until ShowPreview has played the preview to its end.
        _itemButton.Interactable = false;
        _priceBubble = Bubble(out _price).Off();
        var hovering = Group(0, 0, _priceBubble);
        // The phase follows the length of the name, 0.78 for bakery and 1.04 for windmill, so
        // those two don't bob in step.
        hovering.Add(new Floating(height: 5, seconds: 1.9f, phase: itemName.Length * 0.13f));
        // Two switches decide whether the price is seen: this class turns the inner bubble on and
        // off, and the island turns this outer group. Both must be active.
        PriceBubble = Group(0, 0, hovering.At(0, 42));
        Group(TapWidth, TapHeight, _supplies.At(0, 30), _itemButton.SceneObject.At(0, 0)).With(this);
        _showPrice = [Pop(_priceBubble)];
    }

    public string ItemName => _itemName;
    public bool IsCompleted => _itemViewData?.Completed.Value == true;

    /// <summary>Hangs above all things, so that none hides it.</summary>
    public SceneObject PriceBubble { get; }

    /// <summary>The camera's position relative to the building.</summary>
    public Vector2 CameraCenterOffset { get; init; } = new(0, 90);
    public float CameraZoom { get; init; } = 1.2f;

    [Inject]
    public void Construct(ILogger logger, IAssetManager assetManager) => (_logger, _assetManager) = (logger, assetManager);

    public void UpdateData(VanityIslandViewData islandViewData, VanityIslandItemViewData itemViewData)
    {
        _islandViewData = islandViewData;
        _itemViewData = itemViewData;
        // The label is also filled by hand below, so it has a price before the first change.
        itemViewData.Price.ValueChanged += ShowPrice;
        AtEnd(() => itemViewData.Price.ValueChanged -= ShowPrice);
        ShowPrice(itemViewData.Price.Value);
    }

    public async Task InitState()
    {
        _supplies.Active = !IsCompleted && _itemView == null;
        // Creation is asked for here when the item is completed; an unfinished one keeps its
        // supplies until ShowPreview makes it.
        if (IsCompleted && _itemView == null && await CreateItemViewIfNotCreated())
            _itemView!.PlayIdle();
    }

    public async Task ShowPreview()
    {
        if (!await CreateItemViewIfNotCreated())
            return;
        await _itemView!.PlayPreview();
        _itemButton.Interactable = true;
        _showPrice.Execute();
    }

    /// <summary>
    /// The task ends after the build animation, so a caller that awaits it keeps the camera here
    /// until the item stands. Without a purchase the price pops up again, unless the place is gone
    /// or the item got completed meanwhile.
    /// </summary>
    public async Task ShowPurchasePopup()
    {
        if (_itemViewData == null || !await CreateItemViewIfNotCreated())
            return;
        _priceBubble.Active = false;
        if (await _itemView!.ShowPurchasePopup(_islandViewData, _itemViewData))
            await _itemView.PlayBuild();
        else if (!IsDestroyed && !IsCompleted)
            _showPrice.Execute();
    }

    /// <summary>The thing leaves; one that is still on its way never comes.</summary>
    public void Clear()
    {
        // Counted before the check below, so that a creation is cancelled even while there is no
        // view yet.
        _clearings++;
        if (_itemView is not { } leaving)
            return;
        // Emptied before the farewell plays, so a call that comes meanwhile makes a new view and
        // doesn't reuse the leaving one.
        _itemView = null;
        Remove(leaving).Forget();
    }

    protected override void OnDestroy() => Clear();

    private SceneObject Bubble(out LocalizedText price) =>
        Pressable(
            Group(PriceTag.Width, 118, Card(PriceTag.White, 36, 36).Turn(45).Bottom(10), PriceTag.Make(out price).Top(0)),
            $"price of {_itemName}",
            OnClickOnItem)
            .SceneObject.Bottom(0);

    private void ShowPrice(int price) => _price.SetNonLocalizedText($"{price}");

    private void OnClickOnItem()
    {
        if (!IsCompleted)
            SignalBus.Get<VanityIslandPreviewItemSignal>().Invoke(_itemName, false);
    }

    private async Task Remove(VanityIslandItemView leaving)
    {
        if (leaving.IsDestroyed)
            return;
        await leaving.PlayDisabled();
        // Asked again, because the view can be destroyed while its scenario plays.
        if (!leaving.IsDestroyed)
            _assetManager.Release(leaving.SceneObject);
    }

    private async Task<bool> CreateItemViewIfNotCreated()
    {
        // Two who ask at once get the same one.
        while (_itemView == null && _itemCreationTask is { } running)
            await running;
        if (_itemView != null)
            return true;
        // The task is published before the creation starts, so a second caller finds it and waits.
        // When the wait ends without a view, the loop above looks again, and the first waiter to
        // find no running task starts a new try.
        var done = new TaskCompletionSource<VanityIslandItemView?>();
        _itemCreationTask = done.Task;
        try
        {
            _itemView = await InstantiateItemView();
        }
        finally
        {
            // Cleared before the result is set, because SetResult can run the waiters at once.
            // They would find a finished task with no view and circle in the loop.
            _itemCreationTask = null;
            done.SetResult(_itemView);
        }
        if (_itemView != null)
            _supplies.Active = false;
        return _itemView != null;
    }

    private async Task<VanityIslandItemView?> InstantiateItemView()
    {
        var clearings = _clearings;
        SceneObject? made = null;
        try
        {
            made = await Instantiate(_itemViewData!.Asset);
            if (clearings != _clearings)
            {
                _assetManager.Release(made);
                return null;
            }
            if (made == null)
                return null;
            made.At(0, 0);
            // First among the siblings, so the supplies and the button stay in front of the item.
            made.SiblingIndex = 0;
            if (made.Get<VanityIslandItemView>() is { } view)
                return view;
            _logger.Error($"Failed to get VanityIslandItemView from created island object {made.Name}", VanityIslandActiveEvent.Tag);
        }
        catch (Exception error)
        {
            // If the instantiation itself threw, made is still null here. The error ends as a null
            // view, which callers see as false.
            _assetManager.Release(made);
            _logger.Error($"An exception creating island view {error.Message}", VanityIslandActiveEvent.Tag);
        }
        return null;
    }

    private async Task<SceneObject?> Instantiate(IAsset asset) => (await _assetManager.InstantiateAsync(
        asset, new LogOptions(nameof(VanityIslandItemHolderView), LogEnabled: true, VanityIslandActiveEvent.Tag), SceneObject)).Result;
}
