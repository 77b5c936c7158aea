/*
 * Checks what LevelAttemptTrackingService reports about the attempts at a level. The constructor
 * adds the missing services to the fixture's container and then has it create the tracker. The
 * tests drive the tracker by direct calls, events and signals, and Told reads back the payloads
 * sent to the FakeLine under the topic "client-actions". Tests that raise events or signals
 * initialize the tracker before and deinitialize it at the end.
 */
using Core.Event;
using Levels;
using Levels.Difficulty;
using Modules.Level.Scripts;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Tests.Levels;

public sealed class AttemptTrackingTests : IDisposable
{
    private readonly LevelsFixture _game = new("enable_attempt_tracking_service");
    private readonly LevelAttemptTrackingService _tracking;

    public AttemptTrackingTests()
    {
        // These bindings have to stand before Create, which builds the tracker out of the
        // container.
        _game.Container.BindIdle<ILevelDifficultyDataService>();
        _game.Container.BindIdle<IStateReplicator>();
        _game.Container.BindIdle<IRewardMultiplierService>();
        _game.Container.Bind<MultiplierService>().AsInterfaces().Single();
        _game.Container.BindInstance(new UnsentDays(_game.Container.Resolve<Preferences>(), new UserInfo()));
        _tracking = _game.Container.Create<LevelAttemptTrackingService>();
    }

    /// <summary>
    /// Evaluated again at each use, so it holds what has been sent up to that moment, in the order
    /// of sending.
    /// </summary>
    private IEnumerable<JObject> Told =>
        _game.Container.Resolve<FakeLine>().Sent.Where(static sent => sent.Topic == "client-actions").Select(static sent => (JObject)sent.Payload!);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ARestartCountsAsAFailedAttempt_AndAWinBelongsToTheLastOne()
    {
        _tracking.AttemptStarted(new RegularProgressionLevelStrategy());
        // The first attempt is still open here, so it is reported as failed before the second is
        // opened.
        _tracking.AttemptStarted(new RegularProgressionLevelStrategy());
        // The 99 must not reach the report: levelIndex comes out as 0 there, while the score goes
        // into the metadata.
        _tracking.AttemptSucceedLevel(new JObject { ["levelIndex"] = 99 }, score: 3);
        Assert.Equal(["openAttempt", "failAttempt", "openAttempt", "winAttempt"], Told.Select(static told => (string?)told["action"]));
        var ids = Told.Select(static told => (string?)told["payload"]!["attemptId"]).ToArray();
        // Opening and end of an attempt share an id: reports 0 and 1 have the first, 2 and 3 the
        // second.
        Assert.Equal((ids[0], ids[2]), (ids[1], ids[3]));
        Assert.NotEqual(ids[0], ids[2]);
        var win = Told.Last()["payload"]!;
        Assert.Equal((0, 3), ((int)win["levelIndex"]!, (int)win["metadata"]!["score"]!));
    }

    [Theory]
    [InlineData(true, "openAttempt, failAttempt")]
    [InlineData(false, "openAttempt")]
    public async Task OnlyALevelThatWasEnteredIsLost(bool wasPlayed, string told)
    {
        await _tracking.InitializeAsync();
        _tracking.AttemptStarted(new RegularProgressionLevelStrategy());
        EventManager.InvokeLevelCancelledEvent(new LevelCancelParams(GameState.NORMALSEQUENCE, wasPlayed));
        Assert.Equal(told, string.Join(", ", Told.Select(static sent => sent["action"])));
        await _tracking.DeinitializeAsync();
    }

    /// <summary>A masters' round stays one, even if new levels have ended the rounds meanwhile.</summary>
    [Theory]
    [InlineData(true, "nelvomaster")]
    [InlineData(false, "regular")]
    public async Task AnInterruptedAttemptKeepsItsId(bool isOldRound, string progression)
    {
        var recovery = (NoLevelRecovery)_game.Container.Resolve<ILevelRecoveryModeStateProvider>();
        // The state is kept as JSON text, so the id has its own quotes here and comes back as
        // plain kept.
        recovery.LoadedSnapshot = new() { GameState = new() { ["LevelAttemptTracking"] = "\"kept\"" } };
        // This flag alone turns the progression into "nelvomaster"; the game state is
        // NORMALSEQUENCE in both cases.
        recovery.IsSnapshotFromExpiredEgt = isOldRound;
        var manager = IdleService.Serve(new GameStateManager());
        _game.Host.World.Add(new SceneObject().With(manager));
        manager.SetGameState(GameState.NORMALSEQUENCE);
        await _tracking.InitializeAsync();
        // With a restored id no new attempt is opened: nothing is sent until the failure below,
        // which carries the old id.
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        Assert.Empty(Told);
        _tracking.AttemptFailedOrCancelLevel(null);
        var payload = Told.Single()["payload"]!;
        Assert.Equal(("kept", progression), ((string?)payload["attemptId"], (string?)payload["progression"]));
        await _tracking.DeinitializeAsync();
    }
}
