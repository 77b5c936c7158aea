using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

public sealed partial class WinScreenRevamp
{
    /// <summary>The time until the screen covers the board.</summary>
    public const float OpeningSeconds = 0.34f;

    private const float SideMargin = (PopupWidth - ProgressTiles.Width) / 2, PrizeGap = 22, PrizeHeight = 196,
        BesideCoins = 212, CurtainSeconds = 0.5f, BetweenButtons = 0.1f;

    /// <summary>Seconds for which the page still ignores taps when its buttons are there: such a tap was meant to hurry, not to leave.</summary>
    private const float BeforePageLeadsOn = 0.7f;

    /// <summary>The panel reaches down to the buttons. What its rows leave free is the picture's, up to a height.</summary>
    private const float PanelPlace = 766, PanelHeight = 1146, Rim = 12, BetweenParts = 36, HighestPicture = 600;

    /// <summary>
    /// The distance from the panel to the buttons, the height of the buttons with and without a second row, and the free space below them.
    /// </summary>
    private const float ToButtons = 56, ButtonRows = 390, ButtonRow = 196, LowerMargin = 80;

    /// <summary>At most so many land on the heap at a time, and so many make it as high as it gets. Each stands for a few coins.</summary>
    private const int MostThrown = 10, HighestHeap = 3, CoinsInOne = 3;
    private const float CoinGap = 18, CoinSize = 96, CoinSeconds = 0.35f, BetweenCoins = 0.05f;
    private const float GiftSize = 180, GiftSeconds = 1.1f, BetweenGifts = 0.3f;

    private readonly LocalizedText headerText, _levelText, timeLeftView;
    private readonly WinScreenRevampCurrencyController currencyController;
    private readonly WinScreenMultiplierController multiplierController;
    private readonly LevelWonRewardedAdsViewController rewardedAdsViewController;
    private readonly SceneObject _page, _panel, _prizeRow, _buttons, _onward, _anywhere;
    private readonly WonLevelPicture _picture = new();
    private int _landed;
    private readonly Image _coins = Icon("coins1", 184);
    private readonly ParticleSystem _glitter = Sparkles(260);
    private readonly SceneObject[] _prizes;
    private readonly List<Button> _tapToContinue;
    private readonly ScenarioBase headerAppear, bottomButtonsAppear, featureProgressAppear, _pageLeadsOn,
        _pour, showContinueScenario, hideContinueScenario, _leaveAtOnceScenario;
    private readonly ScenarioBase[] _starsScenarios;
    private readonly WinScreenLevelChestController levelChestController;
    private readonly WinScreenFeatureProgressController featureProgressController;
    private readonly ProgressTile _chest, _feature;
    private readonly ProgressTiles _tiles;
    private readonly List<WinScreenWidget> _widgets = Templates.CreateAll<WinScreenWidget>(WinScreenWidget.Place);

