using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.PlayerUIPublicInfo;

/// <summary>Runs until the player has chosen a name, or doesn't want to, or the popup is closed with all others.</summary>
public sealed class EnterCredentialsPopUpAction(int priority, Action? onClose) : RunTaskGameAction(() => Ask(onClose), priority)
{
    public override bool ShouldBlockFlow => false;

    private static async Task Ask(Action? onClose)
    {
        try
        {
            if (UIContainer.Instance?.screenManager is not { } screens)
                return;
            screens.OpenScreen(
                EnterCredentialsPopUp.ScreenName,
                new EnterCredentialsPopUpArguments(onCompleteAction: null, isInitializedCredentials: false, onClosedAction: null));
            await Wait.Until(() => !screens.IsScreenActive(EnterCredentialsPopUp.ScreenName));
        }
        finally
        {
            onClose?.Invoke();
        }
    }
}
