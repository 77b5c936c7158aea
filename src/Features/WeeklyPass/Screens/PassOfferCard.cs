using Modules.InApp.Scripts;
using Modules.LiveEvent.Scripts;
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Analytics;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Lobby.Players;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>One pass that can be bought: what comes at once, what is still to reach, and what its owner is seen by.</summary>
public sealed class PassOfferCard : Component
{
    public const float Height = 800;

    private const float Width = 930, PerkHeight = 260, Gap = 12, Padding = 20;

    private readonly bool _isPremium;
    private readonly LocalizedText _title, _toCome, _lives, _refill, _price;
    private readonly RewardsHolderView _rewards = new(840) { PictureSize = 100 };
    private readonly SceneObject _nothingYet;
    private readonly NelvoPassPurchaseAvatar _avatar;
    private InAppModel? _product;
    private WeeklyPassScreenArguments _shown = null!;

    public PassOfferCard(bool isPremium)
    {
        _isPremium = isPremium;
        var count = isPremium ? 3 : 2;
        var cell = (Width - 2 * Padding - (count - 1) * Gap) / count;
        (_lives, _refill) = (PerkLabel("", cell), PerkLabel("", cell));
        _avatar = new(cell, PerkHeight, isPremium);
        SceneObject[] perks = isPremium ? [_avatar.SceneObject, Perk("heart", _lives, cell), Perk("clock", _refill, cell)] : [_avatar.SceneObject, Perk("heart", _lives, cell)];
        Card(isPremium ? Sky : Gold, Width, Height,
            Row(16, Icon(isPremium ? "crown" : "trophy", 90), Hugging(_title = Label("NELVO_PASS_NAME", LargeInk, 0), 620)).Top(18),
            _rewards.Top(124), _nothingYet = Label("The first reward is still ahead of you", LargeInk, 840, lines: 2).Top(128).Off(),
            Row(Gap, perks).Top(284),
            _toCome = Label("", Ink, 840).Top(558),
            Button(_price = ButtonLabel(Green, 560, 150), OnPurchaseButtonDown, Green, 560, 150).Bottom(26)).With(this);
    }

    /// <summary>What the owner has besides prizes.</summary>
    internal IEnumerable<LocalizedText> Perks => _isPremium ? [_avatar.Words, _lives, _refill] : [_avatar.Words, _lives];

    /// <summary>Something comes at once.</summary>
    internal bool HasRewards { get; private set; }

    public void Show(WeeklyPassScreenArguments shown)
    {
        _shown = shown;
        var pass = shown.Pass;
        var title = !_isPremium ? "NELVO_PASS_NAME" : pass.IsPremiumNext ? "PREMIUM_PASS_NAME" : "Both passes";
        _title.SetLocalization(title, title);
        _product = _isPremium ? pass.PremiumProduct : pass.Product;
        var gifts = _isPremium ? pass.GetRewardsOfBoth() : pass.GetLockedRewards();
        _rewards.SetRewards(GenericRewardsData.FromGifts(gifts), default);
        (HasRewards, _nothingYet.Active) = (gifts.Count > 0, gifts.Count == 0);
        _toCome.SetLocalization("WEEKLY_PASS_TO_COME", "and {0} more to reach this week", pass.GetStepsToCome(_isPremium));
        _lives.SetLocalization("NELVO_PASS_BUY_8LIVES", "{0} lives all week", _isPremium ? pass.Premium.GetPremiumLifeCount() : NelvoPassController.LifeCountOfBuyers);
        _refill.SetLocalization("PREMIUM_PASS_POP_UP_1", "A new one every {0} minutes", pass.Premium.GetPremiumDurationInSeconds() / 60);
        _avatar.Show();
        if (IsFree)
            _price.SetLocalization("Free!", "Free!");
        else
            _price.SetNonLocalizedText(shown.Screens?.Products.PriceOf(_product) ?? _product?.price ?? "");
    }

    /// <summary>Tickets pay the one pass, or the only one that is sold.</summary>
    private bool IsFree => _shown.Pass.IsAvailableToUseForFreePremium() && _isPremium == _shown.Pass.Premium.IsSoldAlone;

    private void OnPurchaseButtonDown()
    {
        PassSeen.Pressed("Activate", _isPremium ? "premium_pass_purchase" : "nelvo_pass_purchase");
        if (IsFree)
            _shown.Screens?.Products.BuyWithTickets();
        else if (_product != null)
            _shown.Screens?.Products.Buy(_product, _shown.Reason, _shown.Store);
        SignalBus.Get<FailScreenNelvoPassPromotionClickedSignal>().Invoke(ButtonType.PURCHASE);
    }

    private static SceneObject Perk(string picture, LocalizedText words, float width) => Card(Cream, width, PerkHeight, Icon(picture, 76).Top(Padding), words.Bottom(Padding));

    internal static LocalizedText PerkLabel(string words, float width) => Label(words, Ink.At(42), width - 2 * Padding, lines: 3);
}

/// <summary>How the others will see the player once he has the pass.</summary>
public sealed class NelvoPassPurchaseAvatar : Component
{
    private readonly AvatarDisplayer avatarDisplayer = new(80);
    private readonly PlayerNameDisplayer playerNameDisplayer;
    private readonly int _frame;

    internal LocalizedText Words { get; }
    private IPlayerCredentialsService? playerCredentialsService;

    public NelvoPassPurchaseAvatar(float width, float height, bool isPremium)
    {
        _frame = isPremium ? PlayerFrames.Premium : PlayerFrames.Golden;
        playerNameDisplayer = new(MathF.Min(width - 190, 160), Pieces.Words.At(48));
        Words = PassOfferCard.PerkLabel("WEEKLY_PASS_FRAME", width);
        Card(Cream, width, height,
            avatarDisplayer.Top(32, -70), playerNameDisplayer.Top(44, 58), Words.Bottom(20)).With(this);
    }

    [Inject]
    public void Inject(IPlayerCredentialsService? credentials = null) => playerCredentialsService = credentials;

    public void Show() => FramedPlayer.Show(avatarDisplayer, playerNameDisplayer, playerCredentialsService, _frame);
}
