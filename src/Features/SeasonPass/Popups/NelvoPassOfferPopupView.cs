using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Sells the golden road. Shows first what the buyer gets today, then what the season still brings.</summary>
public sealed class NelvoPassOfferPopupView : PopupViewBase, IPopupDataInitializable<NelvoPassOfferPopupViewData>
{
    private const int MostShown = 5;
    private const float Width = 880, HeaderHeight = 360, PrizesPlace = HeaderHeight + 158,
        HeadTop = 108, PerksTop = HeadTop + 98, AroundPerks = PerksTop + 222;

    private readonly TimerView _timerView;
    private readonly PrizeCard _prizes = new(Width);
    private readonly LocalizedText _more, _priceText = ButtonLabel();
    private readonly SceneObject _panel, _rest;
    private NelvoPassOfferPopupViewData _data = null!;

    [Template("NelvoPassOfferPopup")]
    public NelvoPassOfferPopupView()
    {
        Screen(
            Shade(),
            _panel = Popup(ForSale, "Golden Road", height: 0, OnCloseButtonPressed,
                Seaside(HeaderHeight, OnPath(Icon("treasureShell", 250).SceneObject), Twinkles(760, 200)),
                (_timerView = Timer(300, TimeFormatterKind.LegacyDurationFormatter)).Top(HeaderHeight - 18),
                Label("Yours right away:", LargeInk, Width).Top(HeaderHeight + 62),
                _prizes.Top(PrizesPlace),
                _rest = Group(Width, AroundPerks,
                    _more = Label("", Ink, Width).Top(-14),
                    Label("And all season long:", LargeInk, Width).Top(HeadTop),
                    Button(_priceText, OnBuyButtonPressed).Bottom(0))))
            .With(this);
        _showScenario = [Pop(_panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("passOffer")]
    public static NelvoPassOfferPopupViewData Sample() => new("", "", SamplePass.TimeLeft)
    {
        Price = "$9.99",
        PerksAssets = SamplePass.Perks,
        Rewards = new(RewardsUtil.AggregateRewards(
            RewardsUtil.ExtractGenericRewardData(SamplePass.Read(0).Config.Missions.Take(23).Select(static mission => mission.PaidRewards)))),
        RewardsToCome = 1,
    };

    public void Initialize(NelvoPassOfferPopupViewData data)
    {
        _data = data;
        _timerView.BindTimer(data.TimeLeft);
        var rewards = data.Rewards.Rewards.OrderBy(PlaceOf).ThenByDescending(static reward => reward.Amount).ToList();
        _prizes.SetRewards(rewards.Take(MostShown));
        var perks = PerkList.Of(data.PerksAssets, Width);
        _rest.Add(perks.Top(PerksTop));
        TellMore(areSomeLeftOut: rewards.Count > MostShown, data.RewardsToCome);
        // Without its line, what follows moves up.
        var (top, rest) = (PrizesPlace + _prizes.Height + (_more.Whole.Active ? 28 : -80), AroundPerks + Placing.RectOf(perks).SizeDelta.Y);
        Placing.RectOf(_rest.Top(top)).SizeDelta = new(Width, rest);
        Placing.RectOf(_panel).SizeDelta = new(PopupWidth, top + rest + 64);
        if (data.Price is { Length: > 0 } price)
            _priceText.SetNonLocalizedText(price);
        else
            _priceText.SetLocalization("LOADING", "LOADING");
        Listen<NelvoPassOfferPurchaseSuccessSignal>(OnPurchaseSuccess, data.Id);
        Listen<SeasonPassOfferPaidAheadSignal>(OnPurchaseSuccess, data.Id);
        Listen<LiveOpAbortSignal>(Close, data.Id);
    }

    /// <summary>What tempts most comes first. Amounts don't tell: lives count in seconds, and a chest is one.</summary>
    private static int PlaceOf(IGenericRewardData reward) => reward switch
    {
        GenericRewardChestData or LegacyChestRewardData => 0,
        GenericRewardPackData => 1,
        GenericRewardData { Type: GenericRewardData.Basic, SubType: (int)GiftType.Coin } => 2,
        _ => 3,
    };

    private void TellMore(bool areSomeLeftOut, int toCome)
    {
        _more.Whole.Active = areSomeLeftOut || toCome > 0;
        if (areSomeLeftOut)
            _more.SetLocalization("PASS_AND_MORE", "and lots more!");
        else
            _more.SetLocalization("PASS_MORE_TO_COME", "Golden prizes still to come: {0}", toCome);
    }

    /// <summary>It stays open: whoever doesn't pay after all can think again.</summary>
    private void OnBuyButtonPressed()
    {
        Report(NelvoPassAnalyticsType.OfferPopupClicked, "buy");
        SignalBus.Get<NelvoPassOfferPurchaseClickedSignal>().Invoke(_data.Id, new(_data.Source, _data.ImpressionSource));
    }

    private void OnPurchaseSuccess(NelvoPassOfferData _)
    {
        Close();
        Report(NelvoPassAnalyticsType.OfferPopupClosed, "buy");
    }

    private void OnCloseButtonPressed()
    {
        Close();
        Report(NelvoPassAnalyticsType.OfferPopupClicked, "x");
        Report(NelvoPassAnalyticsType.OfferPopupClosed, "x");
    }

    private void Report(NelvoPassAnalyticsType type, string clicked) =>
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(_data.Id, type, _data.Source, "", clicked));
}