    [Template("WinScreenHole")]
    public WinScreenRevamp()
    {
        SceneObject left, middle, right, leftLight, middleLight, rightLight, multiplied, others;
        Button goOn, leave, home, anywhere;
        var (coins, tiles, packs) = (Coins(_coins.SceneObject), Beside("token", Sky), Beside("cards", Cream));
        var chestIcon = new RewardsHolderView { PictureSize = ProgressTile.PictureSize, _hideInfoIcon = true };
        var feature = Group(ProgressTile.PictureSize, ProgressTile.PictureSize);
        _chest = new ProgressTile("Level chest", chestIcon);
        _feature = new ProgressTile(WinScreenFeatureProgressController.Title, feature);
        _tiles = new ProgressTiles([_chest, .. _widgets.Select(static widget => widget.Tile), _feature]);
        var (leftPaper, rightPaper) = (Cannon(68), Cannon(112));
        Screen(
            NightSky(),
            Confetti(),
            _anywhere = (anywhere = Pressable(Group(0, 0).Fill(), "anywhere", OnTapToContinueButtonClick)).SceneObject.Off(),
            _page = Group(0, 0,
                Row(76, _levelText = Tag("", 300, height: 74), timeLeftView = Counter("clock", "", 320)).Top(96),
                leftLight = StarLight(312).Top(334, -312), middleLight = StarLight(430).Top(204), rightLight = StarLight(312).Top(334, 312),
                Icon("starEmpty", 312).Turn(14).Top(334, -312), Icon("starEmpty", 430).Top(204), Icon("starEmpty", 312).Turn(-14).Top(334, 312),
                left = Icon("star", 312).Turn(14).Top(334, -312).SceneObject.Off(),
                right = Icon("star", 312).Turn(-14).Top(334, 312).SceneObject.Off(),
                middle = Icon("star", 430).Top(204).SceneObject.Off(),
                Group(0, 0).Corner(Vector2.Zero, -20, 500).With(leftPaper), Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(rightPaper),
                _panel = Panel(PopupWidth, 0,
                    _picture.Top(Rim),
                    _prizeRow = Row(PrizeGap, coins.Card, tiles.Card, packs.Card),
                    _tiles.SceneObject).Top(PanelPlace),
                headerText = Ribbon("", PopupWidth, height: 164).Top(PanelPlace - 98)).Fill(),
            _buttons = Group(PopupWidth, ButtonRows,
                _onward = Group(700, 196,
                    goOn = Button("Continue", OnContinueButtonDown, Green, 700, 196).At(0, 0),
                    leave = Button("Continue", OnTapToContinueButtonClick, Green, 700, 196).At(0, 0)).Top(0),
                others = Row(
                    36,
                    home = IconButton("home", OnHomeButtonDown, Blue, 140),
                    rewardedAdsViewController = new(OnRewardedAdsShown))
                    .Bottom(10)).Off())
            .With(this);
        tiles.Card.Add(multiplied = Tag("x2", 110, Pink, 70).Top(-38, 62).Whole.Off());
        _coins.SceneObject.Add(Group(0, 0).At(0, 0).With(_glitter));
        _pour = [Sound(SoundFxType.CoinAppear), Call(ThrowCoins)];
        currencyController = new(new(coins.Amount, coins.Card), new(tiles.Amount, tiles.Card), new(packs.Amount, packs.Card))
        {
            setCoinCurrencyScenario = _pour,
            setGoalBasedExtraCoinsScenario = _pour,
        };
        multiplierController = new([Pop(multiplied, 0.25f)], currencyController);
        _tapToContinue = [leave, home, anywhere];

        _prizes = [coins.Card, tiles.Card, packs.Card];
        _chest.Whole.Add(levelChestController = new WinScreenLevelChestController(_chest.Bar, chestIcon, CountOn)
        {
            hideChest = [Pulse(chestIcon, 1.5f, 0.2f), Hide(chestIcon)],
            showChest = [Meanwhile(Pop(chestIcon)), Pop(_chest.Check)],
        });
        // What slides in comes out of the tile's edge, not out of its neighbour.
        _feature.Whole.Add(new Mask());
        _feature.Whole.Add(featureProgressController = new WinScreenFeatureProgressController(_feature.Bar, feature, _feature.Title)
        {
            showCheckMarkScenario = [Meanwhile(Pulse(feature, 1.4f)), Pop(_feature.Check), Pause(0.1f)],
            makeRoomScenario = [Shift(_feature.Content, x: -ProgressTiles.Width, seconds: 0.2f), Hide(_feature.Check)],
            progressBarSlideScenario = [ComeFrom(_feature.Content, x: ProgressTiles.Width, seconds: 0.25f)],
        });

        // The way home has a curtain, the way on a popup with a sky of its own: this screen goes behind them.
        _showScenario = [Call(() => Placing.RectOf(_page).MotionAlpha = 0), Meanwhile(Emerge(SceneObject, HoleOnScreen, OpeningSeconds))];
        _hideScenario = [Pause(CurtainSeconds)];
        _leaveAtOnceScenario = [Hide(SceneObject)];
        // First, only light appears inside the opening hole. Its edge would cut through anything else.
        headerAppear = [Sound(SoundFxType.Win), Pause(OpeningSeconds), Call(ShowPage), Pause(0.16f)];
        BaseCommand[] first = Star(1, left, leftLight, 0), second = Star(2, middle, middleLight, 4), third = Star(3, right, rightLight, 7);
        _starsScenarios =
        [
            [.. first], [.. first, .. second],
            [.. first, .. second, Call(leftPaper.Play), Call(rightPaper.Play), .. third],
        ];
        bottomButtonsAppear =
        [
            Sound(SoundFxType.ShineButtonPlay), Hide(others), Show(_buttons), Meanwhile(Pop(_onward)), Pause(BetweenButtons), Pop(others),
        ];
        featureProgressAppear = [Meanwhile(Pulse(_feature.Content, 1.08f))];
        _pageLeadsOn = [Pause(BeforePageLeadsOn), Show(_anywhere)];
        showContinueScenario = [Show(goOn.SceneObject, home.SceneObject), Hide(leave.SceneObject)];
        hideContinueScenario = [Hide(goOn.SceneObject, home.SceneObject), Show(leave.SceneObject)];
    }

