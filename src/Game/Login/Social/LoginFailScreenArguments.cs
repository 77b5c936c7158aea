/*
 * Carries to the screen for a failed sign-in the kind of failure and what was tried, in one of two
 * forms: a social login type with its button, or an AuthProviders value.
 */
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;

namespace UI.ScreenNS.SettingsNs;

/// <summary>A button that signs in, so that a failed attempt can be made again.</summary>
public interface ISocialLoginButton
{
    void Login();
}

public sealed class LoginFailScreenArguments : ScreenArguments
{
    public enum FailType
    {
        Normal = 0,

        /// <summary>There is no connection.</summary>
        Wifi = 1,
    }

    public enum SocialLoginType
    {
        Apple = 0,
        Facebook = 1,
        GooglePlay = 2,
    }

    /// <summary>
    /// Provider stays 0 here, which is no member of AuthProviders.
    /// </summary>
    public LoginFailScreenArguments(FailType failType, SocialLoginType socialLoginType, ISocialLoginButton? button) =>
        (this.failType, this.socialLoginType, socialLoginButton) = (failType, socialLoginType, button);

    /// <summary>
    /// Leaves socialLoginType at 0, which reads as Apple whatever the provider, and
    /// socialLoginButton null.
    /// </summary>
    public LoginFailScreenArguments(FailType failType, AuthProviders provider) => (this.failType, Provider) = (failType, provider);

    public FailType failType { get; }
    public SocialLoginType socialLoginType { get; }
    public ISocialLoginButton? socialLoginButton { get; }
    public AuthProviders Provider { get; }
}
