using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

public sealed partial class EnterCredentialsPopUp
{
    private const float WhyNowHeight = 80;

    private readonly CredentialsPlayerIdDisplayer playerIdDisplayer;
    private readonly CredentialsIconSelectionPanel credentialsIconSelectionPanel;
    private readonly SceneObject _whyNow;

    [Template(ScreenName)]
    public EnterCredentialsPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Your profile", 0, OnCloseButtonDown,
                _whyNow = Label("Before you join: this is how the others will see you.", Ink, 860).Top(110),
                (playerIdDisplayer = new CredentialsPlayerIdDisplayer()).Top(110),
                (credentialsIconSelectionPanel = new CredentialsIconSelectionPanel()).Top(290),
                Button("Save", OnClaimButtonDown).Bottom(64)))
            .With(this);

    private void FitHeight()
    {
        _whyNow.Active = _arguments?.IsForEvent == true;
        var above = _whyNow.Active ? WhyNowHeight : 0;
        playerIdDisplayer.Top(110 + above);
        credentialsIconSelectionPanel.Top(290 + above);
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, credentialsIconSelectionPanel.ShownHeight + 580 + above);
    }
}
