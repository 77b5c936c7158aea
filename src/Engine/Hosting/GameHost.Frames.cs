using System.Diagnostics;

namespace Nelvora.Engine.Hosting;

public sealed partial class GameHost
{
    private const float TestFrame = 1 / 60f;

    /// <summary>How long a hurried game waits for news before it looks whether it has something to do itself.</summary>
    private static readonly TimeSpan Glance = TimeSpan.FromMilliseconds(2);

    /// <summary>Drawing by the processor would take half of what a start needs.</summary>
    private static readonly TimeSpan HurriedPicture = TimeSpan.FromSeconds(GameWindow.HasGraphicsCard ? 1 / 60.0 : 1 / 30.0);

    /// <summary>For a second after its window was minimised, the game can still finish its work.</summary>
    private const int LastFrames = 60;

    private long _last = Stopwatch.GetTimestamp();

    /// <summary>Seconds of the game in one of the window. The frames stay as short as ever, but not each of them is drawn.</summary>
    public float Pace { get => Clock.Pace; set => Clock.Pace = value; }

    /// <summary>
    /// True while the player only waits. The game then continues as soon as an answer arrives, not with the next frame, since a start
    /// hands work to other threads dozens of times.
    /// </summary>
    public bool IsHurried { get; set; }

    /// <summary>Runs in the window until the player or the game quits. Returns at once if the player has already quit.</summary>
    public void Run()
    {
        var window = Window ?? throw new InvalidOperationException("without a window the caller drives the clock: Run(seconds)");
        while (!window.TryTakeOver())
        {
            if (IsQuitting)
                return;
            SpinWait.SpinUntil(() => !Main.IsEmpty, Glance);
            RunFrame(SinceLast(), isSeen: false);
        }
        window.StayOpen();
        while (!IsQuitting && !window.WantsToClose)
        {
            if (window.IsMinimised)
                Rest(window);
            window.IsPaced = !IsHurried || Pace != 1;
            if (!window.IsPaced)
            {
                Hurry(window);
                continue;
            }
            var seconds = MathF.Min(window.FrameSeconds, Clock.LongestFrame) * Pace;
            for (; Pace > 1 && seconds > 2 * TestFrame && !IsQuitting; seconds -= TestFrame)
                RunFrame(TestFrame, isSeen: false);
            RunFrame(seconds);
            _last = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>Runs until the next picture is due, and draws it.</summary>
    private void Hurry(GameWindow window)
    {
        var start = Stopwatch.GetTimestamp();
        while (IsHurried && !IsQuitting && Stopwatch.GetElapsedTime(start) < HurriedPicture)
        {
            SpinWait.SpinUntil(() => !Main.IsEmpty, Glance);
            RunFrame(SinceLast(), isSeen: false);
            // Otherwise the same input would be handled again in each frame until the next picture.
            window.Listen();
        }
        RunFrame(SinceLast());
    }

    private float SinceLast()
    {
        var before = _last;
        _last = Stopwatch.GetTimestamp();
        return (float)Stopwatch.GetElapsedTime(before, _last).TotalSeconds;
    }

    /// <summary>Stops the game until its window is back, as on a phone. Nothing begins or ends without the player.</summary>
    private void Rest(GameWindow window)
    {
        for (var frame = 0; window.IsMinimised && !IsQuitting && !window.WantsToClose; frame++)
        {
            if (frame < LastFrames)
                RunFrame(TestFrame, isSeen: false);
            else if (frame % LastFrames == 0)
                Resting?.Invoke();
#pragma warning disable RS0030 // There is no game loop to wait for.
            Thread.Sleep(TimeSpan.FromSeconds(TestFrame));
#pragma warning restore RS0030
            window.Listen();
        }
    }

    /// <summary>Runs frames for this much game time, without waiting for real time.</summary>
    public void Run(float seconds)
    {
        for (var frames = (int)MathF.Ceiling(seconds / TestFrame - 0.001f); frames > 0 && !IsQuitting; frames--)
            RunFrame(TestFrame);
    }

    /// <summary>Runs frames until something is true; false if it isn't within that time.</summary>
    public bool RunUntil(Func<bool> condition, float seconds = 10)
    {
        for (var end = Clock.UnscaledNow + seconds; !condition();)
        {
            if (Clock.UnscaledNow >= end)
                return false;
            RunFrame(TestFrame);
        }
        return true;
    }

    /// <param name="seconds">Since the last one.</param>
    /// <param name="isSeen">If true, draws the frame if there is a window. Code that waits for a drawn frame continues.</param>
    public void RunFrame(float seconds, bool isSeen = true)
    {
        // A test runner puts its own context back for each test.
        SynchronizationContext.SetSynchronizationContext(Main);
        Clock.Advance(seconds);
        WatchWindow();
        Call(FramePhase.Input);
        RunSteps();
        Main.Pump(_report);
        Call(FramePhase.Resume);
        World.Frames.EachFrame();
        Call(FramePhase.EachFrame);
        Call(FramePhase.Tick);
        World.Frames.AfterFrame();
        Call(FramePhase.AfterFrame);
        if (isSeen && Window is { IsOpen: true } window)
        {
            window.BeginFrame();
            Call(FramePhase.Draw);
            Call(FramePhase.DrawCanvases);
            window.EndFrame();
        }
        if (isSeen)
            Clock.FramesSeen++;
        Call(FramePhase.EndOfFrame);
        World.EndFrame();
        RestartIfAsked();
    }

    private void RunSteps()
    {
        for (_stepDue += Clock.Delta; _stepDue >= StepSeconds; _stepDue -= StepSeconds)
        {
            World.Frames.EachStep();
            Call(FramePhase.Physics);
        }
    }

    private void Call(FramePhase phase)
    {
        if (_phases[(int)phase] is not { } hooks)
            return;
        foreach (var hook in hooks)
        {
            try
            {
                hook();
            }
            catch (Exception error)
            {
                Report(error);
            }
        }
    }
}
