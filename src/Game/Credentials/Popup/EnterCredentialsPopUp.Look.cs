using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

public sealed partial class EnterCredentialsPopUp
{
    private readonly CredentialsPlayerIdDisplayer playerIdDisplayer;
    private readonly CredentialsIconSelectionPanel credentialsIconSelectionPanel;

    [Template(ScreenName)]
    public EnterCredentialsPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Your profile", 0, OnCloseButtonDown,
                (playerIdDisplayer = new CredentialsPlayerIdDisplayer()).Top(110),
                (credentialsIconSelectionPanel = new CredentialsIconSelectionPanel()).Top(290),
                Button("Save", OnClaimButtonDown).Bottom(70)))
            .With(this);

    private void FitHeight() => Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, credentialsIconSelectionPanel.ShownHeight + 580);
}
