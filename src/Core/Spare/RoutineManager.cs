using System.Collections;
using System.Reflection;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Routines;

/// <summary>Routines and delayed calls for code that is no component. They end with the manager's object.</summary>
public sealed class RoutineManager : Ostrel.Patterns.Singleton.SceneSingleton<RoutineManager>
{
    private readonly List<(string Name, Routine Routine)> _named = [];

    public static Routine StartChildRoutine(IEnumerator routine) => Routine.Start(routine, Instance);

    /// <summary>A method without arguments of any component on the manager's object.</summary>
    public static void StartChildRoutine(string name) => Instance.StartNamed(name);

    public static void StopChildRoutine(Routine? handle) => handle?.Stop();

    /// <summary>All that were started by this name.</summary>
    public static void StopChildRoutine(string name)
    {
        foreach (var (_, routine) in Instance._named.Where(started => started.Name == name))
            routine.Stop();
    }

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

    private void StartNamed(string name)
    {
        const BindingFlags AnyMethod = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        _named.RemoveAll(static started => !started.Routine.IsRunning);
        foreach (var component in SceneObject.Components)
        {
            if (component.GetType().GetMethod(name, AnyMethod, [])?.Invoke(component, null) is not IEnumerator routine)
                continue;
            _named.Add((name, StartChildRoutine(routine)));
            return;
        }
        throw new MissingMethodException($"no component of {Name} has a routine {name}");
    }
}
