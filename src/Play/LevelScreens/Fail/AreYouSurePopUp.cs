/*
 * Holds back a player who wants to leave a running level by showing, one tap at a time, what
 * leaving costs. The constructor builds the popup and hands QuitLevel to the quit button, and
 * Activate starts the content flow. A tap on quit goes through OnButtonClicked to the controller,
 * which reports it and shows the next loss; when none is left, the button runs QuitLevel. The exit
 * button takes the other way: OnExitButtonDown reports and closes, and the flow stays where it is.
 */
using Analytics.GameStats;
using Modules.NelvoMaster.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <param name="gameState">Decides what there is to lose.</param>
public sealed class AreYouSurePopUpArguments(GameState gameState) : ScreenArguments
{
    /// <summary>
    /// DAILYQUEST leads to the ticket as the one thing to lose; any other value leads through the
    /// list for usual levels.
    /// </summary>
    public GameState gameState { get; } = gameState;
}

/// <summary>
/// Asks a player who wants to leave a running level whether that is worth what it costs. Only used if <c>are_you_sure_new_logic</c> is false.
/// </summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed class AreYouSurePopUp : PopUp, IClosedByBackKey
{
    public const string ScreenName = "AreYouSurePopUp";

    private readonly FailScreenContentFlowController failScreenContentFlowController;
    private LiveEventAnalyticsService _analytics = null!;

    [Template(ScreenName)]
    public AreYouSurePopUp()
    {
        var (title, shown) = (PopupTitle(), Group(900, FailScreenContent.Height));
        title.SetLocalization(AreYouSureConst.HeaderKey, AreYouSureConst.HeaderDefault);
        failScreenContentFlowController = new FailScreenContentFlowController(shown, isOver: false);
        // A tap doesn't run QuitLevel directly: it raises the button's event, and QuitLevel waits
        // for the end of the flow. With a super booster and a life to lose, the first tap moves on
        // to the life and the second one leaves.
        var quit = new LeaveLevelButton(ButtonType.QUIT, static click => Button("Quit", click, Red, 760, 200), QuitLevel);
        quit.OnButtonClickEvent += OnButtonClicked;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(
                title, FailScreenContent.PictureHeight + 484, OnExitButtonDown, EveningRoad(FailScreenContent.PictureHeight), shown.Top(0),
                quit.Bottom(64)))
            .With(this);
    }

    [Sample("quitOlder")]
    public static SceneObject Sample() => SampleOpening.Open(new AreYouSurePopUp(), new AreYouSurePopUpArguments(GameState.NORMALSEQUENCE));

    [Inject]
    public void Construct(LiveEventAnalyticsService analytics) => _analytics = analytics;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Arguments that are missing or of another type count as a usual level. This has to come
        // before the report below, which names the loss on display: earlier, that name would be
        // empty or left over from the last opening.
        failScreenContentFlowController.PrepareContentFlow((screenArguments as AreYouSurePopUpArguments)?.gameState ?? GameState.NORMALSEQUENCE);
        SignalBus.Get<GivingUpQuestionedSignal>().Invoke();
        _analytics.LevelWinStreakSendAreYouSureStat(failScreenContentFlowController.GetCurrentContentFlowName());
        SignalBus.Get<AreYouSureV1PopupOpenedSignal>().Invoke();
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        SignalBus.Get<AreYouSureV1PopupClosedSignal>().Invoke();
    }

    /// <summary>Closes the question, and the level goes on.</summary>
    public void OnExitButtonDown()
    {
        OnFailScreenStatAction(ButtonType.CLOSE, failScreenContentFlowController.GetCurrentContentFlowName());
        Close();
    }

    /// <summary>
    /// Reached through LeaveLevelButton after the last loss; the flow raises LevelConcludedSignal
    /// once this has returned.
    /// </summary>
    private static void QuitLevel()
    {
        new QuitLevelCommand().Execute();
        new ReturnToLobbyCommand(ButtonLocation.AreYouSureScreenQuitButton, LevelState.LevelCancelled).Execute();
    }

    private void OnButtonClicked(BaseFailScreenContentFlowButton button) =>
        failScreenContentFlowController.OnButtonClicked(button, OnFailScreenStatAction, movesOn: true);

    private void OnFailScreenStatAction(ButtonType button, string content)
    {
        GameStatsManager.OnAreYouSureScreenButtonSelection(button, content);
        _analytics.SendOnAreYouSureScreenButtonSelectionStat(button, content);
    }
}
