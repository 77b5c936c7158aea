using Core.Data.Runtime;
using Core.Signal;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Backend;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Network;
using Quillfen.Nelvora.Login;
using Modules.Reward.Scripts;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.Tutorial;
using Quillfen.Nelvora.VanityIsland.Runtime;
using RealtimeNotification.Runtime.Connection;

namespace Nelvora.Game.Tests.Replication;

/// <summary>The real client and the real backend, with nothing between them but the loopback address.</summary>
public sealed class ReplicationTests : IAsyncLifetime
{
    private static readonly BackendAnalyticsEnrichmentDeviceData Device = new(96, true, 975, 450, "", "True", "False", 8, "en", "", "system");

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private BackendServer _server = null!;
    private readonly List<string> _errors = [];
    private int _port;

    public ReplicationTests()
    {
        Log.Written += Note;
        ReflectionUtility.Register(typeof(PlayerData).Assembly);
    }

    private void Note(LogEntry entry) => _errors.Add(entry.Text + entry.Stack);

    public Task InitializeAsync() => StartServer();

    public async Task DisposeAsync()
    {
        Log.Written -= Note;
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ProgressSurvivesALostDevice()
    {
        using (var first = LogIn("first"))
        {
            (PlayerData.Progress, PlayerData.Coin) = (7, 1234);
            UntilAllIsSent(first);
        }
        using var second = LogIn("second");
        Assert.Equal((7, 1234), (PlayerData.Progress, PlayerData.Coin));
    }

    [Fact]
    public void WhatWasPlayedWithoutTheBackendIsNeitherLostNorOverwritten()
    {
        using (var game = LogIn("first"))
        {
            PlayerData.Coin = 10;
            UntilAllIsSent(game);
            Complete(async () => await _server.DisposeAsync());
            PlayerData.Coin = 20;
            game.Host.Run(0.5f);
        }
        Complete(StartServer);
        using (var game = LogIn("first"))
        {
            Assert.Equal(20, PlayerData.Coin);
            UntilAllIsSent(game);
        }
        using var second = LogIn("second");
        Assert.Equal(20, PlayerData.Coin);
    }

    private async Task StartServer()
    {
        _server = await BackendServer.Start(new BackendOptions { Port = _port, DataFolder = Path.Combine(_folder, "backend") });
        _port = _server.Address.Port;
    }

    /// <summary>Apart from the game's frames, which stand still meanwhile.</summary>
    private static void Complete(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    private static void UntilAllIsSent(NetworkFixture game) =>
        game.Until(() => StatesVersionData.Instance.model is var versions && versions.Versions.Keys.All(name => !versions.IsUnsent(name)));

    private NetworkFixture LogIn(string device)
    {
        var game = new NetworkFixture(
            _server.Address, Path.Combine(_folder, device), new() { ["enable_web_socket"] = true }, new() { ["state_migration_mode"] = "phase2On" },
            new DataModelInstaller(), new StatesInstaller(), new HoleDataInstaller(),
            new TutorialsInstaller(), new DynamicCurrencyInstaller(), new DynamicBalanceInstaller(), new MiniGameLiveOpInstaller(), new VanityInstaller());
        foreach (var model in game.Get<IDataModel[]>())
            game.Complete(model.Load());
        var login = game.Get<ILoginService>();
        Assert.True(game.Complete(login.RegisterDevice(Device)));
        var result = game.Complete(login.LoginWithSocialToken(true, new BackendSocialLoginDetailsData("google", "test:anna", "1", 1, "app load")))!;
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        game.Get<IWebSocketConnectionService>().OpenConnection();
        var isPulled = game.Complete(game.Get<IStateReplicator>().PullState(result.ProgressInfo!, PlayerData.Progress));
        Assert.True(isPulled, SignalBus.Get<ReplicatedStateFetchFinishedSignal>().GetLast(null!).Msg + "\n" + string.Join('\n', _errors));
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        return game;
    }

    private sealed class HoleDataInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<HoleGameDataModel>().AsInterfaces().AsSelf().Single();
    }
}
