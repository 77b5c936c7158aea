/*
 * Tests how recovery snapshots are serialized, queued for writing and triggered. The test class is
 * itself the file handler: each write is recorded in _writes and stays open until the test
 * completes its IsWritten, so a test decides what happens during a write. After completing one, it
 * runs the host for a moment to let the service continue. The last test goes through
 * LevelRecoverySaveTriggers, with LastingLevel as the source of the snapshot.
 */
using System.Numerics;
using Data.SharedData.Levels;
using Levels;
using MessagePack;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Core;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelSnapshotTests : ILevelSnapshotFileHandler, IDisposable
{
    private readonly GameHost _host = new();
    /// <summary>
    /// Only the first byte of the content is kept, which is enough to tell the saves apart.
    /// </summary>
    private readonly List<(byte Content, TaskCompletionSource IsWritten)> _writes = [];

    public bool IsSnapshotExist { get; private set; }

    public void Dispose() => _host.Dispose();

    /// <summary>Files of older and newer versions are read as far as possible.</summary>
    [Theory]
    [InlineData("[null,null,null,7,true]", 0, null)]
    [InlineData("[null,{\"old\":1},null,7,true,1,[0,20],\"new\",[3]]", 1, new[] { 0, 20 })]
    public void ASnapshotIsReadByThePlacesOfItsMembers(string json, int version, int[]? experience)
    {
        // Members are found by their index in the array: 3 is Progress, 4 IsInEgt, 5
        // SnapshotVersion and 6 TreatedXpValues. The first case ends after index 4, so the version
        // stays 0 and the values null. The second has two entries after index 6, which must not
        // make reading fail.
        var snapshot = new LevelRecoverySerializer().Deserialize(MessagePackSerializer.ConvertFromJson(json))!;
        Assert.Equal((7, true, version), (snapshot.Progress, snapshot.IsInEgt, snapshot.SnapshotVersion));
        Assert.Equal(experience, snapshot.TreatedXpValues);
    }

    [Fact]
    public void PlacesAndPrizesAreWrittenAsOlderGamesReadThem()
    {
        var data = new HoleGameRecoverySnapshotData
        {
            HoleGameLayout = new() { PlayerRecoveryData = new() { PlayerLevel = 2, PlayerXp = 1, SpawnPosition = new Vector3(1, 0, -2) } },
            InLevelRewardsMap = new() { ["a"] = [new() { Type = "coin", Name = "coin_1", Amount = 5 }] },
        };
        var bytes = new LevelRecoverySerializer().Serialize(new LevelRecoverySnapshot { HoleGameRecoverySnapshotData = data });
        var json = MessagePackSerializer.ConvertToJson(bytes);
        // The nesting fixes the places: the layout is entry 0 of its data, the player entry 1 of
        // the layout and the prizes entry 6 of the data. Moving a member would shift them and
        // break files already written.
        Assert.StartsWith("[[[null,[2,1,[1,0,-2]],null,null,null],null,null,null,0,null,{\"a\":[[null,\"coin\",\"coin_1\",5]]}", json);
        // Whole numbers also take the four bytes of a float.
        Assert.Contains("CA3F800000CA00000000CAC0000000", Convert.ToHexString(bytes));
    }

    [Fact]
    public void DuringAWriteOnlyTheLatestSnapshotWaits()
    {
        var service = new LevelSnapshotService(this, new FakeLogger());
        // ToList starts all four saves at once, while the first write is still open.
        var saves = Enumerable.Range(1, 4).Select(i => service.SaveSnapshot([(byte)i], CancellationToken.None)).ToList();
        _writes[0].IsWritten.SetResult();
        // The second write begins only when the service continues, and _writes[1] does not exist
        // before that.
        _host.Run(0.1f);
        _writes[1].IsWritten.SetResult();
        _host.Run(0.1f);
        // Saves 2 and 3 were overtaken by 4 and never written, yet their tasks must complete
        // normally so that no caller waits forever or sees a cancellation.
        Assert.All(saves, static save => Assert.True(save.IsCompletedSuccessfully));
        Assert.Equal([1, 4], _writes.Select(static write => write.Content));
    }

    [Fact]
    public void ALevelThatEndsWhileItIsWrittenLeavesNothing()
    {
        using var level = new CancellationTokenSource();
        new LevelSnapshotService(this, new FakeLogger()).SaveSnapshot([1], level.Token).Forget();
        level.Cancel();
        _writes[0].IsWritten.SetResult();
        _host.Run(0.1f);
        // Finishing the write sets the flag to true, so it can only be false here if the service
        // called CleanFile afterwards.
        Assert.False(IsSnapshotExist);
    }

    /// <summary>Other listeners still hear of the used booster.</summary>
    [Fact]
    public void AnUnreadableBoardFailsOnlyItsSnapshot()
    {
        // The exception must reach the host's Failed event. If SaveSnapshotImmediately threw it to
        // its caller, the test would stop there.
        List<Exception> errors = [];
        _host.Failed += errors.Add;
        var (toggles, lasting) = (new FakeToggles(), new LastingLevel());
        using var triggers = new LevelRecoverySaveTriggers(
            new LevelSnapshotService(this, new FakeLogger()), toggles, lasting,
            lasting, new LevelRecoverySerializer(), lasting, new FakeLogger());
        triggers.Init();
        triggers.SaveSnapshotImmediately();
        Assert.IsType<InvalidOperationException>(Assert.Single(errors));
        lasting.CanBeTold = true;
        triggers.SaveSnapshotImmediately();
        // One write after two attempts shows that the failed one wrote nothing and did not block
        // the next.
        Assert.Single(_writes);
    }

    async Task ILevelSnapshotFileHandler.SaveFileAsync(byte[] content)
    {
        // The write is recorded before the wait, so a test can see and complete it. The content
        // must have at least one byte.
        _writes.Add((content[0], new TaskCompletionSource()));
        await _writes[^1].IsWritten.Task;
        IsSnapshotExist = true;
    }

    Task<byte[]?> ILevelSnapshotFileHandler.LoadFileAsync() => Task.FromResult<byte[]?>(null);
    void ILevelSnapshotFileHandler.CleanFile() => IsSnapshotExist = false;

    /// <summary>
    /// One object plays the snapshot provider, the recovery mode and the game state, always in a
    /// level that may be saved.
    /// </summary>
    private sealed class LastingLevel : ILevelRecoverySnapshotProvider, ILevelRecoveryModeStateProvider, IGameStateManager
    {
        public bool CanBeTold { get; set; }
        public GameState GameState => GameState.NORMALSEQUENCE;
        public string FailReason => "";
        public LevelRecoverySnapshot? LoadedSnapshot => null;
        public bool IsSnapshotLoaded => false;
        public bool HasDroppedLevel => false;
        public bool LevelRecoveryModeIsActive => true;
        public bool IsActiveAndFileExist => false;
        public bool ShouldStartSavingLoop => true;
        public bool IsSnapshotFromExpiredEgt => false;
        public IBoardLayoutData? LevelLayoutData => null;
        /// <summary>
        /// Throws until CanBeTold is set, which stands for a board that cannot be read.
        /// </summary>
        public LevelRecoverySnapshot GetRecoverySnapshot() => CanBeTold ? new() : throw new InvalidOperationException();
        public Task PrepareSnapshotIfAvailable() => Task.CompletedTask;
        public bool TryLoadGameStateData<T>(string domain, out T data) => (data = default!) != null;
    }
}
