using System.Collections;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Routines;

/// <summary>Routines and delayed calls for code that is no component. They end with the manager's object.</summary>
public sealed class RoutineManager : Ostrel.Patterns.Singleton.SceneSingleton<RoutineManager>
{
    public static Routine StartChildRoutine(IEnumerator routine) => Routine.Start(routine, Instance);

    public static void StopChildRoutine(Routine? handle) => handle?.Stop();

    public static void DoAfterPhysicsStep(Action action) => StartChildRoutine(Wait(GameHost.Current.StepSeconds, action));
    public static Routine DoAfterGivenTime(float seconds, Action action) => StartChildRoutine(Wait(seconds, action));
    public static Routine DoAfterGivenUnscaledTime(float seconds, Action action) => StartChildRoutine(WaitUnscaled(seconds, action));

    /// <summary>Steps that wait, in game time, and then act.</summary>
    public static IEnumerator Wait(float seconds, Action action)
    {
        yield return TimeSpan.FromSeconds(seconds);
        action();
    }

    public static IEnumerator WaitUnscaled(float seconds, Action action)
    {
        yield return Engine.Hosting.Wait.RealSeconds(seconds);
        action();
    }

    /// <summary>Steps that run others one after the other, and then act.</summary>
    public IEnumerator ProcessMultipleRoutines(IEnumerable<IEnumerator> routines, Action? action = null)
    {
        foreach (var routine in routines)
            yield return Routine.Start(routine, this).Done;
        action?.Invoke();
    }
}
