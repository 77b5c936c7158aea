/*
 * Builds the digging game's popup and its lobby icon. The constructor lays out header, site, foot,
 * stage list and info page and prepares the scenarios; the popup's event handlers then drive them.
 * ShowStage, ShowTask and ShowHammers write the present state, which they take from _data,
 * _stageIndex, _currencyAmount and _itemsArea, so these must be up to date before a call.
 * StartInnerTutorial continues the lobby's tutorial at the wall, and EndInnerTutorial ends it with
 * the info page. The icon keeps the last payload from the rules and takes its mark and its number
 * of unclaimed rewards from it.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

public sealed partial class PickingGamePopupViewController
{
    /// <summary>
    /// TapTheWall and WinLevels are passed to SetLocalization as key and as text, so new words here
    /// also mean a new key for the translations.
    /// </summary>
    internal const string TapTheWall = "Tap the wall: treasures lie behind it!", WinLevels = "Win levels: they bring hammers!",
        FindThemAll = "Find them all: each wall has its prize!";

    /// <summary>
    /// BoxTop is 736 - 56 - 304 = 376, which leaves a gap of 56 between box and wall. Digger, box
    /// and wall all hang on Beach and move together when it changes.
    /// </summary>
    private const float Beach = 736, FootHeight = 430, Digger = 236, Wall = 1020, BoxHeight = 304, BoxTop = Beach - 56 - BoxHeight;

    private readonly TimerView _timer;
    private readonly PickingGameItemsAreaViewController _itemsArea;
    private readonly PickingGameBoardViewController _board;
    private readonly LocalizedText _task, _stage, _hammersText, _hammersRule;
    private readonly RewardStrip _prizes = RewardStrip(1010, 172);
    private readonly PlayerFigure _digger = new(Digger, standsStill: true) { Tool = Icon("hammer", 122).SceneObject.At(76, 34).Turn(-50) };
    private readonly MiniGameStageViewController _stages;
    private readonly ScenarioBase _prizeScenario, _hammersScenario, _openInfoPopupScenario, _closeInfoPopupScenario;
    /// <summary>
    /// The layer for found treasures, handed to _itemsArea. It comes after site and foot in the
    /// screen, so that a treasure passes in front of them.
    /// </summary>
    private readonly SceneObject _flights = Group(0, 0).Fill();
    /// <summary>
    /// Null until the first tutorial step is shown. It lifts _flights above the tutorial's layer
    /// until EndInnerTutorial destroys it.
    /// </summary>
    private Canvas? _aboveTutorial;
    /// <summary>
    /// While this is set, OnTileRevealed has tiles broken without their animation.
    /// </summary>
    private bool _isInTutorial;

    /// <summary>
    /// Runs before there is any data, so the texts that depend on the event are empty or still hold
    /// their {0} until Initialize fills them.
    /// </summary>
    [Template(Address)]
    public PickingGamePopupViewController()
    {
        SceneObject header, foot, site, info, rules;
        // The box needs the layer for flights, and the wall needs the box, hence this order.
        _itemsArea = new PickingGameItemsAreaViewController(_flights);
        _board = new PickingGameBoardViewController(Wall, 1190, _itemsArea);
        // Beside the digger, in every language.
        _stages = new MiniGameStageViewController(new CoinPurse(x: 384, y: 246).Stays());
        Screen(
            AreaSky(IslandLook.Cove, raised: 1180),
            header = Group(0, 0,
                Ribbon("Treasure dig", 800, EventLooks.TreasureDig).Top(44),
                (_timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter)).Top(210),
                Sides(PageInfo(OnInfoOpenClicked), PageCross(Close))).Fill(),
            site = Group(0, 0,
                _digger.Top(BoxTop - 168, -430),
                Board(Violet, Wall, BoxHeight, _itemsArea.At(0, 0)).Top(BoxTop),
                _board.Top(Beach)).Fill().Stays(),
            foot = LowerBar(FootHeight, Group(1010, FootHeight,
                Pressable(Group(1010, 172, _prizes, Touchable((_stage = Tag("", 320, Pink)).Whole).Top(-60)), "prizes", _stages.Open)
                    .SceneObject.Top(38),
                Card(Dark, 380, 140, Icon("hammer", 190).Left(-36, 8), (_hammersText = Label("", Number.At(88), 200)).At(60, 0)).Bottom(40, -300),
                (_task = Label("", Words.At(54).On(Violet), 570, lines: 2)).Bottom(40, 205))),
            _flights,
            _stages,
            info = Group(0, 0, Shade(), rules = HowItWorks(NightCamp(400, Reader("hammer")), OnInfoCloseClicked,
                Explanation(
                    Icon("hammer", 170).SceneObject,
                    _hammersRule = ExplainingWords("Levels bring hammers. What is left comes along to the next dig, for up to {0} days.")),
                Explanation("gem", TapTheWall),
                Explanation("gift", FindThemAll))).Fill().Off())
            .With(this);
        _showScenario = [Meanwhile(ComeFrom(header, y: 400)), Meanwhile(ComeFrom(foot, y: -600)), Meanwhile(Arrive(SceneObject)), Pop(site)];
        _hideScenario = [Sink(SceneObject)];
        _prizeScenario = [Meanwhile(Sound(SoundFxType.GiftSound)), Pulse(_prizes.SceneObject, 1.15f, 0.5f)];
        _hammersScenario = [Pulse(_hammersText.SceneObject, 1.3f, 0.2f)];
        _openInfoPopupScenario = [Meanwhile(Fade(info, 1)), Pop(rules)];
        // Hides the page after the fade has ended; the other way round it would vanish at once.
        _closeInfoPopupScenario = [Fade(info, 0), Hide(info)];
        // Zip pairs these parts with the lesson ids by position and stops at the shorter list, so
        // the order must match DigLessons.Explained. The hammer label has its card as parent only
        // after the layout above has been built.
        SceneObject[] explained = [_itemsArea.SceneObject, _hammersText.SceneObject.Parent!, _prizes.SceneObject, _board.SceneObject];
        foreach (var (id, part) in DigLessons.Explained.Zip(explained))
            part.Add(new TutorialObject(id));
    }

    /// <summary>
    /// Sample data for a dig on the third of five stages, with some treasures found, some partly
    /// dug out and one untouched.
    /// </summary>
    [Sample("pickingGame")]
    public static MiniGamePopupViewData HalfWay()
    {
        List<MiniGameStageViewData> stages =
        [
            .. ((GiftData[])[
                new(100, 0, GiftType.Coin), new(1, 1, GiftType.Booster), new(2, 0, GiftType.Life),
                new(1, 4, GiftType.Booster), new(300, 0, GiftType.Coin)])
                .Select(static (gift, index) => new MiniGameStageViewData(
                    index, Goal: 7, GenericRewardsData.FromGifts([gift]), index < 2, index < 2, index == 2, "sample")),
        ];
        List<PickingGameStageItemData> treasures =
        [
            new(1, 2, "duck"), new(4, 1, "vase"), new(2, 4, "heartKey"),
            new(4, 4, "gem"), new(0, 0, "crown"), new(5, 6, "ring"), new(0, 5, "trophy"),
        ];
        // Must agree with the found ids below. Crown and ring need one tile and are out; the duck
        // at (1, 2) covers four tiles and still lacks (2, 3). The tiles (5, 2) and (4, 6) hide
        // nothing.
        List<PickingGameRevealedTileData> broken =
            [new(0, 0), new(1, 2), new(2, 2), new(1, 3), new(4, 1), new(2, 4), new(5, 2), new(5, 6), new(1, 5), new(4, 6)];
        var game = new PickingGameViewData(
            ["crown_0_0", "ring_5_6"],
            [.. stages.Select(_ => new PickingGameStageData { Width = 7, Height = 8, StageItemDataList = treasures })],
            broken,
            [
                new("duck", 2, 2), new("vase", 1, 2), new("heartKey", 1, 2), new("gem", 1, 1),
                new("crown", 1, 1), new("ring", 1, 1), new("trophy", 2, 2)]);
        return new MiniGamePopupViewData(
            "sample", StageIndex: 2, CurrencyAmount: 12, stages, game, new BindableProperty<TimeSpan> { Value = TimeSpan.FromHours(30) },
            DaysKept: 28, ShouldShowTutorial: false, IsFtueSeen: true, ImpressionSource: "");
    }

    private void ShowDigger(PlayerUIInfoData player)
    {
        _digger.Show(player.IconID, player.SocialAvatarUrl, player.AvatarFrameIndex);
        // Without a photo the digger stays where the constructor put it, at 376 - 168 = 208. With
        // one it moves to 376 - 193 = 183 and shrinks to 0.82 of its size.
        if (string.IsNullOrEmpty(player.SocialAvatarUrl))
            return;
        // An animal looks over the box. In a photo, the face is lower.
        _digger.Top(BoxTop - 193, -430);
        _digger.Transform.LocalScale = new Vector3(0.82f);
    }

    private void ShowStage()
    {
        // Comes before the check because the prizes are also redrawn when the last stage is done.
        // With five stages the index is then 5, and there is no goal or heading to read for it.
        ShowPrizes();
        if (_stageIndex >= _data!.StagesViewData.Count)
            return;
        _itemsArea.Goal = _data.StagesViewData[_stageIndex].Goal;
        _stage.SetLocalization("PICKING_STAGE", "Stage {0} of {1}", _stageIndex + 1, _data.StagesViewData.Count);
    }

    /// <summary>Wall, box and heading change together.</summary>
    private Task EnterStage()
    {
        // Sets the new goal before the box enters the stage.
        ShowStage();
        var shown = Task.WhenAll(
            _board.EnterStage(_stageIndex),
            _itemsArea.EnterStage(_stageIndex),
            PickingGameArt.Run(Pop(_stage.Whole, PickingGameBoardViewController.EnterSeconds)));
        // Runs when the three animations have started, not when they have ended, so the new task
        // appears together with the new wall.
        ShowTask();
        return shown;
    }

    private Task CompleteAllStages()
    {
        ShowStage();
        return _board.CompleteAllStages();
    }

    /// <summary>Shows what to do. Only players without a hammer are told to win more.</summary>
    private void ShowTask()
    {
        // Tested before the hammers, so a player who finds the last treasure with the last hammer
        // isn't told to win more.
        if (_itemsArea.Missing == 0)
            _task.SetLocalization("You have found everything!", "You’ve found everything!");
        else if (_currencyAmount > 0)
            _task.SetLocalization("PICKING_FIND", "Find {0:one more treasure|any # treasures}!", _itemsArea.Missing);
        else
            _task.SetLocalization(WinLevels, WinLevels);
    }

    /// <summary>Shows as many prizes as there is room for. The present wall's prize is as close to the middle as possible.</summary>
    private void ShowPrizes()
    {
        const int room = 5;
        // With eight stages, index 4 starts the strip at 2, which puts the prize in the middle.
        // Index 7 would start at 5 but is held at 8 - 5 = 3, so its prize is at place 7 - 3 = 4,
        // the last one. With five stages or fewer the strip starts at 0.
        var first = Math.Clamp(_stageIndex - room / 2, 0, Math.Max(_data!.StagesViewData.Count - room, 0));
        _prizes.Show(
            [.. _data.StagesViewData.Skip(first).Take(room).Select(static stage => PrizeOf(stage.Rewards?.Rewards ?? []))],
            _stageIndex - first);
        // The prize that the player is digging for now is larger.
        if (_prizes.Next is { } next)
            next.Transform.LocalScale = new Vector3(1.12f);
    }

    /// <summary>
    /// A single plain reward is shown with its own picture and amount. No reward, several, or one
    /// of another type become a chest without an amount.
    /// </summary>
    private static Prize PrizeOf(List<IGenericRewardData> rewards)
    {
        if (rewards is not [GenericRewardData reward])
            return new Prize("chest", "");
        var gift = RewardsUtil.CreateGiftDataFromGenericReward(reward);
        return new Prize(GiftPictures.Of(gift), GiftPictures.AmountOf(gift));
    }

    /// <summary>
    /// Stores the amount first, since ShowTask chooses its text by it.
    /// </summary>
    private void ShowHammers(int amount)
    {
        _currencyAmount = amount;
        _hammersText.SetNonLocalizedText($"{amount}");
        ShowTask();
    }

    /// <summary>The lobby's tutorial goes on here: the player finds the treasure behind two tiles. Then the rest is explained.</summary>
    private void StartInnerTutorial()
    {
        if (_data is not { ShouldShowTutorial: true, IsFtueSeen: false })
        {
            // Replaces the task that ShowHammers has just written, but only on a first wall that
            // is still whole.
            if (_stageIndex == 0 && _pickingGameViewData.BrokenTiles.Count == 0)
                _task.SetLocalization(TapTheWall, TapTheWall);
            return;
        }
        var tiles = _board.GetItemForTutorial();
        if (tiles.Count == 0)
        {
            // The tutorial would have nothing to point at, so the info page opens at once and the
            // tutorial is reported as seen.
            _logger.Error("Failed to get item for tutorial", MiniGameLiveOpController.Tag);
            EndInnerTutorial();
            SignalBus.Get<MiniGameTutorialSeenSignal>().Invoke(_data.Id);
            return;
        }
        foreach (var (id, tile) in DigLessons.Tiles.Zip(tiles))
            tile.SceneObject.Add(new TutorialObject(id, tile.SceneObject.Get<Button>()));
        // Both listeners are in place before the start signal goes out, so the first step can't be
        // missed.
        Listen<MiniGameTutorialStepImpression>(OnTutorialShown, _data.Id);
        Listen<PickingGameShowInfoTutorialSignal>(EndInnerTutorial, _data.Id);
        // What the tutorial points at goes with this page.
        AtEnd(() => SignalBus.Get<AbortTutorialSignal>().Invoke(_data.Id));
        SignalBus.Get<PickingGameInnerTutorialStartedSignal>().Invoke();
    }

    /// <summary>It doesn't come to a player who has left the lobby before its first step.</summary>
    private void OnTutorialShown(string step)
    {
        // Set here and not at the start, because the steps may never be shown. This runs for each
        // step, but the canvas is added once.
        _isInTutorial = true;
        // What was found must fly above the page that the tutorial darkens.
        _aboveTutorial ??= _flights.Add(new Canvas { OverrideSorting = true, Layer = SortingLayers.Tutorial, Order = 2, ReceivesInput = false });
    }

    /// <summary>
    /// Called by the tutorial's last signal, or directly if no tile was found for it; in that case
    /// there is no canvas to remove.
    /// </summary>
    private void EndInnerTutorial()
    {
        _isInTutorial = false;
        _aboveTutorial?.Destroy();
        ShowInfo("Tutorial");
    }
}

/// <summary>The game's icon in the lobby. The dig decides whether it is marked.</summary>
public sealed class PickingGameIconViewController : MiniGameIconViewController
{
    public const string Address = "PickingGameIcon";

    /// <summary>
    /// Null until the rules have reported for the first time; UnclaimedRewards is 0 until then.
    /// </summary>
    private PickingGameUpdateIndicatorsPayload? _lastIndicatorsPayload;

    [Template(Address)]
    public PickingGameIconViewController() : base("hammer", "Treasure dig", "hammer") =>
        SceneObject.Add(new TutorialObject(DigLessons.First, SceneObject.Get<Button>()));

    protected override int UnclaimedRewards => _lastIndicatorsPayload?.UnclaimedRewards ?? 0;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        Listen<PickingGameUpdateIndicatorsSignal>(UpdateIndicators, data.Id);
        // Asks for the present state, as signals sent before this icon listened are lost. This is
        // also how a new dig gets its mark, since the later signals are sent with isNew false.
        if ((data as EventIconData)?.Details is PickingGameViewData { Indicators: { } now })
            UpdateIndicators(now());
    }

    private void UpdateIndicators(PickingGameUpdateIndicatorsPayload payload)
    {
        _lastIndicatorsPayload = payload;
        if (IconData is EventIconData icon)
            icon.BadgeIndicatorEnabled.Value = payload.ShowInfoIndicator;
    }
}
