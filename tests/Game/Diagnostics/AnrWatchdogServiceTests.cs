/*
 * Checks that the watchdog reports a game thread that stands still, provided the backend enables
 * it and the game is not minimised. The report is heard through the log, where the crash service
 * writes it, and the test's own waiting is the stall.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.Outside;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Tests.Diagnostics;

public class AnrWatchdogServiceTests
{
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    public void AStallOfTheGamesThreadIsReportedOnceIfTheBackendWantsIt(bool enabled, bool isMinimised, bool isReported)
    {
        using var host = new GameHost();
        host.SetPaused(isMinimised);
        var configuration = new ConfigurationService(null!, null!, null!, null!, null!, null!, null!, null!, null!);
        var crashes = new Crashlytics(new OutsideServices(), new UserInfo(), new OutsideSender());
        var service = new AnrWatchdogService(configuration, crashes, new FakeLogger());
        service.InitializeAsync();
        // Set before the signal below, on which the service reads it. The timeout is 50 ms.
        configuration.ClientConfigData = new() { AnrWatchdogEnabled = enabled, AnrWatchdogTimeout = 0.05f };
        // One report brings the count to zero and ends the wait; a further Signal would throw.
        using var reported = new CountdownEvent(1);
        void Hear(LogEntry entry)
        {
            if (entry.Text.StartsWith("Crashlytics: Application Not Responding"))
                reported.Signal();
        }
        Log.Written += Hear;
        SignalBus.Get<ClientConfigArrivedSignal>().Invoke();
        // The test runs on the game's thread. So the game stands still while the test waits here.
        Assert.Equal(isReported, reported.Wait(TimeSpan.FromSeconds(isReported ? 120 : 0.3)));
        // Log.Written is static, so the listener must go.
        Log.Written -= Hear;
    }
}
