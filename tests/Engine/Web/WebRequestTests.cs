/*
 * Sends requests over the loopback address and checks that failures come back as a WebOutcome and
 * not as exceptions. The constructor starts an HttpListener on a free port, and Serve answers in
 * the background, choosing the answer by the path, until Dispose closes the listener. Two tests
 * use a bare TcpListener instead, to break a connection at a chosen moment. Those with a
 * TargetFile check that it never holds part of an answer or an error page.
 */
using System.Net;
using System.Text;
using Nelvora.Engine.Web;
using WebRequest = Nelvora.Engine.Web.WebRequest;

namespace Nelvora.Engine.Tests.Web;

public sealed class WebRequestTests : IDisposable
{
    private readonly HttpListener _server = new();
    private readonly Uri _address;

    public WebRequestTests()
    {
        // HttpListener needs a definite port. Port 0 lets the system choose a free one, which the
        // probe releases before the server takes it.
        using (var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _address = new Uri($"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }
        _server.Prefixes.Add(_address.AbsoluteUri);
        _server.Start();
        // Not awaited, since it runs beside the test. Closing the listener makes its pending wait
        // fail, which ends the loop.
        _ = Serve();
    }

    public void Dispose() => _server.Close();

    /// <summary>
    /// "moved" must end as 200 with the text of "hello", so the redirect was followed. The last
    /// three announce packed content but send plain text: unpacking fails, and the status is 0
    /// although the server answered 200.
    /// </summary>
    [Theory]
    [InlineData("hello", WebOutcome.Success, 200, "GET hello")]
    [InlineData("moved", WebOutcome.Success, 200, "GET hello")]
    [InlineData("missing", WebOutcome.HttpError, 404, "GET missing")]
    [InlineData("slow", WebOutcome.TimedOut, 0, "")]
    [InlineData("gzip", WebOutcome.ConnectionError, 0, "")]
    [InlineData("deflate", WebOutcome.ConnectionError, 0, "")]
    [InlineData("brotli", WebOutcome.ConnectionError, 0, "")]
    public async Task EachOutcomeIsReturnedAsAResult(string path, WebOutcome outcome, int status, string text)
    {
        // "slow" gets no answer, so a short limit saves time. The others have 20 seconds, so that
        // a busy machine doesn't look like a timeout.
        var result = await new WebRequest("GET", new Uri(_address, path)) { Timeout = TimeSpan.FromSeconds(path == "slow" ? 0.2 : 20) }.Send();
        Assert.Equal((outcome, status, text), (result.Outcome, result.Status, result.Text));
    }

    [Fact]
    public async Task AnUnreachableServerIsAConnectionError() =>
        Assert.Equal(WebOutcome.ConnectionError, (await new WebRequest("GET", new Uri("http://127.0.0.1:1/")).Send()).Outcome);

    /// <summary>The connection may already be open when it breaks; both cases are possible.</summary>
    [Fact]
    public async Task AServerThatHangsUpAtOnceIsAConnectionError()
    {
        using var server = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // Whether the break comes before or after the connection is open is a matter of chance, so
        // many requests are made to meet both.
        var requests = Enumerable.Range(0, 3000)
            .Select(_ => Task.Run(() => new WebRequest("GET", new Uri($"http://{server.LocalEndpoint}/")).Send()))
            .ToList();
        while (!requests.TrueForAll(static request => request.IsCompleted))
        {
            // AcceptSocket would block for good once the last request has ended, hence the
            // question first. Closing with 0 drops the connection without waiting.
            if (server.Pending())
                server.AcceptSocket().Close(0);
        }
        Assert.All(await Task.WhenAll(requests), static result => Assert.Equal(WebOutcome.ConnectionError, result.Outcome));
    }

    [Fact]
    public async Task AnInterruptedDownloadIsAConnectionErrorAndLeavesNoFile()
    {
        using var server = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var file = Path.GetTempFileName();
        var request = new WebRequest("GET", new Uri($"http://{server.LocalEndpoint}/")) { TargetFile = file };
        var answer = Task.Run(() => request.Send());
        using var line = await server.AcceptSocketAsync();
        // Promises 100000 bytes and sends five of them.
        await line.SendAsync("HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\nhello"u8.ToArray());
        // The break must come while the body is being read. Should the request end early, the loop
        // ends as well and the test fails instead of hanging.
        while (request.DownloadedBytes == 0 && !answer.IsCompleted)
            await Task.Yield();
        line.Close(0);
        Assert.Equal((WebOutcome.ConnectionError, false), ((await answer).Outcome, File.Exists(file + ".part")));
        File.Delete(file);
    }

    [Fact]
    public async Task AFileAppearsOnlyWhenItIsWhole()
    {
        var file = Path.GetTempFileName();
        // GetTempFileName has created the file, but the test needs a path where there is none.
        File.Delete(file);
        Assert.False((await new WebRequest("GET", new Uri(_address, "missing")) { TargetFile = file }.Send()).IsSuccess);
        Assert.False(File.Exists(file));
        var request =
            new WebRequest("POST", new Uri(_address, "hello")) { TargetFile = file, Body = [1], Headers = { ["Content-Type"] = "application/json" } };
        Assert.True((await request.Send()).IsSuccess);
        Assert.Equal(("POST hello", 1f), (File.ReadAllText(file), request.Progress));
        File.Delete(file);
    }

    private async Task Serve()
    {
        while (_server.IsListening)
        {
            var context = await _server.GetContextAsync();
            var path = context.Request.Url!.AbsolutePath[1..];
            // Goes on to the next request and leaves this one open, until the client's own limit
            // ends it.
            if (path == "slow")
                continue;
            context.Response.StatusCode = path switch { "missing" => 404, "moved" => 302, _ => 200 };
            if (path == "moved")
                context.Response.RedirectLocation = "/hello";
            // The text isn't packed at all.
            if (path is "gzip" or "deflate" or "brotli")
                context.Response.AddHeader("Content-Encoding", path == "brotli" ? "br" : path);
            await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes($"{context.Request.HttpMethod} {path}"));
            context.Response.Close();
        }
    }
}
