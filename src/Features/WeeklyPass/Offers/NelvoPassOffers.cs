/*
 * Builds the tile that sells the weekly pass and leads from it to the purchase popup. The store
 * item asks for a tile only while the pass is eligible for purchase; the viewer itself makes no
 * such check, so its callers decide that. The public Of turns the controller's state into a label,
 * a press action and a number of lives, and the private Of turns those into the picture, which
 * lets the samples do without a controller. The label is worked out when the tile is built, so a
 * change of the pass afterwards needs a new tile.
 */
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Store;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Offers;

/// <summary>The weekly pass in the store. Only used if <c>NelvoPassConfigData.enabled</c> is true.</summary>
public sealed class NelvoPassStoreItem(NelvoPassController pass, WeeklyPassScreens screens) : IStoreBanner
{
    public SceneObject? Create(OpenStoreReason reason, string trigger, Action? chosen = null) =>
        pass.IsEligibleForPurchase ? NelvoPassBundleViewer.Of(pass, screens, NelvoPassPurchasePopUpOpenReason.Store, 1045, reason, chosen) : null;
    public bool IsWeekly => true;
    /// <summary>
    /// Follows the same choice of product as the tile's price, so both name the same offer. It is
    /// null while the pass can't be bought, or if the chosen product itself is null.
    /// </summary>
    public string? PackOnSale => pass.IsEligibleForPurchase ? (pass.IsPremiumNext ? pass.PremiumProduct : pass.Product)?.id : null;
}

internal static class NelvoPassBundleViewer
{
    [Sample("weeklyPassTile")]
    public static SceneObject Sample() => Of("$4.99", static () => { }, 900);

    [Sample("premiumPassTile")]
    public static SceneObject PremiumSample() => Of("$4.99", static () => { }, 900, premiumLives: 10);

    /// <summary>
    /// The order of the label's cases matters: on the fail screen without the dynamic store, even a
    /// pass that tickets would pay for reads "Activate" and not "Free!".
    /// </summary>
    public static SceneObject Of(
        NelvoPassController pass, WeeklyPassScreens screens,
        NelvoPassPurchasePopUpOpenReason from, float width, OpenStoreReason? store = null, Action? chosen = null) =>
        Of(
            // After a lost level, the price is told only by the page that opens. Offers of the newer store always tell it.
            from == NelvoPassPurchasePopUpOpenReason.FailScreen && !screens.Products.IsDynamicStoreEnable
                ? pass.Week.isPurchased ? "UPGRADE" : "Activate"
                : pass.IsAvailableToUseForFreePremium() ? "Free!"
                : screens.Products.PriceOf(pass.IsPremiumNext ? pass.PremiumProduct : pass.Product),
            () =>
            {
                // Runs before the popup starts to open, so the caller can react to the choice
                // first.
                chosen?.Invoke();
                Open(screens, from, store);
            },
            width, pass.IsPremiumNext ? pass.Premium.GetPremiumLifeCount() : null);

    /// <param name="premiumLives">The number of lives with the premium pass; null for the weekly pass.</param>
    private static SceneObject Of(string label, Action open, float width, int? premiumLives = null)
    {
        // Null selects the weekly look, not zero: a premium pass with 0 lives would still be gold
        // with a crown.
        var (look, picture, title) = premiumLives == null ? (Blue, "trophy", "NELVO_PASS_NAME") : (Gold, "crown", "PREMIUM_PASS_NAME");
        var words = Label("More rewards and 8 lives", look.IsPale ? Ink : Words.On(look), RoomInOffer(width), lines: 2);
        // Replaces the weekly text set above; with 10 lives, 10 fills the {0}.
        if (premiumLives is { } lives)
            words.SetLocalization("NELVO_PASS_BUY_8LIVES", "Up to {0} lives", lives);
        return Offer(look, width, picture, title, words.SceneObject, Button(label, open, Green, OfferButtonWidth, OfferButtonHeight));
    }

    private static void Open(WeeklyPassScreens screens, NelvoPassPurchasePopUpOpenReason from, OpenStoreReason? store)
    {
        // The popup isn't awaited, so the signals below don't wait until the player has closed it.
        screens.OpenNelvoPassPurchasePopUp(from, store: store).Forget();
        if (from != NelvoPassPurchasePopUpOpenReason.FailScreen)
            return;
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        SignalBus.Get<FailScreenNelvoPassPromotionImpressionSignal>().Invoke();
    }
}
