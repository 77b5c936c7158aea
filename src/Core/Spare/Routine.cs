using System.Collections;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Routines;

/// <summary>
/// Work in steps, one a frame. A step may yield nothing (next frame), a <see cref="TimeSpan"/> of game time,
/// a task or further steps. It ends with its owner.
/// </summary>
public sealed class Routine
{
    private bool _isStopped;

    private Routine() { }

    public Task Done { get; private set; } = Task.CompletedTask;
    public bool IsRunning => !Done.IsCompleted;

    public static Routine Start(IEnumerator steps, IPart? owner = null)
    {
        var routine = new Routine();
        routine.Done = routine.Run(steps, owner);
        routine.Done.Forget();
        return routine;
    }

    public void Stop() => _isStopped = true;

    private async Task Run(IEnumerator steps, IPart? owner)
    {
        // What the steps hold is let go also when they are stopped half-way.
        using var held = steps as IDisposable;
        while (!_isStopped && (owner == null || owner.Alive()) && steps.MoveNext())
        {
            switch (steps.Current)
            {
                case IEnumerator inner: await Run(inner, owner); break;
                case Task task: await task; break;
                case TimeSpan time: await Pause(time); break;
                default: await Wait.NextFrame(); break;
            }
        }
    }

    private Task Pause(TimeSpan time)
    {
        var clock = GameHost.Current.Clock;
        var end = clock.Now + time.TotalSeconds - 1e-6;
        return Wait.Until(() => _isStopped || clock.Now >= end);
    }
}
