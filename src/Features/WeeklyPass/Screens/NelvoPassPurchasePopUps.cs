using Core.Event;
using Modules.InApp.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>Sells one pass or both: each tells first what the buyer has today.</summary>
public abstract class NelvoPassOfferPopUp : PopUp
{
    private readonly PassOfferCard[] _offers;
    private NelvoPassScreenArguments? _shown;

    private protected NelvoPassOfferPopUp(string title, params ReadOnlySpan<PassOfferCard> offers)
    {
        _offers = [.. offers];
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(title, 200 + offers.Length * (PassOfferCard.Height + 30), Leave, Column(30, [.. _offers.Select(static offer => offer.SceneObject)]).Top(120)))
            .With(this);
    }

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _shown = screenArguments as NelvoPassScreenArguments;
        if (_shown == null)
            return;
        foreach (var offer in _offers)
            offer.Show(_shown);
    }

    protected override void OnEnable() => EventManager.OnNelvoPassPurchase += Leave;
    protected override void OnDisable() => EventManager.OnNelvoPassPurchase -= Leave;

    private void Leave()
    {
        if (_shown is not { } shown)
            return;
        _shown = null;
        NelvoPassScreens.Close(GetName());
        shown.onCompleteAction?.Invoke();
    }
}

public sealed class NelvoPassPurchasePopUp : NelvoPassOfferPopUp
{
    public const string ScreenName = "NelvoPassPurchasePopUp";

    [Template(ScreenName)]
    public NelvoPassPurchasePopUp() : base("Weekly Pass", new PassOfferCard(isPremium: false)) { }

    [Sample("weeklyPassOffer")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassPurchasePopUp(), SampleWeek.At(cups: 17));

    public override string GetName() => ScreenName;
}

public sealed class PremiumPassPurchasePopUp : NelvoPassOfferPopUp
{
    public const string ScreenName = "PremiumPassPurchasePopUp";

    [Template(ScreenName)]
    public PremiumPassPurchasePopUp() : base("Premium Pass", new PassOfferCard(isPremium: true)) { }

    public override string GetName() => ScreenName;
}

public sealed class NelvoAndPremiumPassPurchasePopUp : NelvoPassOfferPopUp
{
    public const string ScreenName = "NelvoAndPremiumPassPurchasePopUp";

    [Template(ScreenName)]
    public NelvoAndPremiumPassPurchasePopUp() : base("Weekly Pass", new PassOfferCard(isPremium: false), new PassOfferCard(isPremium: true)) { }

    [Sample("weeklyPassOffers")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoAndPremiumPassPurchasePopUp(), SampleWeek.At(cups: 17, isPremium: true));

    public override string GetName() => ScreenName;
}

/// <summary>One pass that can be bought.</summary>
public sealed class PassOfferCard : Component
{
    public const float Height = 760;

    private const float Width = 930;

    private readonly bool _isPremium;
    private readonly LocalizedText _toCome, _lives, _price;
    private readonly RewardsHolderView _rewards = new(840) { PictureSize = 112 };
    private readonly SceneObject _nothingYet;
    private InAppModel? _product;
    private NelvoPassScreenArguments _shown = null!;

    public PassOfferCard(bool isPremium)
    {
        _isPremium = isPremium;
        var look = isPremium ? Sky : Gold;
        Card(look, Width, Height,
            Row(16, Icon(isPremium ? "crown" : "trophy", 90), Hugging(Label(isPremium ? "Both passes" : "Weekly Pass", LargeInk, 0), 620)).Top(24),
            Label("You have reached these already, so they come at once:", Ink, 840, lines: 2).Top(126),
            _rewards.Top(240), _nothingYet = Label("Your first reward comes with the next step", LargeInk, 840).Top(290).Off(),
            _toCome = Label("", Ink, 840).Top(418),
            Row(16, Icon("heart", 84), Hugging(_lives = Label("", LargeInk, 0), 640)).Top(480),
            Button(_price = ButtonLabel(Green, 560, 150), Buy, Green, 560, 150).Bottom(30)).With(this);
    }

    public void Show(NelvoPassScreenArguments shown)
    {
        _shown = shown;
        var pass = shown.Pass;
        _product = _isPremium ? pass.PremiumProduct : pass.Product;
        var gifts = _isPremium ? pass.GetRewardsOfBoth() : pass.GetLockedRewards();
        _rewards.SetRewards(GenericRewardsData.FromGifts(gifts), default);
        _nothingYet.Active = gifts.Count == 0;
        _toCome.SetLocalization("WEEKLY_PASS_TO_COME", "and {0} more to reach this week", pass.GetStepsToCome(_isPremium));
        _lives.SetLocalization("WEEKLY_PASS_LIVES", "{0} lives all week", _isPremium ? pass.Premium.LifeCount : NelvoPassController.LifeCountOfBuyers);
        if (pass.IsFree && !_isPremium)
            _price.SetLocalization("Free!", "Free!");
        else
            _price.SetNonLocalizedText(shown.Screens?.Products.PriceOf(_product) ?? _product?.price ?? "");
    }

    private void Buy()
    {
        if (_shown.Pass.IsFree && !_isPremium)
            _shown.Pass.ActivatePremiumWithTickets();
        else if (_product != null)
            _shown.Screens?.Products.Buy(_product, _shown.From);
    }
}
