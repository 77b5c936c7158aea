/*
 * Passes the signals of the sign-in buttons to IAuthService and answers them with
 * AuthButtonCompletedSignal. InitializeAsync has to run first, since it registers the listeners.
 */
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Login;

/// <summary>Handles the sign-in buttons of all screens.</summary>
public sealed class AuthController(IAuthService authService, IAuthHelpers helpers, IOfflineService offline) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<AuthButtonLoginSignal>(OnLoginClick);
        Listen<AuthButtonLogoutSignal>(OnLogoutClick);
        return Task.CompletedTask;
    }

    private void OnLoginClick(AuthProviders provider, string source)
    {
        // Isn't awaited, so the click is reported whatever becomes of the login.
        Login(provider, source).Forget();
        if (source == "settings")
            helpers.SendInsideSettingsLoginClicked(source, $"Sign in with {provider}");
    }

    private async Task Login(AuthProviders provider, string source)
    {
        if (offline.RefuseOffline())
        {
            // Offline, the button still gets its answer, and the service isn't asked.
            SignalBus.Get<AuthButtonCompletedSignal>().Invoke(provider, false);
            return;
        }
        var (loggedIn, restartRequired, hasDeclined) = await authService.Login(provider, source);
        // Before a restart, neither the completed signal nor a popup follows.
        if (restartRequired)
            return;
        SignalBus.Get<AuthButtonCompletedSignal>().Invoke(provider, loggedIn);
        // Declining the other game is the player's own choice, so only a real failure, where both
        // flags are false, opens the popup.
        if (!loggedIn && !hasDeclined)
            helpers.ShowFailedPopup(provider);
    }

    private void OnLogoutClick(AuthProviders provider, string source)
    {
        authService.Logout(source);
        helpers.SendInsideSettingsLoginClicked(source, $"Sign out with {provider}");
        SignalBus.Get<AuthButtonCompletedSignal>().Invoke(provider, true);
    }
}
