/*
 * Replaces the opening and closing of PopUp with quicker motions of the popup's parts. Activate
 * ends whatever still runs, resets the canvas and lets the parts arrive while the background
 * darkens. The lobby's pages are hidden once the parts have arrived, and Deactivate shows them
 * again before the parts sink. Arguments that ask for an instant change skip the arrival and the
 * sinking.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Screens;

namespace UI.PopUpNs;

/// <summary>Fills the whole screen, and hides the lobby's pages behind it.</summary>
public class FastAndFullScreenPopUp : PopUp
{
    private const float InteractableAfterSeconds = 0.4f, ComeSeconds = 0.3f, GoSeconds = 0.2f;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // If the popup is just closing, ends that first.
        sequence?.Complete();
        SetCurrencyPanelVisibility();
        // Must be set before IsInstant and HideLobby are used, as both read _screenArguments.
        _screenArguments = lastScreenArguments = screenArguments;
        canvas.Enabled = true;
        canvasGroup.BlocksRaycasts = true;
        canvasGroup.Interactable = false;
        canvasGroup.Alpha = 1;
        // Read before Darken(0) overwrites both factors: a tint alpha of 0.8 with a motion alpha
        // of 0.5 gives 0.4, and the shade fades up to that.
        var darkness = BackGroundImage is { } shade ? shade.Tint.A * Placing.RectOf(shade).MotionAlpha : 0;
        Darken(0);
        sequence = Move.Sequence().For(SceneObject)
            .InsertCall(InteractableAfterSeconds, () => canvasGroup.Interactable = true)
            .Insert(animData.BackGroundFadeInStartPosition, DarkenOver(0, darkness, animData.BackGroundFadeInDuration));
        var arrival = PartMotion.Of(SceneObject).Arrive(IsInstant ? 0 : ComeSeconds);
        if (IsInstant)
        {
            // Nothing has to be waited for, so the lobby is hidden at once. Otherwise it stays
            // visible for the 0.3 seconds in which the parts are still coming.
            arrival.Complete();
            HideLobby();
        }
        else
        {
            sequence.Insert(0, arrival).InsertCall(ComeSeconds, HideLobby);
        }
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        // Ends an opening that still runs, so that its pending HideLobby can't hide the pages
        // after the next line has shown them.
        sequence?.Complete();
        PagesOfOpenLobby?.SetCanvasAlphaToOneOfMenuScreens();
        if (IsInstant)
        {
            DeactivateNow(closeScreenArguments);
            return;
        }
        SetInteractable(false);
        sequence = Move.Sequence().For(SceneObject)
            .Append(PartMotion.Of(SceneObject).Sink(GoSeconds))
            .AppendCall(() =>
            {
                // Cleared first, so that a later Activate or Deactivate doesn't complete a
                // sequence that has already run out.
                sequence = null;
                DeactivateNow(closeScreenArguments);
            });
    }

    private bool IsInstant => _screenArguments?.IsInstant == true;

    private void HideLobby()
    {
        // Only an explicit false keeps the lobby visible; without arguments it is hidden.
        if (_screenArguments?.HideLobby != false)
            PagesOfOpenLobby?.SetCanvasAlphaToZeroOfMenuScreens();
    }

    private static MenuManager? PagesOfOpenLobby => UIContainer.Instance?.PagesOfOpenLobby;
}
