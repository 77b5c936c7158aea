using System.Net.Http.Json;
using Microsoft.Extensions.Hosting;
using Nelvora.Backend;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Tournaments;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Tests;

/// <summary>A backend that a test controls. Its folder is deleted with it.</summary>
public sealed class TestBackend : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("backend").FullName;
    private readonly BackendOptions _options;
    private BackendServer _server;

    /// <param name="change">Changes the usual options.</param>
    public TestBackend(Func<BackendOptions, BackendOptions>? change = null)
    {
        var usual = new BackendOptions { Port = 0, DataFolder = _folder, Clock = new MovableClock(FrameTime.Current) };
        _options = change == null ? usual : change(usual);
        _server = Apart(() => BackendServer.Start(_options));
        Address = _server.Address;
    }

    public Uri Address { get; }
    public bool IsStopped { get; private set; }

    public void CutLines() => _server.CutLines();

    /// <summary>As if the backend had reported the end of a round just before the game could hear it. The message isn't repeated.</summary>
    public void LeaveTournamentsUnwatched() => Apart(async () =>
    {
        await _server.Get<IEnumerable<IHostedService>>().OfType<TournamentWatch>().Single().StopAsync(default);
        return true;
    });

    /// <summary>As if another device had fetched all the player's data.</summary>
    public void HandToAnotherDevice(string player) => _server.Get<StateShelf>().HandTo(player, "another");

    /// <summary>A player without a name accepts the invitation. The returned action deletes that account.</summary>
    public Action Invite(string player)
    {
        var accounts = _server.Get<AccountBook>();
        var friend = accounts.LogIn(accounts.Register([])).Player;
        _server.Get<FriendBook>().Invite(player, friend);
        return () => accounts.Remove(friend);
    }

    /// <summary>Returns a value of all received events with this name, the latest first.</summary>
    public List<int> Told(string name, string value) =>
        [
            .. _server.Get<EventBook>()
                .After(0)
                .Where(told => (string?)told["name"] == name)
                .Select(told => (int)JObject.Parse($"{told["values"]}")[value]!),
        ];

    /// <param name="name">The event's file name in content/events.</param>
    public bool Runs(string name) =>
        _server.Get<EventCalendar>().All.Any(planned => planned.Name == name && planned.Event?.Start <= _options.Clock.GetUtcNow());

    /// <summary>Sends what the buttons of the backend's page send, or a request with a player's token.</summary>
    public void Post(string page, object body, string? token = null) => Apart(async () =>
    {
        using var http = new HttpClient { DefaultRequestHeaders = { Authorization = token == null ? null : new("Bearer", token) } };
        using var answer = await http.PostAsJsonAsync(new Uri(Address, page), body);
        return answer.EnsureSuccessStatusCode().StatusCode;
    });

    public void Stop()
    {
        if (IsStopped)
            return;
        IsStopped = true;
        Apart(async () =>
        {
            await _server.DisposeAsync();
            return true;
        });
    }

    /// <summary>Starts the backend again, with the same address and data.</summary>
    public void ComeBack()
    {
        _server = Apart(() => BackendServer.Start(_options with { Port = Address.Port }));
        IsStopped = false;
    }

    public void Dispose()
    {
        Stop();
        TemporaryFolder.Delete(_folder);
    }

    /// <summary>Runs on another thread, since the game's frames stand still meanwhile.</summary>
    private static T Apart<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
