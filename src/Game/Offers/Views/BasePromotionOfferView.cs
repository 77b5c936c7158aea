/*
 * Shows an offer's price on its button and passes taps on to a callback. A view must get its data
 * through SetData before InitializeView, which throws otherwise. OfferPurchaseButton chooses the
 * text from the payment data, and InvokePurchaseClick later reads that text back, so a report
 * carries what the button showed at the time of the tap.
 */
using Nelvora.Engine.Inputs;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The button with an offer's price.</summary>
/// <param name="withBuyText">"Buy" stands before a price in coins.</param>
public sealed class OfferPurchaseButton(Button button, LocalizedText priceText, bool withBuyText = false)
{
    private const string FreeLocalisationKey = "FREE", LoadingLocalisationKey = "LOADING", BuyLocalisationKey = "buy_with_price",
        Coin = "<sprite=coin>", ReportedCoin = "<sprite name=\"Coins\">";

    public Button Button => button;

    /// <summary>For reports, which know the coin under another name.</summary>
    public string PriceText => priceText.SceneObject.Get<Text>()?.Value.Replace(Coin, ReportedCoin) ?? "";

    /// <summary>
    /// Null payment data shows the loading text and logs nothing.
    /// </summary>
    public void UpdateView(OfferPaymentViewData? payment, ILogger? logger)
    {
        switch (payment)
        {
            case { PaymentKind: OfferPaymentKind.Virtual, CurrencyKind: OfferCurrencyKind.Free }:
                priceText.SetLocalization(FreeLocalisationKey, FreeLocalisationKey);
                break;
            // Has to stand before the next case, which matches coins without looking at
            // withBuyText.
            case { PaymentKind: OfferPaymentKind.Virtual, CurrencyKind: OfferCurrencyKind.Coins } when withBuyText:
                // The coin fills {0} and the price {1}, so 100 coins read as "Buy", the coin, then
                // 100. The case below puts the price before the coin.
                priceText.SetLocalization(BuyLocalisationKey, "Buy {0} {1}", Coin, payment.Price ?? "");
                break;
            case { PaymentKind: OfferPaymentKind.Virtual, CurrencyKind: OfferCurrencyKind.Coins }:
                priceText.SetNonLocalizedText($"{payment.Price} {Coin}");
                break;
            // A real payment whose price is null or empty doesn't match and falls through to the
            // loading text.
            case { PaymentKind: OfferPaymentKind.Real, Price: { Length: > 0 } price }:
                priceText.SetNonLocalizedText(price);
                break;
            default:
                // Only unsupported kinds are logged. A real payment that still waits for its price
                // is a normal state and passes both checks silently.
                if (payment is { PaymentKind: not (OfferPaymentKind.Virtual or OfferPaymentKind.Real) })
                    logger?.Error($"Payment Kind {payment.PaymentKind} is not supported. offer isn't purchasable");
                else if (payment is { PaymentKind: OfferPaymentKind.Virtual })
                    logger?.Error($"Currency Kind {payment.CurrencyKind} is not supported. offer isn't purchasable");
                priceText.SetLocalization(LoadingLocalisationKey, LoadingLocalisationKey);
                break;
        }
    }
}

/// <summary>Something of a promotion that the player taps: an offer, or the head of a tab.</summary>
public abstract class BasePromotionOfferView : GameView
{
    private Action<PromotionOfferClickedData>? _onPurchaseButtonClicked;
    protected OfferPurchaseButton? _purchaseButton;

    /// <summary>The picture, such as a key, that flies from one offer to the next to open its tab.</summary>
    protected SceneObject? _unlockAnimationItemHolder;

    /// <summary>
    /// Gives the default vector when there is no item, so ask HasUnlockAnimationItem first to tell
    /// that from a real position.
    /// </summary>
    public Vector3 UnlockAnimationItemHolderPosition => _unlockAnimationItemHolder?.Transform.Position ?? default;
    public bool HasUnlockAnimationItem => _unlockAnimationItemHolder != null;

    protected PromotionOfferViewData? Data { get; private set; }

    public void SetData(PromotionOfferViewData data) => Data = data;
    public void SetPurchaseButtonClickedCallback(Action<PromotionOfferClickedData> onPurchaseButtonClicked) =>
        _onPurchaseButtonClicked = onPurchaseButtonClicked;

    /// <summary>
    /// An override keeps this check only if it calls the base method.
    /// </summary>
    public virtual void InitializeView()
    {
        if (Data == null)
            throw new InvalidOperationException("PromotionOfferViewData is null. can not initialize view, before SetData().");
    }

    /// <summary>Does the same as a tap on the button.</summary>
    public void InvokePurchaseClick()
    {
        // Takes the first current touch. When code calls this with no finger on the screen, the
        // default position is reported.
        var place = GameHost.Current.Part<TouchInput>().Touches.Select(static touch => touch.Position).FirstOrDefault();
        // The button number is OfferIndex itself: index 2 gives "Button_2", while Step is 3 for
        // the same offer without a mission. Without a button the price text is empty. Data is read
        // only if a callback is set.
        _onPurchaseButtonClicked?.Invoke(new(Data!.OfferId, _purchaseButton?.PriceText ?? "", $"Button_{Data.OfferIndex}", place.X, place.Y));
    }

    public virtual void OnPurchaseClicked() { }
}
