/*
 * Runs the real client inside a test, from loading the device's files to a finished login. The
 * constructor builds a NetworkFixture, loads the data models and then calls LogIn, which also
 * pulls the player's state from the backend. Afterwards a test calls Earn to add progress, waits
 * with UntilAllIsKept, UntilAllIsSent or SendAll, and compares Owned. Another instance with the
 * same device folder continues from what was kept there.
 */
using Core.Data.Runtime;
using Core.Signal;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Balance;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.PendingRewards.Data;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.Tutorial;
using Quillfen.Nelvora.VanityIsland.Runtime;
using RealtimeNotification.Runtime.Connection;

namespace Nelvora.Game.Tests.Replication;

/// <summary>One run of the game on a device. The player is always Anna, and she has the same amount of everything.</summary>
internal sealed class OnlineGame : IDisposable
{
    private readonly NetworkFixture _game;
    private readonly TutorialsDataModel _tutorials;
    private readonly HoleGameDataModel _hole;

    public OnlineGame(Uri backend, string device, string mode = StateConst.Phase2OnMode)
    {
        ReflectionUtility.Register(typeof(UIContainer).Assembly, typeof(PlayerData).Assembly);
        _game = new NetworkFixture(
            backend, device, new() { ["enable_web_socket"] = true, ["enable_offline_buffer_v2"] = true },
            new()
            {
                ["state_migration_mode"] = mode,
                ["web_socket_next_connection_timeout"] = "0",
                ["offline_buffer_whitelist"] = "requestsAggregator.putStates",
            },
            new DataModelInstaller(), new StatesInstaller(), new DataInstaller(),
            new TutorialsInstaller(), new MiniGamesDataInstaller(), new VanityInstaller());
        // What the device kept must be loaded before LogIn, which hands the local Progress to
        // PullState. Levels won offline would be missing from it otherwise.
        foreach (var model in _game.Get<IDataModel[]>())
            _game.Complete(model.Load());
        (_tutorials, _hole) = (_game.Get<TutorialsDataModel>(), _game.Get<HoleGameDataModel>());
        LogIn();
    }

    /// <summary>How many of each she has, in the shared record and in separate files.</summary>
    public int[] Owned =>
    [
        PlayerData.Progress, PlayerData.Coin, LifeSystemData.Instance.model.lifeQueue,
        PendingAcknowledgmentRewardsData.Instance.model.RewardsIdentifiers!.Count, _tutorials.Data.Tutorials.Count, _hole.TotalStarsAmount,
    ];

    /// <summary>
    /// Adds one to each number in Owned. A new player starts at 0, so after three calls all are 3.
    /// </summary>
    public void Earn()
    {
        _game.Get<LevelPrizes>().Keep(static () => PlayerData.Coin++);
        PlayerData.Progress++;
        LifeSystemData.Instance.model.lifeQueue++;
        LifeSystemData.SaveData();
        PendingAcknowledgmentRewardsData.Instance.model.RewardsIdentifiers!.Add($"{PlayerData.Progress}");
        PendingAcknowledgmentRewardsData.SaveData();
        // Progress has already gone up, so each call uses a new name: 1, then 2. Setting the same
        // tutorial again wouldn't raise the count.
        _tutorials.SetFtueState($"{PlayerData.Progress}", true);
        _hole.AddStars(1);
        _game.Host.RunFrame(1 / 60f);
    }

    /// <summary>
    /// Waits only for the writes on the device, so it also ends while the backend is down.
    /// </summary>
    public void UntilAllIsKept() => _game.Complete(_game.Get<StateDataModelProvider.Factory>().Create().Written());

    /// <summary>
    /// Ends at once if no versions are recorded, as All accepts an empty list. Otherwise a running
    /// backend is needed.
    /// </summary>
    public void UntilAllIsSent() =>
        _game.Until(() => StatesVersionData.Instance.model is var versions && versions.Versions.Keys.All(name => !versions.IsUnsent(name)));

    /// <summary>
    /// Sends now, also in modes that wait to be asked. The backend answers in order, so a later answer means that it has handled everything.
    /// </summary>
    public void SendAll()
    {
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        _game.Complete(UntilAnswered());

        async Task UntilAnswered()
        {
            while (!(await _game.Get<IStatesRepository>().RequestStates()).IsSuccess)
                await Wait.NextFrame();
        }
    }

    public void Dispose() => _game.Dispose();

    private void LogIn()
    {
        var login = _game.Get<ILoginService>();
        Assert.True(_game.Complete(login.RegisterDevice(new(96, true, 975, 450, "", "True", "False", 8, "en", "", "system"))));
        // The same test token on each device leads to the same player, which is how a second
        // device finds the progress of the first.
        var result = _game.Complete(login.LoginWithSocialToken(true, new BackendSocialLoginDetailsData("google", "test:anna", "1", 1, "app load")))!;
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        _game.Get<IWebSocketConnectionService>().OpenConnection();
        // The pull has to finish before the two signals below announce the progress and the login.
        // If it fails, the test ends with the message of the last fetch signal, if there is one.
        var isPulled = _game.Complete(_game.Get<IStateReplicator>().PullState(result.ProgressInfo!, PlayerData.Progress));
        Assert.True(isPulled, SignalBus.Get<ReplicatedStateFetchFinishedSignal>().GetLast(null!)?.Msg);
        SignalBus.Get<ProgressFetchedSignal>().Invoke();
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
    }

    private sealed class DataInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            // Gives the same instance whether it is asked for by interface or by type. The
            // constructor needs the latter.
            container.Bind<HoleGameDataModel>().AsInterfaces().AsSelf().Single();
            container.Bind<DynamicCurrencyBalanceData>().AsInterfaces().AsSelf().Single();
            container.Bind<DynamicCurrencyStateService>().AsInterfaces().Single();
        }
    }
}
