/*
 * Checks a countdown that follows the device clock and a throttler that counts ticks. The runner
 * is driven by the host's tick phase, so running the host moves the countdown, while the throttler
 * is ticked by hand.
 */
using Core;
using Modules.NelvoRoyale.Scripts.Logic;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Tests.Ticking;

public sealed class TickerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly UpdateRunner _runner = new();

    public TickerTests() => _host.On(FramePhase.Tick, _runner.Tick);

    public void Dispose()
    {
        // The offset is static and would shift the clock of later tests.
        DeviceClock.Offset = TimeSpan.Zero;
        _runner.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void TheCallComesOnceAlsoWhenTheGameWasAway()
    {
        var calls = 0;
        using var ticker = new Ticker { OnTimeUp = () => calls++ };
        ticker.Start(100);
        _host.Run(3);
        Assert.Equal(0, calls);
        // Jumps 120 seconds ahead, past the 100 of the countdown. The time missed yields one call,
        // after which the ticker is off. Starting with 0 calls nothing.
        DeviceClock.Offset = TimeSpan.FromSeconds(120);
        _host.Run(3);
        Assert.Equal((1, false), (calls, ticker.Enabled));
        ticker.Start(0);
        _host.Run(2);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void OnlyTheLastOfABurstIsCarriedOut()
    {
        var done = new List<string>();
        var throttler = new Throttler<string>(done.Add);
        throttler.Throttle("a");
        for (var i = 0; i < 9; i++)
            throttler.Tick();
        // Nine ticks are not enough to carry out "a", so "b" replaces it. Twenty more carry out
        // "b", and only once.
        throttler.Throttle("b");
        for (var i = 0; i < 20; i++)
            throttler.Tick();
        Assert.Equal(["b"], done);
    }
}
