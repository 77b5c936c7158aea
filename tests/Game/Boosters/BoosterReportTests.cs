/*
 * Checks that a failing analytics sender doesn't break the code that raises booster signals. The
 * test class is itself the sender: it counts each attempt and throws. Both reporters are
 * initialized first, so that they hear the two signals raised after it.
 */
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.Prebooster;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Boosters;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.Boosters;

public sealed class BoosterReportTests : IAnalyticsWrapperSender
{
    private int _tries;

    [Fact]
    public async Task AFailedReportDoesntPreventTheUseOfABooster()
    {
        using var host = new GameHost();
        var sender = new OutsideSender();
        var events = new EventMaker(this, sender, sender);
        GameService[] reporters =
        [
            new BoosterInventoryAnalyticsService(events, null!, null!, null!, new FakeLogger()),
            new PreboosterAnalyticService(events, null!, null!, null!, null!, null!, new FakeLogger()),
        ];
        foreach (var reporter in reporters)
            await reporter.InitializeAsync();
        SignalBus.Get<BoosterUnlockedSignal>().Invoke(new(BoosterType.Magnet));
        SignalBus.Get<PreboosterUnSelectedSignal>().Invoke(PreBoosterKind.Lightning);
        foreach (var reporter in reporters)
            await reporter.DeinitializeAsync();
        // Two attempts show that both reports got as far as the sender. An exception that came out
        // of Invoke would have ended the test before this line.
        Assert.Equal(2, _tries);
    }

    void IAnalyticsWrapperSender.SendEvent(IAnalyticsEvent analyticsEvent)
    {
        // Counted before the throw, so that a failed attempt is seen too.
        _tries++;
        throw new IOException("no room");
    }
}
