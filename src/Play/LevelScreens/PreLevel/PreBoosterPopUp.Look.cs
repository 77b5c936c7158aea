using System.Numerics;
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
    private const float HeaderHeight = 790, BoostersHeight = PreboostersController.Height + 46,
        Width = 896, Gap = 34, BoostersPlace = HeaderHeight + 82;

    /// <summary>The free space above and below the lucky start, together.</summary>
    private const float LuckyStartAir = 48;

    /// <summary>The panel's height when it holds only the level and "Play".</summary>
    private const float LeastHeight = 1116;

    /// <summary>The place of the one row above "Play", from below.</summary>
    private const float ExtraPlace = 274;

    private readonly LocalizedText _timeText;
    private readonly SceneObject _sky, _prizes, _tokens, _coins;
    private readonly List<SceneObject> _tags;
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
    private readonly LevelGoalsPicture _goals = new(PopupWidth - 24, HeaderHeight);
    private readonly PreBoosterRVViewController _preBoosterRVViewController;
    private readonly ScenarioBase _showPlayScenario, _showPlayAndRVScenario;

    [Template(ScreenName)]
    public PreBoosterPopUp()
    {
        var title = PopupTitle();
        var (rewards, token) = (new RewardsHolderView(), new RewardsHolderView { PictureSize = 64, _hideText = true });
        _preBoosterRVViewController = new PreBoosterRVViewController(rewards);
        SceneObject violet, gold, darkRed, red, hard, superHard, doubled, calendar, playAlone, playAndVideo, tournament;
        LocalizedText tokenWords, tokenNumber, coinNumber;
        var (play, smallPlay) = (PlayButtons(700, 194, withDaily: true), PlayButtons(430, 176, withDaily: false));
        var luckyStart = new LevelWinStreakViewController();
        var contents = Contents(luckyStart, out preBoosterPopUpContentController);
        Screen(
            _sky = NightSky(),
            Pressable((BackGroundImage = Shade()).SceneObject, "background", OnBackgroundButtonDown).SceneObject,
            PopUpContainer = Popup(title, LeastHeight, OnCloseButtonDown,
                violet = Header(Violet, HeaderHeight), gold = Header(Orange, HeaderHeight),
                darkRed = Header(SuperHard, HeaderHeight), red = Header(Red, HeaderHeight),
                _goals.Top(12),
                doubled = Group(330, 160, new RewardMultiplierInfoButton().Left(0, 40), new DynamicX2RewardContainer().Left(0, -46))
                    .Corner(Vector2.UnitY, 44, 84),
                calendar = Icon("calendar", 130).Corner(Vector2.UnitY, 44, 84).SceneObject,
                // The level's time limit, and the rewards for a win.
                Row(22,
                    LevelFacts.Chip(Icon("timer", 72), _timeText = Hugging(Label("", Number.At(54), 0), 150)),
                    _prizes = LevelFacts.Chip(
                        _tokens =
                            Row(12, tokenWords = Hugging(Label("", Words, 0), 280), tokenNumber = Hugging(Label("", Number.At(54), 0), 150), token),
                        _coins = Row(12, Icon("coin", 72), coinNumber = Hugging(Label("", Number.At(54), 0), 150)))).Top(HeaderHeight - 40),
                _preboostersController.SceneObject.Top(BoostersPlace),
                luckyStart.SceneObject.Top(BoostersPlace - 10 + LuckyStartAir / 2),
                _superBoosterBannerView.Whole.Bottom(ExtraPlace).Off(),
                contents.Bottom(ExtraPlace),
                Group(Width, 220,
                    playAlone = Group(Width, 220, play.Whole),
                    playAndVideo = Group(Width, 220, smallPlay.Whole.Left(0),
                        _preBoosterRVViewController.FreeButton.Right(0), rewards.Top(-46, 400))).Bottom(40),
                tournament = Group(900, 200).Bottom(-Gap - 230)))
            .With(_preBoosterRVViewController).With(this);

        PopUpContainer.Add(new PlayInPlace(playMiddle: 150));
        // They hang on the ribbon.
        PopUpContainer.Add(Group(0, 0, hard = Tag("Hard", 200, Red, 78).Whole, superHard = Tag("Super hard", 300, SuperHard, 78).Whole).Top(84));
        _tags = [hard, superHard];
        var place = Placing.RectOf(title);
        preBoosterLevelView = SceneObject.Add(new PreBoosterLevelView(title));
        popUpHeaderController = SceneObject.Add(new PreBoosterPopUpHeaderController(
            violet, gold, darkRed, red, new LevelTextAdjusterAccordingToDifficulties(place, place, place, hard, superHard)));
        preBoosterPopUpLabelController = SceneObject.Add(
            new PreBoosterPopUpLabelController(doubled, new LevelDifficultyLabelView(_coins, coinNumber)));
        preBoosterPlayView = play.View;
        _rvPlayView = smallPlay.View;
        calendarViewController = SceneObject.Add(new CalendarViewController(calendar));
        _bottomBanner = SceneObject.Add(new PreLevelBottomBanner(tournament, ScreenName));
        _vanityTokens = SceneObject.Add(new VanityTokensView(_tokens, tokenWords, tokenNumber, token));
        _showPlayScenario = [Only(playAlone)];
        _showPlayAndRVScenario = [Only(playAndVideo)];
        _closePopup = [Fade(PopUpContainer, 0, 0.15f)];
        _openPopup = [Fade(PopUpContainer, 1, 0.15f)];
    }

    /// <summary>Used by the gallery, which has neither levels nor boosters.</summary>
    internal void ShowExample(TimeSpan time)
    {
        ShowSeconds((int)time.TotalSeconds);
        _preboostersController.ShowExample();
        FitHeight();
        ShowPrizes();
    }

    private void ShowPrizes() => _prizes.Active = _tokens.Active || _coins.Active;

    private void ShowSeconds(int seconds) => _timeText.SetNonLocalizedText($"{TimeSpan.FromSeconds(seconds):m\\:ss}");

    /// <summary>Gives the panel the height of its content.</summary>
    private void FitHeight()
    {
        var extra = _superBoosterBannerView.Whole.Active ? SuperBoosterBannerView.Height : preBoosterPopUpContentController.Height;
        var hasLuckyStart = preBoosterPopUpContentController.HasLuckyStart;
        var air = hasLuckyStart ? LuckyStartAir : 0;
        _preboostersController.HasHeading = !hasLuckyStart;
        _preboostersController.SceneObject.Top(BoostersPlace + air);
        var boosters = _preboostersController.HasAny ? BoostersHeight : hasLuckyStart ? LevelWinStreakViewController.Height : 0;
        var below = extra > 0 ? extra + Gap : 0;
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, LeastHeight + air + boosters + below);
        _goals.ShowNameBelow(_tags.Exists(static tag => tag.Active) ? 160 : 116);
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
            daily = button.SceneObject.Add(new DailyPuzzlePlayButton());
        }
        return (whole, whole.Add(new PreBoosterPlayView(words, usual.SceneObject, mastersWords, masters.SceneObject, daily)));
    }

    private static SceneObject Contents(LevelWinStreakViewController luckyStart, out PreBoosterPopUpContentController controller)
    {
        var ((pass, cups), (passOnStreak, smallCups)) =
            (Winnings("trophy", 84, NelvoPassCupsView.OnInfoButtonDown), Winnings("trophy", 54, NelvoPassCupsView.OnInfoButtonDown));
        var ((masters, crowns), (mastersOnStreak, smallCrowns)) = (Winnings("crown", 84, ExplainMasters), Winnings("crown", 54, ExplainMasters));
        SceneObject streak;
        var strip = RewardStrip(Width);
        var contents = Group(Width, 0,
            pass.Bottom(0), masters.Bottom(0),
            streak = Group(Width, PreBoosterPopUpContentController.StripHeight, strip.SceneObject, Tag("Win streak", 270).Top(-40).Whole)
                .Bottom(PreBoosterPopUpContentController.BelowStrip),
            passOnStreak.Bottom(0, 290), mastersOnStreak.Bottom(0, 290));
        controller = contents.Add(new PreBoosterPopUpContentController(
            pass.Add(new NelvoPassCupsView(pass, cups)),
            passOnStreak.Add(new NelvoPassCupsView(passOnStreak, smallCups)),
            streak.Add(new WinStreakProgressController(streak, strip)),
            new(new(masters, crowns), new(mastersOnStreak, smallCrowns)), luckyStart));
        return contents;

        static void ExplainMasters() => Screens?.OpenScreen("NelvoMasterInfoPopUp");
    }

    /// <summary>Creates the display of a reward for a win. A tap explains it.</summary>
    private static (SceneObject Whole, SceneObject[] Pictures) Winnings(string picture, float size, Action explain)
    {
        SceneObject[] pictures = [Icon(picture, size).SceneObject, Icon(picture, size).SceneObject, Icon(picture, size).SceneObject];
        var whole = Card(
            Dark, size * 5.1f, size * 1.3f, Row(size / 6, pictures).At(-size * 0.6f, 0),
            IconButton("info", explain, Blue, size).Right(size * 0.15f).SceneObject);
        return (Pressable(whole, picture, explain).SceneObject, pictures);
    }
}
