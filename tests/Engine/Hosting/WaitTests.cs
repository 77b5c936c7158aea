/*
 * Runs a real GameHost frame by frame and checks the waits, thread hops, joined tasks, restarts
 * and scene loads that depend on it. A test starts some work, lets the host run for a stretch of
 * game time and then looks at what has completed. Time passes only through RunFrame, Run and
 * Finish, so a wait that is looked at before such a call is still open. xUnit creates the class
 * anew for each test, which gives every test its own host, disposed afterwards.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Hosting;

public sealed class WaitTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ADelayOfZeroGoesOnInTheNextFrame()
    {
        var frames = new List<int>();
        async Task Work()
        {
            frames.Add(_host.Clock.Frame);
            await Wait.Seconds(0);
            frames.Add(_host.Clock.Frame);
            await Wait.Frames(3);
            frames.Add(_host.Clock.Frame);
        }
        // One frame goes first, so the work starts in frame 1. A delay of zero still costs one
        // frame (2), and three more frames lead to 5.
        _host.RunFrame(0.01f);
        Work().Forget();
        _host.Run(0.2f);
        Assert.Equal([1, 2, 5], frames);
    }

    [Fact]
    public void ScaledTimeStandsStillAndRealTimeGoesOn()
    {
        _host.Clock.Scale = 0;
        // Both waits begin while the scale is 0, so 0.2 s complete only the real one. At scale 2,
        // a further 0.06 s count as 0.12 s, which is enough for the scaled 0.1 s.
        var (scaled, real) = (Wait.Seconds(0.1), Wait.RealSeconds(0.1));
        _host.Run(0.2f);
        Assert.Equal((false, true), (scaled.IsCompleted, real.IsCompleted));
        _host.Clock.Scale = 2;
        _host.Run(0.06f);
        Assert.True(scaled.IsCompleted);
    }

    [Fact]
    public void WorkOfThePoolCanComeBack()
    {
        var threads = new List<bool>();
        async Task Work()
        {
            threads.Add(_host.Main.IsCurrent);
            await Wait.OnMain();
            threads.Add(_host.Main.IsCurrent);
        }
        // Task.Run begins the work on a pool thread, hence the first false. The host has to keep
        // serving its main thread meanwhile, or the second half could never run there.
        _host.Finish(Task.Run(Work));
        Assert.Equal([false, true], threads);
    }

    [Fact]
    public void AnErrorOfSentWorkComesBackToItsSender()
    {
        var error = new InvalidDataException();
        Exception? received = null;
        _host.Finish(Task.Run(() => received = Record.Exception(() => _host.Main.Send(_ => throw error, null))));
        Assert.Same(error, received);
    }

    [Fact]
    public async Task OneJoinFailsAtOnceTheOtherWaitsForAll()
    {
        var slow = new TaskCompletionSource();
        var broken = Task.FromException(new InvalidDataException());
        var quick = Tasks.AllOrFirstFailure([slow.Task, broken]);
        var patient = Tasks.All([slow.Task, broken]);
        _host.Run(0.1f);
        Assert.True(quick.IsFaulted);
        Assert.False(patient.IsCompleted);
        // The patient join has to wait for this second failure and then report both, not just the
        // one it had from the beginning.
        slow.SetException(new TimeoutException());
        _host.Run(0.1f);
        Assert.Equal(2, (await Assert.ThrowsAsync<AggregateException>(() => patient)).InnerExceptions.Count);
    }

    [Fact]
    public void ASoftRestartEndsWaitsAndObjectsAndStartsAgain()
    {
        var perRun = new PerRun<List<string>>(() => []);
        var starts = 0;
        _host.OnStart(StartMoment.AfterFirstScene, () => starts++);
        _host.Part<SceneSwitcher>().Define(new SceneDefinition("splash", () => new SceneObject("splash")));
        _host.Start();
        _host.Run(0.1f);
        perRun.Value.Add("old");
        // SurvivesLoads protects an object from a scene change, but not from a restart.
        var lost = _host.World.Add(new SceneObject("lost") { SurvivesLoads = true });
        var wait = Wait.Until(() => false);
        var token = _host.RunToken;

        _host.Restart();
        _host.Run(0.1f);

        Assert.True(wait.IsCanceled && token.IsCancellationRequested && !lost.Alive());
        Assert.Empty(perRun.Value);
        Assert.Equal((2, "splash", 1), (starts, _host.World.Root(0).Name, _host.World.RootCount));
    }

    [Fact]
    public void WorkOfTheProgramOutlivesASoftRestart()
    {
        _host.Part<SceneSwitcher>().Define(new SceneDefinition("splash", () => new SceneObject("splash")));
        _host.Start();
        var isDue = false;
        // The inner wait is created within the callback, which is what exempts it from the
        // cancelling that a restart does to plain waits.
        var work = Wait.AcrossRestarts(() => Wait.Until(() => isDue));
        _host.Restart();
        _host.Run(0.1f);
        Assert.False(work.IsCompleted);
        isDue = true;
        _host.Run(0.1f);
        Assert.True(work.IsCompletedSuccessfully);
    }

    [Fact]
    public void ASceneIsHeldBackUntilItIsLetGo()
    {
        var scenes = _host.Part<SceneSwitcher>();
        scenes.Define(new SceneDefinition("a", () => new SceneObject("a")), new SceneDefinition("b", () => new SceneObject("b")));
        _host.World.Add(new SceneObject("kept") { SurvivesLoads = true });
        scenes.Load("a");
        _host.Run(0.1f);
        var load = scenes.Load("b", holds: true);
        _host.Run(0.1f);
        // The load is ready, yet scene a stays active as long as activation is held.
        Assert.Equal((true, "a"), (load.IsReady, scenes.ActiveName));
        load.HoldsActivation = false;
        _host.Run(0.1f);
        Assert.Equal(["kept", "b"], [_host.World.Root(0).Name, _host.World.Root(1).Name]);
    }
}
