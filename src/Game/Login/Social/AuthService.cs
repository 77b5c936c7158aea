using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Login;

public sealed class AuthService(
    IAuthStateData state, ILoginService loginService, IFactory<AuthProviders, IAuthProvider> providers, DeviceTokenStore device,
    IAuthHelpers helpers, Preferences preferences, PlayerChange playerChange, ILogger logger) : IAuthService
{
    private const string LogTag = "AUTH";
    private const string Fallback = "fallback", LoginAction = "login", RefreshAction = "refresh", LogoutAction = "logout";

    private string _source = "";

    public bool HasState => state.Token.Length > 0 || state.UserId.Length > 0;
    public AuthProviders Provider => state.Provider;

    /// <summary>The player has agreed to change to the account's game, which hasn't arrived yet.</summary>
    private bool IsChanging => HasState && playerChange.IsUnderWay;

    public bool CanLogin(AuthProviders provider) => helpers.IsPlatformSupported(provider) && provider >= state.Provider && !CanLogout(provider);
    public bool CanLogout(AuthProviders provider) =>
        helpers.IsPlatformSupported(provider) && HasState && provider == state.Provider && state.IsRefreshed;

    public async Task<LoginResult?> Refresh(bool useNelvoId, string source)
    {
        _source = source;
        var hasLeftGoogle = preferences.GetInt(GooglePlayAuthProvider.LogoutKey) == 1;
        if (hasLeftGoogle && !HasState)
            return await LoginAsGuest(useNelvoId);
        return await RefreshToken(HasState ? state.Provider : AuthProviders.GooglePlay, useNelvoId)
            // Without an answer, don't log in with the device alone: that could bring another player than the account.
            ?? (IsChanging ? null : await LoginAsGuest(useNelvoId));
    }

    public async Task<(bool LoggedIn, bool RestartRequired, bool HasDeclined)> Login(AuthProviders provider, string source)
    {
        _source = source;
        if (Find(provider) is not { } account)
            return default;
        // Google's provider sets this for as long as the player can still decline.
        var hadLeftGoogle = preferences.GetInt(GooglePlayAuthProvider.LogoutKey);
        var response = await account.Login(device.Token ?? "");
        if (response.HasFailed)
        {
            preferences.Set(GooglePlayAuthProvider.LogoutKey, hadLeftGoogle);
            ReportLogin(LoginAction, provider, isSuccess: false);
            logger.Error($"Provider login failed, provider {provider}, reason: {response.Error}", LogTag);
            return default;
        }
        var (wasKept, wasRefreshed) = (HasState && state.Provider == provider && state.UserId == response.UserId, state.IsRefreshed);
        try
        {
            if (!await helpers.ConfirmAccount(account.Slug, response.Token ?? ""))
            {
                Forget(account);
                return (false, false, true);
            }
            preferences.Set(GooglePlayAuthProvider.LogoutKey, hadLeftGoogle);
            // The backend may now accept the sign-in even if the answer gets lost. It is stored, so that the next start can continue.
            if (playerChange.IsUnderWay)
                Keep(provider, response.UserId, response.Token);
            var restartRequired = await helpers.RemoteDataResolverSocialLogin(account.Slug, response.Token ?? "", source);
            Keep(provider, response.UserId, response.Token);
            ReportLogin(LoginAction, provider, isSuccess: true);
            return (true, restartRequired, false);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            if (wasKept)
            {
                state.IsRefreshed = wasRefreshed;
                ReportLogin(LoginAction, provider, isSuccess: false);
            }
            else
                Forget(account);
            logger.Error($"BE login failed, provider {provider}, reason: {error}", LogTag);
            return default;
        }
    }

    public void Logout(string source)
    {
        _source = source;
        if (!HasState || Find(state.Provider) is not { } account)
            return;
        account.Logout();
        state.ResetState();
        playerChange.BeginAtNextStart();
        ReportLogout($"{account.Provider}");
    }

    private async Task<LoginResult?> RefreshToken(AuthProviders provider, bool useNelvoId)
    {
        if (Find(provider) is not { } account)
            return null;
        var response = await account.RefreshToken(state.Token, state.UserId);
        // The provider has just confirmed the player, so the stored token is used, and the backend checks whether it is still valid.
        if (response.HasFailed && IsChanging)
            response = new AuthResponse(state.UserId, state.Token);
        if (response.HasFailed)
        {
            ReportLogin(RefreshAction, provider, isSuccess: false);
            logger.Error($"Failed to refresh token, provider {provider}, reason: {response.Error}", LogTag);
            state.ResetState();
            return null;
        }
        try
        {
            var token = string.IsNullOrEmpty(response.Token) ? state.Token : response.Token;
            // The source is only sent after the player has asked to sign in. It allows the backend to begin a new game.
            var source = IsChanging ? _source : null;
            var details = new BackendSocialLoginDetailsData(account.Slug, token, helpers.GetSessionId(), helpers.GetSessionNumber(), source);
            var result = await loginService.LoginWithSocialToken(useNelvoId, details)
                ?? throw new InvalidOperationException($"BE login failed, provider {provider}");
            Keep(provider, response.UserId, token);
            ReportLogin(RefreshAction, provider, isSuccess: true);
            return result;
        }
        catch (BackendCommunicationException error)
        {
            logger.Error($"BE refused the account, provider {provider}, reason: {error.Details}", LogTag);
            Forget(account, RefreshAction);
            return null;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            ReportLogin(RefreshAction, provider, isSuccess: false);
            logger.Error(error.ToString(), LogTag);
            state.IsRefreshed = false;
            return null;
        }
    }

    /// <summary>Logs in with the device alone. What is known of the account stays stored for the next start.</summary>
    private async Task<LoginResult?> LoginAsGuest(bool useNelvoId)
    {
        var result = await loginService.LoginWithDevice(useNelvoId, helpers.GetSessionId(), helpers.GetSessionNumber());
        if (result == null)
            ReportLogin(LoginAction, Fallback, isSuccess: false);
        else
            ReportLogout(Fallback);
        return result;
    }

    private IAuthProvider? Find(AuthProviders provider)
    {
        try
        {
            return providers.Create(provider);
        }
        catch (Exception error)
        {
            logger.Error(error.Message, LogTag);
            return null;
        }
    }

    private void Keep(AuthProviders provider, string? userId, string? token)
    {
        state.Provider = provider;
        state.Token = token ?? "";
        state.UserId = userId ?? "";
        state.IsRefreshed = true;
        playerChange.StayAfterAll();
    }

    /// <summary>After a failed login, signs out at the provider; otherwise, the next start would sign in there without asking.</summary>
    private void Forget(IAuthProvider account, string action = LoginAction)
    {
        ReportLogin(action, account.Provider, isSuccess: false);
        if (HasState && state.Provider != account.Provider)
            return;
        account.Logout();
        state.ResetState();
    }

    private void ReportLogin(string action, AuthProviders provider, bool isSuccess) => ReportLogin(action, $"{provider}", isSuccess);

    /// <summary>A listener that fails doesn't undo a login.</summary>
    private void ReportLogin(string action, string provider, bool isSuccess) =>
        logger.Guard(() => SignalBus.Get<AuthLoginActionSignal>().Invoke(new(_source, provider, action, isSuccess)), LogTag);

    private void ReportLogout(string provider) =>
        logger.Guard(() => SignalBus.Get<AuthLogoutActionSignal>().Invoke(new(_source, provider, LogoutAction, isSuccess: true)), LogTag);
}
