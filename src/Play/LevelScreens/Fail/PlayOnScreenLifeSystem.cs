/*
 * Shows why a level was lost and offers to play on, undo a bomb or give up, while the board stays
 * in place behind it. The constructor builds the pieces and the entrance scenario once; Activate
 * then fills in the title, refreshes both buttons, hides the ad banner and starts the entrance
 * after the delay given by the loss. Deactivate brings the banner back. Giving up opens FailScreen
 * with the current game state instead of ending the level here.
 */
using Core.Event;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Play;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>
/// Lies over the board of a lost level: why it was lost, and the ways on. The board can still be looked at.
/// Only used if <c>are_you_sure_new_logic</c> is false.
/// </summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed class PlayOnScreenLifeSystem : Screen, IClosedByBackKey
{
    public const string ScreenName = "PlayOnScreenLifeSystem";

    private const float PictureHeight = AreYouSureContentViewBase.PictureHeight;

    private readonly LocalizedText OutOfSpaceText = PopupTitle();
    /// <summary>
    /// This button and the undo button lie at the same spot in the answers group. Each one's
    /// Activate decides from BombWentOff whether it is visible, so just one of them shows.
    /// </summary>
    private readonly PlayOnButtonController playOnButtonController = new();
    private readonly UndoButtonController undoButtonController = new();
    private readonly ScenarioBase _enter;
    private IAdsManager _ads = null!;
    private IGameStateManager _game = null!;

    [Template(ScreenName)]
    public PlayOnScreenLifeSystem()
    {
        SceneObject shade, panel, covers, answers, giveUp;
        AreYouSureTapToSeeTheBoardComponentView tapToSee;
        // The shade is part of covers, yet kept in its own variable because the tap-to-see view
        // needs both.
        covers = Screen(
            shade = Shade(),
            panel = Popup(OutOfSpaceText, 1120, close: null,
                EveningRoad(PictureHeight), Group(PopupWidth, PictureHeight, Sad("bear", 400)).Top(0),
                answers = Group(
                    PlayOnButtonController.Width, PlayOnButtonController.Height,
                    playOnButtonController.At(0, 0), undoButtonController.At(0, 0))
                    .Bottom(246),
                giveUp = Button("Give up", OnGameEndButtonDown, Red, 540, 150).Bottom(64).SceneObject).At(0, 60));
        // The tap-to-see view is a sibling of covers, not a child, so fading covers doesn't fade
        // it as well. It starts switched off, and its callback vibrates with id 5 when held and id
        // 1 when let go.
        Screen(
            Vignette(), Glass(), covers,
            (tapToSee = new(shade, covers, static isHeld => VibrationManager.VibrateWithId(isHeld ? 5 : 1))).Bottom(190).Off())
            .With(this);
        // Looking at the board is enabled in the last step, after Give up has come in, so the
        // player can't hold the covers away while they are still moving. The first step hides that
        // view again in case the screen is opened more than once.
        _enter =
        [
            Hide(tapToSee.SceneObject), Meanwhile(Fade(covers, 1, from: 0)), Meanwhile(ComeFrom(panel, y: 1218)),
            Meanwhile(ComeFrom(answers, x: -1100, seconds: 0.7f)), ComeFrom(giveUp, x: 1100, seconds: 0.7f), Call(tapToSee.EnableTapToSeeTheBoard),
        ];
    }

    /// <summary>
    /// Opens with TIMESISUP, so the gallery shows the "Out of time!" title.
    /// </summary>
    [Sample("playOnOlder")]
    public static SceneObject Sample() =>
        SampleOpening.Open(
            new PlayOnScreenLifeSystem(),
            new PlayOnScreenArguments(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0)));

    [Inject]
    public void Inject(IAdsManager ads, IGameStateManager game) => (_ads, _game) = (ads, game);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Missing arguments, or those of another screen, give null here. The title then falls back
        // to "Out of space!" and the entrance has no delay.
        var lost = (screenArguments as PlayOnScreenArguments)?.LevelLostEventParams;
        var (key, text) = lost?.failReason switch
        {
            FailReason.TIMESISUP => ("OUT_OF_TIME", "Out of time!"),
            FailReason.BOMB => ("level_failed_bomb_exploded", "Kaboom!"),
            _ => ("OUT_OF_SPACE", "Out of space!"),
        };
        OutOfSpaceText.SetLocalization(key, text);
        // The buttons read the level, the prices and the video's availability at this moment, so
        // they have to be refreshed at each opening and before the entrance shows them.
        playOnButtonController.Activate();
        undoButtonController.Activate();
        // Paired with ShowBanner in Deactivate; a new way of closing this screen has to pass
        // through there, or the banner stays hidden.
        _ads.HideBanner();
        // The board accepts touches again, but this screen still blocks them.
        (LevelManager.Instance?.playScreen as PlayScreen)?.GetDarkener().EnableInput(true);
        ActivateAnimations(lost?.animationDelay ?? 0);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        _ads.ShowBanner();
    }

    /// <summary>
    /// Has the same effect as pressing Give up, so leaving this way also leads to FailScreen.
    /// </summary>
    public void OnExitButtonDown() => OnGameEndButtonDown();

    private void ActivateAnimations(float delay) => sequence!.Delay(delay).AppendCall(_enter.ExecuteSafe);

    /// <summary>
    /// Nothing opens if there is no UI container or screen manager yet.
    /// </summary>
    private void OnGameEndButtonDown() =>
        UIContainer.Instance?.screenManager?.OpenScreen(FailScreen.ScreenName, new FailScreenArguments(_game.GameState));
}
