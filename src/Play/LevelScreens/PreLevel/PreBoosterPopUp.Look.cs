using Levels.Difficulty;
using Modules.Prebooster;
using Modules.RewardMultiplier.UI;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

public sealed partial class PreBoosterPopUp
{
    private const float Height = 1200, HeightWithoutBoosters = 830, HeaderHeight = 470, UpperPlace = 130;

    private readonly LocalizedText _timeText;
    private readonly SceneObject _sky;
    private readonly PreBoosterLevelView preBoosterLevelView;
    private readonly PreBoosterPlayView preBoosterPlayView, _rvPlayView;
    private readonly PreBoosterPopUpLabelController preBoosterPopUpLabelController;
    private readonly PreBoosterPopUpHeaderController popUpHeaderController;
    private readonly PreBoosterPopUpContentController preBoosterPopUpContentController;
    private readonly CalendarViewController calendarViewController;
    private readonly VanityTokensView _vanityTokens;
    private readonly PreLevelBottomBanner _bottomBanner;
    private readonly PreboostersController _preboostersController = new();
    private readonly SuperBoosterBannerView _superBoosterBannerView = new();
    private readonly LevelGoalsPicture _goals = new(900, HeaderHeight);
    private readonly PreBoosterRVViewController _preBoosterRVViewController;
    private readonly ScenarioBase _showPlayScenario, _showPlayAndRVScenario;

    [Template(ScreenName)]
    public PreBoosterPopUp()
    {
        var title = PopupTitle();
        var rewards = new RewardsHolderView();
        _preBoosterRVViewController = new PreBoosterRVViewController(rewards);
        SceneObject violet, gold, crimson, red, hard, superHard, doubled, calendar, playAlone, playAndVideo, tokens, tournament;
        LocalizedText tokenWords, tokenNumber;
        var (label, doubledLabel) = (DifficultyLabel(isDoubled: false), DifficultyLabel(isDoubled: true));
        var (play, smallPlay) = (PlayButtons(640, 200, withDaily: true), PlayButtons(400, 176, withDaily: false));
        var contents = Contents(out preBoosterPopUpContentController);
        Screen(
            _sky = NightSky(),
            Pressable((BackGroundImage = Shade()).SceneObject, "background", OnBackgroundButtonDown).SceneObject,
            PopUpContainer = Popup(title, Height, OnCloseButtonDown,
                violet = Header(Violet, HeaderHeight), gold = Header(Orange, HeaderHeight), crimson = Header(Pink, HeaderHeight), red = Header(Red, HeaderHeight),
                _goals.Top(0),
                Group(900, HeaderHeight,
                    _timeText = Counter("timer", "", 210).Corner(System.Numerics.Vector2.Zero, 50, 48),
                    hard = Tag("Hard", 200, Red, 86).Top(72, -350).Whole, superHard = Tag("Super hard", 320, Violet, 86).Top(72, -290).Whole,
                    doubled = Group(330, 160, new RewardMultiplierInfoButton().Top(0), new DynamicX2RewardContainer().Top(90)).Top(72, 350),
                    calendar = Icon("calendar", 150).Top(100, 365).SceneObject,
                    tokens = Card(Dark, 290, 80,
                        tokenWords = Label("", Words, 112).Left(18), tokenNumber = Label("", Number, 80).Left(130), new RewardsHolderView { PictureSize = 60, _hideText = true }.Right(14)).Corner(System.Numerics.Vector2.UnitX, 50, 48)).Top(0),
                label.Whole, doubledLabel.Whole,
                _preboostersController.SceneObject.Top(HeaderHeight + 76),
                _superBoosterBannerView.Whole.Bottom(300).Off(),
                Group(900, 220,
                    playAlone = Group(900, 220, play.Whole),
                    playAndVideo = Group(900, 220, smallPlay.Whole.Left(20),
                        _preBoosterRVViewController.FreeButton.Right(20), rewards.Top(-46, 400))).Bottom(64),
                contents.Bottom(-230), tournament = Group(900, 200).Bottom(-450)))
            .With(_preBoosterRVViewController).With(this);

        var place = Placing.RectOf(title);
        preBoosterLevelView = new(title);
        popUpHeaderController = new(violet, gold, crimson, red, new LevelTextAdjusterAccordingToDifficulties(place, place, place, hard, superHard));
        preBoosterPopUpLabelController = new(doubled, label.View, doubledLabel.View);
        (preBoosterPlayView, _rvPlayView) = (play.View, smallPlay.View);
        calendarViewController = new(calendar);
        _bottomBanner = new(tournament, ScreenName);
        _vanityTokens = new(tokens, tokenWords, tokenNumber, tokens.GetInChildren<RewardsHolderView>(includeInactive: true)!);
        (_showPlayScenario, _showPlayAndRVScenario) = ([Only(playAlone)], [Only(playAndVideo)]);
        (_closePopup, _openPopup) = ([Fade(PopUpContainer, 0, 0.15f)], [Fade(PopUpContainer, 1, 0.15f)]);
    }