    [Template("WinScreenRevamp")]
    public static WinScreenRevamp OfOtherModes() => new();

    [Sample]
    public static WinScreenPopupData ThreeStars() => WithStars(3);

    [Sample("winTwoStars")]
    public static WinScreenPopupData TwoStars() => WithStars(2) with { EarnedGoldenTile = 6, ShowContinueButton = true };

    [Sample("winOneStar")]
    public static WinScreenPopupData OneStar() =>
        WithStars(1) with { InLevelEarnedCoin = 0, InLevelEarnedPacks = 0, ShowTimeLeft = false, WinScreenFeatureProgressData = null };

    private static WinScreenPopupData WithStars(int stars)
    {
        if (PlayerData.Progress == 0)
            PlayerData.Progress = 12;
        var won = new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(0, 1), 2, isOffSeason: false);
        var (message, key) = WinPraise.Choose();
        return new(
            message, key, EarnedCoin: 25, InLevelEarnedCoin: 12, InLevelEarnedPacks: 1, EarnedGoldenTile: 0,
            ShowContinueButton: false, TimeLeft: 34, HasJoinedNelvoMasters: false, IsBonusLevel: false,
            new WinScreenLevelChestData((4, 10), [new(60, 0, GiftType.Coin), new(2, 1, GiftType.Booster)]),
            won, stars, ShowTimeLeft: true,
            new WinScreenFeatureProgressData(
                CurrentFeatureTarget: 2, CurrentFeatureProgress: 1, "magnet", NextFeatureTarget: 2, NextFeatureName: "",
                PreviousFeatureName: "", new FeatureUnlockDataAsset().GetFeatureTypeToViewData("magnet"),
                NextFeatureTypeToViewData: null, PreviousFeatureTypeToViewData: null));
    }

    /// <summary>
    /// Arranges everything that is shown. Together, the parts take the whole width, and they have their places from the first moment on.
    /// </summary>
    private void Arrange(bool canGoHome, int stars)
    {
        var prizes = Array.FindAll(_prizes, static prize => prize.Active);
        var (left, hasCoins) = (ProgressTiles.Width - PrizeGap * (prizes.Length - 1), _prizes[0].Active);
        foreach (var prize in prizes)
        {
            var width = !hasCoins ? left / prizes.Length : prize == _prizes[0] ? left - BesideCoins * (prizes.Length - 1) : BesideCoins;
            Placing.RectOf(prize).SizeDelta = new Vector2(width, PrizeHeight);
        }
        _tiles.Arrange();
        var below = (prizes.Length > 0 ? BetweenParts + PrizeHeight : 0) + (_tiles.Height > 0 ? BetweenParts + _tiles.Height : 0) + SideMargin;
        var picture = Math.Min(PanelHeight - Rim - below, HighestPicture);
        _picture.Show(picture, stars);
        _prizeRow.Top(Rim + picture + BetweenParts);
        _tiles.Top(Rim + picture + below - SideMargin - _tiles.Height);
        Placing.RectOf(_panel).SizeDelta = new Vector2(PopupWidth, Rim + picture + below);
        PlaceInTheMiddle(
            PanelPlace + Rim + picture + below,
            ToButtons + (canGoHome || rewardedAdsViewController.SceneObject.Active ? ButtonRows : ButtonRow));
    }

    /// <summary>Panel and buttons together, also before these have come, and however high the window becomes.</summary>
    private void PlaceInTheMiddle(float panelEnd, float buttons)
    {
        var (page, height) = (Placing.RectOf(_page), panelEnd + buttons + LowerMargin);
        page.AnchorMin = new Vector2(0, 0.5f);
        page.AnchorMax = new Vector2(1, 0.5f);
        page.SizeDelta = new Vector2(0, height);
        _buttons.At(0, height / 2 - panelEnd - ToButtons - ButtonRows / 2);
    }

    /// <summary>The place on the screen where the hole has swallowed the last thing, and how flat the hole looks from the camera.</summary>
    private static (Vector3 Middle, float Flatness) HoleOnScreen()
    {
        var (host, board) = (GameHost.Current, GameHost.Current.Part<BoardRenderer>());
        var (width, height) = (WidthTo(Vector3.UnitX), WidthTo(Vector3.UnitZ));
        return (host.Part<CanvasRenderer>().ScreenCamera.ToWorld(board.Camera.ToScreen(board.HoleCenter)), height / width);

        float WidthTo(Vector3 side) =>
            Vector2.Distance(board.Camera.ToScreen(board.HoleCenter - side), board.Camera.ToScreen(board.HoleCenter + side));
    }

    /// <summary>Shows the whole page at once, without any transparency.</summary>
    private void ShowPage()
    {
        Placing.RectOf(_page).MotionAlpha = 1;
        _ = PartMotion.Of(_page).Scale(1, 0.28f).From(new Vector2(0.85f)).Ease(Ease.OutBack, 3);
    }

    /// <summary>Falls into its place from near the eye, so that all below it gives way. Together the stars ring a chord.</summary>
    private BaseCommand[] Star(int order, SceneObject star, SceneObject light, int halfTones)
    {
        var sparks = Sparkles(300);
        star.Add(Group(0, 0).At(0, 0).With(sparks));
        return
        [
            Pulse(star, 1.8f, 0.2f), Meanwhile(Fade(light, 1)),
            Call(() => SoundManager.Instance?.PlaySoundFxWithPitch(SoundFxType.LuckyTile, MathF.Pow(2, halfTones / 12f))),
            Call(sparks.Play), Call(() => _picture.Cheer(order)), Haptic(),
            Meanwhile(ComeFrom(_panel, y: -26, seconds: 0.3f)), Meanwhile(Pulse(star, 0.9f, 0.2f)),
        ];
    }

    /// <summary>Lies below all stars, so that none of them pales in another's light.</summary>
    private static SceneObject StarLight(float size) => Group(size, size, Glow(size * 1.8f).At(0, 0)).Off();

    /// <summary>What every win brings, and the largest.</summary>
    private static (SceneObject Card, LocalizedText Amount) Coins(SceneObject coin)
    {
        var amount = Hugging(Label("", Ink.At(116), 0), 230);
        return (Card(Gold, 0, PrizeHeight, Row(CoinGap, coin, amount).At(0, 0)), amount);
    }

    private static (SceneObject Card, LocalizedText Amount) Beside(string icon, Look look)
    {
        var amount = Label("", Ink.At(62), BesideCoins - 24);
        return (Card(look, 0, PrizeHeight, Icon(icon, 92).Top(30), amount.Bottom(10)), amount);
    }

    /// <summary>Out of the hole onto the heap. Done when the first has landed, and the number may grow.</summary>
    private Task ThrowCoins()
    {
        var thrown = Math.Clamp(currencyController.ArrivingCoins / CoinsInOne, 1, MostThrown);
        return Enumerable.Range(0, thrown).Select(order => ThrowCoin(order, isLast: order == thrown - 1)).ToArray()[0];
    }

    private async Task ThrowCoin(int order, bool isLast)
    {
        await Engine.Hosting.Wait.Seconds(order * BetweenCoins);
        if (_isClosed)
            return;
        var place = _panel.MiddleOf(_coins.SceneObject);
        await _panel.Throw(Picture("coin"), CoinSize, _panel.MiddleOf(_picture.Hole), place, 130 + order % 2 * 60, CoinSeconds, lastScale: 1);
        SoundManager.Instance?.PlaySoundFxWithPitch(SoundFxType.CoinArrived, MathF.Pow(2, order / 12f));
        _coins.Sprite = Picture($"coins{Math.Min(1 + ++_landed * (HighestHeap - 1) / MostThrown, HighestHeap)}");
        // The number moves with the coin.
        _ = PartMotion.Of(_coins.SceneObject.Parent!).Scale(1, 0.16f).From(new Vector2(1.15f));
        if (isLast)
            _glitter.Play();
    }

    /// <summary>What a video has brought goes on with the player: out of its button, into the one that leads on.</summary>
    private async Task ThrowGift(GiftData gift, int order)
    {
        await Engine.Hosting.Wait.Seconds(order * BetweenGifts);
        if (_isClosed)
            return;
        await _buttons.Throw(
            Picture(GiftPictures.Of(gift)), GiftSize, _buttons.MiddleOf(rewardedAdsViewController.SceneObject), _buttons.MiddleOf(_onward),
            height: 330, GiftSeconds, lastScale: 0.3f);
        if (_isClosed)
            return;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.LotusArrived, 0, isLooping: false);
        _ = PartMotion.Of(_onward).Scale(1, 0.2f).From(new Vector2(1.08f));
    }
}
