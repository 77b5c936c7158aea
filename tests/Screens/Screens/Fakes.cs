/*
 * Serves assets, logging and the player's whereabouts to the screens from memory. A test sets
 * Fails to make instantiating fail, and reads Released and Errors afterwards. Instantiating waits
 * for a frame, so its task ends only while the host runs.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Tests.Screens;

/// <summary>Creates templates by the asset's key, in the next frame.</summary>
public sealed class FakeAssets : IAssetManager
{
    public List<object?> Released { get; } = [];
    public bool Fails { get; set; }

    public async Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
    {
        await Wait.NextFrame();
        // Fails is read after the wait, so a test can still set it once the call has begun. A null
        // asset or one of another type gives the same default result, without an exception.
        if (Fails || asset is not AddressableAsset { AssetGUID: var key })
            return default;
        // The asset's GUID serves as the template's key, such as "TestSettings" for a method with
        // that Template attribute.
        var made = Templates.Create(key);
        // The parent may have been destroyed during the wait. The new object then comes back
        // without a parent.
        if (parent.Alive())
            parent.Add(made);
        return LoadResult<SceneObject>.Success(made, default);
    }

    /// <summary>
    /// Gives the default result for any asset, at once and whatever Fails says.
    /// </summary>
    public Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class => Task.FromResult(default(LoadResult<T>));

    public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) =>
        Task.FromResult(new DownloadOperationResult(true, null));
    public bool IsCached(IAsset? asset) => true;

    public void Release(object? obj)
    {
        // Noted before anything else, so null and objects of other types are in the list too. Only
        // a scene object is destroyed as well.
        Released.Add(obj);
        (obj as SceneObject)?.Destroy();
    }
}

public sealed class FakeLogger : ILogger
{
    /// <summary>
    /// Holds the bare messages in the order of the calls; tags, payloads and contexts are dropped.
    /// Warnings leave no trace here, so an empty list doesn't mean that nothing was logged.
    /// </summary>
    public List<string> Errors { get; } = [];

    public void Error(string message, object? context = null) => Errors.Add(message);
    public void Error(string message, string tag, object? context = null) => Errors.Add(message);
    public void Error(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) => Errors.Add(message);
    public void Exception(Exception exception, object? context = null) => Errors.Add(exception.Message);
    public void Exception(Exception exception, string tag, object? context = null) => Errors.Add(exception.Message);
    public void Exception(Exception exception, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Errors.Add(exception.Message);
    public void LogInternal(string message, string tag, object? context = null) { }
    public void WarningInternal(string message, string tag, object? context = null) { }
    public void WarningInternal(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) { }
}

/// <summary>The player is in the lobby.</summary>
internal sealed class LobbyMoment : IGameMoment
{
    public bool IsInLobby => true;
    public bool IsInLevel => false;
}
