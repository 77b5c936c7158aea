/*
 * Loses the first level twice in the running game and follows coins and lives through buying time,
 * giving up and restarting. The constructor returns once the level is being played. After that
 * Lose raises the loss, the finger taps the answers, and Until and Run let the game go on in
 * between.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Tests.StartUp;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>The whole game, without a window: a player loses the first level.</summary>
public sealed class LostLevelTests : IDisposable
{
    private readonly RunningGame _game = new();

    public LostLevelTests() => _game.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TimeCanBeBoughtAndGivingUpCostsOneLife()
    {
        (PlayerData.Coin, LifeSystemData.CurrentLifeCount) = (30, 5);
        // The first purchase takes 20 of the 30 coins and no life.
        Lose();
        _game.Finger.Tap("More time");
        _game.Until(() => LevelManager.Instance!.levelState == LevelState.InLevel);
        Assert.Equal((10, 5), (PlayerData.Coin, LifeSystemData.CurrentLifeCount));

        // The 10 coins left don't pay for more time: the level stays failed and the coins stay
        // too.
        Lose();
        _game.Finger.Tap("More time");
        _game.Host.Run(1);
        Assert.Equal((LevelState.LevelFailed, 10), (LevelManager.Instance!.levelState, PlayerData.Coin));
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        _game.Finger.Tap("close");
        _game.Until(() => _game.Finger.Sees("Restart"));
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
        _game.Host.Run(1);
        _game.Finger.Tap("Restart");
        _game.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
        // The life was taken on giving up, so the restart must not take a second one.
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
    }

    private void Lose()
    {
        _game.Host.Run(2);
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
        _game.Until(() => _game.Finger.Sees("More time"));
        _game.Host.Run(1);
    }
}
