/*
 * Builds the popup for a player who waits for lives, and writes values into it. The constructor
 * makes the whole tree once and keeps the parts that change later in fields. Activate, EachFrame
 * and FlyHearts then call the Show methods, which write only to those parts. ShowChoice also sizes
 * the panel by the offer's state, so Activate calls it after the offer.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.NoLives;

public sealed partial class NoLifesleftPopupScreen
{
    private const float HeaderHeight = 520, WaysBottom = 60, WayHeight = 222;

    private readonly LocalizedText outOfLivesText, _nextLifeText, refillCost;
    private readonly HeartOfLives _heart = new();
    private readonly SceneObject _choice, _ways;
    private readonly RefillBundleController refillBundleController;
    private readonly SecondsToWatchFormatHandler _watch = new();

    [Template(ScreenName)]
    public NoLifesleftPopupScreen()
    {
        // Buying the bundle only sets a flag here. It stops EachFrame from closing the popup on
        // full lives before the purchase's own screen is closed and OnLifeGained runs.
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(outOfLivesText = PopupTitle(kind: ForSale), 0, OnExitButtonDown,
                NightCamp(HeaderHeight, Glow(640).At(0, -30), Asleep("chick", 210, -262), Asleep("owl", 220, 250), _heart.At(0, -30)),
                _choice = Group(PopupWidth, 0,
                    WaitingFor("Next life in", out _nextLifeText).Top(14),
                    _ways = Column(22, Group(760, 200,
                        PriceButton("Refill", OnRefillButtonDown, out refillCost, width: 700).Bottom(0))).Bottom(WaysBottom),
                    (refillBundleController = new RefillBundleController(() => _isBundleBought = true, OnLifeGained))
                        .Bottom(-RefillBundle.Height - 60)).Bottom(0)))
            .With(this);
    }

    private void ShowTitle(string key) => outOfLivesText.SetLocalization(key, key);

    /// <summary>Without it the panel ends below the lives, which stay where they are.</summary>
    private void ShowChoice(bool isShown)
    {
        _choice.Active = isShown;
        // One way makes the choice 300 + 222 = 522 high and the panel 1078; with the offer they
        // are 744 and 1300.
        var ways = _offer?.Whole.Active == true ? 2 : 1;
        var (panel, choice) = (Placing.RectOf(PopUpContainer!), 300 + ways * WayHeight);
        Placing.RectOf(_choice).SizeDelta = new(PopupWidth, choice);
        panel.SizeDelta = new(PopupWidth, HeaderHeight + 36 + (isShown ? choice : 0));
        // Hiding the choice shortens the panel by 522 or 744, and half of that as a shift keeps
        // its top edge in place.
        panel.AnchoredPosition = new(0, isShown ? 0 : choice / 2);
    }

    private void ShowLives() => _heart.Show(LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount);

    private void ShowRefill(int price) => refillCost.SetNonLocalizedText($"{price}");

    private void ShowWait((int Seconds, int Lives) left)
    {
        ShowTitle(left.Lives < 1 ? "OUT_OF_LIVES" : "MORE_LIVES");
        ShowLives();
        _nextLifeText.SetNonLocalizedText(_watch.Format(left.Seconds));
    }
}
