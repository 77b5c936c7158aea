using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Hosting;

/// <summary>
/// Runs the frames, in a window or without one. Parts of the engine hook into the phases with <see cref="On"/>
/// and are reached with <see cref="Part{T}"/>.
/// </summary>
public sealed partial class GameHost : IDisposable
{
    private readonly Action[]?[] _phases = new Action[Enum.GetValues<FramePhase>().Length][];
    private readonly Dictionary<Type, IHostPart> _parts = [];
    private volatile Dictionary<Type, IHostPart> _readyParts = [];
    private int _attaching;
    private readonly SynchronizationContext? _formerContext = SynchronizationContext.Current;
    private readonly Action<Exception> _report;
    private float _stepDue;

    public GameHost(GameWindow? window = null)
    {
        Window = window;
        _report = Report;
        World = new SceneWorld(_report);
        SynchronizationContext.SetSynchronizationContext(Main);
        BeginRun();
        Latest = this;
        PerRun.Begin();
    }

    /// <summary>The host of this process; tests may start one after another.</summary>
    public static GameHost Current => Latest ?? throw new InvalidOperationException("no game runs: make a GameHost first");

    /// <summary>The same, or null before the first one.</summary>
    public static GameHost? Latest { get; private set; }

    public GameWindow? Window { get; }
    public SceneWorld World { get; }
    public FrameClock Clock { get; } = new();
    public MainThread Main { get; } = new();
    public bool IsQuitting { get; private set; }

    /// <summary>Seconds of one physics step.</summary>
    public float StepSeconds { get; set; } = 0.02f;

    /// <summary>How far the time has gone from the last physics step to the next, 0 to 1.</summary>
    public float StepFraction => _stepDue / StepSeconds;

    /// <summary>The window has opened on its own thread. Listeners can prepare there what the first frame needs.</summary>
    internal event Action? WindowOpened;

    /// <summary>Raised for an uncaught error. Without a listener, the error ends the frame, so that tests notice it.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Calls back in each frame at a fixed point, in the order of the calls, until disposed.</summary>
    public IDisposable On(FramePhase phase, Action work)
    {
        _phases[(int)phase] = [.. _phases[(int)phase] ?? [], work];
        return new Hook(() => _phases[(int)phase] = [.. _phases[(int)phase]!.Where(other => other != work)]);
    }

    /// <summary>Returns a part of the engine, which is created when it is first requested. Can be called from any thread.</summary>
    public T Part<T>() where T : class, IHostPart, new() => (T)(_readyParts.GetValueOrDefault(typeof(T)) ?? Make<T>());

    private IHostPart Make<T>() where T : class, IHostPart, new()
    {
        lock (_parts)
        {
            // A part that is being attached may ask for itself by way of others; only other threads wait for it.
            if (_parts.TryGetValue(typeof(T), out var part))
                return part;
            var created = new T();
            _parts.Add(typeof(T), created);
            _attaching++;
            try
            {
                created.Attach(this);
            }
            finally
            {
                if (--_attaching == 0)
                    _readyParts = new(_parts);
            }
            return created;
        }
    }

    /// <summary>A first picture takes ten times as long as the next one, even an empty one.</summary>
    internal void PreparePicture()
    {
        WindowOpened?.Invoke();
        Window?.BeginFrame();
        Window?.EndFrame();
    }

    public void Quit() => IsQuitting = true;

    public void Report(Exception error)
    {
        if (Failed == null)
            throw new InvalidOperationException($"nobody listens to errors of the game: {error.Message}", error);
        Failed(error);
    }

    public void Dispose()
    {
        Quitting?.Invoke();
        EndRun();
        foreach (var part in _readyParts.Values.Reverse())
            (part as IDisposable)?.Dispose();
        Window?.Dispose();
        SynchronizationContext.SetSynchronizationContext(_formerContext);
    }

    private sealed class Hook(Action remove) : IDisposable
    {
        public void Dispose() => remove();
    }
}

/// <summary>A part of the engine that the host makes once and lets hook itself in.</summary>
public interface IHostPart
{
    void Attach(GameHost host);
}
