/*
 * Builds the popup's scene once and later fits the panel to what is visible in it. The constructor
 * creates the pieces and hands them to controllers, which show, hide or fill them on each opening.
 * FitHeight measures the active rows, so it has to run after the rows have been switched.
 * ShowPrizes reads whether tokens or coins are active, so it has to run after those have been
 * switched.
 */
using Levels.Difficulty;
using Modules.Prebooster;
using Modules.RewardMultiplier.UI;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

public sealed partial class PreBoosterPopUp
{
    /// <summary>
    /// The streak's row is 172 + 44 = 216 high: the strip lies at its top, and the 44 below it
    /// count towards the height of the panel.
    /// </summary>
    private const float Width = 896, StreakHeight = 172, BelowStreak = 44;

    /// <summary>From the header down: the facts over its edge, then the rows, then "Play". Between two rows there is always the same gap.</summary>
    private const float BelowHeader = 82, Gap = 42, PlayPlace = 52, PlayHeight = 194, BelowRows = Gap + PlayHeight + PlayPlace;

    /// <summary>With all rows, the panel is as high as it may become, and the picture shrinks.</summary>
    private const float MostHeight = 1800, HighestHeader = 790;

    /// <summary>A race runs below the panel.</summary>
    private const float BannerHeight = 284, ToBanner = 30;

    private readonly LocalizedText _timeText;
    /// <summary>
    /// _tokens and _coins share the plate _prizes, which ShowPrizes hides when neither is active.
    /// </summary>
    private readonly SceneObject _sky, _prizes, _tokens, _coins, _facts, _rows;
    /// <summary>
    /// The same header in four colours. FitHeight resizes all four, so the right height doesn't
    /// depend on which of them is shown.
    /// </summary>
    private readonly SceneObject[] _headers;
    /// <summary>
    /// FitHeight asks whether one of these is active to learn how far down the ribbon reaches.
    /// </summary>
    private readonly List<SceneObject> _tags;
    private readonly PreBoosterLevelView preBoosterLevelView;
    /// <summary>
    /// One view has the wide buttons, the other the narrow ones beside the video. ShowLevel
    /// activates the view that belongs to the scenario it runs.
    /// </summary>
    private readonly PreBoosterPlayView preBoosterPlayView, _rvPlayView;
    private readonly PreBoosterPopUpLabelController preBoosterPopUpLabelController;
    private readonly PreBoosterPopUpHeaderController popUpHeaderController;
    private readonly PreBoosterPopUpContentController preBoosterPopUpContentController;
    private readonly CalendarViewController calendarViewController;
    private readonly VanityTokensView _vanityTokens;
    private readonly PreLevelBottomBanner _bottomBanner;
    private readonly PreboostersController _preboostersController = new();
    private readonly LevelWinStreakViewController _luckyStart = new();
    private readonly SuperBoosterBannerView _superBoosterBannerView = new();
    private readonly LevelGoalsPicture _goals = new(PopupWidth - 24, HighestHeader);
    private readonly PreBoosterRVViewController _preBoosterRVViewController;
    private readonly ScenarioBase _showPlayScenario, _showPlayAndRVScenario;

