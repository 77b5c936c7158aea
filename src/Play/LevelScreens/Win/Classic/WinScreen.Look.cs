/*
 * Builds the picture of the older win screen and the scenarios that WinScreen's other methods
 * play. The constructor first makes the chests and tiles, then lays out the screen, and then ties
 * counters, factors and chest controllers to the finished cards. _praise hides the prizes and
 * buttons and brings the prizes in, _coinsGrow and _cupsGrow show the factors, and _buttonsAppear
 * comes last. Texts and numbers stay empty here, because Prepare fills them in for each win.
 */
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Core.Views;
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
    /// <summary>
    /// The two factors are tags on the corners of their cards. Prepare switches them off, and
    /// Multiply writes them and plays the scenario that pops them in.
    /// </summary>
    private readonly LocalizedText _praiseText, _levelText, _cups, _coinFactor = Tag("", 130, Pink, 84), _cupFactor = Tag("", 130, Pink, 84);
    private readonly SceneObject _cupCard;
    private readonly TmpPopInEffect _letters = new() { initalSize = 1, letterChangeTime = 0.06f };
    private readonly CurrencyController _coins;
    private readonly WinScreenLevelChestController _levelChest, _contentChest;
    private readonly ProgressTile _contentTile;
    private readonly ProgressTiles _tiles;
    private readonly ScenarioBase _praise, _buttonsAppear, _coinsGrow, _cupsGrow;
    /// <summary>
    /// Created once with the screen and used again for each win: Prepare asks each widget whether
    /// it has something to show.
    /// </summary>
    private readonly List<WinScreenWidget> _widgets = Templates.CreateAll<WinScreenWidget>(WinScreenWidget.Place);

    [Template(ScreenName)]
    public WinScreen()
    {
        SceneObject crown, praise, earned, coinCard;
        LocalizedText coins;
        // Made before the tiles, since a tile and its controller must share the same picture.
        var (chest, content) = (ChestPicture(), ChestPicture());
        var chestTile = new ProgressTile("Level chest", chest);
        _contentTile = new ProgressTile("Journey chest", content);
        // Fixes the order: the level chest, the journey chest, then the widgets' tiles.
        _tiles = new ProgressTiles([chestTile, _contentTile, .. _widgets.Select(static widget => widget.Tile)]);
        Screen(
            AreaSky(IslandLook.Garden), Confetti(), Crowd,
            _levelText = Tag("", 340).Top(200),
            crown = Group(520, 520, Glow(900).At(0, 0), Icon("crown", 480).At(0, 0)).Top(330),
            praise = (_praiseText = Ribbon("", PopupWidth, height: 190)).Whole.Top(860),
            earned = Row(40,
                coinCard = Card(Gold, 420, 170, Row(14, Icon("coin", 120), coins = Hugging(Label("", Ink.At(86), 0), 230)).At(0, 0)),
                _cupCard = Card(Sky, 300, 170, Row(14, Icon("trophy", 110), _cups = Hugging(Label("", Ink.At(86), 0), 130)).At(0, 0))).Top(1120),
            _tiles.Top(1340),
            Record.Top(1650),
            Buttons)
            .With(this);
        _praiseText.SceneObject.Add(_letters);
        coinCard.Add(_coinFactor.Corner(Vector2.One, -30, -36));
        _cupCard.Add(_cupFactor.Corner(Vector2.One, -30, -36));
        _coinsGrow = Grow(_coinFactor.Whole, coinCard);
        _cupsGrow = Grow(_cupFactor.Whole, _cupCard);
        // Has to exist before the two chest controllers, because Controller hands them its
        // AddCurrency.
        _coins = new CurrencyController(coins, coinCard);
        chestTile.Whole.Add(_levelChest = Controller(chestTile, chest, "LevelChestPopup"));
        _contentTile.Whole.Add(_contentChest = Controller(_contentTile, content, "JourneyChestPopup"));
        // Hides everything that comes later before the first sound, so that nothing shows too
        // early. The crown pops in Meanwhile, so the letters and the ribbon don't wait for it. The
        // buttons stay hidden until _buttonsAppear.
        _praise =
        [
            Hide(Buttons), Hide(earned), Hide(_tiles), Sound(SoundFxType.Win), Meanwhile(Pop(crown, 0.5f)),
            Call(_letters.PlayPopInAnimation), ComeFrom(praise, x: -1100, seconds: 0.5f),
            Pause(0.3f), Sound(SoundFxType.CoinAppear), Pop(earned), Pop(_tiles),
        ];
        _buttonsAppear = [Sound(SoundFxType.ShineButtonPlay), Pop(Buttons)];
    }

    /// <summary>
    /// Joins a tile's bar and picture to a chest. Coins from the chest go to the screen's own
    /// counter, and showing the chest again also pops the tile's check mark.
    /// </summary>
    private WinScreenLevelChestController Controller(ProgressTile tile, RewardsHolderView chest, string popup) =>
        new(tile.Bar, chest, _coins.AddCurrency, popup)
        {
            hideChest = [Pulse(chest, 1.5f, 0.4f), Hide(chest)],
            showChest = [Pop(chest), Pop(tile.Check)],
        };

    private static RewardsHolderView ChestPicture() => new() { PictureSize = ProgressTile.PictureSize, _hideInfoIcon = true };

    /// <summary>
    /// Shows the factor first and pulses the card only after a pause, so that the player can read
    /// what makes the number grow.
    /// </summary>
    private static ScenarioBase Grow(SceneObject factor, SceneObject card) =>
        [Pause(0.4f), Sound(SoundFxType.CoinAppear), Pop(factor), Pause(0.4f), Pulse(card, 1.15f)];

    [Sample("winOlder")]
    public static SceneObject Sample()
    {
        // Prepare writes PlayerData.Progress into the level text, so the sample sets a level if
        // there is none. It changes the player data itself and doesn't put it back.
        if (PlayerData.Progress == 0)
            PlayerData.Progress = 12;
        return SampleOpening.Open(new WinScreen(), new WinScreenArguments(new CoinReward(25, 2), new NelvoPassCupReward(2, 1), 1, isOffSeason: false)
        {
            InLevelCoins = 12,
            LevelChest = new WinScreenLevelChestData((4, 10), [new GiftData(60, 0, GiftType.Coin)]),
            ContentChest = new WinScreenLevelChestData((2, 10)),
        });
    }
}
