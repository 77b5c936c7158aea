/*
 * Explains a failed sign-in and repeats it on request. Activate decides between two ways of
 * signing in: by provider through a signal, or through the older button that came with the
 * arguments. That decision is kept, because it governs both the reason shown and what TryAgain
 * does.
 */
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using UI.PopUpNs;
using UI.ScreenNS.SettingsNs;

namespace Modules.UI.Settings.Scripts;

/// <summary>Tells why the player isn't signed in, and lets them try again.</summary>
public sealed partial class LogInFailedPopUp : PopUp
{
    public const string ScreenName = "LogInFailedPopUp";

    private LoginFailScreenArguments? loginFailScreenArguments;
    /// <summary>
    /// Decided anew on each activation; true means that Provider counts, false that the older
    /// button and its type do.
    /// </summary>
    private bool _tokenBasedLoginEnabled;
    private ConfigurationService _configuration = null!;

    [Inject]
    public void Construct(ConfigurationService configuration) => _configuration = configuration;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // The popup can't be opened without LoginFailScreenArguments: another type fails at the
        // cast, and null at the first use below.
        loginFailScreenArguments = (LoginFailScreenArguments)screenArguments!;
        // A player who started without a connection has no configuration yet, and no older button that could try again either.
        _tokenBasedLoginEnabled = loginFailScreenArguments.socialLoginButton == null
            || _configuration.ClientConfigData?.TokenBasedSocialLogin == true;
        ShowReason(
            loginFailScreenArguments.failType,
            _tokenBasedLoginEnabled ? TypeOf(loginFailScreenArguments.Provider) : loginFailScreenArguments.socialLoginType);
    }

    /// <summary>Above the popups that are assets as well.</summary>
    protected override bool ApplyCustomSortOrder()
    {
        canvas.Layer = SortingLayers.PopupsContainer;
        return true;
    }

    /// <summary>
    /// Any provider other than Facebook and GooglePlay is shown as Apple.
    /// </summary>
    private static LoginFailScreenArguments.SocialLoginType TypeOf(AuthProviders provider) => provider switch
    {
        AuthProviders.Facebook => LoginFailScreenArguments.SocialLoginType.Facebook,
        AuthProviders.GooglePlay => LoginFailScreenArguments.SocialLoginType.GooglePlay,
        _ => LoginFailScreenArguments.SocialLoginType.Apple,
    };

    private void TryAgain()
    {
        // By provider, the popup closes first and then asks for a new sign-in, naming itself as
        // the source. The older way only calls the button's Login and doesn't close the popup
        // here.
        if (_tokenBasedLoginEnabled)
        {
            Close();
            SignalBus.Get<AuthButtonLoginSignal>().Invoke(loginFailScreenArguments!.Provider, "login failed popup");
        }
        else
        {
            loginFailScreenArguments?.socialLoginButton?.Login();
        }
    }
}
