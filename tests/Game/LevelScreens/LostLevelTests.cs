using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.LevelScreens;

/// <summary>The whole game, without a window: a player loses the first level.</summary>
public sealed class LostLevelTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    private readonly GameHost _host = new();
    private readonly Finger _finger;

    public LostLevelTests()
    {
        _host.Part<GameFolders>().Use(_folder);
        _ = _host.Part<Pointer>();
        _finger = new Finger(_host);
        ReflectionUtility.Register(typeof(GameScenes).Assembly, typeof(NelvoApplication).Assembly);
        Templates.Scan(typeof(GameScenes).Assembly);
        GameScenes.Define(_host);
        Core.StartUp.StartUp.HookInto(_host);
        _host.Start();
        Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
    }

    public void Dispose()
    {
        NelvoApplication.Shutdown().Forget();
        _host.Run(0.1f);
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void TimeCanBeBoughtAndGivingUpCostsOneLife()
    {
        (PlayerData.Coin, LifeSystemData.CurrentLifeCount) = (30, 5);
        Lose();
        _finger.Tap("More time");
        Until(() => LevelManager.Instance!.levelState == LevelState.InLevel);
        Assert.Equal((10, 5), (PlayerData.Coin, LifeSystemData.CurrentLifeCount));

        Lose();
        _finger.Tap("More time");
        _host.Run(1);
        Assert.Equal((LevelState.LevelFailed, 10), (LevelManager.Instance!.levelState, PlayerData.Coin));
        _finger.Tap("close");
        _host.Run(1);
        _finger.Tap("close");
        Until(() => _finger.Sees("Try again"));
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
        _host.Run(1);
        _finger.Tap("Try again");
        Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
    }

    private void Lose()
    {
        _host.Run(2);
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
        Until(() => _finger.Sees("More time"));
        _host.Run(1);
    }

    private void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        _host.RunFrame(0.02f);
        return condition();
    }, 20_000), $"the screen says: {string.Join(", ", _finger.Texts())}");
}
