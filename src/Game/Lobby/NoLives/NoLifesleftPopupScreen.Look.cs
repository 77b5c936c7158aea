using Data.DataBaseNS;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.NoLives;

public sealed partial class NoLifesleftPopupScreen
{
    private const float Height = 1230, ChoiceHeight = 674;

    private readonly LocalizedText outOfLivesText, _livesText, _nextLifeText, refillCost;
    private readonly SceneObject _heart, _choice, _ways;
    private readonly RefillBundleController refillBundleController;

    [Template(ScreenName)]
    public NoLifesleftPopupScreen()
    {
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(outOfLivesText = PopupTitle(), Height, OnExitButtonDown,
                Header(520, Glow(640).At(0, -30), Twinkles(820, 360), _heart = Icon("heart", 330).At(0, -30).SceneObject, _livesText = Label("", PlayWords.On(Red), 200).At(0, -24)),
                _choice = Group(PopupWidth, ChoiceHeight,
                    Card(Cream, 760, 190,
                        Icon("clock", 120).Left(60),
                        Label("Next life in", SmallInk, 480, align: -1).At(60, 40),
                        _nextLifeText = Label("", LargeInk, 480, align: -1).At(60, -24)).Top(0),
                    _ways = Column(22, Group(760, 200,
                        Button("Refill", OnRefillButtonDown, Green, 700, 176).Bottom(0), refillCost = Tag("", 190, Orange, 86).Bottom(144, 290))).At(0, -91),
                    (refillBundleController = new RefillBundleController(() => _isBundleBought = true, OnLifeGained)).Bottom(-RefillBundle.Height - 60)).Bottom(0)))
            .With(this);
        refillCost.Whole.Add(Icon("coin", 96).Left(-44));
    }

    private void ShowTitle(string key) => outOfLivesText.SetLocalization(key, key);

    /// <summary>Without it the panel ends below the lives, which stay where they are.</summary>
    private void ShowChoice(bool isShown)
    {
        _choice.Active = isShown;
        var (panel, less) = (Placing.RectOf(PopUpContainer!), isShown ? 0 : ChoiceHeight);
        (panel.SizeDelta, panel.AnchoredPosition) = (new(PopupWidth, Height - less), new(0, less / 2));
    }

    private void ShowLives() => _livesText.SetNonLocalizedText($"{LifeSystemData.CurrentLifeCount}");

    private void ShowRefill(int price) => refillCost.SetNonLocalizedText($"{price}");

    private void ShowWait((int Seconds, int Lives) left)
    {
        ShowTitle(left.Lives < 1 ? "OUT_OF_LIVES" : "MORE_LIVES");
        ShowLives();
        _nextLifeText.SetNonLocalizedText($"{TimeSpan.FromSeconds(left.Seconds):mm\\:ss}");
    }
}
