/*
 * Checks the life of a single GameAction and of the two kinds that wrap others, one for groups and
 * one for limited repeats. The tests call Run, Cancel and Complete by hand and compare what was
 * written to _told, mostly by the Plain action. The order of the entries matters as much as their
 * number.
 */
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Core.Tests.Actions;

public sealed class GameActionTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _told = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ARunningActionIsInterruptedAndStillCompletes()
    {
        var action = new Plain(_told);
        action.Run();
        // Cancelling a running action only interrupts it. It ends with Complete, and whatever is
        // called after that tells nothing more.
        action.Cancel();
        Assert.Equal((true, "interrupted"), (action.IsRunning, string.Join(",", _told)));
        action.Complete();
        action.Complete();
        action.Cancel();
        Assert.Equal(["interrupted", "completed", "disposed"], _told);
    }

    [Fact]
    public void OneThatWasCancelledTellsSoAgainWhenItIsStarted()
    {
        var action = new Plain(_told);
        action.Cancel();
        action.Complete();
        // The action is already disposed, so starting it only repeats "cancelled", without
        // disposing it twice.
        action.Run();
        Assert.Equal(["cancelled", "disposed", "cancelled"], _told);
    }

    [Fact]
    public void AGroupEndsWithItsLastMemberAndACancelledOneDoesNotEndItEarly()
    {
        var (a, b, c) = (new Plain([]), new Plain([]), new Plain([]));
        var group = new ParallelRunningGameAction([a, b, c], 0);
        group.Completed += _ => _told.Add("group");
        // A member may drop out before the group has started. The group then waits for the other
        // two only.
        a.Cancel();
        Assert.Empty(_told);
        group.Run();
        b.Complete();
        Assert.Empty(_told);
        c.Complete();
        Assert.Equal(["group"], _told);
    }

    [Fact]
    public void AMemberThatFailsDoesNotKeepTheOthersFromPlaying()
    {
        var other = new Plain([]);
        var group = new ParallelRunningGameAction([other, new Failing()], 0);
        group.Completed += _ => _told.Add("group");
        group.Run();
        // The failed member counts as ended and its exception does not leave Run, so the group now
        // waits for the other one alone.
        Assert.Equal((true, 0), (other.IsRunning, _told.Count));
        other.Complete();
        Assert.Equal(["group"], _told);
    }

    [Fact]
    public void AFrequentActionShowsOnItsAttemptsUntilItIsCapped()
    {
        var shown = new List<int>();
        for (var attempt = 1; attempt <= 9; attempt++)
        {
            var now = attempt;
            // Each attempt makes a new object, so the counts are kept under the name "invite". The
            // first showing is at attempt 3, then at every second one: 5 and 7. Attempt 9 would be
            // next, but three showings are the cap.
            new FrequencyGameAction("invite", new RunCallbackGameAction(0, () => shown.Add(now)), frequency: 2, firstRun: 3, capping: 3, 0).Run();
        }
        Assert.Equal([3, 5, 7], shown);
        Assert.Equal(3, FrequencyGameAction.GetShownCount("invite"));
    }

    private sealed class Failing() : GameAction(0)
    {
        public override void Run() => throw new InvalidDataException();
    }

    private sealed class Plain : GameAction
    {
        private readonly List<string> _told;
        public Plain(List<string> told) : base(0)
        {
            _told = told;
            Completed += _ => told.Add("completed");
            Cancelled += _ => told.Add("cancelled");
        }
        public override void OnInterrupted() => _told.Add("interrupted");
        public override void Dispose() => _told.Add("disposed");
    }
}
