/*
 * Logs the player in by device, by social account or repeatedly in the background. Offline,
 * LoginWithDevice and the account logins apply the last stored answer. Online, requests end in
 * Login, which posts them, applies the answer and stores it for later. A 401 leads to
 * LoginAsNewDevice, which registers again and repeats the request; other communication errors
 * become null, except that LoginWithSocialToken passes on a 403. InitializeAsync loads the device
 * token and has to come before a login, and DeinitializeAsync stops the background attempts.
 */
using Data.DataBaseNS;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Login;

/// <summary>The only class that changes the player's identity, tokens and profile.</summary>
public sealed partial class LoginService(
    ILogger logger, HttpProxyFactory http, IBackendConfiguration backend, AuthenticationHeaderProvider headers, DeviceTokenStore device,
    IWritableUserInfo user, IOfflineService offline, LoginAnswerStore answers, PlayerChange playerChange, Container container,
    IAppsFlyerAttributionProvider attribution) : ILoginService, IOnlineLogin, IService, IDisposable
{
    /// <summary>
    /// HTTP statuses that are handled apart: 401 concerns the device, 403 the account.
    /// </summary>
    private const int Unauthorized = 401, Refused = 403;
    private const string LoginPath = "api/v1/users/login";
    /// <summary>
    /// Null values are left out of the JSON, such as the NelvoId of a login that doesn't use it.
    /// </summary>
    private readonly HttpProxy _http = http.Create(new() { JsonSerializerSettings = HttpProxyFactory.CamelCase(NullValueHandling.Ignore) });
    private CancellationTokenSource _softRestart = new();
    private LoginInBackgroundCommand? _backgroundLogin;

    public bool IsLoggedIn { get; private set; }

    public Task InitializeAsync()
    {
        // A cancelled source stays cancelled, so each start needs a fresh one, or background
        // logins would end at once.
        _softRestart = new CancellationTokenSource();
        return device.Load();
    }

    public Task DeinitializeAsync()
    {
        // Ends the wait of the background login, whose HasCompleted then allows a new one after
        // the restart.
        _softRestart.Cancel();
        return Task.CompletedTask;
    }

    public void Dispose() => _softRestart.Dispose();

    /// <summary>
    /// If the player changes and nobody is signed in, the last player must have signed out, and the device goes back to its former player.
    /// </summary>
    public Task<LoginResult?> LoginWithDevice(bool useNelvoId, string sessionId, int sessionNumber) =>
        offline.IsOffline ? LoginByLastAnswer() : LoginOnline(useNelvoId, sessionId, sessionNumber, hasSignedOut: playerChange.IsUnderWay);

    /// <summary>A login during play never changes the player.</summary>
    public Task<LoginResult?> LoginOnline(bool useNelvoId, string sessionId, int sessionNumber) =>
        LoginOnline(useNelvoId, sessionId, sessionNumber, hasSignedOut: false);

    private async Task<LoginResult?> LoginOnline(bool useNelvoId, string sessionId, int sessionNumber, bool hasSignedOut)
    {
        // One object serves both attempts: after a 401, only its NelvoId changes before it is sent
        // again.
        var request = new LoginRequest
        {
            NelvoId = useNelvoId ? user.NelvoId : null,
            Progress = PlayerData.Progress,
            SessionId = sessionId,
            SessionNumber = sessionNumber,
            InstallationPayload = Installation(),
            HasSignedOut = hasSignedOut,
        };
        try
        {
            // The await matters: returning the bare task would let its errors bypass the catch
            // blocks below.
            return await Login(LoginPath, request);
        }
        catch (BackendCommunicationException error) when (error.StatusCode == Unauthorized)
        {
            // The backend doesn't know this device yet, so the player's own id says whose it is.
            request.NelvoId = user.NelvoId;
            // The catch block below doesn't cover this call, but LoginAsNewDevice turns
            // communication errors into null itself.
            return await LoginAsNewDevice(LoginPath, request);
        }
        catch (BackendCommunicationException)
        {
            return null;
        }
    }

    /// <summary>
    /// Throws on a 403, so that AuthService can tell a refused account, which it forgets, from a
    /// missing answer, after which the account stays stored.
    /// </summary>
    public Task<LoginResult?> LoginWithSocialToken(bool useNelvoId, BackendSocialLoginDetailsData args) =>
        LoginWithAccount($"{LoginPath}/{Uri.EscapeDataString(args.ProviderName)}", new SocialTokenLoginRequest(
            args.ProviderId, useNelvoId ? user.NelvoId : null, PlayerData.Progress, args.SessionId, args.SessionNumber, args.Source));

    /// <summary>
    /// Sends the Nelvo id in every case and returns null even for a refused account, unlike
    /// LoginWithSocialToken.
    /// </summary>
    public Task<LoginResult?> LoginWithSocialId(BackendSocialLoginDetailsData args) =>
        NullIfRefused(LoginWithAccount($"{LoginPath}/by-id/{Uri.EscapeDataString(args.ProviderName)}", new SocialIdLoginRequest(
            args.ProviderId, user.NelvoId, PlayerData.Progress, args.SessionId, args.SessionNumber, args.Source)));

    /// <summary>
    /// The Nelvo id goes along only while no device token is stored.
    /// </summary>
    public Task<LoginResult?> LoginWithPriority(string sessionId, int sessionNumber, string source) =>
        LoginWithDevice(!IsDeviceRegistered, sessionId, sessionNumber);

    public void StartAttemptingLoginInBackground(Action<LoginResult>? callback, string sessionId, int sessionNumber)
    {
        // One command at a time: while it still repeats, another call is dropped together with its
        // callback and session.
        if (_backgroundLogin is { HasCompleted: false })
            return;
        _backgroundLogin = container.Create<LoginInBackgroundCommand>();
        _backgroundLogin.SessionId = sessionId;
        _backgroundLogin.SessionNumber = sessionNumber;
        _backgroundLogin.Run(callback, _softRestart.Token);
    }

    /// <summary>
    /// Applies the stored answer like a fresh one, so IsLoggedIn and the listeners' signals work
    /// the same, but neither calls OnLogin nor stores the answer again.
    /// </summary>
    private async Task<LoginResult?> LoginByLastAnswer()
    {
        if (await answers.Load() is { } answer)
            return Apply(answer);
        logger.Error("Offline mode but no cached LoginResponse available", nameof(LoginService));
        return null;
    }

    /// <summary>Logs in with an account at Google, Facebook or Apple. Throws if the backend refuses that account.</summary>
    private async Task<LoginResult?> LoginWithAccount(string path, object request)
    {
        if (offline.IsOffline)
            return await LoginByLastAnswer();
        try
        {
            return await Login(path, request);
        }
        catch (BackendCommunicationException error) when (error.StatusCode != Refused)
        {
            // Reached for any status but 403. For example, a 401 registers the device again and
            // repeats the request, while a 500 gives null.
            return error.StatusCode == Unauthorized ? await LoginAsNewDevice(path, request) : null;
        }
    }

    /// <summary>
    /// Takes a login that has already started and catches its error when awaiting it. Only
    /// communication errors become null; the InvalidDataException of Apply passes through.
    /// </summary>
    private static async Task<LoginResult?> NullIfRefused(Task<LoginResult?> login)
    {
        try
        {
            return await login;
        }
        catch (BackendCommunicationException)
        {
            return null;
        }
    }

    private async Task<LoginResult?> Login(string path, object request)
    {
        if (await _http.Post<LoginResponse>(Address(path), request) is not { } answer)
        {
            logger.Error("Login request returned a success result code, but no content was provided");
            return null;
        }
        // Has to come first: it throws on an incomplete answer, which then neither triggers
        // OnLogin nor replaces the stored answer.
        var result = Apply(answer);
        GameHost.Current.Part<StartsForNewToken>().OnLogin();
        // A deletion isn't stored, or it would be repeated at every start without a connection.
        if (!result.DeleteUserData)
            answers.Save(answer).Forget();
        return result;
    }

    /// <summary>
    /// Setting Path replaces any path that the configured host already has.
    /// </summary>
    private Uri Address(string path) => new UriBuilder(backend.ApiGatewayHostName) { Path = path }.Uri;

    /// <summary>
    /// Null without attribution data; single missing texts become empty instead.
    /// </summary>
    private InstallationPayload? Installation() => attribution.GetAttributionData() is not { } data ? null : new InstallationPayload
    {
        FirstSession = data.IsFirstLaunch,
        AfStatus = data.AfStatus ?? "",
        MediaSource = data.MediaSource ?? "",
        CampaignName = data.Campaign ?? "",
        CampaignId = data.CampaignId ?? "",
    };
}
