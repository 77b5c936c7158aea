using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Controllers;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.LevelScreens.Win.Classic;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>Ends a won round: the stars that count in the tables, the coins, and what the win moves on.</summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed class NelvoMasterWinScreen : NamedWinScreen
{
    public const string ScreenName = "NelvoMasterWinScreen";

    private readonly LocalizedText _roundText = Tag("", 340, Orange), _starsText = Hugging(Label("", LargeInk.At(84), 0), 160), _cups = Hugging(Label("", LargeInk.At(84), 0), 100);
    private readonly SceneObject _cupCard;
    private readonly CurrencyController _coins;
    private readonly List<WinScreenWidget> _widgets = Templates.CreateAll<WinScreenWidget>(WinScreenWidget.Place);
    private readonly ScenarioBase _congratulations, _earnings, _multiplied, _buttonsAppear;
    private IHoleGameStarsController? _stars;

    [Template(ScreenName)]
    public NelvoMasterWinScreen()
    {
        SceneObject crown, praise, earned, coinCard, multiplied;
        LocalizedText coins;
        Screen(
            TreasureSky(), Confetti(),
            _roundText.Top(200),
            crown = Group(560, 560, Rays(760).At(0, 0), Glow(980).At(0, 0), Icon("heroCrown", 560).At(0, 0), Twinkles(620, 480)).Top(320),
            praise = Ribbon("MASTERS_ROUND_WON", PopupWidth, Pink, 190).Whole.Top(880),
            earned = Row(24,
                Card(Gold, 330, 170, Row(14, Icon("star", 120), _starsText).At(0, 0)),
                coinCard = Card(Gold, 386, 170, Row(14, Icon("coin", 120), coins = Hugging(Label("", LargeInk.At(84), 0), 230)).At(0, 0)),
                _cupCard = Card(Sky, 236, 170, Row(10, Icon("trophy", 100), _cups).At(0, 0))).Top(1140),
            multiplied = Tag("x2", 110, Pink, 70).Top(1110, 400).Whole.Off(),
            Column(26, [.. _widgets.Select(static widget => widget.SceneObject)]).Top(1390),
            Buttons)
            .With(this);
        _coins = new CurrencyController(coins, coinCard);
        _congratulations = [Hide(Buttons), Hide(earned), Hide(multiplied), Sound(SoundFxType.Win), Meanwhile(Pop(crown, 0.5f)), ComeFrom(praise, x: -1100, seconds: 0.5f), Wait(0.2f)];
        (_earnings, _multiplied, _buttonsAppear) = ([Sound(SoundFxType.CoinAppear), Pop(earned)], [Pop(multiplied), Wait(0.3f)], [Sound(SoundFxType.ShineButtonPlay), Pop(Buttons)]);
    }

    [Sample("mastersWin")]
    public static SceneObject Sample() =>
        SampleOpening.Open(new NelvoMasterWinScreen(), new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(3, 1), 1, false) { InLevelCoins = 12 });

    protected override CurrencyController Coins => _coins;

    [Inject]
    public void Inject(IHoleGameStarsController? stars = null) => _stars = stars;

    public override string GetName() => ScreenName;

    protected override void Prepare(WinScreenArguments won)
    {
        _roundText.SetNonLocalizedText(LocalizationUtil.GetLocalizedNelvoMasterLevelText(Math.Max(PlayerData.Round, 1)));
        _starsText.SetNonLocalizedText($"+{_stars?.CurrentStarsAmount ?? 3}");
        _cups.SetNonLocalizedText($"{won.CupReward.Amount}");
        _cupCard.Active = won.CupReward.GetTotalAmount() > 0;
        if (won.Multiplier > 1)
            _coins.Initialize(won.coinReward.Amount);
        foreach (var widget in _widgets)
            widget.SceneObject.Active = widget.Prepare(won);
    }

    protected override async Task Present(WinScreenArguments won)
    {
        await _congratulations.ExecuteCommandsSafe();
        await _earnings.ExecuteCommandsSafe();
        if (won.Multiplier > 1)
        {
            await _multiplied.ExecuteCommandsSafe();
            _cups.SetNonLocalizedText($"{won.CupReward.GetTotalAmount()}");
            await _coins.SetCurrencyAsync(won.coinReward.GetTotalAmount());
        }
        if (won.remainingTilesGold.Amount + won.InLevelCoins is > 0 and var found)
            await _coins.AddCurrency(found);
        await PresentRows(_widgets);
    }

    protected override Task ShowButtons() => _buttonsAppear.ExecuteCommandsSafe();
}
