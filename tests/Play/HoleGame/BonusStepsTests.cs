/*
 * Checks when the hint of a bonus level goes away and that it then reports its end exactly once.
 * The constructor opens the steps on a test screen, counts the clicked signal in _completed and
 * notes the canvas's finished event in _isClosed. Each test then sends one signal, lets the screen
 * run and compares both fields. The signals are reached through the static SignalBus, so Dispose
 * must take the counter off again before the screen goes.
 */
using Modules.HoleGame.Runtime.Tutorials;
using Modules.HoleGame.Runtime.Tutorials.View;
using Nelvora.Core.Signals;
using Nelvora.Game.Gallery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Lobby.Tutorials;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>Anything that remains would cover the lobby, and block everything at the start of the next level.</summary>
public sealed class BonusStepsTests : IDisposable
{
    private readonly ScreenHost _screen = new();
    private int _completed;
    private bool _isClosed;

    public BonusStepsTests()
    {
        SignalBus.Get<HoleGameBonusLevelTutorialClickedSignal>().Subscribe(Count);
        _screen.Open<BonusSteps>().SceneObject.Get<LobbyTutorialCanvas>()!.OnTutorialFinishedEvent += () => { _isClosed = true; };
        _screen.Game.Run(3);
    }

    public void Dispose()
    {
        SignalBus.Get<HoleGameBonusLevelTutorialClickedSignal>().Unsubscribe(Count);
        _screen.Dispose();
    }

    [Fact]
    public void TheHintStaysUntilThePlayerHasBegun()
    {
        // Three seconds have already passed in the constructor, so this proves that time alone
        // doesn't close the hint.
        Assert.True(_screen.Shows("Swallow as many coins as you can!"));
        Assert.False(_isClosed);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _screen.Game.Run(3);
        Assert.Equal((1, true), (_completed, _isClosed));
    }

    /// <summary>
    /// The player gives no input here, yet the tutorial still counts as completed.
    /// </summary>
    [Fact]
    public void LeavingTheLevelClosesItsHints()
    {
        SignalBus.Get<HoleGameLevelUnloadSignal>().Invoke();
        _screen.Game.Run(3);
        Assert.Equal((1, true), (_completed, _isClosed));
    }

    private void Count() => _completed++;
}
