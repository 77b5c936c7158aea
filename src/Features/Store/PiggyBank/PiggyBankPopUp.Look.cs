/*
 * Builds the popup once in its constructor and fills it with values in Show. The constructor
 * leaves the amounts empty and the mark for the sale without a place, because both depend on the
 * configured points. Show can be called again at any time: it sets each text, size and visibility
 * anew from its arguments. The two scenarios at the end of the constructor animate objects of the
 * finished tree, and the samples call Show directly, so they need none of the injected services.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Purchases;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.PiggyBank;

public sealed partial class PiggyBankPopUp
{
    private const float BarWidth = 770, MarkSize = 112, TotalWidth = 400, FullTotalWidth = 720;

    private readonly PiggyBankAnimationView _pig = new(776);
    private readonly LocalizedText coinAmountText, description, priceText = ButtonLabel(), _earlyPriceText = ButtonLabel(Grey),
        initialCoinText, purchasableFirstCoinText, fullCoinText, fullBanner = Tag("Full!", 290, Red, 70);
    private readonly CommonProgressBar _bar = ProgressBar(BarWidth, 66);
    private readonly SceneObject _total, _breakButton, _earlyButton, _enoughMark;
    private readonly ScenarioBase _nudgeScenario, _breakScenario;

    [Template(PiggyBankPopUpArguments.ScreenName)]
    public PiggyBankPopUp()
    {
        SceneObject hammer, splinters;
        _total = Group(
            TotalWidth,
            124,
            Row(16, fullBanner.Whole, Icon("coin", 92), coinAmountText = Hugging(Label("", Number.At(84), 0), 250)).At(0, 2));
        _total.Add(new Image { Sprite = Surfaces.Sunk(Dark, 50), Mode = ImageMode.Sliced });
        var bar = _bar.SceneObject;
        // Show moves this mark to the amount from which the bank can be bought; the one with the
        // piggy stays at the end of the bar.
        bar.Add(_enoughMark = Mark("coinPile", Grey));
        bar.Add(Mark("piggy", Orange).Right(-MarkSize / 2 + 16));
        bar.Add((initialCoinText = Label("", Ink, 220)).Left(-94, -88));
        bar.Add((purchasableFirstCoinText = Label("", Ink, 220)).Left(0, -88));
        bar.Add((fullCoinText = Label("", Ink, 220)).Right(-94, -88));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(ForSale, "Piggy Bank", 1590, OnCloseButtonDown,
                Header(860, Twinkles(900, 640), _pig.Top(78),
                    splinters = Group(0, 0).At(-40, -60), hammer = Icon("hammer", 330).SceneObject.At(290, 160).Turn(20).Off()),
                _total.Top(806),
                bar.Top(984, -16),
                description = Label("", Ink, 780, lines: 2).Top(1150),
                _breakButton = Button(priceText, OnPurchaseButtonDown).SceneObject.Bottom(60),
                _earlyButton = Button(_earlyPriceText, OnPurchaseButtonDown, Grey).SceneObject.Bottom(60))
                        .At(0, -40))
            .With(this);
        var burst = splinters.Add(Sparkles(700));
        // Moves the text away by 40 and back to its place, to draw the eye to the explanation when
        // the bank can't be bought yet.
        _nudgeScenario = [Shift(description, y: 40, seconds: 0.2f), Shift(description, seconds: 0.2f)];
        // The hammer swings back, strikes, and the splinters fly. Refresh comes only after the
        // blow, so that the pig changes when it is hit and not before. The popup closes itself at
        // the end, which also runs the callback of whoever opened it.
        _breakScenario =
        [
            Pop(hammer, 0.25f), Turn(hammer, -30, 0.2f), Turn(hammer, 62, 0.12f), Call(burst.Play),
            Call(Refresh), Pulse(_pig, 1.12f, 0.4f), Hide(hammer), Call(OnCloseButtonDown),
        ];
    }

    [Sample("piggy bank")]
    public static SceneObject HalfFull() => Sampled(300);

    [Sample("piggy bank full")]
    public static SceneObject Full() => Sampled(440);

    [Sample("piggy bank early")]
    public static SceneObject Early() => Sampled(120, enough: 440);

    private void Show(int coins, List<PiggyBankProgressPoint> points, int stage, string price)
    {
        // The last two points are needed below. With fewer, the popup keeps what it showed before.
        if (points.Count < 2)
            return;
        // The points have to be in rising order: the last is the full bank, the one before it the
        // least amount for sale. With just two points, the first is also the least amount for
        // sale.
        var (first, enough, full) = (points[0], points[^2], points[^1]);
        var (canBreak, isFull) = (coins >= enough.coinAmount, coins >= full.coinAmount);
        // With 240 of 440 coins the place is 770 * 240 / 440 = 420. The mark is 112 wide and the
        // label 220, so they begin at 364 and 310 to have their middle there.
        var place = BarWidth * enough.coinAmount / full.coinAmount;
        _enoughMark.Left(place - MarkSize / 2);
        purchasableFirstCoinText.Left(place - 110, -88);
        _pig.Fill((float)coins / full.coinAmount);
        _pig.IsLocked = !canBreak;
        _bar.SetRatio((float)coins / full.coinAmount);
        // Exactly one of the two buttons is visible. Both call OnPurchaseButtonDown, which asks
        // PiggyBankData again whether the bank is for sale, so the look alone doesn't decide it.
        _breakButton.Active = canBreak;
        fullBanner.Whole.Active = isFull;
        _earlyButton.Active = !canBreak;
        // If the bank is for sale only when it is full, this mark would lie at the end of the bar,
        // where the piggy and its amount already are.
        _enoughMark.Active = purchasableFirstCoinText.Whole.Active = enough.coinAmount < full.coinAmount;
        // The "Full!" banner stands in the same row as the coins and needs the wider plate.
        Placing.RectOf(_total).SizeDelta = new(isFull ? FullTotalWidth : TotalWidth, 124);
        coinAmountText.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
        initialCoinText.SetNonLocalizedText(first.coinAmount.ToLocalizedIntFormatNumber("N0"));
        purchasableFirstCoinText.SetNonLocalizedText(enough.coinAmount.ToLocalizedIntFormatNumber("N0"));
        fullCoinText.SetNonLocalizedText(full.coinAmount.ToLocalizedIntFormatNumber("N0"));
        priceText.SetNonLocalizedText(price);
        _earlyPriceText.SetNonLocalizedText(price);
        // Stages count from 0 and the translation keys from 1, so stage 0 reads
        // PIGGY_DESCRIPTION_1. The amount put into the text is that of a full bank, not the
        // current one.
        description.SetNonLocalizedText(
            LocalizationUtil.GetTranslation($"PIGGY_DESCRIPTION_{stage + 1}", fixForRTL: false)
                .Replace("{[AMOUNT]}", full.coinAmount.ToLocalizedIntFormatNumber("N0")));
    }

    private static SceneObject Mark(string icon, Look look)
    {
        var mark = Group(MarkSize, MarkSize, Icon(icon, MarkSize * 0.62f).At(0, 2));
        mark.Add(new Image { Sprite = Surfaces.Raised(look, MarkSize, MarkSize / 2, 8), Mode = ImageMode.Sliced });
        return mark;
    }

    private static SceneObject Sampled(int coins, int enough = 240)
    {
        var popup = new PiggyBankPopUp();
        // The stage follows from the coins: 120 of 440 is 0, 300 with 240 enough is 1, and 440 is
        // 2.
        popup.Show(
            coins, [new() { coinAmount = 0 }, new() { coinAmount = enough }, new() { coinAmount = 440 }],
            stage: coins < enough ? 0 : coins < 440 ? 1 : 2, "$1.99");
        return Screen(DaySky(), popup.SceneObject);
    }
}
