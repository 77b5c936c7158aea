/*
 * Builds the card that sells one pass, and the small avatar that previews the frame that comes
 * with it. The constructor lays out the parts, and Show then fills them from the current week, so
 * IsFree, Height and the premium card's PassName depend on Show having run. From top to bottom
 * come the headline, the prizes if there are some, and a block with the steps to come, the perks
 * and the button. A press goes to WeeklyPassProducts, either to spend tickets or to buy the
 * product that Show picked.
 */
using Modules.InApp.Scripts;
using Modules.LiveEvent.Scripts;
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Analytics;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>A pass that can be bought: the rewards that come at once, those that can still be reached, and its other advantages.</summary>
public sealed class PassOfferCard : Component
{
    /// <summary>The name in reports of every page that sells a pass.</summary>
    internal const string Page = "Activate";

    /// <summary>
    /// AbovePerks leaves room for the line about steps to come, and BelowPerks for the button.
    /// AroundRewards counts twice, above and below the rows.
    /// </summary>
    private const float Width = 880, HeadlineHeight = 150, AroundRewards = 36, AbovePerks = 116, BelowPerks = 230;

    private readonly bool _isPremium;
    private readonly LocalizedText _headline, _toCome, _price, _look, _lives = PerkWords(), _refill = PerkWords();
    private readonly RewardsHolderView _rewards = new(Width) { IsAsLargeAsCanBe = true };
    private readonly SceneObject _prizes, _rest;
    private readonly NelvoPassPurchaseAvatar _avatar;
    private InAppModel? _product;
    /// <summary>
    /// Null until Show runs, so nothing that reads it may be called earlier.
    /// </summary>
    private WeeklyPassScreenArguments _shown = null!;

    public PassOfferCard(bool isPremium)
    {
        _isPremium = isPremium;
        _look = PerkWords(isPremium ? "WEEKLY_PASS_FRAME" : "Golden frame and name");
        _avatar = new(isPremium ? PlayerFrames.Premium : PlayerFrames.Golden);
        List<(SceneObject, LocalizedText)> all = [(_avatar.SceneObject, _look), (Icon("heart", PerkPicture).SceneObject, _lives)];
        if (isPremium)
            all.Add((Icon("clock", PerkPicture).SceneObject, _refill));
        // The number passed here has to match the entries in the list: two for the weekly pass,
        // three with the refill perk. On the weekly card _refill gets its text but is never
        // placed.
        var perks = PerkCard(Width, isPremium ? 3 : 2, [.. all]);
        // Show overwrites the heights 0 and 200, which depend on the rewards. The height of _rest
        // is final here, since the perks keep their size.
        Group(Width, 0,
            (_headline = Label("", LargeInk, Width - 60, lines: 2)).Top(0),
            _prizes = Card(Gold, Width, 200, _rewards.Top(AroundRewards)).Top(HeadlineHeight),
            _rest = Group(Width, AbovePerks + Placing.RectOf(perks).SizeDelta.Y + BelowPerks,
                _toCome = Label("", Ink, Width).Top(28),
                perks.Top(AbovePerks),
                Button(_price = ButtonLabel(), OnPurchaseButtonDown).Bottom(0)))
            .With(this);
    }

    /// <summary>The advantages of the pass besides its rewards.</summary>
    internal IEnumerable<LocalizedText> Perks => _isPremium ? [_look, _lives, _refill] : [_look, _lives];

    /// <summary>The picture above the card: the vault where the cups are kept.</summary>
    internal SceneObject PictureFor(float height) => SceneHeader("vaultCave", height, below: 176,
        GroundShadow(240).Bottom(0), Icon(_isPremium ? "crown" : "trophy", height * 0.74f).Bottom(30), Twinkles(500, height * 0.65f));

    /// <summary>Used where the player chooses between both passes.</summary>
    internal Choice ChoiceFor(Action choose) => new("", _isPremium ? "Both passes" : "NELVO_PASS_NAME", choose);

    /// <summary>One offer may contain both passes.</summary>
    internal string PassName => !_isPremium ? "NELVO_PASS_NAME" : _shown.Pass.IsPremiumNext ? "PREMIUM_PASS_NAME" : "Both passes";

    /// <summary>The card's height, which depends on its prizes.</summary>
    internal float Height { get; private set; }

