using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Motion;

/// <summary>Runs all motions, once a frame.</summary>
public sealed class Motions : IRunPart
{
    private readonly List<Movement> _running = [];
    private GameHost _host = null!;

    public static Motions Current => GameHost.Current.Part<Motions>();

    public void Attach(GameHost host)
    {
        _host = host;
        host.On(FramePhase.EachFrame, () => Step(host.Clock.Delta, host.Clock.UnscaledDelta));
    }

    public void EndRun() => _running.Clear();

    public T Start<T>(T motion) where T : Movement
    {
        _running.Add(motion);
        return motion;
    }

    /// <summary>Ends all movements of an object: at their end if <paramref name="complete"/> is true, or else where they are.</summary>
    public int Kill(object target, bool complete = false)
    {
        var ended = 0;
        for (var i = _running.Count - 1; i >= 0; i--)
        {
            if (i >= _running.Count || !ReferenceEquals(_running[i].Target, target) || !_running[i].IsActive)
                continue;
            if (complete)
                _running[i].Complete();
            else
                _running[i].Kill();
            ended++;
        }
        return ended;
    }

    public bool IsMoving(object target)
    {
        foreach (var motion in _running)
        {
            if (motion.IsActive && ReferenceEquals(motion.Target, target))
                return true;
        }
        return false;
    }

    /// <summary>A sequence runs its parts itself.</summary>
    internal void Take(Movement part)
    {
        part.IsNested = true;
        _running.Remove(part);
    }

    private void Step(float scaled, float unscaled)
    {
        // Motions that start during this loop begin with the next frame.
        var count = _running.Count;
        for (var i = 0; i < count && i < _running.Count; i++)
        {
            try
            {
                _running[i].Step(_running[i].IsUnscaled ? unscaled : scaled);
            }
            catch (Exception error)
            {
                _running[i].Kill();
                _host.Report(error);
            }
        }
        _running.RemoveAll(static motion => !motion.IsActive);
    }
}
