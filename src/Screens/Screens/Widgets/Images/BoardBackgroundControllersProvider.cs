/*
 * Collects the backgrounds that events register under their ids and picks the one with the highest
 * priority. The choice is made anew at each request, so removing an entry lets the next best one
 * take over. The installer below binds this collection and other helpers for widgets.
 */
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.Common;

public interface IBoardBackgroundControllersProvider
{
    /// <summary>Registers a background. If the event already has one, that one stays.</summary>
    void Register(string id, IAsset background, int priority);
    void UnRegister(string id);
    bool ContainsEventId(string id);

    /// <summary>The background that is shown, and whose it is.</summary>
    (IAsset? Background, string? EventId) GetMostPriorityBackground();
}

/// <summary>The backgrounds that events offer for the level's board.</summary>
public sealed class BoardBackgroundControllersProvider : IBoardBackgroundControllersProvider
{
    /// <summary>
    /// In order of registration, with at most one entry for each id.
    /// </summary>
    private readonly List<(string Id, int Priority, IAsset Background)> _backgrounds = [];

    public void Register(string id, IAsset background, int priority)
    {
        if (!ContainsEventId(id))
            _backgrounds.Add((id, priority, background));
    }

    public void UnRegister(string id) => _backgrounds.RemoveAll(entry => entry.Id == id);
    public bool ContainsEventId(string id) => _backgrounds.Exists(entry => entry.Id == id);

    public (IAsset? Background, string? EventId) GetMostPriorityBackground()
    {
        // MaxBy throws on an empty list of tuples.
        if (_backgrounds.Count == 0)
            return (null, null);
        // Among equals the earliest registered wins: of the priorities 1, 5 and 5, the second
        // entry.
        var first = _backgrounds.MaxBy(entry => entry.Priority);
        return (first.Background, first.Id);
    }
}

[RootInstaller]
public sealed class WidgetsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Not bound as single, unlike the rest: it holds its user's sprites, and one Release drops
        // them all.
        container.Bind<AssetWarmup>();
        container.Bind<BoardBackgroundControllersProvider>().AsInterfaces().Single();
        container.Bind<TimeFormatterFactory>().As<TimeFormatterFactoryBase>().Single();
        container.Bind<TimeCountersHandler>().Single();
    }
}
