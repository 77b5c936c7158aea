/*
 * Checks how parts of the player's state become versioned JSON records and are applied again,
 * along with what surrounds that: hashes without the version, actions that wait for a push,
 * limited access to models and reports of version conflicts. The record tests serialize or parse a
 * record, pass it to Deserialize and then look into the models. They share a model provider and a
 * logger, which xUnit creates anew for each test case, so one case can't disturb another.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Outside;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Replication;

public sealed class StateServiceTests
{
    private readonly CleanDataModelProvider _models = new();
    private readonly FakeLogger _logger = new();

    private PlayerModel Player => ((IDataModelProvider)_models).Get<PlayerModel>()!;
    private StatesVersionDataModel Versions => ((IDataModelProvider)_models).Get<StatesVersionDataModel>()!;

    [Theory]
    [InlineData("""{"version":8,"level":12,"egtLevel":3,"life":null}""")]
    [InlineData("""{"version":8,"level":"many"}""")]
    [InlineData("null")]
    public void ABadRecordChangesNothing(string record)
    {
        (Player.Progress, Player.Round, Versions.Versions["level"]) = (5, 1, 7);
        // All three inputs are valid JSON, so Parse succeeds and the refusal has to come from
        // Deserialize. The first record has a usable level of 12 next to a null life; Progress
        // staying at 5 shows that the good half isn't applied either.
        Assert.False(new UserLevelState(_logger).Deserialize(JToken.Parse(record), _models));
        Assert.Equal((5, 1, 7), (Player.Progress, Player.Round, Versions.GetVersion("level")));
        Assert.NotEmpty(_logger.Errors);
    }

    [Fact]
    public void ABoosterThatAnOlderGameDidntKnowIsNoneAtAll()
    {
        var service = new UserLevelState(_logger);
        // The record is taken before the three magnets are set, so they exist in the model alone.
        // With the entry removed from the record, Deserialize has to bring the amount down to 0
        // instead of leaving it at 3.
        var record = service.SerializeAsJson(_models)!;
        ((JObject)record["boosters"]!).Remove("magnet");
        ((IDataModelProvider)_models).Get<BoosterModel>()!.InventoryData[BoosterType.Magnet].Set(3);
        Assert.True(service.Deserialize(record, _models), string.Join('\n', _logger.Errors));
        Assert.Equal(0, ((IDataModelProvider)_models).Get<BoosterModel>()!.InventoryData[BoosterType.Magnet].Amount);
    }

    [Fact]
    public void ARecordComesBackAsItWasSent()
    {
        (Player.coinMigrationStatus, Player.SessionCount, Player.firstSession) =
            (MigrationStatus.Rollback, 4, new DateTime(2026, 5, 1, 12, 0, 0, DateTimeKind.Local));
        Versions.Versions["userInfo"] = 3;
        var service = new UserInfoState(_logger);
        var record = service.SerializeAsJson(_models)!;
        Assert.Equal(("Rollback", 3), ((string)record["coinMigrationStatus"]!, (int)record["version"]!));
        // A number that arrives as text must not get the record refused.
        record["frameIndex"] = "3";

        // Player looks the model up at each access, so the old one is held here for comparison
        // with what the provider hands out after Clear.
        var before = Player;
        _models.Clear();
        Assert.True(service.Deserialize(record, _models), string.Join('\n', _logger.Errors));
        Assert.Equal(
            (before.coinMigrationStatus, 4, before.firstSession, 3),
            (Player.coinMigrationStatus, Player.SessionCount, Player.firstSession, Versions.GetVersion("userInfo")));
    }

    [Fact]
    public void AVersionAloneIsNoChange()
    {
        using var calculator = new StateHashCalculator();
        // Each pair is a version and a number of coins. The first two differ in version alone and
        // must hash alike once it is removed; the last two differ in coins and must not.
        var hashes = new[] { (1, 5), (2, 5), (2, 6) }.Select(state =>
        {
            var record = new StoreCoinStateData { Version = state.Item1, Coins = state.Item2 };
            StateSerialisationUtility.RemoveVersionFromState(record);
            return calculator.CalculateHash(record);
        }).ToArray();
        Assert.Equal(hashes[0], hashes[1]);
        Assert.NotEqual(hashes[1], hashes[2]);
    }

    [Fact]
    public void ActionsFollowThePushThatTheyWaitedFor()
    {
        var (loop, done) = (new StateReplicationLoop(_logger), new List<int>());
        loop.QueuePostStateReplication(() => done.Add(0));
        // The exception must neither escape from OnStateReplicated nor keep the action behind it
        // from running at the next call.
        loop.QueuePostStateReplication(static () => throw new InvalidDataException());
        loop.QueuePostStateReplication(() => done.Add(2));
        loop.OnStateReplicated(2);
        Assert.Equal([0], done);
        loop.OnStateReplicated(3);
        Assert.Equal([0, 2], done);
    }

    [Fact]
    public void AServiceReachesOnlyItsOwnModels()
    {
        IDataModelProvider scoped = new ScopedDataModelProvider(_models, [typeof(PlayerModel)]);
        Assert.Same(Player, scoped.Get<PlayerModel>());
        Assert.Throws<TypeAccessException>(scoped.Get<LifeSystemModel>);
    }

    [Theory]
    [InlineData(5, "varek was higher")]
    [InlineData(3, "backend was higher")]
    public void ADisagreementIsReportedWithWhoWasAhead(int documentVersion, string content)
    {
        using var host = new GameHost();
        var told = new List<string>();
        void Note(LogEntry entry) => told.Add(entry.Text);
        var reports = new StateReplicationAnalyticsService(new OutsideServices(), new OutsideSender().Events);
        reports.InitializeAsync();
        Log.Written += Note;
        // With 5 against 3, varek is named as higher. The case of 3 against 3 is a tie, which is
        // still reported and counts for the backend.
        SignalBus.Get<ReplicatedNamespaceVersionMismatchSignal>().Invoke(new("userInfo", documentVersion, 3, "varek"));
        // The event is static, so a handler left on it would go on collecting lines from other
        // tests.
        Log.Written -= Note;
        reports.DeinitializeAsync();
        Assert.Contains(content, Assert.Single(told, static line => line.StartsWith("analytics: state_replication_fetch_mismatch")));
        Assert.Single(told, static line => line.StartsWith("metrics: client_state_replication_fetch_mismatch"));
    }
}
