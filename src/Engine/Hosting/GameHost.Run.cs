using System.Diagnostics.CodeAnalysis;

namespace Nelvora.Engine.Hosting;

/// <summary>The moments of a start at which methods can be called.</summary>
public enum StartMoment { Earliest, BeforeFirstScene, AfterFirstScene }

public sealed partial class GameHost
{
    private readonly List<(StartMoment Moment, Action Work)> _startHooks = [];
    private CancellationTokenSource _run;
    private bool _restarts;

    /// <summary>Cancelled when this run of the game ends, by a soft restart or for good.</summary>
    public CancellationToken RunToken { get; private set; }

    /// <summary>The window was minimised or comes back.</summary>
    public event Action<bool>? PauseChanged;
    public event Action<bool>? FocusChanged;

    /// <summary>Raised once a second while the window is minimised, when there are no frames. Used for reminders.</summary>
    public event Action? Resting;
    public event Action? Quitting;

    public bool IsPaused { get; private set; }
    public bool HasFocus { get; private set; } = true;

    /// <summary>Called at each start, also after a soft restart, in the order of the calls.</summary>
    public void OnStart(StartMoment moment, Action work) => _startHooks.Add((moment, work));

    /// <summary>Starts the run with the first of the defined scenes.</summary>
    public void Start()
    {
        // A test runner has a context of its own, and would wait for everything that the game leaves unfinished.
        SynchronizationContext.SetSynchronizationContext(Main);
        CallStartHooks(StartMoment.Earliest);
        CallStartHooks(StartMoment.BeforeFirstScene);
        StartFirstScene().Forget();
    }

    /// <summary>Ends all waits and scene objects at the end of this frame and starts again in the same process.</summary>
    public void Restart() => _restarts = true;

    public void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = Clock.IsHeld = paused;
        PauseChanged?.Invoke(paused);
    }

    public void SetFocus(bool focus)
    {
        if (HasFocus == focus)
            return;
        HasFocus = focus;
        FocusChanged?.Invoke(focus);
    }

    private async Task StartFirstScene()
    {
        await Part<SceneSwitcher>().Load(0).Done;
        CallStartHooks(StartMoment.AfterFirstScene);
    }

    private void CallStartHooks(StartMoment moment)
    {
        foreach (var hook in _startHooks.ToArray())
        {
            if (hook.Moment == moment)
                hook.Work();
        }
    }

    private void RestartIfAsked()
    {
        if (!_restarts)
            return;
        _restarts = false;
        EndRun();
        BeginRun();
        PerRun.Begin();
        Start();
    }

    [MemberNotNull(nameof(_run))]
    private void BeginRun()
    {
        _run = new CancellationTokenSource();
        RunToken = _run.Token;
    }

    private void EndRun()
    {
        _run.Cancel();
        Part<WaitQueue>().CancelAll();
        World.Clear();
        World.Injector = null;
        Part<SceneSwitcher>().Forget();
        foreach (var part in _readyParts.Values)
            (part as IRunPart)?.EndRun();
        _run.Dispose();
        Clock.Scale = 1;
    }

    private void WatchWindow()
    {
        if (Window is not { IsOpen: true } window)
            return;
        SetPaused(window.IsMinimised);
        SetFocus(window.HasFocus);
    }
}

/// <summary>A part of the engine that holds something of a run, to be dropped when the run ends.</summary>
public interface IRunPart : IHostPart
{
    void EndRun();
}
