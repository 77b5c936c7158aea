/*
 * Checks when the game switches between online and offline mode, and how the storage behind
 * offline mode keeps its data. The mode test drives the service with signals and seconds instead
 * of a real connection. The storage tests rest on writes being put off: a save is accepted at
 * once, reaches the disk when time passes or the game is disposed, and is tried again after a
 * failure. The games start with offline mode allowed and with a retry delay of 0.
 */
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Network;

public sealed class OfflineTests : IDisposable
{
    /// <summary>
    /// The tests start no server at this address, so their results don't rest on a backend's
    /// answer.
    /// </summary>
    private static readonly Uri Nowhere = new("http://127.0.0.1:1/");
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Each letter is an event: the connection comes (c) or goes (g), a step of the start fails (f), or the backend forbids playing
    /// offline (x). Each digit is a number of seconds.
    /// </summary>
    [Theory]
    [InlineData("c1g9c9", true, GameplayMode.Online)]
    [InlineData("c1g9", true, GameplayMode.Online)]
    [InlineData("c1g92", true, GameplayMode.Offline)]
    [InlineData("c1g92", false, GameplayMode.Online)]
    [InlineData("c1g92c4", true, GameplayMode.Offline)]
    [InlineData("c1g92c6", true, GameplayMode.Online)]
    [InlineData("c1g92c2g9", true, GameplayMode.Offline)]
    [InlineData("c1f4", true, GameplayMode.Offline)]
    [InlineData("c1f6", true, GameplayMode.Online)]
    [InlineData("c1f2g9", true, GameplayMode.Offline)]
    [InlineData("c1gf9", true, GameplayMode.Offline)]
    [InlineData("c1g92xc4", true, GameplayMode.Offline)]
    [InlineData("c1g92xc6", true, GameplayMode.Online)]
    [InlineData("c1g92xc2g9", true, GameplayMode.Offline)]
    [InlineData("c1xcg92", true, GameplayMode.Online)]
    public void TheModeFollowsAConnectionThatStaysAsItIs(string story, bool hasData, GameplayMode expected)
    {
        // The cases enclose the limits. A lost connection counts after more than 9 and at most 11
        // seconds (c1g9 stays online, c1g92 doesn't), a regained one after more than 4 and at most
        // 6. A failed step of the start switches without the long wait, as c1f4 shows. If the
        // backend forbids offline play while the game is already offline, the mode stays until the
        // connection has held long enough.
        using var game = Start();
        // Without this data the game stays online, even after 11 seconds without a connection.
        if (hasData)
            SaveWhatIsRequired(game);
        // Each digit runs on its own, so 92 means 9 and then 2 seconds, which makes 11.
        foreach (var step in story)
        {
            if (step == 'c')
                SignalBus.Get<WebSocketConnectedSignal>().Invoke();
            else if (step == 'g')
                SignalBus.Get<WebSocketDisconnectedSignal>().Invoke();
            else if (step == 'f')
                game.Get<IOfflineService>().OnLoginFailure();
            else if (step == 'x')
                game.Get<IConfigDefaultsService>().Init(null, null);
            else
                game.Host.Run(step - '0');
        }
        Assert.Equal(expected, game.Get<IOfflineService>().CurrentMode);
    }

    [Fact]
    public void WaitingWritesAreDoneWhenTheGameEnds()
    {
        using (var game = Start())
        {
            var storage = game.Get<IOfflineStorageService>();
            game.Complete(storage.SaveDataAsync(OfflineStorageType.Leaderboard, "old"));
            game.Complete(storage.SaveDataAsync(OfflineStorageType.Leaderboard, "new"));
            // A waiting write can't be read yet. Disposing the game brings it to the disk, and of
            // two values for the same type the later one wins.
            Assert.Null(game.Complete(storage.GetDataAsync<string>(OfflineStorageType.Leaderboard)));
        }
        using var next = Start();
        Assert.Equal("new", next.Complete(next.Get<IOfflineStorageService>().GetDataAsync<string>(OfflineStorageType.Leaderboard)));
    }

    /// <summary>A folder with the file's name makes every write fail.</summary>
    [Fact]
    public void AFailedWriteIsTriedAgainLater()
    {
        using var game = Start();
        var (storage, blocked) = (game.Get<IOfflineStorageService>(), Path.Combine(_folder, "OfflineData", "SKU.json"));
        Directory.CreateDirectory(blocked);
        game.Complete(storage.SaveDataAsync(OfflineStorageType.SKU, "kept"));
        // The folder is in the way during both runs, so the write and its retries fail. The value
        // has to be kept until the folder is gone.
        game.Host.Run(5.1f);
        game.Host.Run(0.2f);
        Directory.Delete(blocked);
        game.Host.Run(5.1f);
        // File.Exists is false for a folder, so this waits for the real file.
        game.Until(() => File.Exists(blocked));
        Assert.Equal("kept", game.Complete(storage.GetDataAsync<string>(OfflineStorageType.SKU)));
    }

    /// <summary>Errors are logged on worker threads, and saved from there.</summary>
    [Fact]
    public void AllThreadsMaySaveAtOnce()
    {
        using var game = Start();
        var storage = game.Get<IOfflineStorageService>();
        // Each save has its own bucket, and its task is dropped. Each delete must then return
        // true, so a bucket that got lost between the threads shows up as a false.
        Parallel.For(0, 10000, each => storage.SaveDataAsync(OfflineStorageType.AnalyticsEvents, each, bucketId: $"{each}"));
        Assert.All(
            game.Complete(
                Task.WhenAll(Enumerable.Range(0, 10000).Select(each => storage.DeleteBucketAsync(OfflineStorageType.AnalyticsEvents, $"{each}")))),
            Assert.True);
    }

    /// <summary>
    /// Offline mode needs an entry for each of these types; what the entry says doesn't matter
    /// here. True means that a save was accepted, not that it is on disk.
    /// </summary>
    private static void SaveWhatIsRequired(NetworkFixture game)
    {
        foreach (var type in OfflineModeConsts.RequiredData)
            Assert.True(game.Complete(game.Get<IOfflineStorageService>().SaveDataAsync(type, "data")));
    }

    private NetworkFixture Start() =>
        new(Nowhere, _folder, new() { ["enable_offline_mode"] = true }, new() { ["offline_storage_retry_delay_ms"] = "0" });
}
