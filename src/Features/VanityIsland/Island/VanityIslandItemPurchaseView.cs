/*
 * Offers one item in a tooltip at that item's place and turns the player's answer into a single
 * closing signal. The open signal brings the data and the holder to stand at. The buy button sends
 * the purchase on and waits for its finished signal, while the cross closes at once. Both ways
 * meet in Close, whose VanityIslandItemPurchasePopupClosedSignal says whether the item was bought;
 * the item view waits for that.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Offers a building at its future place.</summary>
public sealed class VanityIslandItemPurchaseView : GameView
{
    private const float SecondsBetweenCalls = 1.6f;

    /// <summary>
    /// Holds the listener for the purchase result, from the tap on the button until Close or the
    /// end of the view.
    /// </summary>
    private readonly Listeners _purchase = new();
    private readonly LocalizedText _titleText = Label("", LargeInk, 430), _buttonText;
    private readonly ScenarioBase _showTooltipScenario, _hideTooltipScenario;
    private VanityIslandViewData _islandViewData = new();
    private VanityIslandItemViewData? _product;

    public VanityIslandItemPurchaseView()
    {
        var buy = PriceButton("Build", PurchaseClicked, out _buttonText, "islandToken", 540, 150, "hammer").SceneObject;
        buy.Name = "buy";
        // The tap that led here has only shown the place.
        buy.Add(new NowAndThen(SecondsBetweenCalls, () => PartMotion.Of(buy).Scale(1, 0.5f).From(new Vector2(1.09f)).Ease(Ease.OutBack)));
        var panel = Group(610, 330, Card(Cream, 60, 60).Turn(45).Bottom(12),
            Panel(610, 300, _titleText.Top(42), buy.Bottom(36), IconButton("close", OnCloseClicked, Red, 112).Corner(Vector2.One, -22, -22)).Top(0));
        Group(0, 0, panel.Bottom(0).Off()).With(this);
        _showTooltipScenario = [Pop(panel, 0.3f)];
        _hideTooltipScenario = [Fade(panel, 0, 0.15f), Hide(panel)];
    }

    protected override void OnWake() => Listen<VanityIslandOpenItemPurchasePopupSignal>(Show);
    protected override void OnDestroy() => _purchase.End();

    private void Show(OpenItemPurchasePopupSignalPayload payload)
    {
        _product = payload.ItemViewData;
        _islandViewData = payload.IslandViewData;
        // The key is passed as the default text too.
        _titleText.SetLocalization(payload.TitleLocalizationKey, payload.TitleLocalizationKey);
        // Read once on opening: a later change of the price doesn't reach the open tooltip.
        _buttonText.SetNonLocalizedText($"{_product.Price.Value}");
        Transform.Position = payload.Holder.Transform.Position;
        _showTooltipScenario.ExecuteSafe();
        SignalBus.Get<VanityIslandPlacePopupOpenedSignal>().Invoke(_islandViewData, _product);
    }

    private void PurchaseClicked()
    {
        // Stops when there is no product yet as well as when it is already completed.
        if (_product is not { Completed.Value: false } product)
            return;
        SignalBus.Get<VanityIslandPlacePopupClickedSignal>().Invoke(_islandViewData, product);
        // Ends the listener of an earlier tap, so two taps don't lead to two answers.
        _purchase.End();
        // Must listen before the click signal goes out, because the purchase may finish while that
        // signal is still being handled.
        _purchase.Listen<VanityIslandItemPurchaseFinishedSignal>(OnPurchaseCompleted);
        SignalBus.Get<VanityIslandItemPurchaseClickedSignal>().Invoke(product.Name);
    }

    private void OnPurchaseCompleted((string productId, bool success) purchase)
    {
        // A result for another product is passed over and the listener stays. A failed purchase of
        // this one closes the tooltip too, with false.
        if (purchase.productId == _product?.Name)
            Close(purchase.success);
    }

    private void OnCloseClicked()
    {
        if (_product is not { } product)
            return;
        SignalBus.Get<VanityIslandPlacePopupClosedSignal>().Invoke(_islandViewData, product);
        Close(purchased: false);
    }

    private void Close(bool purchased)
    {
        _hideTooltipScenario.ExecuteSafe();
        _purchase.End();
        SignalBus.Get<VanityIslandItemPurchasePopupClosedSignal>().Invoke(new(purchased));
    }
}
