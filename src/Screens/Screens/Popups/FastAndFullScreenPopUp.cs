using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;

namespace UI.PopUpNs;

/// <summary>Fills the screen at once, and hides the lobby's pages behind it.</summary>
public class FastAndFullScreenPopUp : PopUp
{
    private const float InteractableAfterSeconds = 0.4f;

    public override void Activate(ScreenArguments? screenArguments)
    {
        if (screenArguments?.HideLobby != false)
            PagesOfOpenLobby?.SetCanvasAlphaToZeroOfMenuScreens();
        SetCurrencyPanelVisibility();
        _screenArguments = lastScreenArguments = screenArguments;
        canvas.Enabled = true;
        (canvasGroup.BlocksRaycasts, canvasGroup.Interactable, canvasGroup.Alpha) = (true, false, 1);
        var darkness = BackGroundImage is { } shade ? shade.Tint.A * Placing.RectOf(shade).MotionAlpha : 0;
        Darken(0);
        sequence?.Kill();
        sequence = Move.Sequence().For(SceneObject)
            .InsertCall(InteractableAfterSeconds, () => canvasGroup.Interactable = true)
            .Insert(animData.BackGroundFadeInStartPosition, DarkenOver(0, darkness, animData.BackGroundFadeInDuration));
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        PagesOfOpenLobby?.SetCanvasAlphaToOneOfMenuScreens();
        DeactivateNow(closeScreenArguments);
    }

    private static MenuManager? PagesOfOpenLobby => UIContainer.Instance?.PagesOfOpenLobby;
}
