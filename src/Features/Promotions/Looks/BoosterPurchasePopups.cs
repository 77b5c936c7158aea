/*
 * Builds the popups that offer more of a single booster or currency when the player has run out.
 * One private constructor lays out the whole popup from a title, a picture name and a sentence,
 * and the static template methods call it with the values for each item. The nested BoosterOffer
 * is the only offer view registered, and it draws its card, button and check mark itself but
 * borrows its states from OfferCard. The sample methods fill such a popup with made-up shortage
 * data.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Currencies;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Promotions.Looks;

/// <summary>Sells one thing where there is none left: its picture, what it does, and its price.</summary>
public sealed class BoosterPurchasePopup : PromotionPopupView
{
    /// <summary>
    /// Both heights have to fit the popup's 1270. The picture takes the upper 590 and the text
    /// starts at 650. The offer begins 60 + 376 = 436 above the lower edge, which is 834 from the
    /// top, so two lines of text have 184 between them.
    /// </summary>
    private const float PictureHeight = 590, OfferHeight = 376;
    /// <summary>
    /// These are constants because attribute arguments must be known at compile time. Folder +
    /// "Magnet" + Ending gives "PromotionFallbacks/MagnetPurchasePopup", and the popup is looked up
    /// by that whole name.
    /// </summary>
    private const string Folder = "PromotionFallbacks/", Ending = "PurchasePopup";

    /// <summary>The names that the player knows them by since they were new.</summary>
    private const string Booster = "level_complete_unlock_booster_", PreBooster = "level_complete_unlock_prebooster_";

    /// <summary>
    /// Without arguments this is the compass popup, which is why Compass() below passes none.
    /// </summary>
    public BoosterPurchasePopup() : this(Booster + "Compass", "compass", "It shows the way to what you still need.") { }

    /// <param name="place">The place where the booster is used, if that isn't a level.</param>
    private BoosterPurchasePopup(string title, string picture, string effect, Func<float, SceneObject>? place = null)
    {
        // The panel is assigned inside the Screen call, since the show scenario further down needs
        // it apart from the shade behind it.
        SceneObject panel;
        var coins = Counter("coin", "0", 300);
        coins.SceneObject.Add(new CoinVisualizerInLevel(coins));
        // The holder goes both into the base class's list and into the popup's layout. It must be
        // the same object, or offers would be put into a holder that isn't on the screen.
        var (holder, collected) = (new OfferHolderView(), Group(0, 0));
        _offersHolders.Add(holder);
        _offersView.Add(new BoosterOffer());
        Screen(
            Shade(),
            panel = Popup(ForSale, title, 1270, Close,
                place?.Invoke(PictureHeight) ?? AboveHole(picture),
                Label(effect, LargeInk, 820, lines: 2).Top(650),
                Group(700, OfferHeight).With(holder).Bottom(60),
                // Near the price, and not over the buttons of the screen below.
                coins.Whole.AboveRibbon()),
            collected)
            .With(this);
        // The collected prizes get a group beside the panel, not within it, so the panel's Pop
        // doesn't move them.
        _collectablesView = collected.Add(new CollectablesView());
        ClosePopupAfterPurchase = true;
        ReopenAfterPurchase = false;
        // Only the panel pops in, while hiding fades the whole scene object, with the shade and
        // the collected prizes.
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Template(Folder + "Compass" + Ending)]
    public static SceneObject Compass() => new BoosterPurchasePopup().SceneObject;

    [Template(Folder + "TimeFreeze" + Ending)]
    public static SceneObject TimeFreeze() =>
        new BoosterPurchasePopup(Booster + "Time freeze", "timeFreeze", "The clock stands still for a while.").SceneObject;

    /// <summary>
    /// The title ends in "Shrink" although the template is called SizeIncrease. The title and the
    /// template name are separate keys, so one can't be derived from the other.
    /// </summary>
    [Template(Folder + "SizeIncrease" + Ending)]
    public static SceneObject SizeIncrease() =>
        new BoosterPurchasePopup(Booster + "Shrink", "sizeIncrease", "Everything around the hole gets smaller.").SceneObject;

    [Template(Folder + "Magnet" + Ending)]
    public static SceneObject Magnet() =>
        new BoosterPurchasePopup(Booster + "Magnet", "magnet", "It pulls everything nearby into the hole.").SceneObject;

    /// <summary>
    /// From here on the titles use the other prefix, as in "level_complete_unlock_prebooster_Bigger
    /// start".
    /// </summary>
    [Template(Folder + "Lightning" + Ending)]
    public static SceneObject Lightning() =>
        new BoosterPurchasePopup(PreBooster + "Bigger start", "lightning", "You begin with a larger hole.").SceneObject;

    [Template(Folder + "Hourglass" + Ending)]
    public static SceneObject Hourglass() => new BoosterPurchasePopup(PreBooster + "More time", "hourglass", "You begin with more time.").SceneObject;

    [Template(Folder + "XpExtra" + Ending)]
    public static SceneObject XpExtra() => new BoosterPurchasePopup(PreBooster + "Faster growth", "xpExtra", "The hole grows faster.").SceneObject;

    /// <summary>
    /// With a place given, the constructor doesn't draw its picture argument. The picture on show
    /// is the one named in the lambda, so a new picture has to be changed there. The lambda
    /// receives PictureHeight, 590, as its height.
    /// </summary>
    [Template(Folder + "IslandTokens" + Ending)]
    public static SceneObject IslandTokens() =>
        new BoosterPurchasePopup("Island tokens", "islandToken", "Every level you win brings tokens. Or get some right away!", static height =>
            Seaside(height, Standing("islandToken"))).SceneObject;

    [Template(Folder + "Hammers" + Ending)]
    public static SceneObject Hammers() =>
        new BoosterPurchasePopup("Hammers", "hammer", "Every level you win brings hammers. Or get some right away!", static height =>
            DigWall(height, Standing("hammer"))).SceneObject;

    [Template(Folder + "GardenEnergy" + Ending)]
    public static SceneObject GardenEnergy() =>
        new BoosterPurchasePopup("Energy", "waterDrop", "Every level you win brings energy. Or get some right away!", static height =>
            GardenBed(height, Standing("waterDrop"))).SceneObject;

    [Sample("promotionBooster")]
    public static PromotionViewData Sample() => SamplePromotions.Booster();

    [Sample("promotionHammers")]
    public static SceneObject OutOfHammers() => Show(Hammers(), GiftType.Hammer, 10);

    [Sample("promotionEnergy")]
    public static SceneObject OutOfEnergy() => Show(GardenEnergy(), GiftType.DynamicCurrency, 10);

    /// <summary>Boosters work in a level, so this shows a hole.</summary>
    private static SceneObject AboveHole(string picture) =>
        Header(PictureHeight, Glow(820).At(0, 10), HolePicture(540, 180).At(0, -180), Icon(picture, 370).At(0, 20), Twinkles(PopupWidth - 190, 380));

    /// <summary>
    /// Gives the pictures of the currency popups the size that AboveHole uses, 370, and sets them
    /// on the path of their landscape.
    /// </summary>
    private static SceneObject Standing(string picture) =>
        OnPath(Group(370, 370, Glow(620).At(0, 0), Icon(picture, 370).At(0, 0), Twinkles(620, 330)));

    private static SceneObject Show(SceneObject popup, GiftType kind, int amount)
    {
        // The component sits on the popup's root, because the constructor ends with With(this).
        // Get therefore finds it there, and Initialize fills the popup as a real shortage would.
        popup.Get<BoosterPurchasePopup>()!.Initialize(SamplePromotions.Shortage(kind, amount));
        return popup;
    }

    /// <summary>An offer with its amount and its price.</summary>
    private sealed class BoosterOffer : PromotionOfferView
    {
        public BoosterOffer()
        {
            // The label is made ahead of the button, since both the button and the purchase button
            // wrapper below need the same one.
            var price = ButtonLabel();
            SceneObject button, check;
            var rewards = new RewardsHolderView { PictureSize = 140, HasAmountsBeside = true };
            var offer = Group(700, OfferHeight,
                Card(Gold, 400, 164, rewards.At(0, 0)).Top(0),
                button = Button(price, OnPurchaseClicked).SceneObject.Bottom(0),
                check = Icon("check", 130).SceneObject.Bottom(20).Off()).With(this);
            _rewardsHolder = rewards;
            _rewardsCollectionAnchor = rewards.SceneObject;
            _purchaseButton = new(button.Get<Button>()!, price, withBuyText: true);
            // The empty group stands in the place of the lock veil. This card has no locked look,
            // but the shared states expect something to show and hide.
            _stateToScenario.AddRange(OfferCard.States(offer, Group(0, 0), check, button, OnClaimAnimationFinished));
        }
    }
}
