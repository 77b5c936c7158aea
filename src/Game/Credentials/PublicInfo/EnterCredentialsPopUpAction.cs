using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.PlayerUIPublicInfo;

/// <summary>Runs until the player has chosen a name, or doesn't want to.</summary>
public sealed class EnterCredentialsPopUpAction(int priority, Action? onClose) : GameAction(priority)
{
    public override void Run()
    {
        base.Run();
        if (UIContainer.Instance?.screenManager is { } screens)
            screens.OpenScreen(EnterCredentialsPopUp.ScreenName, new EnterCredentialsPopUpArguments(Close, false, Close));
        else
            Close();
    }

    private void Close()
    {
        onClose?.Invoke();
        Complete();
    }
}
