/*
 * Counts the users of each load. Load asks the locators for a location, and Begin either joins the
 * load that _shared holds for it or starts a new one, dependencies first. A loaded asset is
 * entered in _users, which leads Release from the bare object back to its load. End undoes one
 * Begin: it lowers the count and, at zero, gives the asset to its provider and then ends the
 * dependencies. Errors of locating and providing come back as a ProvidedContent, while a
 * cancellation passes through as an exception.
 */
namespace Nelvora.Game.Assets;

/// <summary>
/// Finds and loads content by reference. Content with several users is loaded once, and unloaded after the last one has released it.
/// </summary>
public sealed class ContentSystem
{
    /// <summary>
    /// Needs its own comparer, because the record's equality compares the dependency arrays by
    /// reference, and two equal lists built separately would count as different content.
    /// </summary>
    private readonly Dictionary<ContentLocation, ContentLoad> _shared = new(new SameContent());
    /// <summary>
    /// Holds one entry for each use: two loads of one picture push the same ContentLoad twice, and
    /// two releases pop both. Keys are compared by reference, so an asset's own Equals can't merge
    /// two objects.
    /// </summary>
    private readonly Dictionary<object, Stack<ContentLoad>> _users = new(ReferenceEqualityComparer.Instance);

    public ContentSystem()
    {
        var shipped = new ShippedContent();
        Locators = [shipped];
        Providers = [shipped];
    }

    /// <summary>The first locator that knows a key is used for it.</summary>
    public List<IContentLocator> Locators { get; }
    public List<IContentProvider> Providers { get; }

    /// <summary>Can replace the final address of a location.</summary>
    public Func<ContentLocation, string> TransformId { get; set; } = static location => location.InternalId;

    public async Task<ProvidedContent> Load(object key, Type type)
    {
        if (Locate(key, type) is not { } location)
            return Unknown(key);
        var load = Begin(location);
        var content = await load.Content;
        // A failed load leaves no object to release later, so its use ends here. When the last
        // waiting user has ended it, _shared forgets it and the next request tries again.
        if (content.Asset == null)
            End(load);
        else if (_users.TryGetValue(content.Asset, out var users))
            users.Push(load);
        else
            _users.Add(content.Asset, new Stack<ContentLoad>([load]));
        return content;
    }

    /// <summary>Downloads everything that the content needs to the device, without loading it. Returns the first failure, if there is one.</summary>
    public async Task<ProvidedContent> DownloadDependencies(object key)
    {
        if (Locate(key, typeof(object)) is not { } location)
            return Unknown(key);
        // Without dependencies Begin starts no further loads, and the flag is part of the key in
        // _shared, so a download never joins a real load of the same content.
        var loads = AllNeededBy(location).Select(needed => Begin(needed with { IsDownloadOnlyOperation = true, Dependencies = [] })).ToArray();
        var contents = await Task.WhenAll(loads.Select(static load => load.Content));
        Array.ForEach(loads, End);
        // Without a failure Find returns the struct's default, so Asset is null after a success
        // too.
        return Array.Find(contents, static content => content.Asset == null);
    }

    /// <summary>Drops one use. False for an object that was not loaded here.</summary>
    public bool Release(object asset)
    {
        if (!_users.TryGetValue(asset, out var users))
            return false;
        End(users.Pop());
        if (users.Count == 0)
            _users.Remove(asset);
        return true;
    }

    private static ProvidedContent Unknown(object key) => new(Asset: null, Error: new KeyNotFoundException($"no content is known for {key}"));

    /// <summary>
    /// Dependencies come before what needs them, and the content itself is left out. If it needs A
    /// and B, and both need C, the result is C, A, B.
    /// </summary>
    private static IEnumerable<ContentLocation> AllNeededBy(ContentLocation location) =>
        location.Dependencies.SelectMany(static needed => AllNeededBy(needed).Append(needed)).DistinctBy(static needed => needed.InternalId);

    private ContentLocation? Locate(object key, Type type)
    {
        foreach (var locator in Locators)
        {
            // A locator that returns true must give at least one location; those after the first
            // are ignored.
            if (locator.Locate(key, type, out var locations))
                return locations[0];
        }
        return null;
    }

    /// <summary>
    /// Joining a load leaves the counts of its dependencies alone. With two users of X, which needs
    /// D, X counts 2 and D counts 1; only the second End of X reaches D.
    /// </summary>
    private ContentLoad Begin(ContentLocation location)
    {
        if (_shared.TryGetValue(location, out var known))
        {
            known.Users++;
            return known;
        }
        var load = new ContentLoad(location, [.. location.Dependencies.Select(Begin)]);
        // Each user gets a separate tree.
        if (location.ResourceType != typeof(SceneObject))
            _shared.Add(location, load);
        load.Content = Provide(load);
        return load;
    }

    private async Task<ProvidedContent> Provide(ContentLoad load)
    {
        var dependencies = new List<object>();
        foreach (var dependency in load.Dependencies)
        {
            // Begin has already started all dependencies, so waiting for them in turn doesn't load
            // them one by one. The first that fails becomes the result, and the provider isn't
            // asked.
            var content = await dependency.Content;
            if (content.Asset == null)
                return content;
            dependencies.Add(content.Asset);
        }
        try
        {
            var handle = new ProvideHandle(load.Location, TransformId(load.Location), dependencies);
            ProviderOf(load.Location).Provide(handle);
            return await handle.Done;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            return new ProvidedContent(Asset: null, Error: error);
        }
    }

    private void End(ContentLoad load)
    {
        if (--load.Users > 0)
            return;
        // Does nothing for scene objects: they were never entered, and the type in the key keeps
        // them from matching another entry.
        _shared.Remove(load.Location);
        if (load.Content is { IsCompletedSuccessfully: true } done && done.GetAwaiter().GetResult().Asset is { } asset)
            ProviderOf(load.Location).Release(load.Location, asset);
        foreach (var dependency in load.Dependencies)
            End(dependency);
    }

    private IContentProvider ProviderOf(ContentLocation location) =>
        Providers.Find(provider => provider.ProviderId == location.ProviderId && provider.CanProvide(location.ResourceType))
        ?? throw new InvalidOperationException($"no provider is named {location.ProviderId}, which {location.Name} needs");

    private sealed class ContentLoad(ContentLocation location, ContentLoad[] dependencies)
    {
        public ContentLocation Location => location;
        public ContentLoad[] Dependencies => dependencies;
        public Task<ProvidedContent> Content { get; set; } = null!;
        public int Users { get; set; } = 1;
    }

    private sealed class SameContent : IEqualityComparer<ContentLocation>
    {
        public bool Equals(ContentLocation? one, ContentLocation? other) => KeyOf(one!) == KeyOf(other!);
        public int GetHashCode(ContentLocation location) => KeyOf(location).GetHashCode();

        /// <summary>Two bundles may have a thing of the same name.</summary>
        private static (string, string, Type, bool, string?) KeyOf(ContentLocation location) =>
            (location.ProviderId, location.InternalId, location.ResourceType,
                location.IsDownloadOnlyOperation, location.Dependencies.FirstOrDefault()?.InternalId);
    }
}
