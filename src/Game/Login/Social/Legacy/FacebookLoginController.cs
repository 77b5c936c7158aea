/*
 * Signs the player in through the Facebook SDK and hands the user id to the backend. The SDK is
 * initialized on waking, and SignIn goes on to LogIn only once that has finished; before that it
 * fails at once and asks for initialization again. LogIn waits for Facebook, then lets
 * RemoteDataResolver decide between onSuccess and onFail, while the funnel reports the steps.
 * RequestProfile ends a session that Facebook no longer accepts.
 */
using Core.BackendEnvironments;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Login;

namespace Modules.SocialLogin.Scripts;

/// <summary>Signs in with the player's id at Facebook. Newer players sign in with a token.</summary>
public sealed class FacebookLoginController : SceneSingleton<FacebookLoginController>
{
    private static readonly string[] Permissions = ["public_profile", "email"];

    private IFacebookSdk _sdk = null!;
    private RemoteDataResolver _resolver = null!;
    private FacebookLoginFunnel? _loginFunnel;
    /// <summary>
    /// True only while Init is running; it keeps a second call from starting another one.
    /// </summary>
    private bool initializeRequested;

    [Inject]
    public void Construct(IFacebookSdk sdk, RemoteDataResolver resolver, IAppCycleAnalyticsService analytics, IMetricsReporter metrics)
    {
        _sdk = sdk;
        _resolver = resolver;
        _loginFunnel = new(analytics, metrics);
    }

    public void SignIn(Action? onSuccess, Action? onInternetConnectionFail, Action? onFail)
    {
        if (GameHost.Current.Part<BackendAddress>().IsCutOff)
        {
            onInternetConnectionFail?.Invoke();
            return;
        }
        _loginFunnel?.SendClick();
        if (_sdk.IsInitialized)
        {
            LogIn(onSuccess, onFail).Forget();
            return;
        }
        // The flag has to be read before RequestInitialization, which sets it at once:
        // "fb_not_init" means that initialization was still running, "fb_init_not_started" that
        // none was.
        _loginFunnel?.SendFacebookError(initializeRequested ? "fb_not_init" : "fb_init_not_started");
        RequestInitialization().Forget();
        onFail?.Invoke();
    }

    public void Logout()
    {
        if (_sdk.IsLoggedIn)
            _sdk.LogOut();
    }

    protected override void OnWake() => RequestInitialization().Forget();

    protected override void OnEnable()
    {
        // On the first enabling the SDK may not be ready; RequestInitialization then asks for the
        // profile itself.
        if (_sdk.IsInitialized)
            RequestProfile().Forget();
    }

    private async Task RequestInitialization()
    {
        if (initializeRequested || _sdk.IsInitialized)
            return;
        initializeRequested = true;
        try
        {
            await _sdk.Init();
            if (_sdk.IsInitialized)
                await RequestProfile();
        }
        finally
        {
            // Reset even when Init throws, so that the next SignIn can try again.
            initializeRequested = false;
        }
    }

    /// <summary>Shows whether the session still holds.</summary>
    private async Task RequestProfile()
    {
        // A request that failed gives null and leaves the session alone; only an answer with an
        // "error" entry logs out.
        if (await AskGraph("/me", "RequestMe") is { } profile && profile.ContainsKey("error"))
            Logout();
    }

    private async Task LogIn(Action? onSuccess, Action? onFail)
    {
        var result = await _sdk.LogInWithReadPermissions(Permissions);
        if (!_sdk.IsLoggedIn || result.AccessToken == null)
        {
            // The SDK may be logged in although no token came; ending that session keeps it in
            // step with the failure reported here.
            Logout();
            if (result.Cancelled)
                _loginFunnel?.SendFacebookCancel();
            else
                _loginFunnel?.SendFacebookError(result.Error ?? "");
            onFail?.Invoke();
            return;
        }
        _loginFunnel?.SendFacebookSuccess();
        _resolver.SocialLogIn("facebook", result.AccessToken.UserId, () =>
        {
            _loginFunnel?.SendBackendSuccess();
            onSuccess?.Invoke();
        }, error =>
        {
            _loginFunnel?.SendBackendError(error);
            onFail?.Invoke();
        });
        await AskGraph("/me?fields=id,name,email,friends", "UpdateFacebookInfoResult");
    }

    private async Task<IReadOnlyDictionary<string, object?>?> AskGraph(string query, string method)
    {
        try
        {
            return await _sdk.GetGraph(query);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(
                $"An error occurred while calling the Facebook API, from method: {method}, the error: {error.Message}, the StackTrace: {error.StackTrace}");
            return null;
        }
    }
}
