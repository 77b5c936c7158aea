/*
 * Sends the server what strangers could send: writes in the name of other sites, and floods of
 * large messages. The first two tests belong together, as one expects refusals on every POST and
 * PUT route and the other shows that the server's own origin is accepted. The flood test then
 * looks into the database to see what was kept and how large its file is.
 */
using System.Net.Http.Headers;
using System.Text;
using Microsoft.AspNetCore.Routing;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

/// <summary>Any program on the machine can reach the server, and so can pages of other sites in the player's browser.</summary>
public sealed class OpenDoorTests : IAsyncLifetime
{
    /// <summary>
    /// A valid first line for the analytics route, so a refusal there isn't due to an unreadable
    /// body.
    /// </summary>
    private const string Device = """{"event":"device_info","msg":{}}""";

    private readonly TestServer _server = new();
    private readonly HttpClient _http = new();

    public Task InitializeAsync() => _server.Start();

    public async Task DisposeAsync()
    {
        _http.Dispose();
        await _server.DisposeAsync();
    }

    /// <summary>A browser sends such bodies to any address without asking. Others are sent with the name of the site.</summary>
    [Theory]
    [InlineData("text/plain", null)]
    [InlineData(null, null)]
    [InlineData("application/json", "https://elsewhere.example")]
    [InlineData("application/json", "null")]
    public async Task NoRouteTakesAnythingFromAnotherSite(string? kind, string? site)
    {
        // The routes are read from the running server, so a new POST or PUT route is tested
        // without being listed here.
        var routes = _server.Get<EndpointDataSource>()
            .Endpoints.OfType<RouteEndpoint>()
            .SelectMany(
                static route => route.Metadata.GetMetadata<IHttpMethodMetadata>()?.HttpMethods ?? [],
                static (route, method) => (Path: route.RoutePattern.RawText!, Method: method))
            .Where(static route => route.Method is "POST" or "PUT")
            .ToList();
        // Without this, an empty list would let the test pass with no request sent.
        Assert.Contains(("/api/v1/devices", "POST"), routes);
        foreach (var (path, method) in routes)
        {
            using var request = new HttpRequestMessage(new HttpMethod(method), new Uri(_server.Address, path))
            {
                Content = new ByteArrayContent(Encoding.UTF8.GetBytes(path == "/analytics" ? Device : "{}")),
            };
            request.Content.Headers.ContentType = kind == null ? null : MediaTypeHeaderValue.Parse(kind);
            if (site != null)
                request.Headers.Add("Origin", site);
            using var answer = await _http.SendAsync(request);
            // Only a 4xx answer is a refusal: success fails the test, and so does an error of the
            // server.
            Assert.True((int)answer.StatusCode is >= 400 and < 500, $"{path}: {answer.StatusCode}");
        }
    }

    [Fact]
    public async Task OnlyTheServersOwnPagesCanWriteAndTheyCantBeFramed()
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(_server.Address, "api/v1/devices"))
        {
            Content = new StringContent("{}", Encoding.UTF8, "application/json"),
        };
        // The same body and kind as in the refused cases, but with the server's own scheme, host
        // and port as origin.
        request.Headers.Add("Origin", _server.Address.GetLeftPart(UriPartial.Authority));
        using var answer = await _http.SendAsync(request);
        Assert.True(answer.IsSuccessStatusCode);
        using var page = await _http.GetAsync(_server.Address);
        Assert.Equal("frame-ancestors 'none'", Assert.Single(page.Headers.GetValues("Content-Security-Policy")));
    }

    /// <summary>Each kind of message that anybody can send has a limit. The newest messages are kept.</summary>
    [Fact]
    public async Task FloodsOfMessagesDontFillTheDisk()
    {
        await _server.Ask(HttpMethod.Post, "api/v1/devices", null, new JObject { ["model"] = new string('a', 3 << 20) }.ToString());
        // Twelve batches of 100 events with 30,000 letters and 100 errors with 15,000 make about
        // 54 million bytes, more than the 47 million allowed below, so some must be dropped.
        for (var batch = 0; batch < 12; batch++)
        {
            var told = Enumerable.Range(0, 100).Select(i =>
                $$"""{"event":"event{{batch}}","msg":{"client_time":{{batch * 100 + i}},"text":"{{new string('a', 30_000)}}"},"time":""}""" + "}");
            await _server.PostLines("analytics", string.Join('\n', told.Prepend(Device)));
            var errors = Enumerable.Range(0, 100).Select(i => new JObject
            {
                ["timestamp"] = batch,
                ["category"] = "a",
                ["text"] = new JObject { ["msg"] = $"{batch} {i}" + new string('a', 15_000) },
            });
            await _server.Ask(HttpMethod.Post, "api/v1/logger", null, new JObject { ["logEntries"] = new JArray(errors) }.ToString());
        }
        var data = _server.Get<Database>();
        // The last event has the time 11 * 100 + 99 = 1199, so the newest one is still there.
        Assert.Equal("1199", data.Text($"select max(time) from happenings"));
        // The rowid decides between errors with an equal last value.
        Assert.Contains("11 99", data.Text($"select message from troubles order by last desc, rowid desc limit 1"));
        // Deleted rows leave free pages in the file, and changes may still be in the write-ahead
        // log. Both statements are needed before the length says how much is kept.
        data.Run($"vacuum");
        data.Run($"pragma wal_checkpoint(truncate)");
        // The lower bound fails a server that throws away too much.
        Assert.InRange(new FileInfo(_server.Data).Length, 20 << 20, 45 << 20);
    }
}
