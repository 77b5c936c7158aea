/*
 * Presents a won masters' round: the coins and cups earned, the multiplier and the widgets that
 * the win moves on. The constructor builds the layout and the scenarios, and three overrides do
 * the rest. Prepare writes the starting amounts and decides which cards and widgets are visible,
 * so it has to come before Present, which plays the stages one after another and counts the
 * amounts up. ShowButtons then brings in the buttons, which the first scenario has hidden.
 */
using Data.DataBaseNS;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.LevelScreens.Win.Classic;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>Ends a won round: what it has paid, and what the win moves on.</summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed class NelvoMasterWinScreen : NamedWinScreen
{
    public const string ScreenName = "NelvoMasterWinScreen";

    private const float PrizeWidth = 312, PrizeHeight = 300;

    private readonly LocalizedText _roundText = Tag("", 340, Orange, 74),
        _cups = Label("", LargeInk.At(100), PrizeWidth - 30);
    private readonly SceneObject _cupCard;
    private readonly CurrencyController _coins;
    /// <summary>
    /// Created in a field initializer, so the widgets exist before the constructor body collects
    /// their tiles into the layout.
    /// </summary>
    private readonly List<WinScreenWidget> _widgets = Templates.CreateAll<WinScreenWidget>(WinScreenWidget.Place);
    private readonly ProgressTiles _tiles;
    private readonly ScenarioBase _congratulations, _earnings, _multiplied, _buttonsAppear;

    [Template(ScreenName)]
    public NelvoMasterWinScreen()
    {
        SceneObject crown, praise, earned, coinCard, multiplied;
        var coins = Label("", LargeInk.At(100), PrizeWidth - 30);
        Screen(
            AreaSky(IslandLook.Masters), Confetti(), Crowd,
            crown = Group(560, 560, Rays(760).At(0, 0), Glow(980).At(0, 0), Icon("crown", 560).At(0, 0), Twinkles(620, 480)).Top(320),
            _roundText.Top(200),
            praise = Ribbon("MASTERS_ROUND_WON", PopupWidth, EventLooks.Masters, 190).Whole.Top(880),
            earned = Row(24, coinCard = Prize(Gold, "coin", coins), _cupCard = Prize(Sky, "trophy", _cups))
                .Top(1120),
            multiplied = Tag("x2", 110, Pink, 70).Top(1090, 430).Whole.Off(),
            (_tiles = new ProgressTiles(_widgets.Select(static widget => widget.Tile))).Top(1470),
            Record.Top(1680),
            Buttons)
            .With(this);
        // Takes the label inside the coin card, so later changes of the coins go through this
        // controller and not through the label.
        _coins = new CurrencyController(coins, coinCard);
        // What later stages pop in is hidden first, so it is not seen too early. The crown pops
        // under Meanwhile, so the ribbon need not wait for it.
        _congratulations =
        [
            Hide(Buttons), Hide(earned), Hide(multiplied), Sound(SoundFxType.Win),
            Meanwhile(Pop(crown, 0.5f)), ComeFrom(praise, x: -1100, seconds: 0.5f), Pause(0.2f),
        ];
        _earnings = [Sound(SoundFxType.CoinAppear), Pop(earned)];
        _multiplied = [Pop(multiplied), Pause(0.3f)];
        _buttonsAppear = [Sound(SoundFxType.ShineButtonPlay), Pop(Buttons)];
    }

    [Sample("mastersWin")]
    public static SceneObject Sample() =>
        SampleOpening.Open(
            new NelvoMasterWinScreen(),
            new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(3, 1), 1, isOffSeason: false) { InLevelCoins = 12 });

    protected override CurrencyController Coins => _coins;

    public override string GetName() => ScreenName;

    protected override void Prepare(WinScreenArguments won)
    {
        // A Round below 1 is shown as round 1.
        _roundText.SetNonLocalizedText(LocalizationUtil.GetLocalizedNelvoMasterLevelText(Math.Max(PlayerData.Round, 1)));
        _cups.SetNonLocalizedText($"{won.CupReward.Amount}");
        // A win without cups hides the whole card rather than showing a 0.
        _cupCard.Active = won.CupReward.GetTotalAmount() > 0;
        // With a multiplier the coins begin at the plain amount, so that Present has something to
        // raise to the total.
        if (won.Multiplier > 1)
            _coins.Initialize(won.coinReward.Amount);
        // Each widget answers for itself whether it has anything to show for this win.
        foreach (var widget in _widgets)
            widget.SceneObject.Active = widget.Prepare(won);
        // Follows the loop, since the widgets' visibility is settled only there.
        _tiles.Arrange();
        // The crowd appears only when no widget is active.
        Crowd.Active = !_widgets.Exists(static widget => widget.SceneObject.Active);
    }

    protected override async Task Present(WinScreenArguments won)
    {
        await _congratulations.ExecuteCommandsSafe();
        await _earnings.ExecuteCommandsSafe();
        if (won.Multiplier > 1)
        {
            await _multiplied.ExecuteCommandsSafe();
            // Until now the card has shown the plain amount from Prepare; the total appears only
            // after the multiplier's tag has popped.
            _cups.SetNonLocalizedText($"{won.CupReward.GetTotalAmount()}");
            await _coins.SetCurrencyAsync(won.coinReward.GetTotalAmount());
        }
        // Coins found in the round come on top and are not multiplied here. They are added after
        // the total is set, which would otherwise replace them: a total of 50 and 12 found end at
        // 62. With none found, the step is skipped.
        if (won.remainingTilesGold.Amount is > 0 and var found)
            await _coins.AddCurrency(found);
        // This is no recursion: the argument is the list of widgets, so the call goes to an
        // inherited overload.
        await Present(_widgets);
    }

    protected override Task ShowButtons() => _buttonsAppear.ExecuteCommandsSafe();

    private static SceneObject Prize(Look look, string picture, LocalizedText amount) =>
        Card(look, PrizeWidth, PrizeHeight, Icon(picture, 160).Top(26), amount.Bottom(20));
}
