using System.Net;
using Nelvora.Backend.Events;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class EventTests : IAsyncLifetime
{
    private readonly TestServer _server = new();
    private readonly Calendar _calendar = new();

    public Task InitializeAsync()
    {
        _server.Clock = _calendar;
        return _server.Start();
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    [Fact]
    public async Task AnEventIsEnteredAndLeftOnceAndComesAgain()
    {
        using var device = new TestDevice(_server, (await _server.LogIn()).Token);
        await device.Connect();
        var timed = await Newcomers();
        Assert.Equal("ELIGIBLE", (string)timed["data"]!["status"]!);
        Assert.InRange(_calendar.GetUtcNow().ToUnixTimeMilliseconds(), (long)timed["data"]!["startDate"]!, (long)timed["data"]!["endDate"]!);

        var id = (string)timed["eventId"]!;
        Assert.Equal(("liveopsActivation", "ACTIVE"), await Tell("activate", "Data.status"));
        Assert.Equal("ACTIVE", (string)(await Newcomers())["data"]!["status"]!);
        Assert.Equal(("onEventEnd", "True"), await Tell("endEvent", "Success"));
        Assert.Equal(("liveopsActivation", "False"), await Tell("activate", "IsActive"));
        Assert.Empty(await Newcomers());

        _calendar.Passed = TimeSpan.FromDays(2);
        Assert.NotEqual(id, (string)(await Newcomers())["eventId"]!);

        async Task<JObject> Newcomers()
        {
            await device.Send("events", "getAllEvents", new JObject(), Guid.NewGuid().ToString());
            var events = (await device.Receive())["payload"]!["events"]!.Cast<JObject>();
            return events.SingleOrDefault(entry => ((string)entry["eventId"]!).StartsWith("newcomers", StringComparison.Ordinal)) ?? [];
        }

        async Task<(string Topic, string Told)> Tell(string action, string told)
        {
            await device.Send("liveops-service", action, new JObject { ["eventId"] = id });
            var answer = await device.Receive();
            return ((string)answer["topic"]!, $"{answer["payload"]!.SelectToken(told)}");
        }
    }

    /// <summary>Whoever is online hears of it; afterwards the calendar goes on as planned.</summary>
    [Fact]
    public async Task AnEventBeginsAndEndsByHand()
    {
        using var device = new TestDevice(_server, (await _server.LogIn()).Token);
        await device.Connect();
        _calendar.Passed = TimeSpan.FromHours(1);
        Assert.Equal(("onEventEnd", "newcomers-10000"), await Do("end", "EventId"));
        Assert.Equal("newcomers-10001", Newcomers());
        var (topic, begun) = await Do("begin", "events[0].eventId");
        Assert.Equal(("liveopsUpdates", begun), (topic, Newcomers()));
        _calendar.Passed = TimeSpan.FromHours(2);
        Assert.Equal(("liveopsDeleted", begun), await Do("delete", "EventId"));
        Assert.Equal("newcomers-10001", Newcomers());

        string Newcomers() => _server.Get<EventCalendar>().All.Single(static entry => entry.Name == "newcomers").Event!.Id;

        async Task<(string Topic, string Told)> Do(string action, string told)
        {
            var (status, _) = await _server.Ask(HttpMethod.Post, "events", null, new JObject { ["name"] = "newcomers", ["action"] = action }.ToString());
            Assert.Equal(HttpStatusCode.OK, status);
            var push = await device.Receive();
            return ((string)push["topic"]!, $"{push["payload"]!.SelectToken(told)}");
        }
    }

    /// <summary>Begins with an event that has just started.</summary>
    private sealed class Calendar : TimeProvider
    {
        public TimeSpan Passed { get; set; }

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddDays(20_000) + Passed;
    }
}
