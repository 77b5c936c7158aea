/*
 * Plays the game in a second process, kills it and checks that a new game on the same folder finds
 * what was reported. PlayAndKill runs this test assembly as a program, which prints the number of
 * each level that it has won. The test then loads the data and compares it with the last number.
 */
using System.Diagnostics;
using Data.DataBaseNS;
using Nelvora.Core.Files;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Tests.Persistence;

public sealed class KillTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(3)]
    [InlineData(40)]
    public async Task SavedDataSurvivesAKilledGame(int levels)
    {
        var won = await PlayAndKill(levels);
        Assert.InRange(won, levels, int.MaxValue);
        using var host = new GameHost();
        // Comes before the first access to a model, so that the models read the folder of the
        // killed game.
        host.Part<GameFolders>().Use(_folder);
        var backup = new TestModel(new FileSystemUtility(new Screens.FakeLogger()));
        host.Finish(backup.Load());

        // The game may have won one more level than it could report.
        Assert.InRange(PlayerData.Progress, won, won + 1);
        // Each level brings 10 coins: after 3 reported levels, 30 to 40 are right.
        Assert.InRange(PlayerData.Coin, won * 10, won * 10 + 10);
        var magnets = PlayingUntilKilled.Magnets;
        Assert.InRange(magnets.Amount, won, won + 1);
        // Both grow by one with each level, so a difference would mean that only one of them was
        // saved.
        Assert.Equal(magnets.Amount, magnets.TimeLimitedInventory.TotalMinutes);
        Assert.InRange(backup.Data.First, won, won + 1);
        Assert.Equal(backup.Data.First, backup.Data.Last);
    }

    /// <summary>Returns the last level that the game reported before it was killed.</summary>
    private async Task<int> PlayAndKill(int levels)
    {
        var dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(dotnet, [typeof(KillTests).Assembly.Location, _folder]) { RedirectStandardOutput = true };
        using var game = Process.Start(start)!;
        var won = 0;
        // Reading goes on after the kill until the output ends, because lines already in the pipe
        // count as reported. The result can therefore be higher than levels.
        while (await game.StandardOutput.ReadLineAsync() is { } line)
        {
            won = int.Parse(line);
            if (won == levels)
                game.Kill();
        }
        await game.WaitForExitAsync();
        return won;
    }
}
