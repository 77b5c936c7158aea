/*
 * Signs the player in at Apple and then at the backend. SignIn first rules out a cut-off backend
 * and a missing Apple manager, then asks Apple for the user id and passes it to RemoteDataResolver
 * together with the caller's callbacks. Apple's answers arrive through EachFrame, so it has to
 * keep being called while a sign-in is open. Each way out of Apple's step sends a metric through
 * Report.
 */
using Core.BackendEnvironments;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Core;

namespace Modules.SocialLogin.Scripts;

/// <summary>The part of "Sign in with Apple" that the game uses. Only Apple's own devices have it.</summary>
public interface IAppleAuthManager
{
    /// <summary>Delivers the answers that have arrived.</summary>
    void Update();
    void LoginWithAppleId(Action<string> onCredential, Action<AuthorizationErrorCode> onError);
}

public enum AuthorizationErrorCode
{
    Unknown = 1000,
    Canceled = 1001,
    InvalidResponse = 1002,
    NotHandled = 1003,
    Failed = 1004,
}

/// <summary>Signs in with the player's id at Apple.</summary>
public sealed class AppleLoginController : SceneSingleton<AppleLoginController>, IEachFrame
{
    /// <summary>
    /// Null when none was injected; EachFrame then does nothing and SignIn fails.
    /// </summary>
    private IAppleAuthManager? _appleAuthManager;
    private RemoteDataResolver _resolver = null!;
    private IMetricsReporter _metrics = null!;

    [Inject]
    public void Construct(RemoteDataResolver resolver, IMetricsReporter metrics, IAppleAuthManager? manager = null) =>
        (_resolver, _metrics, _appleAuthManager) = (resolver, metrics, manager);

    public void EachFrame() => _appleAuthManager?.Update();

    public void SignIn(Action? onSuccess, Action? onInternetConnectionFail, Action<string>? onFail)
    {
        if (GameHost.Current.Part<BackendAddress>().IsCutOff)
        {
            onInternetConnectionFail?.Invoke();
            Report(isSuccess: false, "network_unreachable");
        }
        else if (_appleAuthManager == null)
        {
            onFail?.Invoke("");
            Report(isSuccess: false, "auth_manager_empty");
        }
        else
        {
            _appleAuthManager.LoginWithAppleId(
                userId =>
                {
                    // The metric covers Apple's answer only: it says OK even if the backend then
                    // refuses the id.
                    Report(isSuccess: true, "success");
                    _resolver.SocialLogIn("apple", userId, onSuccess, onFail);
                },
                error =>
                {
                    // The enum's name is both the metric's reason and the text for onFail, for
                    // example "Canceled" for 1001.
                    Report(isSuccess: false, $"{error}");
                    onFail?.Invoke($"{error}");
                });
        }
    }

    private void Report(bool isSuccess, string reason) =>
        _metrics.Send(
            "client_social_login", new MetricDimension("source", "apple"),
            new("status", isSuccess ? "OK" : "ERROR"), new("reason", reason));
}
