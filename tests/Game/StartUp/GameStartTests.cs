using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.StartUp;

public sealed class GameStartTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _errors = [];

    public GameStartTests()
    {
        Log.Written += Note;
        _host.Failed += Log.Exception;
        ReflectionUtility.Register(typeof(GameScenes).Assembly, typeof(NelvoApplication).Assembly);
        Templates.Scan(typeof(GameScenes).Assembly);
        GameScenes.Define(_host);
        Core.StartUp.StartUp.HookInto(_host);
    }

    public void Dispose()
    {
        Log.Written -= Note;
        // Services that still listen would hear the next test.
        if (NelvoApplication.RootContext != null)
            NelvoApplication.Shutdown().Forget();
        _host.Run(0.1f);
        _host.Dispose();
    }

    [Fact]
    public void TheGameGetsFromItsFirstSceneToItsManagers()
    {
        _host.Start();
        _host.Run(2);
        Assert.True(_errors.Count == 0, string.Join("\n", _errors));
        Assert.Equal(LoadingChain.ManagersScene, _host.Part<SceneLoader>().ActiveName);
    }

    [Fact]
    public void ARestartRepeatsTheStart_EvenWhenStepsFail()
    {
        _host.Start();
        _host.Run(2);
        var (first, log) = (NelvoApplication.RootContainer, StartLog.Lines);
        SignalBus.Get<GameRestartSignal>().Subscribe(static () => throw new InvalidDataException("a listener fails"));
        new RestartGameCommand("missing_levels").Execute();
        new RestartGameCommand("twice").Execute();
        _host.Run(2);
        Assert.Contains("a listener fails", Assert.Single(_errors));
        Assert.NotSame(first, NelvoApplication.RootContainer);
        Assert.Equal(log, StartLog.Lines);
        Assert.Equal(LoadingChain.ManagersScene, _host.Part<SceneLoader>().ActiveName);
        Assert.Single(_host.World.FindAll<UIContainer>(includeInactive: true));
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _errors.Add(entry.Text + entry.Stack);
    }
}
