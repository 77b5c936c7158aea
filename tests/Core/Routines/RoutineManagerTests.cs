using System.Collections;
using Nelvora.Core.Routines;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Tests.Routines;

public sealed class RoutineManagerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _told = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void DelaysFollowTheirOwnClockUntilTheyAreStopped()
    {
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
    public void RoutinesRunOneAfterTheOtherAndAreLetGoAtTheEnd()
    {
        RoutineManager.StartChildRoutine(RoutineManager.Instance.ProcessMultipleRoutines(Steps(), () => _told.Add("end")));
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
        RoutineManager.Dispose();
        _host.Run(1);
        Assert.Equal(["make a", "let go"], _told);
        Assert.NotSame(first, RoutineManager.Instance);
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
            _told.Add("let go");
        }
    }
}
