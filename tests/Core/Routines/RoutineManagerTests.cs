/*
 * Runs routines on a simulated host and records what they do in a list, so that order and timing
 * can be compared exactly. Time moves only when the host is run. The tests cover delays on scaled
 * and unscaled time, routines bound to an owner, chains of routines, and routines started by name.
 */
using System.Collections;
using Nelvora.Core.Routines;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Tests.Routines;

public sealed class RoutineManagerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _told = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void DelaysFollowTheirOwnClockUntilTheyAreStopped()
    {
        // At half speed, 1.2 real seconds are 0.6 game seconds, so only the unscaled delay has
        // ended. After 2.2 they are 1.1 and the game delay follows. The stopped one would have
        // been due after 1 real second.
        _host.Clock.Scale = 0.5f;
        RoutineManager.DoAfterGivenTime(1, () => _told.Add("game"));
        RoutineManager.DoAfterGivenUnscaledTime(1, () => _told.Add("real"));
        RoutineManager.StopChildRoutine(RoutineManager.DoAfterGivenTime(0.5f, () => _told.Add("stopped")));
        _host.Run(1.2f);
        Assert.Equal(["real"], _told);
        _host.Run(1);
        Assert.Equal(["real", "game"], _told);
    }

    [Fact]
    public void ARoutineEndsWithItsOwner()
    {
        var steps = 0;
        IEnumerator Steps()
        {
            // The count rises only when a wait has ended, so 0.35 seconds give 3. The second after
            // the owner's destruction adds nothing.
            for (; ; steps++)
                yield return TimeSpan.FromSeconds(0.1);
        }
        var owner = _host.World.Add(new SceneObject());
        var routine = Routine.Start(Steps(), owner);
        _host.Run(0.35f);
        owner.Destroy();
        _host.Run(1);
        Assert.Equal((3, false), (steps, routine.IsRunning));
    }

    [Fact]
    public void RoutinesRunOneAfterTheOtherAndAreLetGoAtTheEnd()
    {
        RoutineManager.StartChildRoutine(RoutineManager.Instance.ProcessMultipleRoutines(Steps(), () => _told.Add("end")));
        // The first routine is fetched at once, inside the start call. The next is fetched only
        // when the one before has finished, which is why "make b" comes after "a".
        Assert.Equal(["make a"], _told);
        _host.Run(1);
        Assert.Equal(["make a", "a", "make b", "b", "let go", "end"], _told);
    }

    [Fact]
    public void NothingRunsOnAfterTheManagerIsGone()
    {
        var first = RoutineManager.Instance;
        Assert.Equal("~RoutineManager", first.Name);
        RoutineManager.StartChildRoutine(first.ProcessMultipleRoutines(Steps(), () => _told.Add("end")));
        // Disposing ends the chain early: the finally block of Steps still runs, but the end
        // callback does not. Asking for Instance afterwards creates a new manager.
        RoutineManager.Dispose();
        _host.Run(1);
        Assert.Equal(["make a", "let go"], _told);
        Assert.NotSame(first, RoutineManager.Instance);
    }

    [Fact]
    public void RoutinesOfItsObjectStartAndStopByName()
    {
        // The name is looked up among the components of the manager's own scene object, so Counter
        // must be added there before the start by name.
        RoutineManager.Instance.SceneObject.Add(new Counter(_told));
        RoutineManager.StartChildRoutine("Count");
        _host.Run(0.25f);
        RoutineManager.StopChildRoutine("Count");
        _host.Run(1);
        Assert.Equal(["1", "2", "3"], _told);
        Assert.Throws<MissingMethodException>(() => RoutineManager.StartChildRoutine("Sing"));
    }

    private sealed class Counter(List<string> told) : Component
    {
        public IEnumerator Count()
        {
            for (var i = 1; ; i++)
            {
                told.Add($"{i}");
                yield return TimeSpan.FromSeconds(0.1);
            }
        }
    }

    private IEnumerable<IEnumerator> Steps()
    {
        try
        {
            foreach (var name in (string[])["a", "b"])
            {
                _told.Add($"make {name}");
                yield return RoutineManager.Wait(0.1f, () => _told.Add(name));
            }
        }
        finally
        {
            // Reached when the sequence is used up and also when its enumerator is disposed
            // halfway, so it shows that the manager lets go of it in both cases.
            _told.Add("let go");
        }
    }
}
