/*
 * Covers the order of steps in a flow, killing a flow, timed steps and changes of state. Steps and
 * states write their names into one list, and the tests compare that list with the expected order.
 * xUnit creates the class anew for each test, so the list starts empty.
 */
using Nelvora.Core.Flows;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;

namespace Nelvora.Core.Tests.Flows;

public class FlowTests
{
    private readonly List<string> _told = [];

    [Fact]
    public void AFlowWithinAFlowEndsBeforeTheNextStepBegins()
    {
        var inner = Flow(Told("a"), Told("b"));
        Flow(inner, Told("c")).Start(() => _told.Add("end"));
        Assert.Equal(["a", "b", "c", "end"], _told);
    }

    [Fact]
    public void AKilledFlowEndsWithTheStepThatRuns()
    {
        // The step hands out its callback instead of calling it, so it runs until the test calls
        // finish.
        Action? finish = null;
        var flow = Flow(Told("first"), new FlowElement(done => finish = done), Told("never"));
        flow.Start(() => _told.Add("end"));
        // Kill doesn't cut off the running step. Once that ends, the flow skips "never" and still
        // reports its end.
        flow.Kill();
        Assert.Equal(["first"], _told);
        finish!();
        Assert.Equal(["first", "end"], _told);
    }

    [Fact]
    public void AMotionWaitsForItsTurnAndAPauseForRealTime()
    {
        using var host = new GameHost();
        host.Clock.Scale = 0.5f;
        var value = 0f;
        var motion = Move.Value(0, 1, 1, to => value = to).Completed(() => _told.Add("replaced"));
        Flow(FlowManager.GetDelay(1, () => _told.Add("paused")), motion.GetTweenFlowElement()).Start(() => _told.Add("end"));
        // The pause of 1 ignores the clock's scale and is over by 1.2. A motion that hadn't waited
        // for its turn would have run for 1.2 * 0.5 = 0.6 by then, beyond the range allowed below.
        // The motion's own Completed callback gives way to the flow's, so "replaced" is never
        // told.
        host.Run(0.9f);
        Assert.Empty(_told);
        host.Run(0.3f);
        Assert.Equal(["paused"], _told);
        Assert.InRange(value, 0, 0.5f);
        host.Run(2);
        Assert.Equal(["paused", "end"], _told);
    }

    [Fact]
    public void AStateLeavesBeforeTheNextEnters()
    {
        var machine = new StateMachine<Named>(new Container());
        var (day, night) = (new Day(_told), new Night(_told));
        machine.AddState(day);
        machine.AddState(night);
        machine.Initialize(day);
        day.EndDay();
        Assert.Same(night, machine.CurrentState);
        // States are found by their exact type, so the shared base class matches neither, and the
        // failed change calls no OnExit.
        Assert.Throws<KeyNotFoundException>(machine.ChangeStateTo<Named>);
        Assert.Equal(["Day after ", "Day to Night", "Night after Day"], _told);
    }

    private static FlowManager Flow(params IFlowElement[] steps)
    {
        var flow = new FlowManager();
        foreach (var step in steps)
            flow.Append(step);
        return flow;
    }

    /// <summary>
    /// Calls done at once, so a flow of such steps ends within Start.
    /// </summary>
    private FlowElement Told(string name) => new(done =>
    {
        _told.Add(name);
        done();
    });

    private abstract class Named(List<string> told) : State
    {
        public override void OnEnter(State? previousState) => told.Add($"{GetType().Name} after {previousState?.GetType().Name}");
        public override void OnExit(State nextState) => told.Add($"{GetType().Name} to {nextState.GetType().Name}");
    }

    private sealed class Day(List<string> told) : Named(told)
    {
        public void EndDay() => StateMachine!.ChangeStateTo<Night>();
    }

    private sealed class Night(List<string> told) : Named(told);
}
