using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Assets;

/// <summary>Where a piece of content is stored, which provider loads it, and what must be loaded before it.</summary>
public sealed record ContentLocation(string Name, string InternalId, string ProviderId, Type ResourceType, params ContentLocation[] Dependencies)
{
    /// <summary>The content is only downloaded to the device, and not used yet.</summary>
    public bool IsDownloadOnlyOperation { get; init; }
}

/// <summary>Knows where the content of its own kind of references lies.</summary>
public interface IContentLocator
{
    string LocatorId { get; }

    /// <summary>The locations are good until the next question. False leaves the key to other locators.</summary>
    bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations);
}

/// <summary>Loads what lies at the locations that bear its name.</summary>
public interface IContentProvider
{
    string ProviderId { get; }

    /// <summary>For providers that share a name.</summary>
    bool CanProvide(Type type) => true;

    /// <summary>Returns at once; the handle is completed when the content is there or has failed.</summary>
    void Provide(ProvideHandle handle);

    /// <summary>Called when the content isn't used any more.</summary>
    void Release(ContentLocation location, object? asset) { }
}

/// <summary>The result of a request. If there is neither an asset nor an error, nothing was found.</summary>
public readonly record struct ProvidedContent(object? Asset, DownloadStatus Status = default, Exception? Error = null);

/// <summary>One request to a provider.</summary>
public sealed class ProvideHandle(ContentLocation location, string path, IReadOnlyList<object> dependencies)
{
    private readonly TaskCompletionSource<ProvidedContent> _done = new();

    public ContentLocation Location => location;
    public Type Type => location.ResourceType;
    public string Path => path;

    /// <summary>Listed in the order of the location's own list.</summary>
    public IReadOnlyList<object> Dependencies => dependencies;

    /// <summary>Set by providers that fetch something.</summary>
    public Func<DownloadStatus> GetDownloadStatus { get; set; } = static () => new DownloadStatus(0, 0, IsDone: true);

    internal Task<ProvidedContent> Done => _done.Task;

    public void Complete(object? asset, bool isSuccessful, Exception? error = null) =>
        _done.SetResult(new ProvidedContent(isSuccessful && Type.IsInstanceOfType(asset) ? asset : null, GetDownloadStatus(), error));

    /// <summary>Completes with any result of a load. Without a result, a screen would wait forever.</summary>
    public async Task CompleteWith(Task<object?> load)
    {
        try
        {
            var asset = await load;
            Complete(asset, asset != null);
        }
        catch (OperationCanceledException)
        {
            _done.SetCanceled();
        }
        catch (Exception error)
        {
            Complete(asset: null, isSuccessful: false, error);
        }
    }
}
