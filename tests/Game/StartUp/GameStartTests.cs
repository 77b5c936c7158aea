/*
 * Starts the whole game without a window and checks its way to the managers' scene, its pause and
 * its restart. Every test calls Start and then RunToTheGame, because the container, the sounds and
 * the signals are only examined once that scene is active. WholeGame owns the host and collects
 * the errors that are reported meanwhile.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.StartUp;

public sealed class GameStartTests : IDisposable
{
    private readonly WholeGame _game = new();

    private GameHost Host => _game.Host;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheGameGetsFromItsFirstSceneToItsManagers()
    {
        _game.Start();
        RunToTheGame();
        Assert.True(_game.Errors.Count == 0, string.Join("\n", _game.Errors));
        Assert.Equal(LoadingChain.ManagersScene, Host.Part<SceneLoader>().ActiveName);
        // One of the shipped switches: they must be there before the settings ask.
        Assert.True(NelvoApplication.RootContainer.Resolve<IHoleGameConfigService>().GeneralLevelConfig!.StartLevelZoomEnabled);
        Assert.NotNull(MusicManager.Instance?.lobbyMusicPlayer.musicPlayer.Clip);
        // Music may be playing already, so the sound is measured as one voice more than before.
        var voices = Host.Part<AudioPlayer>().VoiceCount;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);
        Assert.Equal(voices + 1, Host.Part<AudioPlayer>().VoiceCount);
    }

    [Fact]
    public void TheGameStandsStillWhileThePlayerIsAway_AndIsTold()
    {
        var told = new List<bool>();
        _game.Start();
        RunToTheGame();
        SignalBus.Get<OnApplicationPauseSignal>().Subscribe(told.Add);
        Host.SetPaused(true);
        // Read after the pause has begun. Running the host for another second must not move the
        // clock.
        var now = Host.Clock.Now;
        Host.Run(1);
        Assert.Equal(now, Host.Clock.Now);
        Host.SetPaused(false);
        // Stays subscribed until the game has resumed, since both true and false are expected.
        // Both uses of told.Add give equal delegates.
        SignalBus.Get<OnApplicationPauseSignal>().Unsubscribe(told.Add);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void ARestartRepeatsTheStart_EvenWhenStepsFail()
    {
        _game.Start();
        RunToTheGame();
        var (first, log) = (NelvoApplication.RootContainer, StartLog.Lines);
        // Fails while the restart is being announced, which must not keep the game from
        // restarting.
        SignalBus.Get<GameRestartSignal>().Subscribe(Fail);
        new RestartGameCommand("missing_levels").Execute();
        // A second request right after the first must not announce another restart: the listener
        // is still subscribed, yet exactly one error is expected.
        new RestartGameCommand("twice").Execute();
        SignalBus.Get<GameRestartSignal>().Unsubscribe(Fail);
        // The old managers' scene is still active at first. Without waiting for it to go,
        // RunToTheGame would be satisfied at once and the checks would see the old game.
        _game.Until(() => Host.Part<SceneLoader>().ActiveName != LoadingChain.ManagersScene);
        RunToTheGame();
        Assert.True(_game.Errors.Count == 1 && _game.Errors[0].Contains("a listener fails"), string.Join("\n", _game.Errors));
        // A new container, the same log lines and a single UIContainer show that the start ran
        // again in full and left no second interface behind.
        Assert.NotSame(first, NelvoApplication.RootContainer);
        Assert.Equal(log, StartLog.Lines);
        Assert.Equal(LoadingChain.ManagersScene, Host.Part<SceneLoader>().ActiveName);
        Assert.Single(Host.World.FindAll<UIContainer>(includeInactive: true));
    }

    private static void Fail() => throw new InvalidDataException("a listener fails");

    private void RunToTheGame()
    {
        _game.Until(() => Host.Part<SceneLoader>().ActiveName == LoadingChain.ManagersScene);
        // The scene's name changes before its objects have had time to run, so the game gets a
        // further second.
        Host.Run(1);
    }
}
