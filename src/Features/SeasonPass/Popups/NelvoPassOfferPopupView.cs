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

/// <summary>Sells the golden road: first what the buyer has today, then what he has all season long.</summary>
public sealed class NelvoPassOfferPopupView : PopupViewBase, IPopupDataInitializable<NelvoPassOfferPopupViewData>
{
    private readonly TimerView _timerView;
    private const float PictureSize = 160, LineHeight = 214, AroundPrizes = 1252;
    private const int InLine = 4, MostLines = 3;

    private readonly RewardsHolderView _rewards = new(900) { PictureSize = PictureSize };
    private readonly LocalizedText _toCome, _priceText = ButtonLabel();
    private readonly SceneObject _panel, _perks;
    private NelvoPassOfferPopupViewData _data = null!;

    [Template("NelvoPassOfferPopup")]
    public NelvoPassOfferPopupView()
    {
        SceneObject shade;
        Screen(
            shade = Shade(),
            _panel = Popup("Golden Road", height: 0, OnCloseButtonPressed,
                Header(Orange, 270, Icon("crown", 150).At(-170, -34), (_timerView = Timer(300, TimeFormatterKind.LegacyDurationFormatter)).At(70, -34)),
                Label("Yours right away:", LargeInk, 880).Top(300),
                _rewards.Top(400),
                _toCome = Label("", Ink, 880).Bottom(788),
                Card(Gold, 900, 6).Bottom(758),
                Label("And all season long:", LargeInk, 880).Bottom(658),
                _perks = Group(900, 362).Bottom(276),
                Button(_priceText, OnBuyButtonPressed).Bottom(64)))
            .With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(_panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("passOffer")]
    public static NelvoPassOfferPopupViewData Sample() => new("", "", SamplePass.TimeLeft)
    {
        Price = "$9.99",
        PerksAssets = SamplePass.Perks,
        Rewards = new(RewardsUtil.AggregateRewards(RewardsUtil.ExtractGenericRewardData(SamplePass.Read(0).Config.Missions.Take(23).Select(static mission => mission.PaidRewards)))),
        RewardsToCome = 1,
    };

    public void Initialize(NelvoPassOfferPopupViewData data)
    {
        _data = data;
        _timerView.BindTimer(data.TimeLeft);
        var lines = ((data.Rewards?.Rewards.Count ?? 0) + InLine - 1) / InLine;
        _rewards.PictureSize = lines > MostLines ? PictureSize * MostLines / (MostLines + 1) : PictureSize;
        _rewards.SetRewards(data.Rewards, default);
        Placing.RectOf(_panel).SizeDelta = new(PopupWidth, AroundPrizes + Math.Clamp(lines, 1, MostLines) * LineHeight);
        _toCome.SetLocalization("PASS_MORE_TO_COME", "Golden rewards still to reach: {0}", data.RewardsToCome);
        _toCome.Whole.Active = data.RewardsToCome > 0;
        _perks.Add(PerkList.Of(data.PerksAssets).At(0, 0));
        if (data.Price is { Length: > 0 } price)
            _priceText.SetNonLocalizedText(price);
        else
            _priceText.SetLocalization("LOADING", "LOADING");
        Listen<NelvoPassOfferPurchaseSuccessSignal>(OnPurchaseSuccess, data.Id);
        Listen<SeasonPassOfferPaidAheadSignal>(OnPurchaseSuccess, data.Id);
        Listen<LiveOpAbortSignal>(Close, data.Id);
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

    private void Report(NelvoPassAnalyticsType type, string clicked) => SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(_data.Id, type, _data.Source, "", clicked));
}
