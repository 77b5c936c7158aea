/*
 * Draws one card of the store and plays its changes of state. The constructor builds the pieces
 * and the scenarios, InitializeData then binds the card to its item, and InitializeView needs that
 * data to choose the resting look. UnlockItem and CompleteItem later play the change from one
 * resting look to the next. A tap builds nothing: it sends the item out through signals and asks
 * the store to close.
 */
using Nelvora.Features.VanityIsland.Art;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>One thing in the store: locked, to be built, or built.</summary>
public sealed class VanityIslandStoreItemView : GameView
{
    public const float Width = 316, Height = 350;

    private readonly LocalizedText _buttonText;
    private readonly Button _previewButton, _purchaseButton;
    private readonly ScenarioBase _lockedIdleScenario, _enabledIdleScenario,
        _lockedToEnabledScenario, _enabledToPurchasedScenario, _purchasedIdleScenario;
    private VanityIslandViewData _islandViewData = new();
    private VanityIslandItemViewData? _currentData;
    private bool _isJustBuilt;

    /// <param name="itemName">The name of its picture.</param>
    public VanityIslandStoreItemView(string itemName)
    {
        var picture = IslandArt.Small(itemName, 206);
        // Green is only the button on the island, which really builds: here, a tap shows where the thing will stand.
        var price = Pressable(PriceTag.Make(out _buttonText), $"build {itemName}", ClickOnBuildButton);
        SceneObject padlock = Icon("lock", 100), tick = Icon("check", 92), glass = Icon("search", 64);
        var face = Card(
            Cream, Width, Height, picture.Top(16), glass.Corner(Vector2.One, 8, 8),
            price.SceneObject.Bottom(22), padlock.Bottom(20), tick.Bottom(22));
        _previewButton = Pressable(Group(Width, Height, face.At(0, 0)), itemName, ClickOnBuildButton);
        _previewButton.SceneObject.With(this);
        _purchaseButton = price;
        var shine = Sparkles(260);
        var burst = Group(0, 0).At(0, 30);
        burst.Add(shine);
        SceneObject.Add(burst);
        // Each of the three idle scenarios sets the picture's colour and names padlock, price,
        // glass and tick, so it gives the full look whatever was visible before. A new piece has
        // to be added to all three.
        _lockedIdleScenario = [Call(() => picture.IsGrey = true), Show(padlock), Hide(price, glass, tick)];
        _enabledIdleScenario = [Call(() => picture.IsGrey = false), Show(price, glass), Hide(padlock, tick)];
        _purchasedIdleScenario = [Call(() => picture.IsGrey = false), Show(tick), Hide(padlock, price, glass)];
        // Ends in the look of _enabledIdleScenario, but never mentions the tick, so it relies on
        // starting from the locked look.
        _lockedToEnabledScenario =
        [
            Call(() => picture.IsGrey = false), Hide(padlock), Sound(SoundFxType.BoxDamageChains),
            Meanwhile(Pulse(face, 1.08f)), Meanwhile(Pop(glass, 0.25f)), Pop(price, 0.25f),
        ];
        _enabledToPurchasedScenario = [Hide(price, glass), Sound(SoundFxType.LuckyTile), Call(shine.Play), Pop(tick, 0.45f)];
    }

    /// <summary>
    /// Read from the item's data at each call, so it is false until InitializeData has run.
    /// </summary>
    public bool IsCompleted => _currentData?.Completed.Value == true;

    public void InitializeData(VanityIslandViewData islandViewData, VanityIslandItemViewData itemViewData, bool isJustBuilt, bool isFirst)
    {
        _islandViewData = islandViewData;
        _currentData = itemViewData;
        _isJustBuilt = isJustBuilt;
        itemViewData.Price.ValueChanged += OnPriceChanged;
        // The item data comes from outside and its event would otherwise keep a reference to this
        // card and go on writing to its label.
        AtEnd(() => itemViewData.Price.ValueChanged -= OnPriceChanged);
        if (!isFirst)
            return;
        // On the tag, but beside the price.
        var fingertip = Group(0, 0).Corner(new Vector2(1, 0), 56, 16);
        _purchaseButton.SceneObject.Add(fingertip);
        SceneObject.Add(
            new TutorialObject(TutorialIdMap.VanityIslandFtueStep1, _purchaseButton) { ExtraAnchorTransform = fingertip, WithExtraAnchor = true });
    }

    public Task InitializeView(bool sectionIsLocked)
    {
        // Writes the first price by hand; the subscription made in InitializeData takes care of
        // later changes.
        OnPriceChanged(_currentData!.Price.Value);
        ChangeInteractableButton(!sectionIsLocked && !IsCompleted);
        // An item that is completed and just built still gets the enabled look, so that
        // CompleteItem has a price to replace with the tick. Its buttons are off already, because
        // they follow IsCompleted and not the look. On the next opening isJustBuilt is false and
        // the same item starts with the tick.
        var idle = sectionIsLocked ? _lockedIdleScenario : IsCompleted && !_isJustBuilt ? _purchasedIdleScenario : _enabledIdleScenario;
        return idle.ExecuteCommandsSafe();
    }

    public async Task UnlockItem(CancellationToken token)
    {
        // The scenario gets no token, so cancellation is checked only afterwards; in that case the
        // buttons stay off.
        await _lockedToEnabledScenario.ExecuteCommandsSafe();
        if (!token.IsCancellationRequested)
            ChangeInteractableButton(true);
    }

    /// <summary>The check mark appears while the player watches.</summary>
    public Task CompleteItem() => _enabledToPurchasedScenario.ExecuteCommandsSafe();

    private void ClickOnBuildButton()
    {
        if (_currentData is not { } item)
            return;
        // The store closes on the last of these signals, so the item and its preview are announced
        // first.
        SignalBus.Get<VanityIslandShopItemClickedSignal>().Invoke(_islandViewData, item);
        SignalBus.Get<VanityIslandPreviewItemSignal>().Invoke(item.Name, true);
        SignalBus.Get<VanityIslandCloseStoreSignal>().Invoke();
    }

    private void OnPriceChanged(int price) => _buttonText.SetLocalization("feature_vanity_shop_item_button", "{0}", price);
    private void ChangeInteractableButton(bool isInteractable) =>
        (_previewButton.Interactable, _purchaseButton.Interactable) = (isInteractable, isInteractable);
}
