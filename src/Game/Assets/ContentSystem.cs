using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Assets;

/// <summary>What a provider has found; the error tells why it found nothing.</summary>
public readonly record struct ProvidedContent(object? Asset, DownloadStatus Status = default, Exception? Error = null, Action? Unload = null);

/// <summary>Turns one kind of reference into objects.</summary>
public interface IContentProvider
{
    bool Provides(IAsset asset);

    /// <summary>A scene object comes new each time; anything else may be shared.</summary>
    Task<ProvidedContent> Provide<T>(IAsset asset) where T : class;
}

/// <summary>Finds the provider of a reference, and counts who still uses what was loaded.</summary>
public sealed class ContentSystem
{
    private readonly Dictionary<object, (int Users, Action? Unload)> _loaded = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<SceneObject> _made = [];

    public List<IContentProvider> Providers { get; } = [new ShippedContentProvider()];

    public async Task<ProvidedContent> Load<T>(IAsset asset) where T : class
    {
        var provider = Providers.Find(candidate => candidate.Provides(asset));
        if (provider == null)
            return new ProvidedContent(null, Error: new InvalidOperationException($"nobody provides {asset}"));
        try
        {
            var content = await provider.Provide<T>(asset);
            if (content.Asset is SceneObject made)
                _made.Add(made);
            else if (content.Asset is { } loaded)
                _loaded[loaded] = (_loaded.GetValueOrDefault(loaded).Users + 1, content.Unload);
            return content;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            return new ProvidedContent(null, Error: error);
        }
    }

    /// <summary>False for an object that was not made here.</summary>
    public bool ReleaseInstance(SceneObject made)
    {
        if (!_made.Remove(made))
            return false;
        made.Destroy();
        return true;
    }

    public void Release(object loaded)
    {
        if (!_loaded.TryGetValue(loaded, out var entry))
            return;
        if (entry.Users > 1)
        {
            _loaded[loaded] = entry with { Users = entry.Users - 1 };
            return;
        }
        _loaded.Remove(loaded);
        entry.Unload?.Invoke();
    }
}

/// <summary>Templates by their address, everything else from the content folder.</summary>
public sealed class ShippedContentProvider : IContentProvider
{
    public bool Provides(IAsset asset) => PathOf(asset) != null;

    public async Task<ProvidedContent> Provide<T>(IAsset asset) where T : class
    {
        var path = PathOf(asset)!;
        if (typeof(T) == typeof(SceneObject))
        {
            await Wait.NextFrame();
            return new ProvidedContent(Templates.Has(path) ? Templates.Create(path) : null);
        }
        var content = GameHost.Current.Part<ContentResources>();
        return new ProvidedContent(await content.LoadAsync<T>(path), Unload: () => content.Release(path, typeof(T)));
    }

    private static string? PathOf(IAsset asset) => asset switch
    {
        ResourceAsset resource => resource.ResourcesPath,
        AddressableAsset addressable => addressable.AssetGUID,
        _ => null,
    };
}
