using System.Diagnostics;

namespace Nelvora.Game.Tests.Replication;

/// <summary>Game and backend as programs of their own, which may end at any moment.</summary>
public sealed class KilledGameTests : IDisposable
{
    private const int Rounds = 6, LongestLife = 400;

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly Random _random = new(7);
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

    [Fact(Timeout = 120_000)]
    public async Task NothingThatWasConfirmedIsLostWhoeverIsKilled()
    {
        await StartBackend();
        for (var round = 0; round < Rounds; round++)
        {
            var isNewDevice = round % 3 == 2;
            var device = Path.Combine(_folder, $"device{round / 3 + (isNewDevice ? 1 : 0)}");
            _game = Start(typeof(KilledGameTests).Assembly.Location, device, _address);
            var (safe, seen) = (_safe, _seen);
            Assert.InRange(await Next("found"), safe, int.MaxValue);
            Assert.InRange(await Next("seen"), isNewDevice ? safe : seen, int.MaxValue);
            var life = Task.Delay(_random.Next(LongestLife));
            while (!life.IsCompleted)
                await Next();
            if (_random.Next(2) == 0)
            {
                await Kill(_backend!);
                await StartBackend();
                await Next("safe");
            }
            await Kill(_game);
            while (await _game.StandardOutput.ReadLineAsync() is { } last)
                Note(last);
        }
    }

    private static Process Start(string program, params string[] arguments) => Process.Start(
        new ProcessStartInfo(Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", [program, .. arguments]) { RedirectStandardOutput = true })!;

    private static Task Kill(Process program)
    {
        program.Kill();
        return program.WaitForExitAsync();
    }

    private async Task StartBackend()
    {
        _backend = Start(typeof(Backend.BackendServer).Assembly.Location, "--port", $"{new Uri(_address).Port}", "--data", Path.Combine(_folder, "backend"));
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