    private void ShowSeconds(int seconds) => _timeText.SetNonLocalizedText($"{TimeSpan.FromSeconds(seconds):m\\:ss}");

    private void FitHeight(bool hasBanner) => Placing.RectOf(PopUpContainer!).SizeDelta =
        new(PopupWidth, (_preboostersController.HasAny ? Height : HeightWithoutBoosters) + (hasBanner ? SuperBoosterBannerView.Height + 20 : 0));

    /// <summary>Makes room for what is shown below the panel.</summary>
    private void PlaceBody(bool isAlone) => PopUpContainer?.At(0, isAlone ? 0 : UpperPlace);

    private static (SceneObject Whole, LevelDifficultyLabelView View) DifficultyLabel(bool isDoubled)
    {
        SceneObject hard, superHard;
        var reward = Label("", Number, 130, align: -1);
        var whole = Group(620, 96,
            hard = Card(Red, 620, 96, Label("Hard level reward", Words.On(Red), 380, align: -1).Left(36)),
            superHard = Card(Violet, 620, 96, Label("Super hard level reward", Words.On(Violet), 380, align: -1).Left(36)),
            Icon("coin", 70).Right(130), reward.Right(-8)).Top(HeaderHeight - 32);
        if (isDoubled)
            whole.Add(Tag("x2", 120, Orange, 80).Right(-80).Whole);
        return (whole, new LevelDifficultyLabelView(whole, hard, superHard, reward));
    }

    private (SceneObject Whole, PreBoosterPlayView View) PlayButtons(float width, float height, bool withDaily)
    {
        var (words, mastersWords) = (ButtonLabel(Green, width, height), ButtonLabel(Orange, width, height));
        var (usual, masters) = (Button(words, OnPlayButtonDown, Green, width, height), Button(mastersWords, OnPlayButtonDown, Orange, width, height));
        var whole = Group(width, height, usual.Bottom(0).SceneObject, masters.Bottom(0).SceneObject);
        DailyPuzzlePlayButton? daily = null;
        if (withDaily)
        {
            var button = Button("RESTART", () => daily!.StartGame(), Blue, width, height, "ticket").Bottom(0);
            whole.Add(button.SceneObject);
            daily = new DailyPuzzlePlayButton(button.SceneObject);
        }
        return (whole, new PreBoosterPlayView(words, usual.SceneObject, mastersWords, masters.SceneObject, daily));
    }

    private static SceneObject Contents(out PreBoosterPopUpContentController controller)
    {
        var ((pass, cups), (passOnStreak, smallCups)) = (Winnings("trophy", 110, NelvoPassCupsView.OnInfoButtonDown), Winnings("trophy", 54, NelvoPassCupsView.OnInfoButtonDown));
        var ((masters, crowns), (mastersOnStreak, smallCrowns)) = (Winnings("crown", 110, ExplainMasters), Winnings("crown", 54, ExplainMasters));
        SceneObject streak;
        var strip = RewardStrip(828);
        var levelStreak = new LevelWinStreakViewController();
        var contents = Group(900, 200,
            pass, masters, streak = Group(828, 172, strip.SceneObject, Tag("Win streak", 270).Top(-40).Whole),
            passOnStreak.Top(-30, 290), mastersOnStreak.Top(-30, 290), levelStreak.SceneObject);
        controller = new(
            new(pass, cups), new(passOnStreak, smallCups), new WinStreakProgressController(streak, strip), new(new(masters, crowns), new(mastersOnStreak, smallCrowns)), levelStreak);
        return contents;

        static void ExplainMasters() => Screens?.OpenScreen("NelvoMasterInfoPopUp");
    }

    /// <summary>What a win brings. A tap explains it.</summary>
    private static (SceneObject Whole, SceneObject[] Pictures) Winnings(string picture, float size, Action explain)
    {
        SceneObject[] pictures = [Icon(picture, size).SceneObject, Icon(picture, size).SceneObject, Icon(picture, size).SceneObject];
        var whole = Card(Dark, size * 5.1f, size * 1.3f, Row(size / 6, pictures).At(-size * 0.6f, 0), IconButton("info", explain, Blue, size).Right(size * 0.15f).SceneObject);
        return (Pressable(whole, picture, explain).SceneObject, pictures);
    }
}
