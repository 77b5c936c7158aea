/*
 * Puts the local store's question to the player and turns the answer into a PurchaseChoice. Ask
 * builds a window through For, adds it to the world and returns the task of _answer, which
 * LocalStore awaits. The buttons, the popup's own close action and the back key all end in Close,
 * which sets the result and then destroys the window. A window that goes away unanswered cancels
 * the task, so the awaiting code isn't left waiting for ever.
 */
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Purchases.Platform;

/// <summary>Stands where a phone would ask for the money. Here none moves, and the player says how it goes.</summary>
public sealed class StoreWindow : Component, IClosedByBackKey
{
    private const int AboveAll = 98;

    /// <summary>A second tap on what the player wants to have is no answer yet.</summary>
    private const double SecondsToRead = 0.5;

    private readonly TaskCompletionSource<PurchaseChoice> _answer = new();
    private readonly LocalizedText _product, _price;
    private readonly double _opened = GameHost.Current.Clock.Now;

    [Template("StoreWindow")]
    public StoreWindow() => Screen(
        Shade(),
        Popup(ForSale, "Test purchase", 1210, () => Close(PurchaseChoice.Cancel),
            Header(
                390, Glow(560).At(0, -40), Twinkles(780, 220), _product = Label("", Title.At(68).On(Violet), 820).Top(116),
                _price = Label("", Title.At(130).On(Violet), 820).Top(204)),
            Label("This store belongs to your computer: no real money moves.", Ink, 840, lines: 2).Top(440),
            Button("Buy", () => Close(PurchaseChoice.Buy), width: 720).Top(600),
            Button("Buy, deliver at the next start", () => Close(PurchaseChoice.DeliverLater), Blue, 720, 130).Top(806),
            Button("Refuse the payment", () => Close(PurchaseChoice.Decline), Violet, 720, 130).Top(962)).At(0, 0))
        .With(this);

    public static Task<PurchaseChoice> Ask(StoreProduct product)
    {
        var window = For(product);
        GameHost.Current.World.Add(window.Whole);
        return window._answer.Task;
    }

    [Sample("store window")]
    public static SceneObject Coins() =>
        For(new("nelvo.coins1", ProductType.Consumable, "Coins", "$0.99", "USD", LocalizedPrice: 0.99m, AvailableToPurchase: true)).SceneObject;

    public void OnExitButtonDown() => Close(PurchaseChoice.Cancel);

    protected override void OnWake()
    {
        var canvas = SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        canvas.Order = AboveAll;
        // Covering has to be undone when the component ends, so the matching Uncover is registered
        // right here.
        EscapeCommandManager.Cover(this);
        AtEnd(() => EscapeCommandManager.Uncover(this));
    }

    /// <summary>
    /// This also runs after a normal answer. The task has its result by then, so the attempt to
    /// cancel changes nothing.
    /// </summary>
    protected override void OnDestroy() => _answer.TrySetCanceled();

    private static StoreWindow For(StoreProduct product)
    {
        var window = new StoreWindow();
        window._product.SetLocalization(product.Name, product.Name);
        window._price.SetNonLocalizedText(product.LocalizedPriceString);
        return window;
    }

    private void Close(PurchaseChoice choice)
    {
        // This holds for the back key too: a press 0.3 seconds after the opening is dropped and
        // the window stays, while one after 0.5 seconds counts.
        if (GameHost.Current.Clock.Now - _opened < SecondsToRead)
            return;
        // The answer must be set before the object is destroyed, or OnDestroy could cancel the
        // task first and the choice would be lost.
        _answer.TrySetResult(choice);
        SceneObject.Destroy();
    }
}
