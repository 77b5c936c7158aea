/*
 * Sells the paid road of a pass in one popup. The constructor lays out the parts without a final
 * height; Initialize fills in prizes, perks and price and then sizes the panel to fit. Pressing
 * the button only sends a purchase signal. The popup closes when a success signal for this pass
 * comes back, when the event is aborted or when the player closes it.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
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
    /// <summary>
    /// Heights build on each other: the prizes start at 360 + 158 = 518, and the perks at 28 + 98 =
    /// 126 within the lower group. AroundPerks, 126 + 222 = 348, is that group's height without the
    /// perks, with the button in its last part.
    /// </summary>
    private const float Width = 880, HeaderHeight = 360, PrizesPlace = HeaderHeight + 158,
        HeadTop = 28, PerksTop = HeadTop + 98, AroundPerks = PerksTop + 222;

    private readonly TimerView _timerView;
    private readonly PrizeCard _prizes = new(Width);
    private readonly LocalizedText _priceText = ButtonLabel();
    private readonly SceneObject _panel, _rest;
    private NelvoPassOfferPopupViewData _data = null!;

    [Template("NelvoPassOfferPopup")]
    public NelvoPassOfferPopupView()
    {
        // Height 0 is provisional, as prizes and perks are known only in Initialize.
        Screen(
            Shade(),
            _panel = Popup(ForSale, "Golden Road", height: 0, OnCloseButtonPressed,
                Seaside(HeaderHeight, OnPath(Icon("treasureShell", 250).SceneObject), Twinkles(760, 200)),
                (_timerView = Timer(300, TimeFormatterKind.LegacyDurationFormatter)).Top(HeaderHeight - 18),
                Label("Yours right away:", LargeInk, Width).Top(HeaderHeight + 62),
                _prizes.Top(PrizesPlace),
                _rest = Group(Width, AroundPerks,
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
        Rewards = SamplePass.Read(0).Config.Missions[0].PaidRewards!,
    };

    public void Initialize(NelvoPassOfferPopupViewData data)
    {
        _data = data;
        _timerView.BindTimer(data.TimeLeft);
        // Must come before the layout below, which reads the height of the prize card.
        _prizes.SetRewards(data.Rewards.Rewards);
        var perks = PerkList.Of(data.PerksAssets, Width);
        _rest.Add(perks.Top(PerksTop));
        // With prizes 300 high and perks 200 high, the lower group starts at 518 + 300 = 818 and
        // is 348 + 200 = 548 high. The panel then gets 818 + 548 + 64 = 1430.
        var (top, rest) = (PrizesPlace + _prizes.Height, AroundPerks + Placing.RectOf(perks).SizeDelta.Y);
        Placing.RectOf(_rest.Top(top)).SizeDelta = new(Width, rest);
        Placing.RectOf(_panel).SizeDelta = new(PopupWidth, top + rest + 64);
        // Without a price the button stays blank.
        _priceText.SetNonLocalizedText(data.Price ?? "");
        // Either signal counts as bought, and both are heard only for this pass id.
        Listen<NelvoPassOfferPurchaseSuccessSignal>(OnPurchaseSuccess, data.Id);
        Listen<SeasonPassOfferPaidAheadSignal>(OnPurchaseSuccess, data.Id);
        // An abort closes the popup without a closing report, unlike a purchase or the close
        // button.
        Listen<LiveOpAbortSignal>(Close, data.Id);
        Report(NelvoPassAnalyticsType.OfferPopupOpened, "");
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

    /// <summary>
    /// Reports two events, the click and the closing. A purchase reports its click earlier, when
    /// the button is pressed, and the closing only on success.
    /// </summary>
    private void OnCloseButtonPressed()
    {
        Close();
        Report(NelvoPassAnalyticsType.OfferPopupClicked, "x");
        Report(NelvoPassAnalyticsType.OfferPopupClosed, "x");
    }

    /// <summary>
    /// Reads the id and source from _data, so it may be called only after Initialize has set it.
    /// </summary>
    private void Report(NelvoPassAnalyticsType type, string clicked) =>
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(_data.Id, type, _data.Source, "", clicked));
}
