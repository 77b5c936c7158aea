/*
 * Kills a real game process while it claims rewards and checks that each claim was paid exactly
 * once. PlayAndKill starts this assembly as a program working in _folder, then ClaimingUntilKilled
 * reads the same folder; it is kept between kills, so the counts add up.
 */
using System.Diagnostics;

namespace Nelvora.Game.Tests.Rewards;

public sealed class KilledClaimTests : IDisposable
{
    private const int Kills = 6, LongestLife = 150;

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly Random _random = new(5);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact(Timeout = 600_000)]
    public async Task KillingTheGameAtAnyMomentPaysEachRewardOnce()
    {
        for (var kill = 0; kill < Kills; kill++)
        {
            await PlayAndKill();
            using var game = new ClaimingUntilKilled(_folder);
            var (claimed, coins, gems, seconds) = game.Paid;
            // Each round must add a claim on average, or the kills would come too early to prove
            // anything.
            Assert.True(claimed > kill);
            Assert.Equal((claimed, claimed, claimed), (coins, gems, seconds));
        }
    }

    private async Task PlayAndKill()
    {
        var dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        using var game = Process.Start(
            new ProcessStartInfo(dotnet, [typeof(KilledClaimTests).Assembly.Location, "claim", _folder]) { RedirectStandardOutput = true })!;
        // Waits for the first line of output, so that starting the runtime doesn't use up the
        // delay.
        await game.StandardOutput.ReadLineAsync();
        await Task.Delay(_random.Next(LongestLife));
        game.Kill();
        await game.WaitForExitAsync();
    }
}
