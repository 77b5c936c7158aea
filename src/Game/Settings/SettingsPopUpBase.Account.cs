/*
 * Shows who the player is: their name, their picture and whether they are signed in. On each
 * opening ShowAccount prepares the social controller, chooses its look and starts listening for
 * AuthButtonCompletedSignal. OnCredentialsUpdated redraws everything that depends on the
 * credentials; it runs on opening, after the credentials popup calls back, and after a sign-in or
 * sign-out.
 */
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Login;

namespace UI.ScreenNS;

/// <summary>The part about the player's name and the account that keeps the progress.</summary>
public partial class SettingsPopUpBase
{
    private IPlayerCredentialsService _credentials = null!;
    private IInvitations? _inviteFriends;

    [Inject]
    public void Know(IPlayerCredentialsService credentials, IInvitations? inviteFriends = null) =>
        (_credentials, _inviteFriends) = (credentials, inviteFriends);

    public void OpenCredentialsPopup()
    {
        // Read before the popup opens, so popup and statistic both get the state from before the
        // edit. A player who is only now creating a profile sends no edit statistic.
        var isEntered = _credentials.IsEntered();
        UIContainer.Instance?.screenManager?.OpenScreen(
            EnterCredentialsPopUp.ScreenName, new EnterCredentialsPopUpArguments(OnCredentialsUpdated, isEntered, onClosedAction: null));
        if (isEntered)
            LiveEventStatSender.SendOnEditIconButtonClickedStat();
        ReportClick("Edit Profile");
    }

    private void ShowAccount()
    {
        socialUiController.Initialize(SettingsScreenArguments.location, "settings");
        // The pattern fails for a missing service too, so the sign-in buttons are then switched
        // off as if the feature were disabled.
        if (GameSettingsService is not { IsSocialLoginEnabled: true } service)
            socialUiController.DeactiveAll();
        else if (service.IsUserAlreadyLoggedIn)
            socialUiController.ActivateLogOutVisual();
        else
            socialUiController.ActivateLoginVisual();
        OnCredentialsUpdated();
        ListenWhileOpen<AuthButtonCompletedSignal>(OnSignedInOrOut);
    }

    private void OnSignedInOrOut(AuthProviders provider, bool isSuccess)
    {
        OnCredentialsUpdated();
        FitHeight();
    }

    private void OnCredentialsUpdated()
    {
        var isEntered = _credentials.IsEntered();
        // The name is the player's own text, so it is escaped to keep its characters from being
        // read as markup.
        _playerName.SetNonLocalizedText(isEntered ? Markup.Escape(_credentials.GetPlayerName()) : "");
        _player.Show(_credentials);
        LocalizeTextAccordingToState(isEntered);
    }

    private void LocalizeTextAccordingToState(bool isEntered)
    {
        // A missing invitation service compares as not true and ends at "Edit profile".
        if (!isEntered)
            socialUiController.Profile.SetLocalization("CREDENTIALS_CREATE_PROFILE", "Create profile");
        else if (_inviteFriends?.IsFeatureFlagActive() == true)
            socialUiController.Profile.SetLocalization("invite_friends_settings_profile", "Profile");
        else
            socialUiController.Profile.SetLocalization("EDIT_PROFILE", "Edit profile");
    }
}
