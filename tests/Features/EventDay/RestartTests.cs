using System.Runtime.CompilerServices;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens;
using Newtonsoft.Json.Linq;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Features.Tests.EventDay;

public sealed class RestartTests
{
    /// <summary>After a change of account or language, the game restarts in the same process.</summary>
    [Fact]
    public void ARestartLetsGoOfTheOldGame()
    {
        using var events = new EventGame(level: 51);
        var old = Remember(events.Game.Host);
        new RestartGameCommand("language").Execute();
        events.Until(static () => UIContainer.Instance == null);
        events.Until(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true);
        events.Game.Host.Run(5);
        for (var times = 0; times < 3; times++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        var left = old.Where(static one => one.IsThere.IsAlive).CountBy(static one => one.Name).ToList();
        Assert.True(left.Count == 0, $"still there: {string.Join(", ", left)}");
    }

    /// <summary>The killed game had sent more to the backend than it had saved.</summary>
    [Fact]
    public void AGameThatWasKilledHasNothingToComplainAbout()
    {
        using var events = new EventGame(level: 51);
        events.Game.DieHere();
        for (var win = 0; win < 3; win++)
            events.Get<IWebsocketRequestService>().Send("client-actions", "clientAction", JObject.Parse("""{"action":"winAttempt","payload":{}}"""));
        events.Game.Host.Run(3);
        events.Restart();
        events.Game.Host.Run(3);
        Assert.DoesNotContain(events.Game.Errors, static error => error.Contains("WebSocket"));
    }

    /// <summary>In a separate method, since local variables of the test would keep the objects alive.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<(string Name, WeakReference IsThere)> Remember(GameHost host) =>
    [
        ("its container", new(NelvoApplication.RootContainer)),
        .. host.World.FindAll<Component>(includeInactive: true).Select(static one => (one.GetType().Name, new WeakReference(one))),
    ];
}
