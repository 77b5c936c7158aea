using System.Globalization;
using System.Net;
using System.Text;

namespace Nelvora.Backend.Tests;

public sealed class ClockTests
{
    /// <summary>Devices set their clocks by each answer. After a slow one, the time of the request would turn them back.</summary>
    [Fact]
    public async Task AnAnswerTellsTheTimeAtWhichItLeaves()
    {
        var clock = new Calendar();
        await using var server = new TestServer { Clock = clock };
        await server.Start();
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(server.Address, "api/v1/devices"))
        {
            Content = new LateBody(() => clock.Passed += TimeSpan.FromMinutes(1)),
        };
        // The body is sent once the server works on the request, and asks for it.
        request.Headers.ExpectContinue = true;
        using var answer = await http.SendAsync(request);
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        Assert.Equal(
            clock.GetUtcNow().ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture),
            Assert.Single(answer.Headers.GetValues("x-server-time")));
        Assert.Equal(TimeSpan.FromMinutes(1), clock.Passed);
    }

    private sealed class LateBody(Action beforeSending) : StringContent("{}", Encoding.UTF8, "application/json")
    {
        protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            beforeSending();
            return base.SerializeToStreamAsync(stream, context);
        }
    }
}
