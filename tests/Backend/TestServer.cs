/*
 * Runs a real backend server for the tests, over HTTP, with a temporary folder that outlives each
 * stop. Start builds the options from Clock, Content and More, so these must be set before it;
 * Address and Get work only between Start and Stop. Ask, PostLines and LogIn all send through the
 * one HttpClient. DisposeAsync ends the server and deletes the folder.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Microsoft.Extensions.DependencyInjection;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

/// <summary>A server with its own folder, which a test can stop, start and clear.</summary>
public sealed class TestServer : IAsyncDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora-backend").FullName;
    private readonly HttpClient _http = new();

    private BackendServer? _server;
    private int _port;

    public Uri Address => _server!.Address;

    public TimeProvider Clock { get; set; } = TimeProvider.System;

    /// <summary>A content folder to serve instead of the game's own.</summary>
    public string? Content { get; set; }

    internal Action<IServiceCollection> More { get; set; } = _ => { };

    public async Task Start()
    {
        var options = new BackendOptions { Port = _port, DataFolder = Path.GetRelativePath(".", _folder), Clock = Clock };
        _server = await BackendServer.Start(Content == null ? options : options with { ContentFolder = Content }, More);
        // The first start passes port 0 and the server reports the port it got. Keeping it lets a
        // later Start listen on the same address.
        _port = Address.Port;
    }

    public async Task Stop()
    {
        if (_server != null)
            await _server.DisposeAsync();
        _server = null;
    }

    internal T Get<T>() where T : notnull => _server!.Get<T>();

    public string Data => Path.Combine(_folder, "backend.db");

    /// <summary>
    /// The folder must exist, or Delete throws. DisposeAsync calls this too.
    /// </summary>
    public void Wipe() => Directory.Delete(_folder, true);

    public async Task<(HttpStatusCode Status, JObject Body)> Ask(HttpMethod method, string path, string? token = null, string? body = null)
    {
        using var request = new HttpRequestMessage(method, new Uri(Address, path));
        if (token != null)
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        if (body != null)
            request.Content = new StringContent(body, Encoding.UTF8, "application/json");
        // Needed to receive the answer when the server refuses the body.
        request.Headers.ExpectContinue = body != null;
        using var answer = await _http.SendAsync(request);
        // Holds for refusals as well: an answer without this header fails the test, whatever its
        // status.
        Assert.True(answer.Headers.Contains("x-server-time"));
        // An empty answer, an array or plain text gives an empty object, so callers can check the
        // status without a parse error.
        return (answer.StatusCode, await answer.Content.ReadAsStringAsync() is { Length: > 0 } text && text[0] == '{' ? JObject.Parse(text) : []);
    }

    /// <summary>Sends lines, compressed as the game does with its events and metrics.</summary>
    public async Task PostLines(string path, string lines)
    {
        using var packed = new MemoryStream();
        // The gzip stream writes its last bytes only when it is disposed, so this block must end
        // before ToArray reads the packed data.
        await using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            await gzip.WriteAsync(Encoding.UTF8.GetBytes(lines));
        using var body = new ByteArrayContent(packed.ToArray()) { Headers = { ContentEncoding = { "gzip" } } };
        using var answer = await _http.PostAsync(new Uri(Address, path), body);
        Assert.True(answer.IsSuccessStatusCode, await answer.Content.ReadAsStringAsync());
    }

    public async Task<string> Register() => (string)(await Ask(HttpMethod.Post, "api/v1/devices", null, "{}")).Body["deviceToken"]!;

    public async Task<(string Player, string Token)> LogIn(string? device = null, string? socialName = null)
    {
        var path = socialName == null ? "api/v1/users/login" : "api/v1/users/login/google";
        // Without a device token a new device is registered, so two plain calls log in from two
        // devices. The device token goes into the header, the social name into the body.
        var (status, body) = await Ask(
            HttpMethod.Post, path, device ?? await Register(),
            new JObject { ["progress"] = 0, ["token"] = $"test:{socialName}" }.ToString());
        Assert.Equal(HttpStatusCode.OK, status);
        return ((string)body["userId"]!, (string)body["token"]!);
    }

    public async ValueTask DisposeAsync()
    {
        await Stop();
        Wipe();
        _http.Dispose();
    }
}
