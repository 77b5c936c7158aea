/*
 * Kills the running game, and in some rounds the backend too, and checks on the next start that
 * confirmed progress is still there. Each KilledPlayer owns a temporary folder, a backend process
 * and a game process, and knows the game only by the lines it prints. Next and Note turn those
 * lines into _safe and _seen, which Play compares with what the following game reports.
 */
using System.Diagnostics;

namespace Nelvora.Game.Tests.Replication;

/// <summary>Runs the game and the backend as separate processes, which may be killed at any moment.</summary>
public sealed class KilledGameTests
{
    [Fact(Timeout = 600_000)]
    public async Task NothingThatWasConfirmedIsLostWhoeverIsKilled()
    {
        using var first = new KilledPlayer(seed: 7);
        using var second = new KilledPlayer(seed: 8);
        await Task.WhenAll(first.Play(), second.Play());
    }
}

/// <summary>Anna with her own backend. Some of her games are killed together with the backend, and the last one is on a new device.</summary>
internal sealed class KilledPlayer(int seed) : IDisposable
{
    private const int Lives = 3, LongestLife = 400;

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly Random _random = new(seed);
    private Process? _backend, _game;
    private string _address = "http://127.0.0.1:0/";
    private int _safe, _seen;

    public void Dispose()
    {
        foreach (var program in new[] { _game, _backend })
        {
            program?.Kill();
            program?.WaitForExit();
            program?.Dispose();
        }
        Directory.Delete(_folder, recursive: true);
    }

    public async Task Play()
    {
        await StartBackend();
        for (var life = 1; life <= Lives; life++)
        {
            var isNewDevice = life == Lives;
            var device = Path.Combine(_folder, isNewDevice ? "second" : "first");
            _game = Start(typeof(KilledPlayer).Assembly.Location, device, _address);
            // Copied first, because Next passes the new game's own seen line to Note, which
            // overwrites _seen before it could be compared.
            var (safe, seen) = (_safe, _seen);
            Assert.InRange(await Next("found"), safe, int.MaxValue);
            // Coins that were seen but not yet confirmed may go down with the old device, so a new
            // one only has to reach the confirmed count.
            Assert.InRange(await Next("seen"), isNewDevice ? safe : seen, int.MaxValue);
            var end = Task.Delay(_random.Next(LongestLife));
            while (!end.IsCompleted)
                await Next();
            // Seed 7 loses its backend in lives 1 and 3, seed 8 only in life 2.
            if (life % 2 == seed % 2)
            {
                await Kill(_backend!);
                await StartBackend();
                await Next("safe");
            }
            await Kill(_game);
            // Lines printed just before the kill are still in the pipe. A last safe or seen among
            // them counts for the next life.
            while (await _game.StandardOutput.ReadLineAsync() is { } last)
                Note(last);
        }
    }

    private static Process Start(string program, params string[] arguments) => Process.Start(
        new ProcessStartInfo(Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", [program, .. arguments])
        {
            RedirectStandardOutput = true,
        })!;

    private static Task Kill(Process program)
    {
        program.Kill();
        return program.WaitForExitAsync();
    }

    private async Task StartBackend()
    {
        // The first start asks for port 0 and reads the real one from the output. Later starts
        // reuse it, so a game that is still running finds the backend again.
        _backend = Start(
            typeof(Backend.BackendServer).Assembly.Location, "--port",
            $"{new Uri(_address).Port}", "--data", Path.Combine(_folder, "backend"));
        _address = (await _backend.StandardOutput.ReadLineAsync())!.Split(' ', ';').First(static word => word.StartsWith("http"));
    }

    private async Task<int> Next(string? news = null)
    {
        while (await _game!.StandardOutput.ReadLineAsync() is { } line)
        {
            if (Note(line) is var (what, count) && (news == null || news == what))
                return count;
        }
        throw new InvalidOperationException("The game has ended by itself.");
    }

    private (string What, int Count) Note(string line)
    {
        if (line.Split(' ') is not [var what, var number] || !int.TryParse(number, out var count))
            return (line, 0);
        if (what == "safe")
            _safe = count;
        else if (what == "seen")
            _seen = count;
        return (what, count);
    }
}
