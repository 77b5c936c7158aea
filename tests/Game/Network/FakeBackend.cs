/*
 * Plays the backend over real HTTP on the loopback address. The constructor finds a free port and
 * starts one background loop, which reads a call, adds it to Calls, asks Answer for a status and a
 * body, and sends them before it takes the next call. Tests set Answer and later read Calls;
 * Answer runs on a worker thread, not on the test's.
 */
using System.Net;
using System.Text;

namespace Nelvora.Game.Tests.Network;

/// <summary>A call that the backend received, written "METHOD path token".</summary>
public sealed record Call(string Line, string Body, string? RequestId)
{
    /// <summary>Includes the question mark.</summary>
    public string Query { get; init; } = "";
}

/// <summary>Answers calls on the loopback address as the test says, and records them.</summary>
public sealed class FakeBackend : IDisposable
{
    private readonly HttpListener _server = new();

    public FakeBackend()
    {
        // A prefix of HttpListener needs a port number, so the probe binds port 0, for which the
        // system chooses a free one. The probe must be closed before the listener takes that port.
        using (var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = new Uri($"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }
        _server.Prefixes.Add(Address.AbsoluteUri);
        _server.Start();
        Task.Run(Serve);
    }

    public Uri Address { get; }
    public List<Call> Calls { get; } = [];
    public Func<Call, (int Status, string Body)> Answer { get; set; } = _ => (200, "");

    public void Dispose() => _server.Close();

    private async Task Serve()
    {
        while (_server.IsListening)
        {
            var context = await _server.GetContextAsync();
            try
            {
                await Serve(context);
            }
            catch (Exception error) when (error is HttpListenerException or IOException)
            {
                // The caller has stopped waiting. Other calls go on.
            }
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        using var reader = new StreamReader(context.Request.InputStream);
        var request = context.Request;
        // Without an Authorization header the line would end in a space, which TrimEnd removes:
        // "POST /users/login".
        var call = new Call(
            $"{request.HttpMethod} {request.Url!.AbsolutePath} {request.Headers["Authorization"]}".TrimEnd(), await reader.ReadToEndAsync(),
            request.Headers["X-Request-Id"])
        {
            Query = request.Url.Query,
        };
        Calls.Add(call);
        var (status, body) = Answer(call);
        context.Response.StatusCode = status;
        await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(body));
        context.Response.Close();
    }
}
