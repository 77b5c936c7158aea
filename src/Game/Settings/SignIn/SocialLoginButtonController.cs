/*
 * Signs the player in with Facebook or Apple from a button in the settings. Login is the shared
 * path: it reports the press, stops if the popup for a lost connection appears, shows the loading
 * bar and hands three callbacks to the subclass's SignIn. Success switches SocialUIController to
 * its signed-in state, while failure opens LogInFailedPopUp with this button in the arguments, so
 * that the popup can call Login again. The subclasses supply only the provider, the label and the
 * look.
 */
using Modules.Core.Scripts.Stats;
using Modules.OnlineOnlyMode.Service;
using Modules.SocialLogin.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>Signs in with one of the older providers. The popup for a failed sign-in can press it again.</summary>
public abstract class SocialLoginButtonController : Component, ISocialLoginButton
{
    private readonly SocialUIController _socialUiController;
    private readonly string _text;
    /// <summary>
    /// Null until Construct has run, which must therefore happen before the first press.
    /// </summary>
    private IConnectionCheckService _connection = null!;
    private AppCycleAnalyticsService _analytics = null!;

    protected SocialLoginButtonController(SocialUIController socialUiController, string text, ServiceLook look)
    {
        _socialUiController = socialUiController;
        _text = text;
        ServiceButton(look, text, Login, SocialUIController.AuthButtonWidth, AuthButton.Height).SceneObject.With(this);
    }

    protected abstract LoginFailScreenArguments.SocialLoginType Type { get; }

    [Inject]
    public void Construct(IConnectionCheckService connection, AppCycleAnalyticsService analytics) =>
        (_connection, _analytics) = (connection, analytics);

    public void Login()
    {
        // Reported before the connection is checked, so presses made offline count as well.
        _analytics.SendInsideSettingsButtonClickedStat(_socialUiController.SettingsPopupLocation, _text);
        // GetType gives the concrete class, so the name passed on is, for example,
        // "FacebookButtonController_Login". True ends the attempt before the loading bar appears.
        if (_connection.ConnectionLostView.TryShowInternetConnectionLostPopup($"{GetType().Name}_Login", onCompleteAction: null))
            return;
        _socialUiController.ActivateLoadingBar();
        SignIn(OnSuccess, () => OnFail(LoginFailScreenArguments.FailType.Wifi), () => OnFail(LoginFailScreenArguments.FailType.Normal));
    }

    /// <summary>
    /// Each callback takes the loading bar down again, so an implementation has to pass on all
    /// three.
    /// </summary>
    protected abstract void SignIn(Action onSuccess, Action onInternetConnectionFail, Action onFail);

    private void OnSuccess()
    {
        // When the sign-in was repeated from the popup for a failure, that popup may still be open
        // and would cover the result.
        if (UIContainer.Instance?.screenManager is { } screens && screens.IsScreenActive(LogInFailedPopUp.ScreenName))
            screens.CloseScreen(LogInFailedPopUp.ScreenName);
        _socialUiController.DeactivateLoadingBar();
        _socialUiController.ActivateLogOutVisual();
    }

    private void OnFail(LoginFailScreenArguments.FailType reason)
    {
        _socialUiController.DeactivateLoadingBar();
        UIContainer.Instance?.screenManager?.OpenScreen(LogInFailedPopUp.ScreenName, new LoginFailScreenArguments(reason, Type, this));
    }
}

public sealed class FacebookButtonController(SocialUIController socialUiController)
    : SocialLoginButtonController(socialUiController, "Sign in with Facebook", ServiceLook.Facebook)
{
    protected override LoginFailScreenArguments.SocialLoginType Type => LoginFailScreenArguments.SocialLoginType.Facebook;

    protected override void SignIn(Action onSuccess, Action onInternetConnectionFail, Action onFail) =>
        FacebookLoginController.Instance?.SignIn(onSuccess, onInternetConnectionFail, onFail);
}

public sealed class AppleButtonController(SocialUIController socialUiController)
    : SocialLoginButtonController(socialUiController, "Sign in with Apple", ServiceLook.Apple)
{
    protected override LoginFailScreenArguments.SocialLoginType Type => LoginFailScreenArguments.SocialLoginType.Apple;

    /// <summary>
    /// Apple's failure callback brings a value, which is dropped here: these failures are all shown
    /// as FailType.Normal.
    /// </summary>
    protected override void SignIn(Action onSuccess, Action onInternetConnectionFail, Action onFail) =>
        AppleLoginController.Instance?.SignIn(onSuccess, onInternetConnectionFail, _ => onFail());
}
