using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.StartUp;

public sealed class GameStartTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("nelvora");
    private readonly GameHost _host = new();
    private readonly List<string> _errors = [];

    public GameStartTests()
    {
        Log.Written += Note;
        _host.Failed += Log.Exception;
        ReflectionUtility.Register(typeof(GameScenes).Assembly, typeof(NelvoApplication).Assembly);
        Templates.Scan(typeof(GameScenes).Assembly);
        _host.Part<GameFolders>().Use(_folder.FullName);
        GameScenes.Define(_host);
        Core.StartUp.StartUp.HookInto(_host);
    }

    public void Dispose()
    {
        Log.Written -= Note;
        _host.End();
        _folder.Delete(recursive: true);
    }

    [Fact]
    public void TheGameGetsFromItsFirstSceneToItsManagers()
    {
        _host.Start();
        RunToTheGame();
        Assert.True(_errors.Count == 0, string.Join("\n", _errors));
        Assert.Equal(LoadingChain.ManagersScene, _host.Part<SceneLoader>().ActiveName);
        // One of the shipped switches: they must be there before the settings ask.
        Assert.True(NelvoApplication.RootContainer.Resolve<IHoleGameConfigService>().GeneralLevelConfig!.StartLevelZoomEnabled);
        Assert.NotNull(MusicManager.Instance?.lobbyMusicPlayer.musicPlayer.Clip);
        var voices = _host.Part<AudioPlayer>().VoiceCount;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);
        Assert.Equal(voices + 1, _host.Part<AudioPlayer>().VoiceCount);
    }

    [Fact]
    public void TheGameStandsStillWhileThePlayerIsAway_AndIsTold()
    {
        var told = new List<bool>();
        _host.Start();
        RunToTheGame();
        SignalBus.Get<OnApplicationPauseSignal>().Subscribe(told.Add);
        _host.SetPaused(true);
        var now = _host.Clock.Now;
        _host.Run(1);
        Assert.Equal(now, _host.Clock.Now);
        _host.SetPaused(false);
        SignalBus.Get<OnApplicationPauseSignal>().Unsubscribe(told.Add);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void ARestartRepeatsTheStart_EvenWhenStepsFail()
    {
        _host.Start();
        RunToTheGame();
        var (first, log) = (NelvoApplication.RootContainer, StartLog.Lines);
        SignalBus.Get<GameRestartSignal>().Subscribe(Fail);
        new RestartGameCommand("missing_levels").Execute();
        new RestartGameCommand("twice").Execute();
        SignalBus.Get<GameRestartSignal>().Unsubscribe(Fail);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            _host.RunFrame(0.02f);
            return _host.Part<SceneLoader>().ActiveName != LoadingChain.ManagersScene;
        }, 20_000));
        RunToTheGame();
        Assert.True(_errors.Count == 1 && _errors[0].Contains("a listener fails"), string.Join("\n", _errors));
        Assert.NotSame(first, NelvoApplication.RootContainer);
        Assert.Equal(log, StartLog.Lines);
        Assert.Equal(LoadingChain.ManagersScene, _host.Part<SceneLoader>().ActiveName);
        Assert.Single(_host.World.FindAll<UIContainer>(includeInactive: true));
    }

    private static void Fail() => throw new InvalidDataException("a listener fails");

    /// <summary>Levels are read from the disk meanwhile: that takes real time.</summary>
    private void RunToTheGame()
    {
        Assert.True(SpinWait.SpinUntil(() =>
        {
            _host.RunFrame(0.02f);
            return _host.Part<SceneLoader>().ActiveName == LoadingChain.ManagersScene;
        }, 20_000));
        _host.Run(1);
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _errors.Add(entry.Text + entry.Stack);
    }
}
