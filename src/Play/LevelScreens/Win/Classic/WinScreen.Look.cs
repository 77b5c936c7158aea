using System.Numerics;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Core.Views;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win.Classic;

public sealed partial class WinScreen
{
    private readonly LocalizedText _praiseText, _levelText, _cups, _coinFactor = Tag("", 130, Pink, 84), _cupFactor = Tag("", 130, Pink, 84);
    private readonly SceneObject _cupCard;
    private readonly TmpPopInEffect _letters = new() { initalSize = 1, letterChangeTime = 0.06f };
    private readonly CurrencyController _coins;
    private readonly WinScreenLevelChestController _levelChest;
    private readonly ScenarioBase _praise, _buttonsAppear, _coinsGrow, _cupsGrow;
    private readonly List<WinScreenWidget> _widgets = Templates.CreateAll<WinScreenWidget>(WinScreenWidget.Place);

    [Template(ScreenName)]
    public WinScreen()
    {
        SceneObject crown, praise, earned, chestRow, coinCard;
        LocalizedText coins;
        var chestIcon = new RewardsHolderView { PictureSize = 116 };
        var chest = new ProgressRow(Icon("flag", 104).SceneObject, "Level chest", chestIcon);
        Screen(
            AreaSky(IslandLook.Garden), Confetti(), Crowd,
            _levelText = Tag("", 340).Top(200),
            crown = Group(520, 520, Glow(900).At(0, 0), Icon("crown", 480).At(0, 0)).Top(330),
            praise = (_praiseText = Ribbon("", PopupWidth, height: 190)).Whole.Top(860),
            earned = Row(40,
                coinCard = Card(Gold, 420, 170, Row(14, Icon("coin", 120), coins = Hugging(Label("", Ink.At(86), 0), 230)).At(0, 0)),
                _cupCard = Card(Sky, 300, 170, Row(14, Icon("trophy", 110), _cups = Hugging(Label("", Ink.At(86), 0), 130)).At(0, 0))).Top(1120),
            chestRow = chest.Whole.Top(1330),
            Column(20, [.. _widgets.Select(static widget => widget.Whole)]).Top(1530),
            Buttons)
            .With(this);
        _praiseText.SceneObject.Add(_letters);
        coinCard.Add(_coinFactor.Corner(Vector2.One, -30, -36));
        _cupCard.Add(_cupFactor.Corner(Vector2.One, -30, -36));
        _coinsGrow = Grow(_coinFactor.Whole, coinCard);
        _cupsGrow = Grow(_cupFactor.Whole, _cupCard);
        _coins = new CurrencyController(coins, coinCard);
        chestRow.Add(_levelChest = new WinScreenLevelChestController(chest.Bar, chestIcon, _coins.AddCurrency)
        {
            hideChest = [Pulse(chestIcon, 1.5f, 0.4f), Hide(chestIcon)],
            showChest = [Pop(chestIcon)],
        });
        _praise =
        [
            Hide(Buttons), Hide(earned), Hide(chestRow), Sound(SoundFxType.Win), Meanwhile(Pop(crown, 0.5f)),
            Call(_letters.PlayPopInAnimation), ComeFrom(praise, x: -1100, seconds: 0.5f),
            Wait(0.3f), Sound(SoundFxType.CoinAppear), Pop(earned), Pop(chestRow),
        ];
        _buttonsAppear = [Sound(SoundFxType.ShineButtonPlay), Pop(Buttons)];
    }

    private static ScenarioBase Grow(SceneObject factor, SceneObject card) =>
        [Wait(0.4f), Sound(SoundFxType.CoinAppear), Pop(factor), Wait(0.4f), Pulse(card, 1.15f)];

    [Sample("winOlder")]
    public static SceneObject Sample()
    {
        if (PlayerData.Progress == 0)
            PlayerData.Progress = 12;
        return SampleOpening.Open(new WinScreen(), new WinScreenArguments(new CoinReward(25, 2), new NelvoPassCupReward(2, 1), 1, isOffSeason: false)
        {
            InLevelCoins = 12,
            LevelChest = new WinScreenLevelChestData((4, 10), [new GiftData(60, 0, GiftType.Coin)]),
        });
    }
}
