/*
 * Checks the registration of a device, the login and the handling of tokens, with a backend that
 * accepts one device token at a time. The constructor's answers hand out device-1, device-2 and so
 * on, and only the newest is good for a login. Tests replace Answer or change _devices to make the
 * backend refuse or forget. The helper Login registers and then logs in, and a second game on the
 * same folder plays a later start.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Web;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Network;

public sealed class LoginTests : IDisposable
{
    private const string Answer = """
        {"profileData":{"profileId":"p1","changeTimestamp":7},"userId":"u1","token":"user-token","forceSoftUpdate":{"type":0},"userData":{"progress":3}}
        """;

    private static readonly BackendAnalyticsEnrichmentDeviceData Device = new(96, true, 975, 450, "", "True", "False", 8, "en", "", "system");
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly FakeBackend _backend = new();
    /// <summary>
    /// The number in the newest device token. Raising it makes the backend refuse the tokens that
    /// it gave out before.
    /// </summary>
    private int _devices;

    /// <summary>
    /// The order of the arms matters: a registration gets a new token, whatever token it carries.
    /// Other calls need the newest device token, so the one for progress, which carries user-token,
    /// gets 401.
    /// </summary>
    public LoginTests() => _backend.Answer = call => call.Line switch
    {
        _ when call.Line.Contains("devices") => (200, $$"""{"country":"SE","deviceToken":"device-{{++_devices}}"}"""),
        _ when call.Line.EndsWith($"Bearer device-{_devices}") => (200, Answer),
        _ => (401, ""),
    };

    public void Dispose()
    {
        _backend.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ADeviceIsRegisteredOnceAndItsPlayerLogsIn()
    {
        using (var first = Start())
        {
            Assert.Equal("u1", Login(first)!.UserId);
            Assert.Equal(("u1", 7), (first.Get<IUserInfo>().UserId, first.Get<ILoginService>().ProfileInformation!.Version));
            first.Complete(first.Get<Quillfen.Nelvora.BulkProgress.PlayerBulkDataService>().GetProgress());
        }
        // Login calls RegisterDevice again, but the token from the first start must serve: the
        // last line still says device-1, where a new registration would have made it device-2.
        using var second = Start();
        Login(second);
        // Distinct folds repeated tries of a call into one line. The first three lines show the
        // order of the first start, the appended one shows how the second ended.
        Assert.Equal(
        [
            "POST /api/v1/devices", "POST /api/v1/users/login Bearer device-1", "GET /api/v1/users/u1/state/progress Bearer user-token",
            "POST /api/v1/users/login Bearer device-1",
        ], _backend.Calls.Select(call => call.Line).Distinct().Take(3).Append(_backend.Calls[^1].Line));
        Assert.Equal("""{"progress":0,"sessionId":"1","sessionNumber":1}""", _backend.Calls[^1].Body);
        var kept = string.Concat(Directory.GetFiles(_folder, "*.json", SearchOption.AllDirectories).Select(File.ReadAllText));
        Assert.DoesNotContain("device-1", kept);
        Assert.DoesNotContain("user-token", kept);
    }

    /// <summary>If nobody can log in, the game would restart again and again.</summary>
    [Fact]
    public void ARefusedLoginRestartsTheGameOnce_UntilALoginSucceeds()
    {
        using var game = Start();
        var starts = 0;
        // The test calls this handler directly, and the lambda counts the restarts that it asks
        // for.
        var handler = new EngineWebRequestExceptionHandler(game.Get<IMetricsReporter>(), _ => starts++);
        BeRefused();
        BeRefused();
        Assert.Equal(1, starts);
        // This login doesn't go through the handler, yet its success must allow the handler one
        // more restart.
        Login(game);
        BeRefused();
        Assert.Equal(2, starts);

        void BeRefused() => Assert.Throws<BackendCommunicationException>(() => handler.HandleException(
            new EngineWebRequestException(new(WebOutcome.HttpError, 401, [], new Dictionary<string, string>())),
            new Uri(_backend.Address, "api/v1/session-probe/u1"),
            Guid.NewGuid()));
    }

    /// <summary>The backend has lost its data. With a restart, the game would only use the refused token again.</summary>
    [Fact]
    public void ARefusedDeviceRegistersAgain()
    {
        using var game = Start();
        Login(game);
        // Now device-1 is refused, since only device-5 would do. The new registration raises the
        // number to 6, and the login is sent again with that token.
        _devices = 5;
        Assert.Equal("u1", Login(game)!.UserId);
        // "Bearer device-6" has 15 characters.
        Assert.Equal("Bearer device-6", _backend.Calls[^1].Line[^15..]);
        Assert.Equal("nelvo", JObject.Parse(_backend.Calls[^1].Body)["nelvoId"]);
    }

    /// <summary>A login with a new token would create a new player, without friends and without everything that the backend has saved.</summary>
    [Theory]
    [InlineData(401, "")]
    [InlineData(200, "{}")]
    [InlineData(200, """{"deviceToken":"device-9"}""")]
    public void ATemporaryRefusalDoesntChangeThePlayer(int status, string registration)
    {
        using var game = Start();
        Login(game);
        var answer = _backend.Answer;
        // This answer leaves _devices alone, so device-1 is good again once the first answer is
        // back. In the last case the backend hands out device-9 but refuses the login with it too;
        // a new token must not replace device-1 before a login with it has succeeded.
        _backend.Answer = call => call.Line.Contains("devices") ? (status, registration) : (401, "");
        Assert.Null(Login(game));
        _backend.Answer = answer;
        Login(game);
        Assert.EndsWith("Bearer device-1", _backend.Calls[^1].Line);
    }

    [Theory]
    [InlineData("profileData")]
    [InlineData("userData")]
    [InlineData("token")]
    public void HalfAnAnswerIsNoLogin(string missing)
    {
        var half = JObject.Parse(Answer);
        half.Remove(missing);
        _backend.Answer = _ => (200, half.ToString());
        using var game = Start();
        Assert.Throws<InvalidDataException>(() => Login(game));
        // Nothing of the half answer may stick, not even the user ID, which is present in all
        // three cases.
        Assert.Equal((false, ""), (game.Get<ILoginService>().IsLoggedIn, game.Get<IUserInfo>().UserId));
    }

    [Fact]
    public void AnAccountInDeletionTellsNothingElse()
    {
        using var game = Start();
        var heard = 0;
        void Hear() => heard++;
        SignalBus.Get<OnAuthenticationTokenChangedSignal>().Subscribe(Hear);
        Login(game);
        _backend.Answer = _ => (200, """{"userId":"u2","deletionInProgress":true}""");
        // The user ID is taken over, but neither the token signal nor the profile follows: heard
        // stays at 1 and the version at 7, both from the first login.
        Assert.Equal(new LoginResult(true), Login(game));
        SignalBus.Get<OnAuthenticationTokenChangedSignal>().Unsubscribe(Hear);
        Assert.Equal((1, "u2", 7), (heard, game.Get<IUserInfo>().UserId, game.Get<ILoginService>().ProfileInformation!.Version));
    }

    /// <summary>The saved answer, which allows playing offline, says nothing about the backend.</summary>
    [Fact]
    public void OnlyTheBackendEndsTheAttemptsInTheBackground()
    {
        using var game = Start();
        Login(game);
        game.Get<Preferences>().Set("offline_mode_toggle", 1);
        game.Until(() => game.Get<IOfflineService>().IsEnable);
        game.Get<OfflineService>().ForceEnterOfflineMode();
        // The calls are counted before the offline login, so the later wait for asked + 2 leaves
        // room for just the two tries of one login in the background.
        var (answer, asked, threads) = (_backend.Answer, _backend.Calls.Count, new List<Thread>());
        _backend.Answer = _ => (503, "");
        // The backend answers 503 by now, so this result can only come from what the first login
        // saved.
        Assert.NotNull(Login(game));
        game.Get<ILoginService>().StartAttemptingLoginInBackground(_ => threads.Add(Thread.CurrentThread), "1", 1);
        game.Host.Run(10.1f);
        // Each login is tried twice.
        game.Until(() => _backend.Calls.Count == asked + 2);
        // Gives a wrong callback time to arrive before the list is checked.
        game.Host.Run(0.1f);
        Assert.Empty(threads);
        _backend.Answer = answer;
        game.Host.Run(10.1f);
        game.Until(() => threads.Count > 0);
        // A success calls back once, and on the thread that runs the game, although the call
        // itself may end on another.
        Assert.Equal([Thread.CurrentThread], threads);
    }

    [Fact]
    public void TheTokenGoesToNobodyElse()
    {
        using var game = Start();
        Login(game);
        var headers = game.Get<AuthenticationHeaderProvider>();
        // The path is the login's own, so only the host can be the reason for null. On the
        // backend's host, a path without any meaning still gets headers.
        Assert.Null(headers.GetHeadersForUri(new Uri("https://elsewhere.example/api/v1/users/login")));
        Assert.NotNull(headers.GetHeadersForUri(new Uri(_backend.Address, "anything")));
    }

    private NetworkFixture Start() => new(_backend.Address, _folder);

    /// <summary>
    /// Gives null when the login is refused, and throws when the answer lacks a part. The
    /// registration comes first, because the login sends the device token. The "1" and 1 end up as
    /// sessionId and sessionNumber in the body.
    /// </summary>
    private static LoginResult? Login(NetworkFixture game)
    {
        var login = game.Get<ILoginService>();
        game.Complete(login.RegisterDevice(Device));
        return game.Complete(login.LoginWithDevice(false, "1", 1));
    }
}
