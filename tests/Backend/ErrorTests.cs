/*
 * Provokes failures inside a running server and checks that they are reported while the rest goes
 * on. The causes are a topic that runs bad SQL, a dropped table, a full database, a topic that
 * can't be built and a broken event file. Each test starts its own TestServer, adds faulty topics
 * through More where needed, and reads the outcome from the device's messages, the error output or
 * the ErrorBook.
 */
using System.Net;
using System.Net.WebSockets;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Events;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

/// <summary>Errors in the server itself, and where they are reported.</summary>
public sealed class ErrorTests
{
    [Fact]
    public async Task AnErrorIsPrintedInTheServersTerminalAndStopsNothingElse()
    {
        // Console.Error belongs to the whole process, so it is put back as soon as the server has
        // started. The server must have taken hold of the writer by then, or told would stay
        // empty.
        var (console, told) = (Console.Error, new StringWriter());
        Console.SetError(told);
        await using var server = new TestServer { More = static services => services.AddSingleton<Topic, Slip>() };
        await server.Start();
        Console.SetError(console);
        using var device = new TestDevice(server, (await server.LogIn()).Token);
        await device.Connect();
        await device.Send("slip", "slip", new JObject(), "wrong");
        await device.Send("slip", "go on", new JObject(), "right");
        var answers = new[] { await device.Receive(), await device.Receive(), await device.Receive() };
        // The failing call is answered under its own id, then comes a message without an id, and
        // the same connection still answers the next call.
        Assert.Equal(["wrong", null, "right"], answers.Select(static answer => (string?)answer["id"]));

        server.Get<Database>().Run($"drop table devices");
        Assert.Equal(HttpStatusCode.InternalServerError, (await server.Ask(HttpMethod.Post, "api/v1/devices", null, "{}")).Status);
        await server.Stop();
        // Splitting a text at something it contains once gives two parts, so 2 means that the
        // error was printed exactly once.
        Assert.All(["no such table: nowhere", "no such table: devices"], error => Assert.Equal(2, $"{told}".Split(error).Length));
    }

    [Fact]
    public async Task ALetterForWhichThereIsNoRoomComesAgain()
    {
        await using var server = new TestServer();
        await server.Start();
        var (player, token) = await server.LogIn();
        using var device = new TestDevice(server, token);
        await device.Connect();
        // SQLite doesn't go below the present size, so this forbids the file to grow. The letter
        // of 1 << 20 characters then finds no room.
        server.Get<Database>().Text($"pragma max_page_count = 1");
        await device.Send(
            "requestsAggregator", "putStates",
            JObject.FromObject(new { states = new { album = new { version = 1, cards = new string('a', 1 << 20) } } }), "put");
        // The connection breaks instead of bringing an answer, which tells the device that its
        // letter wasn't kept.
        await Assert.ThrowsAsync<WebSocketException>(device.Receive);

        server.Get<Database>().Text($"pragma max_page_count = 1000000");
        // Nothing is sent by hand here: connecting anew is enough for the letter to arrive, and
        // its answer lists no failed states.
        await device.Connect();
        Assert.Empty((await device.Receive())["payload"]!["Failed"]!);
        Assert.NotNull(server.Get<StateShelf>().Find(player, "album"));
    }

    [Fact]
    public async Task AServerThatLacksAPartOfATopicSaysSoAtItsStart()
    {
        await using var server = new TestServer { More = static services => services.AddSingleton<Topic, Slip>().AddSingleton<Topic, Forgetful>() };
        // Forgetful asks for an ErrorTests, which isn't registered as a service. Start itself has
        // to throw and name the missing type, before any device could call the topic.
        Assert.Contains(nameof(ErrorTests), (await Assert.ThrowsAnyAsync<Exception>(server.Start)).Message);
    }

    /// <summary>The status page finds the broken file first, while a message of the game holds the database and asks for the events, too.</summary>
    [Fact]
    public async Task ABrokenEventIsReportedAndStopsNobody()
    {
        var content = Directory.CreateTempSubdirectory("nelvora-content");
        await File.WriteAllTextAsync(Path.Combine(content.CreateSubdirectory("events").FullName, "broken.json"), "{}");
        await using var server = new TestServer { Content = content.FullName };
        await server.Start();
        var calendar = server.Get<EventCalendar>();
        // A background thread, so that it can't keep the test process alive if it gets stuck.
        var page = new Thread(() => calendar.All.Count()) { IsBackground = true };
        var message = Task.Run(() => server.Get<Database>().Together(() =>
        {
            page.Start();
            // Waits until the page's thread is blocked, which puts both sides in each other's way,
            // but for two seconds at most in case it never blocks.
            SpinWait.SpinUntil(() => page.ThreadState.HasFlag(ThreadState.WaitSleepJoin), TimeSpan.FromSeconds(2));
            return calendar.All.Count();
        }));
        // The broken file is the only event, hence 0. If the two threads waited for each other
        // forever, the time limit would turn that into a failed test.
        Assert.Equal(0, await message.WaitAsync(TimeSpan.FromSeconds(20)));
        page.Join();
        Assert.Contains("broken.json", (string)server.Get<ErrorBook>().All[0]["message"]!);
        content.Delete(recursive: true);
    }

    private sealed class Slip(Database database) : Topic
    {
        public override string Name => "slip";

        public override void Receive(Call call)
        {
            // Only the action slip fails, as there is no table nowhere. Any other action passes,
            // which lets the test show that the topic still works afterwards.
            if (call.Action == "slip")
                database.Run($"delete from nowhere");
        }
    }

    private sealed class Forgetful(ErrorTests nobody) : Topic
    {
        public override string Name => $"{nobody}";

        public override void Receive(Call call) { }
    }
}
