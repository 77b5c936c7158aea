/*
 * Checks how AuthService signs a player in, refreshes, falls back and logs out. The test class
 * passes itself to the service as the login backend, the helpers, the provider factory and the
 * provider, so a test steers an outcome by changing a few fields and then calls Login or Refresh.
 * Backend calls land in _backend and the login and logout signals land in _reports, both in order
 * of arrival. Offers condenses which providers can be entered or left into one string. The
 * constructor has to choose the folder and subscribe before a test acts, and Dispose undoes both.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Tests.Network;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Login;

public sealed class AuthServiceTests : IDisposable, ILoginService, IAuthHelpers, IFactory<AuthProviders, IAuthProvider>, IAuthProvider
{
    /// <summary>
    /// Device logins and accepted account logins both return this value, so a result equal to it
    /// doesn't tell which route was taken; the entries in _backend do.
    /// </summary>
    private static readonly LoginResult Player = new(false, UserId: "u1");

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly GameHost _host = new();
    private readonly List<string> _reports = [], _backend = [];
    private readonly FakeLogger _logger = new();
    private readonly AuthService _auth;

    /// <summary>
    /// When _backendKnowsAccounts is false, social token calls yield null and the resolver call
    /// throws, while device logins still succeed.
    /// </summary>
    private bool _backendKnowsAccounts = true, _agrees = true;
    private AuthResponse _answer = new("anna", "token");
    private int _failuresTold;

    public AuthServiceTests()
    {
        // The preferences are written under this folder, so it is set before the service and its
        // PlayerChange receive PlayerPrefs.Current.
        _host.Part<GameFolders>().Use(_folder);
        _auth = new AuthService(
            AuthStateData.Instance, this, this,
            new DeviceTokenStore(null!, null!, new DeviceSecrets(), new AuthenticationHeaderProvider(null!)),
            this, PlayerPrefs.Current, new PlayerChange(PlayerPrefs.Current), _logger);
        SignalBus.Get<AuthLoginActionSignal>().Subscribe(Note);
        SignalBus.Get<AuthLogoutActionSignal>().Subscribe(Note);
    }

    public void Dispose()
    {
        // The signals are reached through a static bus, and xUnit builds a new instance for each
        // case. A handler left subscribed would keep collecting reports from later tests.
        SignalBus.Get<AuthLoginActionSignal>().Unsubscribe(Note);
        SignalBus.Get<AuthLogoutActionSignal>().Unsubscribe(Note);
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void AnAccountOfAHigherRankReplacesALowerOne()
    {
        Assert.Equal("GooglePlay in, Facebook in", Offers());
        SignIn(AuthProviders.GooglePlay);
        Assert.Equal("GooglePlay out, Facebook in", Offers());
        SignIn(AuthProviders.Facebook);
        // Google is neither in nor out here: once Facebook holds the session, the lower provider
        // can't be entered, so Offers drops it.
        Assert.Equal("Facebook out", Offers());
        _auth.Logout("settings");
        Assert.Equal("GooglePlay in, Facebook in", Offers());
        // A second logout with nobody signed in adds no report, which is why the list below ends
        // with a single logout.
        _auth.Logout("settings");
        Assert.Equal(["login GooglePlay True", "login Facebook True", "logout Facebook True"], _reports);
    }

    [Fact]
    public void ARefusedAccountIsForgotten_AnUnreachableBackendIsNot()
    {
        SignIn(AuthProviders.Facebook);
        PlayerPrefs.Current.Flush();
        // The quoted field name is cut out first, so what the search looks for is the token's
        // value in readable form.
        Assert.DoesNotContain("token", File.ReadAllText(Path.Combine(_folder, "preferences.json")).Replace("\\\"Token\\\"", ""));

        // The provider still answers but the backend refuses. Refresh reports the failure, logs in
        // by device and returns that player, yet the account and its token stay stored, so
        // Facebook is still offered and a later refresh can succeed.
        _backendKnowsAccounts = false;
        Assert.Equal(Player, Refresh());
        Assert.Equal("Facebook in", Offers());
        Assert.Equal((false, false, false), Login(AuthProviders.Facebook));
        Assert.Equal(("Facebook in", "token"), (Offers(), AuthStateData.Instance.Token));

        _backendKnowsAccounts = true;
        _answer = new AuthResponse("anna", "");
        Refresh();
        Assert.Equal(("Facebook out", "token"), (Offers(), AuthStateData.Instance.Token));

        // This refusal comes from the provider itself, so the stored state is dropped. No
        // "facebook token" call is made for it: the last entry in _backend is only the device
        // login.
        _answer = new AuthResponse(Error: "fb_user_not_logged_in");
        Assert.Equal(Player, Refresh());
        Assert.False(_auth.HasState);
        Assert.Equal(
            [
                "login Facebook True", "refresh Facebook False", "logout fallback True", "login Facebook False",
                "refresh Facebook True", "refresh Facebook False", "logout fallback True"],
            _reports);
        Assert.Equal(["facebook token", "facebook token", "device", "facebook token", "facebook token", "device"], _backend);
    }

    [Fact]
    public void AnAccountChangeContinuesWithoutAskingTheProviderAgain()
    {
        SignIn(AuthProviders.Facebook);
        // After Begin, the refresh goes to the backend with the stored token. Had it asked the
        // provider, the error set on the next line would have ended in a device login instead of a
        // second "facebook token".
        new PlayerChange(PlayerPrefs.Current).Begin();
        _answer = new AuthResponse(Error: "no connection");
        Assert.Equal(Player, Refresh());
        Assert.Equal(("Facebook out", "anna"), (Offers(), AuthStateData.Instance.UserId));
        Assert.Equal(["facebook token", "facebook token"], _backend);
    }

    [Theory]
    [InlineData(0, "refresh GooglePlay False")]
    [InlineData(1, "logout fallback True")]
    public void AfterSigningOutOfGoogleThereIsNoAutomaticSignIn(int hasLeft, string firstReport)
    {
        // With 0 a silent Google attempt is made and its failure is the first report. With 1 that
        // attempt is skipped, so the fallback comes first. Both cases end with the device player.
        PlayerPrefs.Current.Set("logout_from_google", hasLeft);
        _answer = new AuthResponse(Error: "User cancelled");
        Assert.Equal(Player, Refresh());
        Assert.Equal(firstReport, _reports[0]);
    }

    /// <summary>
    /// A provider error shows the failure popup once, even when its text says the user cancelled.
    /// Declining in ConfirmAccount, the second case, shows none.
    /// </summary>
    [Theory]
    [InlineData("User cancelled", true, 1)]
    [InlineData(null, false, 0)]
    public async Task KeepingThePresentGameIsNoFailure(string? error, bool agrees, int told)
    {
        var controller = new AuthController(_auth, this, new AlwaysOnline());
        await controller.InitializeAsync();
        (_answer, _agrees) = (_answer with { Error = error }, agrees);
        SignalBus.Get<AuthButtonLoginSignal>().Invoke(AuthProviders.Facebook, "settings");
        await controller.DeinitializeAsync();
        Assert.Equal(told, _failuresTold);
    }

    private (bool, bool, bool) Login(AuthProviders provider) => _auth.Login(provider, "settings").GetAwaiter().GetResult();
    private void SignIn(AuthProviders provider) => Assert.Equal((true, false, false), Login(provider));
    private LoginResult? Refresh() => _auth.Refresh(false, "app load").GetAwaiter().GetResult();
    private void Note(AuthReportArgs report) => _reports.Add($"{report.action} {report.provider} {report.isSuccess}");

    /// <summary>
    /// CanLogout is asked first, so a provider that could be both left and entered reads as "out".
    /// One that allows neither disappears from the text.
    /// </summary>
    private string Offers() => string.Join(
        ", ",
        new[] { AuthProviders.GooglePlay, AuthProviders.Facebook }
            .Select(provider => _auth.CanLogout(provider) ? $"{provider} out" : _auth.CanLogin(provider) ? $"{provider} in" : "")
            .Where(offer => offer != ""));

    /// <summary>
    /// The call is recorded before the outcome is decided, so refused attempts appear in _backend
    /// too. A refusal is a null result, not an exception.
    /// </summary>
    private Task<LoginResult?> Answer(string call, bool succeeds = true)
    {
        _backend.Add(call);
        return Task.FromResult(succeeds ? Player : null);
    }

    /// <summary>
    /// The same object is returned for each provider, so Provider and Slug follow the latest Create
    /// call, also for references handed out earlier.
    /// </summary>
    IAuthProvider IFactory<AuthProviders, IAuthProvider>.Create(AuthProviders provider)
    {
        Provider = provider;
        return this;
    }

    public AuthProviders Provider { get; private set; }
    public int Priority => 0;
    public string Slug => Provider == AuthProviders.Facebook ? "facebook" : "google";
    /// <summary>
    /// The silent and the interactive route share _answer, so one assignment changes the outcome of
    /// both.
    /// </summary>
    public Task<AuthResponse> RefreshToken(string previousToken, string userId) => Task.FromResult(_answer);
    public Task<AuthResponse> Login(string nonce) => Task.FromResult(_answer);
    void ICanLogout.Logout() { }

    public bool IsIosAttAuthorized() => false;
    public bool IsPlatformSupported(AuthProviders provider) => provider != AuthProviders.Apple;
    void IAuthHelpers.ShowFailedPopup(AuthProviders provider) => _failuresTold++;
    void IAuthHelpers.SendInsideSettingsLoginClicked(string location, string buttonName) { }
    public string GetSessionId() => "";
    public int GetSessionNumber() => 0;
    public string GetFacebookPermissionString() => "";

    public Task<bool> ConfirmAccount(string provider, string token) => Task.FromResult(_agrees);

    /// <summary>
    /// The result is never true: an accepted account gives false and a refused one throws inside
    /// the returned task. SignIn still expects success after false, so only the exception counts as
    /// a failed login.
    /// </summary>
    public async Task<bool> RemoteDataResolverSocialLogin(string provider, string token, string source) =>
        await Answer($"{provider} {token}", _backendKnowsAccounts) != null ? false : throw new InvalidOperationException("login_failed");

    public bool IsDeviceRegistered => true;
    public bool IsLoggedIn => true;
    public ProfileInformation? ProfileInformation => null;
    public event Action<ProfileInformation>? ProfileDataReceived { add { } remove { } }
    /// <summary>
    /// The members that throw mark routes these tests don't expect; a service that starts to use
    /// one fails the test at that call.
    /// </summary>
    public Task<bool> RegisterDevice(BackendAnalyticsEnrichmentDeviceData enrichment) => throw new NotSupportedException();
    void ILoginService.UpdateDevice(BackendAnalyticsEnrichmentDeviceData enrichment) => throw new NotSupportedException();
    public Task<LoginResult?> LoginWithDevice(bool useNelvoId, string sessionId, int sessionNumber) => Answer("device");
    /// <summary>
    /// The token travels in ProviderId, which is why accepted and refused calls alike are recorded
    /// as "facebook token".
    /// </summary>
    public Task<LoginResult?> LoginWithSocialToken(bool useNelvoId, BackendSocialLoginDetailsData args) =>
        Answer($"{args.ProviderName} {args.ProviderId}", _backendKnowsAccounts);
    public Task<LoginResult?> LoginWithSocialId(BackendSocialLoginDetailsData args) => throw new NotSupportedException();
    void ILoginService.StartAttemptingLoginInBackground(Action<LoginResult>? callback, string sessionId, int sessionNumber) =>
        throw new NotSupportedException();
    public Task<LoginResult?> LoginWithPriority(string sessionId, int sessionNumber, string source) => throw new NotSupportedException();
}
