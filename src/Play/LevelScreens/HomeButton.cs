/*
 * A home button that either asks before leaving or leaves at once, depending on whether the level
 * is already lost. Initialize has to set the location before a press on the fail screen, because
 * ReturnToLobbyCommand receives it.
 */
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens;

/// <summary>Leads home. In a running level the player is asked first.</summary>
public class HomeButton : Component
{
    private readonly bool _failScreen;
    private ButtonLocation _buttonLocation;
    private TriggerAreYouSurePopupCommand _question = null!;
    private IGameStateManager _game = null!;

    /// <param name="failScreen">The level is lost already.</param>
    public HomeButton(bool failScreen)
    {
        _failScreen = failScreen;
        Button("Home", OnHomeButtonDown, Blue, 398, 130, "home").SceneObject.With(this);
    }

    [Inject]
    public void Construct(TriggerAreYouSurePopupCommand question, IGameStateManager game) => (_question, _game) = (question, game);

    public void Initialize(ButtonLocation buttonLocation) => _buttonLocation = buttonLocation;
    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;

    /// <summary>
    /// Subclasses can replace the whole press, including the check for a won level.
    /// </summary>
    public virtual void OnHomeButtonDown()
    {
        // The last goal may have fallen in just as the pause opened.
        if (LevelManager.Instance is { levelState: LevelState.LevelWon })
            return;
        if (!_failScreen)
        {
            // TryShowPopup returns false when it showed nothing, and the question is then put by
            // AreYouSurePopUp instead. Either way the method ends here, and leaving is up to the
            // popup.
            if (!_question.TryShowPopup(AreYouSureReason.Quit))
                UIContainer.Instance?.screenManager?.OpenScreen(
                    AreYouSurePopUp.ScreenName, new AreYouSurePopUpArguments(_game.GameState));
            return;
        }
        // The level is quit first, and only then does the lobby open with LevelCancelled.
        new QuitLevelCommand().Execute();
        new ReturnToLobbyCommand(_buttonLocation, LevelState.LevelCancelled).Execute();
    }
}
