/*
 * Checks two ways in which a signal on the shared SignalBus leads to more work: TriggersBus turns
 * it into a named trigger for listeners, and SignalCommandMap runs commands for it. The helper
 * classes write what happens to them into the static list Told, so each test clears it first and
 * then compares the whole list, order included.
 */
using Core.CommandNS;
using Nelvora.Core.Signals;
using Nelvora.Core.Tests.Foundation;
using Quillfen.Nelvora.TriggerResolver;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Core.Tests.Triggers;

public class TriggersBusTests
{
    private static readonly List<string> Told = [];

    [Fact]
    public void ListenersMayListenAnewWhileTheyAreCalled()
    {
        Told.Clear();
        FakeLogger.Lines.Clear();
        var bus = new TriggersBus(new FakeLogger(), new Metrics());
        bus.InitializeAsync();
        var listener = new Restless(bus);
        bus.Listen(listener, ["OOC", "unknown", "MagnetButton"]);
        SignalBus.Get<OutOfCoinsSignal>().Invoke();
        SignalBus.Get<Modules.Booster.Scripts.MagnetButtonSignal>().Invoke();
        bus.DeinitializeAsync();
        SignalBus.Get<OutOfCoinsSignal>().Invoke();
        // The listener hears OOC and then swaps its names for OOC alone, so MagnetButton only
        // reaches the metrics. The last signal comes after DeinitializeAsync and adds nothing.
        Assert.Equal(["OOC", "client_triggers_triggered OOC", "client_triggers_triggered MagnetButton"], Told);
        Assert.Contains("unknown", Assert.Single(FakeLogger.Lines));
    }

    [Fact]
    public void AMappedSignalRunsItsCommandsWithItsPayload()
    {
        Told.Clear();
        var map = new SignalCommandMap();
        map.Map<Bought>().To<Note>().To<Note>();
        Assert.Same(map.Map<Bought>(), map.Map<Bought>());
        SignalBus.Get<Bought>().Invoke(5, "x");
        // Note is mapped twice but runs once, and its constructor takes 5 and "x" from the signal.
        Assert.Equal(["5 x"], Told);
    }

    private sealed class Bought : Signal<int, string>;
    private sealed class Note(int amount, string what) : ICommand { public void Execute() => Told.Add($"{amount} {what}"); }

    private sealed class Restless(TriggersBus bus) : ITriggerListener
    {
        public void OnTriggerInvoked(string triggerName)
        {
            Told.Add(triggerName);
            bus.UnListen(this);
            bus.Listen(this, ["OOC"]);
        }
    }

    private sealed class Metrics : IMetricsReporter
    {
        public void Send(string name, params MetricDimension[] dimensions) => Told.Add($"{name} {dimensions[0].Value}");
        public void Send(string name, float value, params MetricDimension[] dimensions) => Send(name, dimensions);
    }
}
