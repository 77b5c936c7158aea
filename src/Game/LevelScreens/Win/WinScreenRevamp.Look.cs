/*
 * Builds the win screen and the scenarios that animate it. The constructor places the stars, prize
 * cards, progress rows and buttons, keeping in locals the objects that the scenarios need, and
 * then creates the controllers and scenarios around them. Initialize in the other half fills the
 * parts, and Present plays the scenarios in turn. Stars and buttons start switched off, so they
 * appear only as the presentation reaches them.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

public sealed partial class WinScreenRevamp
{
    private readonly LocalizedText _headerText, _levelText, _timeLeft;
    private readonly CurrencyController _coins, _goldenTiles, _packs;
    private readonly SceneObject _buttons, _timeCard;
    private readonly Button _homeButton;
    private readonly ScenarioBase _headerAppear, _bottomButtonsAppear;
    /// <summary>
    /// Indexed by star count minus one, so its length is also the highest count that can be shown.
    /// </summary>
    private readonly ScenarioBase[] _starsScenarios;
    private readonly WinScreenLevelChestController levelChestController;
    private readonly WinScreenFeatureProgressController featureProgressController;
    /// <summary>
    /// Whole rows, kept so that Initialize can hide each with its bar and icons.
    /// </summary>
    private readonly SceneObject _chestRow, _featureRow;

    [Template("WinScreenHole")]
    public WinScreenRevamp()
    {
        // Assigned inside the Screen call below, because the scenarios at the end animate these
        // very objects.
        SceneObject left, middle, right, panel, header;
        // Each prize gives its card and its amount label: the layout takes the card, the currency
        // controllers take both.
        var (coins, tiles, packs, time) = (Prize("coin", Gold), Prize("token", Sky), Prize("cards", Cream), Prize("clock", Sky));
        SceneObject chestIcon, feature;
        var chest = new ProgressRow(Icon("star", 112).SceneObject, "Level chest", chestIcon = Icon("chest", 116).SceneObject);
        var unlock = new ProgressRow(feature = Group(112, 112), "Next surprise", Icon("lock", 104).SceneObject);
        Screen(
            NightSky(),
            Confetti(),
            _levelText = Tag("", 316).Top(130),
            Shadow("star", 312).Turn(14).Top(392, -312), Shadow("star", 430).Top(262), Shadow("star", 312).Turn(-14).Top(392, 312),
            left = Icon("star", 312).Turn(14).Top(392, -312).SceneObject.Off(),
            right = Icon("star", 312).Turn(-14).Top(392, 312).SceneObject.Off(),
            middle = Icon("star", 430).Top(262).SceneObject.Off(),
            panel = Panel(PopupWidth, 1010,
                Header(430, Podium().Bottom(8)),
                Row(22, coins.Card, tiles.Card, packs.Card, time.Card).Top(492),
                _chestRow = chest.Whole.Top(676), _featureRow = unlock.Whole.Top(836)).Top(826),
            header = _headerText = Ribbon("", PopupWidth, height: 164).Top(728),
            _buttons = Group(PopupWidth, 400,
                Button("Continue", OnTapToContinueButtonClick, Green, 700, 196).Bottom(150),
                _homeButton = IconButton("home", OnHomeButtonDown, Blue, 150).Bottom(0)).Bottom(80).Off())
            .With(this);
        (_coins, _goldenTiles, _packs) = (new(coins.Amount, coins.Card), new(tiles.Amount, tiles.Card), new(packs.Amount, packs.Card));

        (_timeLeft, _timeCard) = (time.Amount, time.Card);
        // Must come after _coins is created, since the chest controller is given the same coin
        // counter that the prize card shows.
        _chestRow.Add(levelChestController = new WinScreenLevelChestController(chest.Bar, _coins) { hideChest = [Hide(chestIcon)], showChest = [Pop(chestIcon)] });
        // The feature controller gets the empty 112 by 112 group as the place for its picture; the
        // row slides in from x 900.
        _featureRow.Add(featureProgressController = new WinScreenFeatureProgressController(unlock.Bar, feature) { progressBarSlideScenario = [ComeFrom(_featureRow, x: 900)] });

        // The panel's slide from below is wrapped in Meanwhile so that the header's pop need not
        // wait for it.
        _headerAppear = [Sound(SoundFxType.Win), Meanwhile(ComeFrom(panel, y: -300)), Pop(header)];
        // Each entry holds the full run for its count: two stars use index 1, left and then
        // middle.
        _starsScenarios = [[Star(left)], [Star(left), Star(middle)], [Star(left), Star(middle), Star(right)]];
        // ShowAsync also switches the buttons on directly if the presentation fails before this
        // has run.
        _bottomButtonsAppear = [Pop(_buttons)];
    }

    /// <summary>
    /// Sample data with three stars and a feature still in progress, enough to fill both progress
    /// rows.
    /// </summary>
    [Sample]
    public static WinScreenPopupData ThreeStars() => new(
        "Well done!", "", 25, 12, 1, 0, false, 34, false, false, new WinScreenLevelChestData((4, 10)),
        new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(0, 1), 1, false), 3, true,
        new WinScreenFeatureProgressData(2, 1, "magnet", 2, "", "", new FeatureUnlockDataAsset().GetFeatureTypeToViewData("magnet"), null, null));

    private static Quillfen.ScenarioEditor.BaseCommand Star(SceneObject star) => Pop(star, 0.4f);

    /// <summary>
    /// A dark copy that lies where a star will land, so an unearned star leaves a visible gap.
    /// </summary>
    private static SceneObject Shadow(string icon, float size)
    {
        var shadow = Icon(icon, size);
        // Replaces all four channels, so nothing of the icon's own tint remains; the result is a
        // dark blue at 55 percent opacity.
        shadow.Tint = shadow.Tint with { R = 0.16f, G = 0.12f, B = 0.42f, A = 0.55f };
        return shadow;
    }

    /// <summary>
    /// Returns the label beside the card because the amount is written later, while the card is
    /// what gets shown or hidden.
    /// </summary>
    private static (SceneObject Card, LocalizedText Amount) Prize(string icon, Look look)
    {
        LocalizedText amount;
        var card = Card(look, 280, 150, Row(10, Icon(icon, 92), amount = Hugging(Label("", Title.At(56).On(Orange), 0), 150)).At(0, 0));
        return (card, amount);
    }

    private static SceneObject Podium() => Group(900, 380,
        Group(560, 200, HolePicture(560, 200)).Bottom(6),
        Icon("gift", 146).At(-344, -52).Turn(8), Icon("donut", 174).At(-206, 12), Icon("apple", 160).At(214, 26), Icon("ball", 144).At(344, -40),
        Icon("duck", 226).At(0, 0), Icon("crown", 100).At(-4, 136));
}
