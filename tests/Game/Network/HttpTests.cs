/*
 * Checks how the HTTP layer treats failing calls: how often it sends them, what the exception
 * tells, when it keeps quiet, and how it reads the body of an error. xUnit makes a new instance
 * for each case, so each has its own folder and backend. A test sets the backend's answer, starts
 * a game against it and brings a call to its end with Complete, which lets the call's exception
 * through.
 */
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Network;

public sealed class HttpTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly FakeBackend _backend = new();

    public void Dispose()
    {
        _backend.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The backend must recognise it as the same call.</summary>
    [Theory]
    [InlineData(2, 500, "down", "500 down, 2 attempts")]
    [InlineData(0, 404, "", "404 , 1 attempts")]
    [InlineData(-3, 401, "who?", "401 Authentication problem, 1 attempts")]
    public void AFailedCallIsTriedAgainUnderTheSameId(int attempts, int status, string body, string expected)
    {
        _backend.Answer = _ => (status, body);
        using var game = Start();
        // RetryAttempts counts all sends, not the extra ones: 2 gives two calls in all. Zero and
        // negative values still send once.
        var http = game.Get<HttpProxyFactory>().Create(new() { RetryAttempts = attempts });
        var error = Assert.Throws<BackendCommunicationException>(
            () => game.Complete(http.Post<string>(new Uri(_backend.Address, "users/login"), new { })));
        // For the 401 the body "who?" gives way to a fixed text; the 500 and the 404 show the body
        // as it came.
        Assert.Equal(expected, $"{error.StatusCode} {error.Details}, {_backend.Calls.Count} attempts");
        Assert.Equal($"{error.RequestId}", Assert.Single(_backend.Calls.Select(call => call.RequestId).Distinct()));
    }

    /// <summary>This only applies to callers that don't need the answer.</summary>
    [Fact]
    public void FailedCallsAreNotReportedOffline()
    {
        _backend.Answer = _ => (500, "");
        using var game = Start();
        var (http, address) = (game.Get<HttpProxyFactory>().Create(), new Uri(_backend.Address, "anything"));
        Assert.Throws<BackendCommunicationException>(() => game.Complete(http.Post(address, new { })));
        game.Get<Preferences>().Set("offline_mode_toggle", 1);
        // The preference may not take effect at once; without this wait the next call could still
        // fail as it does online.
        game.Until(() => game.Get<IOfflineService>().IsEnable);
        game.Complete(http.Post(address, new { }));
        Assert.Throws<BackendCommunicationException>(() => game.Complete(http.Post<string>(address, new { })));
    }

    /// <summary>
    /// The type may be a name or a number, as 18 shows. When no known type can be read, the message
    /// is the whole body, so what the backend said isn't lost.
    /// </summary>
    [Theory]
    [InlineData("""{"type":"NotEnrolled","message":"x"}""", ErrorType.NotEnrolled, "x")]
    [InlineData("""{"type":18}""", ErrorType.Unauthorized, "")]
    [InlineData("""{"type":"Nonsense","message":"x"}""", ErrorType.Unspecified, """{"type":"Nonsense","message":"x"}""")]
    [InlineData("boom", ErrorType.Unspecified, "boom")]
    [InlineData("null", ErrorType.Unspecified, "null")]
    public void AnErrorSaysWhatIsWrong(string body, ErrorType type, string message)
    {
        HttpMigrationUtilities.GetErrorTypeAndMessage(body, out var readType, out var readMessage);
        Assert.Equal((type, message), (readType, readMessage));
    }

    private NetworkFixture Start() => new(_backend.Address, _folder);
}
