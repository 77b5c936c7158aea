/*
 * Tests what is left of a player's progress after lost devices, offline play, a backend that
 * restarts or falls back, and wrong clocks. Each test gets its own folder and its own
 * BackendServer inside the test process. Play starts the game on a device, whose name picks its
 * folder: the same name again is a restart, a new name is an empty device. Only one game runs at a
 * time, and it is disposed before the next one starts.
 */
using Core;
using Data.DataBaseNS;
using Nelvora.Backend;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Replication;

/// <summary>Tests the real client with the real backend, over the loopback address.</summary>
public sealed class ReplicationTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private BackendServer _server = null!;
    /// <summary>
    /// Stays 0 until the first start, then keeps the port that the server got, so a restart has the
    /// same address.
    /// </summary>
    private int _port;

    public Task InitializeAsync() => StartServer();

    public async Task DisposeAsync()
    {
        // The offset is static and would otherwise reach the tests that follow, even after a
        // failure.
        DeviceClock.Offset = default;
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(StateConst.Phase1OnMode)]
    [InlineData(StateConst.Phase2SimulateMode)]
    [InlineData(StateConst.Phase2OnMode)]
    public void ProgressSurvivesALostDevice(string mode)
    {
        using (var first = Play("first", mode))
        {
            for (var i = 0; i < 3; i++)
                first.Earn();
            // Phase 1 waits to be asked, so the test has to send by itself.
            if (mode == StateConst.Phase1OnMode)
                first.SendAll();
            else
                first.UntilAllIsSent();
        }
        using var second = Play("second", mode);
        Assert.All(second.Owned, static count => Assert.Equal(3, count));
    }

    [Fact]
    public void OfflineProgressIsNeitherLostNorOverwritten()
    {
        using (var game = Play("first"))
        {
            game.Earn();
            game.UntilAllIsSent();
            Complete(async () => await _server.DisposeAsync());
            game.Earn();
            // Only the device knows about the second step now, so it must be written before the
            // game ends.
            game.UntilAllIsKept();
        }
        Complete(StartServer);
        using (var game = Play("first"))
        {
            Assert.All(game.Owned, static count => Assert.Equal(2, count));
            game.UntilAllIsSent();
        }
        using var second = Play("second");
        Assert.All(second.Owned, static count => Assert.Equal(2, count));
    }

    /// <summary>
    /// Levels that were won only on this device are kept, together with their coins, but nothing else is. Levels that both have won are paid once.
    /// </summary>
    [Fact]
    public void AnOutdatedDeviceDoesntUndoTheChangesOfAnother()
    {
        using (var away = Play("first"))
        {
            away.Earn();
            away.UntilAllIsSent();
            Complete(async () => await _server.DisposeAsync());
            for (var i = 0; i < 5; i++)
                away.Earn();
            away.UntilAllIsKept();
        }
        Complete(StartServer);
        using (var second = Play("second"))
        {
            second.Earn();
            second.UntilAllIsSent();
        }
        for (var starts = 0; starts < 2; starts++)
        {
            using var back = Play("first");
            // Level 1 is shared. The first device won 2 to 6 offline, the second won only 2. The
            // backend's 2 coins and 4 more for levels 3 to 6 make 6, and the other four counts are
            // the backend's 2. The second start shows that nothing is paid again.
            Assert.Equal([6, 6, 2, 2, 2, 2], back.Owned);
            back.UntilAllIsSent();
        }
    }

    [Theory]
    [InlineData("older")]
    [InlineData("damaged")]
    public void ABackendThatFallsBackTakesNobodyAlong(string state)
    {
        var (data, older) = (Path.Combine(_folder, "backend", "backend.db"), Path.Combine(_folder, "older.db"));
        using (var game = Play("first"))
        {
            game.Earn();
            game.UntilAllIsSent();
        }
        Complete(async () => await _server.DisposeAsync());
        // Copied while the server is stopped and each count is still 1, so going back to this file
        // undoes the second step.
        File.Copy(data, older);
        Complete(StartServer);
        using (var game = Play("first"))
        {
            game.Earn();
            game.UntilAllIsSent();
        }
        Complete(async () => await _server.DisposeAsync());
        // The damage turns each byte '2' into '7' and keeps the length. A count that came back as
        // 7 would fail the checks below, just as the older file's 1 would.
        if (state == "older")
            File.Copy(older, data, overwrite: true);
        else
            File.WriteAllBytes(data, [.. File.ReadAllBytes(data).Select(static letter => letter == '2' ? (byte)'7' : letter)]);
        Complete(StartServer);
        using (var game = Play("first"))
        {
            Assert.All(game.Owned, static count => Assert.Equal(2, count));
            game.UntilAllIsSent();
        }
        using var second = Play("second");
        Assert.All(second.Owned, static count => Assert.Equal(2, count));
    }

    /// <summary>
    /// Another device's clock may be wrong by days. But if the clock is turned back on the same device, that still costs the lives, not the hours.
    /// </summary>
    [Theory]
    [InlineData("second", 2, 4)]
    [InlineData("second", 1440, 4)]
    [InlineData("second", -1440, 5)]
    [InlineData("first", 1440, 0)]
    public void LivesAreKeptFromAnotherDevicesClock(string next, int minutesAhead, int lives)
    {
        DeviceClock.Offset = TimeSpan.FromMinutes(minutesAhead);
        using (var first = Play("first"))
        {
            // One life is lost. The limitless half hour begins before DecreaseLifeCount, which
            // therefore costs nothing: 4 are left, not 3.
            LifeSystemData.LooseLife();
            LifeSystemData.AddToLimitlessLifeAsSeconds(1800);
            LifeSystemData.DecreaseLifeCount();
            first.UntilAllIsSent();
        }
        DeviceClock.Offset = default;
        for (var starts = 0; starts < 2; starts++)
        {
            using var game = Play(next);
            LifeSystemData.ClaimPassedTime();
            // A clock a day behind has given the lost life time to refill, hence 5. A clock ahead
            // must leave 4 on another device, but turning it back on the same device costs them
            // all. The limitless time holds in each case, also after the second start.
            Assert.Equal((lives, true), (LifeSystemData.CurrentLifeCount, LifeSystemData.IsInLimitlessLife()));
            game.UntilAllIsSent();
        }
    }

    private async Task StartServer()
    {
        // The same data folder lets a restarted server go on with the old records.
        _server = await BackendServer.Start(
            new BackendOptions { Port = _port, DataFolder = Path.Combine(_folder, "backend"), Clock = FrameTime.Current });
        _port = _server.Address.Port;
    }

    /// <summary>Runs on another thread, since the game's frames stand still meanwhile.</summary>
    private static void Complete(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    private OnlineGame Play(string device, string mode = StateConst.Phase2OnMode) => new(_server.Address, Path.Combine(_folder, device), mode);
}
