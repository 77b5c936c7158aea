namespace Nelvora.Engine.Hosting;

/// <summary>
/// Waits of the game's thread. The code after an await goes on at a fixed point of a frame, never earlier than the next one.
/// A soft restart cancels them all.
/// </summary>
public static class Wait
{
    private static WaitQueue Queue => GameHost.Current.Part<WaitQueue>();

    public static Task NextFrame(CancellationToken token = default) => Frames(1, token);

    public static Task Frames(int count, CancellationToken token = default)
    {
        var clock = GameHost.Current.Clock;
        var frame = clock.Frame + Math.Max(count, 1);
        return Queue.Add(FramePhase.Resume, () => clock.Frame >= frame, token);
    }

    /// <summary>Game time: stands still while the time scale is 0.</summary>
    public static Task Seconds(double seconds, CancellationToken token = default)
    {
        var clock = GameHost.Current.Clock;
        var end = clock.Now + seconds - 1e-6;
        return Queue.Add(FramePhase.Resume, () => clock.Now >= end, token);
    }

    /// <summary>The device's time, whatever the time scale.</summary>
    public static Task RealSeconds(double seconds, CancellationToken token = default)
    {
        var clock = GameHost.Current.Clock;
        var end = clock.UnscaledNow + seconds - 1e-6;
        return Queue.Add(FramePhase.Resume, () => clock.UnscaledNow >= end, token);
    }

    /// <summary>Waits for answers from outside the game, such as the backend's. They don't come sooner when the game runs faster.</summary>
    public static Task OutsideSeconds(double seconds, CancellationToken token = default) => RealSeconds(seconds * GameHost.Current.Pace, token);

    public static Task Until(Func<bool> condition, CancellationToken token = default) =>
        Queue.Add(FramePhase.Resume, condition, token);

    /// <summary>When this frame has been drawn.</summary>
    public static Task EndOfFrame(CancellationToken token = default) =>
        Queue.Add(FramePhase.EndOfFrame, static () => true, token);

    /// <summary>When the screen shows what is there now, at any pace.</summary>
    public static Task Drawn(CancellationToken token = default)
    {
        var clock = GameHost.Current.Clock;
        var drawn = clock.FramesSeen;
        return Queue.Add(FramePhase.EndOfFrame, () => clock.FramesSeen > drawn, token);
    }

    public static Task PhysicsStep(CancellationToken token = default) =>
        Queue.Add(FramePhase.Physics, static () => true, token);

    /// <summary>Begins the work again whenever a soft restart has ended its waits.</summary>
    public static async Task AcrossRestarts(Func<Task> work)
    {
        while (true)
        {
            var run = GameHost.Current.RunToken;
            try
            {
                await work();
                return;
            }
            catch (OperationCanceledException) when (run.IsCancellationRequested)
            {
                // The old run is still being cleared away.
                await NextFrame();
            }
        }
    }

    /// <summary>The code after it runs on the game's thread again, in the next frame if it was elsewhere.</summary>
    public static MainSwitch OnMain() => new(GameHost.Current.Main);
}
