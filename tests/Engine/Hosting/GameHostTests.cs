/*
 * Drives a host by hand, for single frames or a span of time, and records what its hooks see. Each
 * case has its own host, as xUnit creates and disposes the class around it.
 */
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Tests.Hosting;

public sealed class GameHostTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void WorkOfOtherThreadsComesBackToTheGamesThread()
    {
        var thread = 0;
        async Task Work()
        {
            await Task.Run(() => { });
            thread = Environment.CurrentManagedThreadId;
        }
        _ = Work();

        // The rest of Work needs this very thread, so WaitFor has to keep the host running; simply
        // blocking here would wait forever.
        _host.WaitFor(() => thread != 0);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void PhysicsStepsFollowScaledTime()
    {
        var steps = 0;
        _host.On(FramePhase.Physics, () => steps++);
        _host.Run(1);
        // One second gives about 50 steps of 0.02 s, and rounding may cost one. The second at a
        // scale of 0 must not add another 50.
        Assert.InRange(steps, 49, 50);
        _host.Clock.Scale = 0;
        _host.Run(1);
        Assert.InRange(steps, 49, 50);
    }

    /// <summary>The backend needs as long as ever for its answer.</summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(5, 1, 1)]
    [InlineData(5, 3, 1 / 3f)]
    [InlineData(0, 1, 0)]
    public void TimeOutsideTheGameIsNeverHurried(float scale, float pace, float expected)
    {
        (_host.Clock.Scale, _host.Pace) = (scale, pace);
        var outside = 0f;
        _host.On(FramePhase.Tick, () => outside += _host.Clock.OutsideDelta);
        // Over one second, scales of 1 and 5 both sum to 1, a pace of 3 gives a third, and a scale
        // of 0 gives nothing.
        _host.Run(1);
        Assert.Equal(expected, outside, 0.001f);
    }

    [Fact]
    public void AnErrorInOneHookLeavesTheOthersRunning()
    {
        var (errors, ran) = (0, false);
        _host.Failed += _ => errors++;
        _host.On(FramePhase.Tick, () => throw new InvalidDataException());
        _host.On(FramePhase.Tick, () => ran = true);
        // RunFrame doesn't pass the exception on: it goes to Failed, and the hook registered after
        // the throwing one still runs.
        _host.RunFrame(0.01f);
        Assert.Equal((1, true), (errors, ran));
    }

    [Fact]
    public void AnyThreadMayAskForAPart()
    {
        for (var round = 0; round < 200; round++)
        {
            using var host = new GameHost();
            var start = new Barrier(6);
            var found = new IHostPart[6][];
            Parallel.For(0, 6, new ParallelOptions { MaxDegreeOfParallelism = 6 }, i =>
            {
                // The barrier lets the six requests start together, to provoke a race.
                // Parallel.For may use fewer than six threads, and without the timeout those would
                // wait forever.
                start.SignalAndWait(TimeSpan.FromMilliseconds(20));
                found[i] = [host.Part<One>(), host.Part<Two>(), host.Part<Three>(), host.Part<Four>()];
            });
            Assert.All(found, parts => Assert.Equal(found[0], parts));
        }
    }

    private class One : IHostPart
    {
        public void Attach(GameHost host) { }
    }

    private sealed class Two : One;
    private sealed class Three : One;
    private sealed class Four : One;
}
