/*
 * Builds the popup for a lost level: the contents that show the losses, the five buttons, the
 * coins and the banner. The constructor only wires them together; Activate brings them to life at
 * each opening, and Leave clears the banner again. Three of the buttons carry an action that waits
 * until all losses were seen, while playing on and undoing have controllers of their own.
 */
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

public sealed partial class FailScreen
{
    /// <summary>The place of the video, as reports spell it.</summary>
    private const string RewardedPlace = "PlAY_ON";

    /// <summary>
    /// The three ways out fill a row of 3 × 310 + 2 × 28 = 986.
    /// </summary>
    private const float WayGap = 28, WayWidth = 310, WayHeight = 128;

    private readonly FailScreenContentFlowController failScreenContentFlowController;
    private readonly BaseFailScreenContentFlowButton[] _buttons;
    private readonly AreYouSureBannerViewController _banner = new();
    private readonly CoinVisualizer _coins = new(330);

    [Template(ScreenName)]
    public FailScreen()
    {
        var (title, shown) = (PopupTitle(), Group(900, FailScreenContent.Height));
        title.SetLocalization(AreYouSureConst.HeaderKey, AreYouSureConst.HeaderDefault);
        // The bomb heads the usual and the daily list alike, so after an explosion it is shown
        // first, and leaving takes one more tap.
        failScreenContentFlowController = new FailScreenContentFlowController(shown, isOver: true, new BombFlowFailScreenContent());
        var again = new LeaveLevelButton(ButtonType.CLOSE, static click => Button("Try again", click, Quiet, WayWidth, WayHeight), TryAgain);
        var home = new LeaveLevelButton(ButtonType.HOME, static click => Button("Give up", click, Red, WayWidth, WayHeight), GoHome);
        var restart = new LeaveLevelButton(ButtonType.RESTART, static click => Button("RESTART", click, Quiet, WayWidth, WayHeight), Restart);
        var (playOn, undo) = (new PlayOnButtonController(RewardedPlace), new UndoButtonController(Close));
        // A new button has to be added here too: the loop below listens to its taps, and Activate
        // switches on what is in this array.
        _buttons = [playOn, undo, again, home, restart];
        Array.ForEach(_buttons, button => button.OnButtonClickEvent += OnButtonClicked);
        // A tap on the background does the same as the exit button. Playing on and undoing stand
        // on the same spot, so they would cover each other if both were visible.
        Screen(
            Pressable((BackGroundImage = Shade()).SceneObject, "background", OnExitButtonDown).SceneObject,
            PopUpContainer = Popup(title, FailScreenContent.PictureHeight + 520, OnExitButtonDown,
                EveningRoad(FailScreenContent.PictureHeight), shown.Top(0),
                Group(PlayOnButtonController.Width, PlayOnButtonController.Height, playOn.At(0, 0), undo.At(0, 0)).Bottom(76),
                // Below the popup, where it isn't tapped by accident.
                Row(WayGap, home, restart, again).Bottom(-158),
                _coins.Whole.AboveRibbon(), _banner.Bottom(-450)).At(0, 60))
            .With(this);
    }

    [Sample("failScreen")]
    public static SceneObject Sample()
    {
        // Bound before the screen is opened, because Construct asks for a game state manager
        // without a default.
        GameHost.Current.Part<ShownAlone>().Services.BindInstance<IGameStateManager>(new InNormalLevel());
        return SampleOpening.Open(new FailScreen(), new FailScreenArguments(GameState.NORMALSEQUENCE));
    }

    private sealed class InNormalLevel : IGameStateManager
    {
        public GameState GameState => GameState.NORMALSEQUENCE;
        public string FailReason => "";
    }
}
