/*
 * Shows that the session count rises with time played in frames and not with time spent paused.
 * The test pauses through the signal bus, moves the device clock two hours on, resumes, and then
 * plays long frames through the host.
 */
using Core;
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.Analytics;

public sealed class SessionTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose()
    {
        // The offset is static and would reach into later tests if it stayed.
        DeviceClock.Offset = TimeSpan.Zero;
        _host.Dispose();
    }

    /// <summary>While the window is minimised, the device's time goes on without any frames.</summary>
    [Fact]
    public async Task OnlyHalfAnHourOfPlayBeginsAnotherSession()
    {
        var analytics = new OutsideSender().BeginSession();
        await analytics.InitializeAsync();
        var first = analytics.UserData.AmountSession;
        SignalBus.Get<OnApplicationPauseSignal>().Invoke(true);
        DeviceClock.Offset = TimeSpan.FromHours(2);
        SignalBus.Get<OnApplicationPauseSignal>().Invoke(false);
        Assert.Equal(0, SessionsAfter(minutes: 29));
        // The played minutes add up: 29 + 2 = 31 is past the half hour.
        Assert.Equal(1, SessionsAfter(minutes: 2));
        await analytics.DeinitializeAsync();

        int SessionsAfter(int minutes)
        {
            // The limit is raised to the same length, so that one frame can carry all the minutes.
            _host.Clock.LongestFrame = minutes * 60;
            _host.RunFrame(minutes * 60);
            analytics.Tick();
            return analytics.UserData.AmountSession - first;
        }
    }
}
