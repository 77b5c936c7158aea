using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

public sealed partial class EnterCredentialsPopUp
{
    private const float BelowStage = PlayerStage.Height + 42, WhyNowHeight = 154, WantedHeight = 206, NameHeight = 170, ReadyNamesHeight = 132;
    private const int ReadyNames = 3;

    private readonly PlayerStage _player = new();
    private readonly CredentialsPlayerIdDisplayer playerIdDisplayer;
    private readonly CredentialsIconSelectionPanel credentialsIconSelectionPanel;
    private readonly SceneObject _whyNow, _wanted, _readyNames = Row(18);
    private readonly Image _wantedPicture = Icon("trophy", 140);
    private readonly LocalizedText _wantedName = Label("", LargeInk, 650, align: -1), _wantedAim = Label("", Ink, 650, align: -1, lines: 2);

    [Template(ScreenName)]
    public EnterCredentialsPopUp()
    {
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(Quiet, "Your profile", 0, OnCloseButtonDown,
                _player.SceneObject,
                _wanted = Group(860, 180, Card(Sky, 180, 180, _wantedPicture.At(0, 0)).Left(0), _wantedName.Left(210, 58), _wantedAim.Left(210, -36))
                    .Top(BelowStage),
                _whyNow = Label("Before you join: this is how the others will see you.", Ink, 860, lines: 2).Top(BelowStage),
                (playerIdDisplayer = new CredentialsPlayerIdDisplayer()).Top(BelowStage),
                _readyNames.Top(BelowStage),
                (credentialsIconSelectionPanel = new CredentialsIconSelectionPanel()).Top(BelowStage + NameHeight),
                Button("Save", OnClaimButtonDown).Bottom(64)))
            .With(this);
        playerIdDisplayer.Changed += _ => ShowPlayer();
        credentialsIconSelectionPanel.Selected += _ =>
        {
            // Whoever only wants another picture needn't think of a name.
            if (playerIdDisplayer.SelectedName.Length == 0)
                playerIdDisplayer.Take(CredentialsUtils.SuggestNames(1).First());
            ShowPlayer();
            _player.Laugh();
        };
    }

    /// <summary>Shows how the player would look after saving.</summary>
    private void ShowPlayer()
    {
        var icon = credentialsIconSelectionPanel.SelectedIconId;
        _player.Show(
            CredentialsUtils.NameOrYou(playerIdDisplayer.SelectedName), icon,
            icon == PlayerCredentialsService.SocialImageId ? _credentials?.PlayerAvatarUrl : null, _credentials?.GetPlayerFrameIndex() ?? 0);
    }

    private void FitHeight()
    {
        _whyNow.Active = _arguments?.IsForEvent == true;
        var above = BelowStage + (ShowWanted() ? WantedHeight : 0);
        _whyNow.Top(above);
        above += _whyNow.Active ? WhyNowHeight : 0;
        playerIdDisplayer.Top(above);
        above += NameHeight;
        _readyNames.Top(above - 10);
        above += OfferReadyNames() ? ReadyNamesHeight : 0;
        credentialsIconSelectionPanel.Top(above);
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, above + credentialsIconSelectionPanel.ShownHeight + 290);
    }

    private bool ShowWanted()
    {
        _wanted.Active = _arguments?.Wanted != null;
        if (_arguments?.Wanted is not { } wanted)
            return false;
        _wantedName.SetNonLocalizedText(wanted.Name);
        _wantedName.Left(210, wanted.Aim.Length > 0 ? 58 : 0);
        _wantedAim.SceneObject.Active = wanted.Aim.Length > 0;
        _wantedAim.SetLocalization(wanted.Aim, wanted.Aim, wanted.Amount);
        _wantedPicture.Sprite = wanted.Picture ?? _wantedPicture.Sprite;
        return true;
    }

    /// <summary>Whoever only wants to join needn't write.</summary>
    private bool OfferReadyNames()
    {
        while (_readyNames.ChildCount > 0)
            _readyNames.Child(0).DestroyNow();
        _readyNames.Active = _arguments?.IsForEvent == true && playerIdDisplayer.SelectedName.Length == 0;
        if (!_readyNames.Active)
            return false;
        foreach (var name in CredentialsUtils.SuggestNames(ReadyNames))
        {
            var words = Label("", LargeInk, 250);
            words.SetNonLocalizedText(name);
            _readyNames.Add(Pressable(Card(Sky, 286, 108, words.At(0, 0)), "ready name", () => playerIdDisplayer.Take(name)).SceneObject);
        }
        return true;
    }
}