    /// <summary>
    /// Can be called again with new arguments: texts, sizes and positions are all set anew. The
    /// order matters, because the prize card is measured from the rewards, _rest is placed below
    /// it, and Height is the sum.
    /// </summary>
    public void Show(WeeklyPassScreenArguments shown)
    {
        _shown = shown;
        var pass = shown.Pass;
        _product = _isPremium ? pass.PremiumProduct : pass.Product;
        // The premium card also counts weekly rewards that are still locked, because buying it
        // unlocks the weekly pass too if that is missing.
        var gifts = _isPremium ? pass.GetRewardsOfBoth() : pass.GetLockedRewards();
        _rewards.SetRewards(GenericRewardsData.FromGifts(gifts), default);
        var headline = gifts.Count > 0 ? "NELVO_PASS_BUY_REWARDS" : "The first reward is still ahead of you";
        _headline.SetLocalization(headline, headline);
        // Counts steps after the completed ones. With 5 steps done and 30 premium steps, the
        // premium card adds 25 to the weekly steps that are neither free nor bought.
        _toCome.SetLocalization("WEEKLY_PASS_TO_COME", "and {0} more to win this week", pass.GetStepsToCome(_isPremium));
        _lives.SetLocalization(
            "NELVO_PASS_BUY_8LIVES",
            "Up to {0} lives",
            _isPremium ? pass.Premium.GetPremiumLifeCount() : NelvoPassController.LifeCountOfBuyers);
        // The duration is in seconds and the text in minutes, so 1200 becomes 20.
        _refill.SetLocalization("PREMIUM_PASS_POP_UP_1", "A new life every {0:# minute|# minutes}", pass.Premium.GetPremiumDurationInSeconds() / 60);
        _avatar.Show();
        // Tickets take precedence over a price. Otherwise the store's price is used, then the one
        // in the product, then an empty text.
        if (IsFree)
            _price.SetLocalization("Free!", "Free!");
        else
            _price.SetNonLocalizedText(shown.Screens?.Products.PriceOf(_product) ?? _product?.price ?? "");
        _prizes.Active = gifts.Count > 0;
        // Needs the rows that SetRewards has just laid out. Rows of 200 give a card of 200 + 2 *
        // 36 = 272.
        Placing.RectOf(_prizes).SizeDelta = new(Width, _rewards.RowsHeight + 2 * AroundRewards);
        // Without prizes the rest moves up to 150, right below the headline. With a prize card of
        // 272 it starts at 422.
        var rewardsEnd = HeadlineHeight + (_prizes.Active ? Placing.RectOf(_prizes).SizeDelta.Y : 0);
        _rest.Top(rewardsEnd);
        Height = rewardsEnd + Placing.RectOf(_rest).SizeDelta.Y;
        Placing.RectOf(SceneObject).SizeDelta = new(Width, Height);
    }

    /// <summary>True if this pass can be paid with tickets. They pay for the weekly pass, or for the premium pass if only that one is sold.</summary>
    private bool IsFree => _shown.Pass.IsAvailableToUseForFreePremium() && _isPremium == _shown.Pass.Premium.IsSoldAlone;

    /// <summary>
    /// IsFree is worked out again at the press, while the product is the one from the last Show.
    /// Without Screens, as in the samples, nothing is bought, but the press is still reported and
    /// the signal still sent.
    /// </summary>
    private void OnPurchaseButtonDown()
    {
        PassSeen.Pressed(Page, _isPremium ? "premium_pass_purchase" : "nelvo_pass_purchase");
        if (IsFree)
            _shown.Screens?.Products.BuyWithTickets();
        else if (_product != null)
            _shown.Screens?.Products.Buy(_product, _shown.Reason, _shown.Store);
        SignalBus.Get<FailScreenNelvoPassPromotionClickedSignal>().Invoke(ButtonType.PURCHASE);
    }
}

/// <summary>Shows how other players will see this one with the pass.</summary>
public sealed class NelvoPassPurchaseAvatar : Component
{
    private readonly AvatarDisplayer avatarDisplayer = new(112);
    private readonly PlayerNameDisplayer playerNameDisplayer = new(260, Pieces.Words.At(50), align: 0);
    private readonly int _frame;
    /// <summary>
    /// Null until Inject runs, which must be before Show.
    /// </summary>
    private IPlayerCredentialsService playerCredentialsService = null!;

    /// <param name="frame">One of <see cref="PlayerFrames"/>.</param>
    public NelvoPassPurchaseAvatar(int frame)
    {
        _frame = frame;
        Group(PerkPicture, PerkPicture, avatarDisplayer.Top(4), playerNameDisplayer.Bottom(-8)).With(this);
    }

    [Inject]
    public void Inject(IPlayerCredentialsService credentials) => playerCredentialsService = credentials;

    /// <summary>
    /// Passes the frame of the offered pass, not the one the player wears now, so the preview shows
    /// the result of buying.
    /// </summary>
    public void Show() => FramedPlayer.Show(avatarDisplayer, playerNameDisplayer, playerCredentialsService, _frame);
}