    [Template(ScreenName)]
    public PreBoosterPopUp()
    {
        var title = PopupTitle();
        var token = new RewardsHolderView { PictureSize = 64, _hideText = true };
        _preBoosterRVViewController = new PreBoosterRVViewController();
        // These are assigned inside the Screen expression below, so the controllers that take them
        // can be created only after it.
        SceneObject violet, gold, darkRed, red, hard, superHard, doubled, calendar, playAlone, playAndVideo, tournament, streak;
        LocalizedText tokenWords, tokenNumber, coinNumber;
        // Just the wide set gets a daily button, since the narrow one appears only with a video
        // offer, and ShowLevel makes such an offer only in the normal sequence.
        var (play, smallPlay) = (PlayButtons(700, PlayHeight, withDaily: true), PlayButtons(555, PlayHeight, withDaily: false));
        var (cups, cupPictures) = Winnings("trophy", NelvoPassCupsView.OnInfoButtonDown);
        var (crowns, crownPictures) = Winnings("crown", ExplainMasters);
        var strip = RewardStrip(Width, StreakHeight);
        // The panel and its headers start at their greatest heights, and FitHeight gives them the
        // real ones on each opening. The race banner is placed at -30 - 284 = -314, which leaves a
        // gap of 30 between it and the panel.
        Screen(
            _sky = NightSky(),
            Pressable((BackGroundImage = Shade()).SceneObject, "background", OnBackgroundButtonDown).SceneObject,
            PopUpContainer = Popup(title, MostHeight, OnCloseButtonDown,
                violet = Header(Violet, HighestHeader), gold = Header(Orange, HighestHeader),
                darkRed = Header(SuperHard, HighestHeader), red = Header(Red, HighestHeader),
                _goals.Top(12),
                doubled = Group(330, 160, new RewardMultiplierInfoButton().Left(0, 40), new DynamicX2RewardContainer().Left(0, -46))
                    .Corner(Vector2.UnitY, 44, 84),
                calendar = Icon("calendar", 130).Corner(Vector2.UnitY, 44, 84).SceneObject,
                // The level's time limit, and the rewards for a win.
                _facts = Row(22,
                    LevelFacts.Chip(Icon("timer", 72), _timeText = Hugging(Label("", Number.At(54), 0), 150)),
                    _prizes = LevelFacts.Chip(
                        _tokens =
                            Row(12, tokenWords = Hugging(Label("", Words, 0), 280), tokenNumber = Hugging(Label("", Number.At(54), 0), 150), token),
                        _coins = Row(12, Icon("coin", 72), coinNumber = Hugging(Label("", Number.At(54), 0), 150))),
                    cups, crowns),
                _rows = Column(Gap,
                    _luckyStart.SceneObject,
                    streak = Group(Width, StreakHeight + BelowStreak, strip.Top(0).SceneObject,
                        Tag("Win streak", 250, height: 56).Top(-20, -300).Whole),
                    _preboostersController.SceneObject,
                    _superBoosterBannerView.Whole),
                Group(Width, PlayHeight,
                    playAlone = Group(Width, PlayHeight, play.Whole),
                    playAndVideo = Group(Width, PlayHeight, smallPlay.Whole.Left(0), _preBoosterRVViewController.FreeButton.Right(0)))
                    .Bottom(PlayPlace),
                tournament = Group(PopupWidth, BannerHeight).Bottom(-ToBanner - BannerHeight)))
            .With(_preBoosterRVViewController).With(this);

        // The value is the middle of the play button, measured from the bottom of the panel: 52 +
        // 194 / 2 = 149.
        PopUpContainer.Add(new PlayInPlace(PlayPlace + PlayHeight / 2));
        // They hang on the ribbon.
        PopUpContainer.Add(Group(0, 0, hard = Tag("Hard", 200, Red, 78).Whole, superHard = Tag("Super hard", 300, SuperHard, 78).Whole).Top(84));
        _tags = [hard, superHard];
        _headers = [violet, gold, darkRed, red];
        // Add returns the component it has attached, so each view is tied to its own piece and
        // passed on in one step.
        preBoosterPopUpContentController = SceneObject.Add(new PreBoosterPopUpContentController(
            cups.Add(new NelvoPassCupsView(cups, cupPictures)), streak.Add(new WinStreakProgressController(streak, strip)),
            new(crowns, crownPictures), _luckyStart));
        // The title's own place is handed over for all three places, so the title has no other
        // place to go when the difficulty changes.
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
        // playAlone and playAndVideo fill the same area, so ShowLevel runs one of these two
        // scenarios on each opening to choose between them.
        _showPlayScenario = [Only(playAlone)];
        _showPlayAndRVScenario = [Only(playAndVideo)];
        _closePopup = [Fade(PopUpContainer, 0, 0.15f)];
        _openPopup = [Fade(PopUpContainer, 1, 0.15f)];
    }

    /// <summary>Used by the gallery, which has neither levels nor boosters.</summary>
    internal void ShowExample(TimeSpan time, bool isLost)
    {
        ShowSeconds((int)time.TotalSeconds);
        _preboostersController.ShowExample();
        List<PreBoosterKind> presents = [PreBoosterKind.Lightning, PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.Hourglass];
        _luckyStart.SceneObject.Active = true;
        // The lost example has 2 of 3 steps reached, so two discs fall before the card is redrawn
        // at step 0. The other stands at 3 of 5, which shows the third list of gifts.
        _luckyStart.Show([new(presents), new(presents), new([.. presents, PreBoosterKind.XpExtra])], isLost ? 2 : 3, isLost ? 3 : 5, isLost);
        _superBoosterBannerView.ShowExample(wins: 3, needed: 5);
        // Comes after the boosters, the streak card and the banner have been filled, since their
        // rows are measured here.
        FitHeight();
        ShowPrizes();
    }

