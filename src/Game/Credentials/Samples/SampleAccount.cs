/*
 * Keeps the signed-in provider in memory and lets SignInWindow decide whether a login goes
 * through. Login and Logout both announce their outcome with AuthButtonCompletedSignal, and the
 * button signals lead to these same two methods.
 */
using Nelvora.Game.Outside.SignIn;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Credentials.Samples;

/// <summary>A sign-in for the gallery without a real account, which always succeeds.</summary>
internal sealed class SampleAccount : GameView, IAuthService
{
    public bool HasState => Provider != 0;
    public AuthProviders Provider { get; set; }

    /// <summary>
    /// Both conditions together mean strictly greater: while provider 1 is signed in, 2 can be
    /// chosen, but 1 and 0 can't.
    /// </summary>
    public bool CanLogin(AuthProviders provider) => provider >= Provider && !CanLogout(provider);
    public bool CanLogout(AuthProviders provider) => provider == Provider;
    public Task<LoginResult?> Refresh(bool useNelvoId, string source) => Task.FromResult<LoginResult?>(null);

    public async Task<(bool LoggedIn, bool RestartRequired, bool HasDeclined)> Login(AuthProviders provider, string source)
    {
        // A null answer counts as not signed in: the provider stays as it was and the signal
        // carries false.
        var isSignedIn = await SignInWindow.Ask($"{provider}") != null;
        Provider = isSignedIn ? provider : Provider;
        SignalBus.Get<AuthButtonCompletedSignal>().Invoke(provider, isSignedIn);
        return (isSignedIn, false, false);
    }

    public void Logout(string source)
    {
        // Remembered before the reset, since the signal has to name the provider that was left.
        var left = Provider;
        Provider = 0;
        SignalBus.Get<AuthButtonCompletedSignal>().Invoke(left, true);
    }

    protected override void OnWake()
    {
        Listen<AuthButtonLoginSignal>(OnLogin);
        Listen<AuthButtonLogoutSignal>(OnLogout);
    }

    private void OnLogin(AuthProviders provider, string source) => Login(provider, source).Forget();
    private void OnLogout(AuthProviders provider, string source) => Logout(source);
}
