/*
 * Asks the container for its initializables and tickables and calls them in turn, passing whatever
 * one throws to the report callback so that the rest still run. Tick and LateTick share two
 * arrays, which Refresh resolves again when the container's version has moved. While paused or
 * once the container is disposed, both do nothing.
 */
namespace Nelvora.Engine.Containers;

/// <summary>Runs what the container's tickables do in a frame; also those that are bound late.</summary>
public sealed class TickManager(Container container, Action<Exception> report)
{
    private readonly HashSet<IInitializable> _initialized = new(ReferenceEqualityComparer.Instance);
    private ITickable[] _tickables = [];
    private ILateTickable[] _afterFrame = [];
    /// <summary>
    /// A container's version starts at 0 and grows, so -1 makes the first Refresh resolve.
    /// </summary>
    private int _version = -1;

    public bool IsPaused { get; set; }

    public void Initialize()
    {
        foreach (var service in container.ResolveAll<IInitializable>())
        {
            // The set compares by reference, so calling Initialize again reaches only instances it
            // has not seen.
            if (_initialized.Add(service))
                Guard(service, static one => one.Initialize());
        }
    }

    public void Tick()
    {
        if (IsPaused || container.IsDisposed)
            return;
        Refresh();
        foreach (var tickable in _tickables)
            Guard(tickable, static one => one.Tick());
    }

    public void LateTick()
    {
        if (IsPaused || container.IsDisposed)
            return;
        Refresh();
        foreach (var tickable in _afterFrame)
            Guard(tickable, static one => one.LateTick());
    }

    private void Refresh()
    {
        if (_version == container.Version)
            return;
        _tickables = container.ResolveAll<ITickable>();
        _afterFrame = container.ResolveAll<ILateTickable>();
        _version = container.Version;
    }

    private void Guard<T>(T service, Action<T> call)
    {
        try
        {
            call(service);
        }
        catch (Exception error)
        {
            report(error);
        }
    }
}
