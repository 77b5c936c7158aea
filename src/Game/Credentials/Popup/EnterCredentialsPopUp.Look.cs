using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

public sealed partial class EnterCredentialsPopUp
{
    private const float WhyNowHeight = 164, WantedHeight = 216;

    private readonly CredentialsPlayerIdDisplayer playerIdDisplayer;
    private readonly CredentialsIconSelectionPanel credentialsIconSelectionPanel;
    private readonly SceneObject _whyNow, _wanted;
    private readonly Image _wantedPicture = Icon("trophy", 140);
    private readonly LocalizedText _wantedName = Label("", LargeInk, 650, align: -1), _wantedAim = Label("", Ink, 650, align: -1, lines: 2);

    [Template(ScreenName)]
    public EnterCredentialsPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Your profile", 0, OnCloseButtonDown,
                _wanted = Group(860, 180, Card(Sky, 180, 180, _wantedPicture.At(0, 0)).Left(0), _wantedName.Left(210, 58), _wantedAim.Left(210, -36)).Top(110),
                _whyNow = Label("Before you join: this is how the others will see you.", Ink, 860, lines: 2).Top(110),
                (playerIdDisplayer = new CredentialsPlayerIdDisplayer()).Top(110),
                (credentialsIconSelectionPanel = new CredentialsIconSelectionPanel()).Top(290),
                Button("Save", OnClaimButtonDown).Bottom(64)))
            .With(this);

    private void FitHeight()
    {
        _whyNow.Active = _arguments?.IsForEvent == true;
        var above = ShowWanted() ? WantedHeight : 0;
        _whyNow.Top(110 + above);
        above += _whyNow.Active ? WhyNowHeight : 0;
        playerIdDisplayer.Top(110 + above);
        credentialsIconSelectionPanel.Top(290 + above);
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, credentialsIconSelectionPanel.ShownHeight + 580 + above);
    }

    private bool ShowWanted()
    {
        _wanted.Active = _arguments?.Wanted != null;
        if (_arguments?.Wanted is not { } wanted)
            return false;
        _wantedName.SetNonLocalizedText(wanted.Name);
        _wantedAim.SetLocalization(wanted.Aim, wanted.Aim, wanted.Amount);
        _wantedPicture.Sprite = wanted.Picture ?? _wantedPicture.Sprite;
        return true;
    }
}
