/*
 * Lays out the profile popup and keeps its preview up to date. From top to bottom come the stage,
 * the name line, the pictures and the save button. Each change of the name or picture leads to
 * ShowPlayer, which reads both controls afresh and saves nothing.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

public sealed partial class EnterCredentialsPopUp
{
    /// <summary>
    /// The name line starts at 484 + 42 = 526 and the pictures at 526 + 170 = 696.
    /// </summary>
    private const float BelowStage = PlayerStage.Height + 42, NameHeight = 170;

    private readonly PlayerStage _player = new();
    private readonly CredentialsPlayerIdDisplayer playerIdDisplayer;
    private readonly CredentialsIconSelectionPanel credentialsIconSelectionPanel;

    [Template(ScreenName)]
    public EnterCredentialsPopUp()
    {
        // The popup is made with height 0, and FitHeight sets the real one once the panel knows
        // what it shows.
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(Quiet, "Your profile", 0, OnCloseButtonDown,
                _player.SceneObject,
                (playerIdDisplayer = new CredentialsPlayerIdDisplayer()).Top(BelowStage),
                (credentialsIconSelectionPanel = new CredentialsIconSelectionPanel()).Top(BelowStage + NameHeight),
                Button("Save", OnClaimButtonDown).Bottom(64)))
            .With(this);
        playerIdDisplayer.Changed += _ => ShowPlayer();
        credentialsIconSelectionPanel.Selected += _ =>
        {
            ShowPlayer();
            _player.Laugh();
        };
    }

    /// <summary>Shows how the player would look after saving.</summary>
    private void ShowPlayer()
    {
        var icon = credentialsIconSelectionPanel.SelectedIconId;
        // The photo's address goes along only with the social picture, so the other ids show their
        // own icon.
        _player.Show(
            CredentialsUtils.NameOrYou(playerIdDisplayer.SelectedName), icon,
            icon == PlayerCredentialsService.SocialImageId ? _credentials.PlayerAvatarUrl : null, _credentials.GetPlayerFrameIndex());
    }

    /// <summary>
    /// With a panel of 316 the height is 526 + 170 + 316 + 290 = 1302. With the button or the
    /// additional row the panel is 486 and the popup 1472.
    /// </summary>
    private void FitHeight() => Placing.RectOf(PopUpContainer!).SizeDelta =
        new(PopupWidth, BelowStage + NameHeight + credentialsIconSelectionPanel.ShownHeight + 290);
}
