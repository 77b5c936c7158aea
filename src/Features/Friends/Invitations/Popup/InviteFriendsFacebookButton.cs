/*
 * One button serves two purposes: it signs the player in at Facebook, or shares the invitation
 * link once that is done. OnClick picks between Login and Share by asking IsLogin. Login takes one
 * of two routes, a signal to the token-based sign-in or a call to the login controller, and the
 * caption is refreshed through OnAuthActionSignal or OnSuccess. Share sends whatever _sharingUrl
 * holds, so the owner has to call InitializeUrl before the player can tap.
 */
using Modules.InviteFriends.Analytics.Signals;
using Modules.SocialLogin.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Features.Friends.Sharing;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using UI.ScreenNS.SettingsNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

/// <summary>Carries true if the player wanted to sign in, and false for sharing the link.</summary>
public sealed class InviteFriendsFacebookButtonClickedSignal : Signal<bool>;

/// <summary>Signs in at Facebook. For a player who has done so, it shares the link: through Facebook's messenger, if there is one.</summary>
public sealed class InviteFriendsFacebookButton : GameView, ISocialLoginButton
{
    private readonly LocalizedText _buttonText;
    private string _sharingUrl = "";
    private ILogger _logger = null!;
    private ConfigurationService _configuration = null!;
    private IAuthService _auth = null!;
    private IFacebookSdk _facebook = null!;
    private IFacebookShareStrategy _messenger = null!;
    private NativeShareExtension _share = null!;
    private ILocalizationService _words = null!;

    public InviteFriendsFacebookButton() => ServiceButton(ServiceLook.Facebook, "", OnClick, 700, 130, out _buttonText).SceneObject.With(this);

    /// <summary>
    /// Either condition is enough to ask for a login. A player with a Facebook session still gets
    /// the login if the auth service says that Facebook can be logged in. Only IsLoggedIn true
    /// together with CanLogin false leads to sharing.
    /// </summary>
    private bool IsLogin => !_facebook.IsLoggedIn || _auth.CanLogin(AuthProviders.Facebook);

    [Inject]
    public void Receive(
        ILogger logger, ConfigurationService configuration, IAuthService auth, IFacebookSdk facebook, ILocalizationService words,
        IFacebookShareStrategy messenger, NativeShareExtension share) =>
        (_logger, _configuration, _auth, _facebook, _messenger, _share, _words) = (logger, configuration, auth, facebook, messenger, share, words);

    public void InitializeUrl(string url)
    {
        if (url.Length == 0)
            _logger.Error("Friends tried to invited with null URL", InviteFriendsConst.InviteFriendsErrorTag);
        _sharingUrl = url;
    }

    public void Login()
    {
        // Sent before a route is chosen, so the click is reported even if the sign-in fails later.
        SignalBus.Get<InviteFriendsFacebookButtonClickedSignal>().Invoke(true);
        if (_configuration.ClientConfigData?.TokenBasedSocialLogin == true)
        {
            SignalBus.Get<AuthButtonLoginSignal>().Invoke(AuthProviders.Facebook, "invitefriends");
            return;
        }
        FacebookLoginController.Instance?.SignIn(
            OnSuccess, () => OnFail(LoginFailScreenArguments.FailType.Wifi), () => OnFail(LoginFailScreenArguments.FailType.Normal));
    }

    protected override void OnWake()
    {
        // The token-based route has no callbacks here, so this signal is how its end reaches the
        // button.
        Listen<AuthButtonCompletedSignal>(OnAuthActionSignal);
        UpdateButton();
    }

    private void OnClick()
    {
        // Asked again at each click instead of being remembered from the caption, so the action
        // follows the current login state.
        if (IsLogin)
            Login();
        else
            Share();
    }

    private void UpdateButton()
    {
        if (IsLogin)
            _buttonText.SetLocalization("invite_friends_popup_fb_login", "Login");
        else
            _buttonText.SetLocalization("invite_friends_popup_generic_invite", "Invite");
    }

    private void Share()
    {
        SignalBus.Get<InviteFriendsFacebookButtonClickedSignal>().Invoke(false);
        var title = _words.GetTranslationOrDefault(NativeShareExtension.InvitationKey, NativeShareExtension.UsualInvitation);
        // Kept in a variable because it decides both the way of sharing and the name in the
        // report, which must agree.
        var isThroughMessenger = _messenger.IsMessengerAvailable();
        if (isThroughMessenger)
            _messenger.ShareWithMessenger(_sharingUrl, title);
        else
            _share.ShareWithNative(_sharingUrl, title);
        SignalBus.Get<InviteFriendsShareDialogOpenSignal>().Invoke(isThroughMessenger ? "facebook" : "native");
    }

    /// <summary>
    /// Provider and result are ignored because UpdateButton reads the login state afresh, which
    /// gives the right caption after a failure too.
    /// </summary>
    private void OnAuthActionSignal(AuthProviders provider, bool isSuccess) => UpdateButton();

    private void OnSuccess()
    {
        // An earlier attempt may have left the failure screen open, as OnFail opens it and hands
        // it this button. It has to go once a login succeeds.
        if (UIContainer.Instance?.screenManager is { } screens && screens.IsScreenActive(LogInFailedPopUp.ScreenName))
            screens.CloseScreen(LogInFailedPopUp.ScreenName);
        UpdateButton();
    }

    private void OnFail(LoginFailScreenArguments.FailType reason) => UIContainer.Instance?.screenManager?.OpenScreen(
        LogInFailedPopUp.ScreenName, new LoginFailScreenArguments(reason, LoginFailScreenArguments.SocialLoginType.Facebook, this));
}