    /// <summary>
    /// Without this, an empty plate would remain beside the time. It has to be called again
    /// whenever the tokens or the coins may have been switched.
    /// </summary>
    private void ShowPrizes() => _prizes.Active = _tokens.Active || _coins.Active;

    /// <summary>
    /// 90 seconds read 1:30, and 0 reads 0:00. The format has no hours, so it suits times below one
    /// hour.
    /// </summary>
    private void ShowSeconds(int seconds) => _timeText.SetNonLocalizedText($"{TimeSpan.FromSeconds(seconds):m\\:ss}");

    /// <summary>Gives the panel the height of its content. If there is much of it, the picture gives way.</summary>
    private void FitHeight()
    {
        // Settled before the rows are gathered, or a booster row without boosters would still
        // count with its height and a gap.
        _preboostersController.SceneObject.Active = _preboostersController.HasAny;
        var rows = new List<SceneObject>();
        foreach (var row in _rows)
        {
            if (row.Active)
                rows.Add(row);
        }
        // Each row brings a gap of its own, and the one too many is taken off at the start. With
        // the streak card alone this is 82 - 42 + (162 + 42) + 288 = 532, so the panel becomes 790
        // + 532 = 1322 high.
        var below = BelowHeader - Gap + rows.Sum(static row => Placing.RectOf(row).SizeDelta.Y + Gap) + BelowRows;
        // The header begins to shrink when more than 1800 - 790 = 1010 lies below it. With 1100
        // below, it gets 700, and the panel stays at 1800.
        var header = MathF.Min(HighestHeader, MostHeight - below);
        foreach (var part in _headers)
            Placing.RectOf(part).SizeDelta = Placing.RectOf(part).SizeDelta with { Y = header };
        // A tag hangs below the ribbon, so with one of them active the level's name starts at 160
        // instead of 116, and the goals have less room.
        _goals.Fit(header, _tags.Exists(static tag => tag.Active) ? 160 : 116);
        // A plate is 104 high and starts 40 above the header's edge, so it reaches 64 below it.
        // The rows start 82 below the edge, which leaves 18 between them.
        _facts.Top(header - 40);
        _rows.Top(header + BelowHeader);
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, header + below);
    }

    private (SceneObject Whole, PreBoosterPlayView View) PlayButtons(float width, float height, bool withDaily)
    {
        // The labels are made first because two owners need them: the button shows them, and the
        // view later changes their words.
        var (words, mastersWords) = (ButtonLabel(Green, width, height), ButtonLabel(Orange, width, height));
        var (usual, masters) = (Button(words, OnPlayButtonDown, Green, width, height), Button(mastersWords, OnPlayButtonDown, Orange, width, height));
        var whole = Group(width, height, usual.Bottom(0).SceneObject, masters.Bottom(0).SceneObject);
        DailyPuzzlePlayButton? daily = null;
        if (withDaily)
        {
            // The lambda captures the variable and not its value, so it may name daily before the
            // component exists. The component can be made only afterwards, since it is attached to
            // this very button.
            var button = Button("RESTART", () => daily!.StartGame(), Blue, width, height, "ticket").Bottom(0);
            whole.Add(button.SceneObject);
            daily = button.SceneObject.Add(new DailyPuzzlePlayButton());
        }
        return (whole, whole.Add(new PreBoosterPlayView(words, usual.SceneObject, mastersWords, masters.SceneObject, daily)));
    }

    /// <summary>What a win pays besides. The pictures overlap, so that there is room for all that a level can pay. A tap explains them.</summary>
    private static (SceneObject Whole, SceneObject[] Pictures) Winnings(string picture, Action explain)
    {
        // Three is the greatest count that CrownContentModelView gives. Overlapping by 30, three
        // pictures of 72 take 156 and not 216.
        SceneObject[] pictures = [Icon(picture, 72).SceneObject, Icon(picture, 72).SceneObject, Icon(picture, 72).SceneObject];
        return (Pressable(LevelFacts.Chip(Row(-30, pictures)), picture, explain).SceneObject, pictures);
    }

    /// <summary>
    /// Without a screen manager the tap does nothing.
    /// </summary>
    private static void ExplainMasters() => Screens?.OpenScreen("NelvoMasterInfoPopUp");
}
