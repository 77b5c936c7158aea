/*
 * Opens asset bundles from a local file or through a download and reports the outcome to a
 * ProvideHandle. Start begins the work, GetAssetBundle hands out the bundle after success, and
 * Unload lets go of it. For a download, RemoteAssetBundleResource creates a request with a
 * BundleDownloadHandler, which stores, checks and opens the file; the resource later takes the
 * bundle over and disposes of the handler. Kept bundles lie under their own name with a checksum,
 * others in a temporary file.
 */
using Nelvora.Engine;
using Nelvora.Engine.Storage;
using Nelvora.Game.Assets;
using Quillfen.Nelvora.AssetManagement.Data;

namespace RemoteContent;

/// <summary>Keeps a bundle loaded while it is in use.</summary>
public interface IAssetBundleResourceHandler
{
    /// <summary>Null if the bundle couldn't be opened.</summary>
    ContentBundle? GetAssetBundle();
    void Start(RemoteContentProviderOptions options, IRemoteContentLogger? logger, string path);
    float GetPercentComplete();
    DownloadStatus GetDownloadStatus();
    void Unload();
}

/// <summary>A bundle that lies on the device already.</summary>
public sealed class LocalAssetBundleResource(ProvideHandle provideHandle) : IAssetBundleResourceHandler
{
    private ContentBundle? _bundle;

    public ContentBundle? GetAssetBundle() => _bundle;
    public float GetPercentComplete() => _bundle == null ? 0 : 1;
    /// <summary>
    /// Works with a share instead of real bytes: 100 and 0 until the bundle is open, 100 and 100
    /// afterwards.
    /// </summary>
    public DownloadStatus GetDownloadStatus() => new(100, (long)(GetPercentComplete() * 100), _bundle != null);
    public void Unload() => _bundle = null;

    public void Start(RemoteContentProviderOptions options, IRemoteContentLogger? logger, string path) => Load(logger, path).Forget();

    private async Task Load(IRemoteContentLogger? logger, string path)
    {
        var name = PathUtilities.GetBundleName(path);
        logger?.OnBundleLoadStarted(path, name, 0);
        try
        {
            // The file is opened on a pool thread so that the game doesn't stall. The field is set
            // before the handle completes, because whoever is notified may ask for the bundle at
            // once.
            _bundle = (await Task.Run(() => ContentBundle.Open(PathUtilities.LocalPathOf(path)))).Needing(provideHandle.Dependencies);
            provideHandle.Complete(this, isSuccessful: true);
            logger?.OnBundleLoadFinished(path, name, 0);
        }
        catch (Exception error) when (error is BadInputException or IOException or UnauthorizedAccessException)
        {
            // The handle must be completed on failure too, or its user would go on waiting. The
            // cause travels along as the inner exception.
            var message = $"Can't load asset bundle from {path}";
            provideHandle.Complete(asset: null, isSuccessful: false, new InvalidOperationException(message, error));
            logger?.OnBundleLoadFailed(path, name, 0, message);
        }
    }
}

/// <summary>A bundle from the network, or the copy that was kept of it.</summary>
public sealed class RemoteAssetBundleResource(ProvideHandle provideHandle) : RemoteContentResourceOperation, IAssetBundleResourceHandler
{
    private ContentBundle? _bundle;
    private bool _isLoadingFromCache;

    public ContentBundle? GetAssetBundle()
    {
        // Only the first call after a download gets past this line. Before there is a handler, the
        // answer is null.
        if (_bundle != null || DownloadHandler is not { } handler)
            return _bundle;
        Logger?.OnBundleLoadStarted(ContentUrl, ContentName, 0);
        _bundle = (handler as BundleDownloadHandler)?.Bundle?.Needing(provideHandle.Dependencies);
        if (_bundle != null)
            Logger?.OnBundleLoadFinished(ContentUrl, ContentName, 0);
        else
            Logger?.OnBundleLoadFailed(ContentUrl, ContentName, 0, "Bundle can't be retrieved from the download handler.");
        handler.Dispose();
        // Later calls now return the field directly, even if it is null, and don't log the outcome
        // again.
        DownloadHandler = null;
        return _bundle;
    }

    public override void Unload()
    {
        _bundle = null;
        base.Unload();
    }

    protected override ContentRequest CreateWebRequest()
    {
        // Asked before the request exists, because the download itself stores the bundle and would
        // change the answer. The log calls and the failure handling rely on this value.
        _isLoadingFromCache = Options.CacheContent && BundleUtilities.IsBundleCached(ContentName);
        return new ContentRequest(
            ContentUrl, new BundleDownloadHandler(ContentName, Options.CacheContent, provideHandle.Location.IsDownloadOnlyOperation));
    }

    protected override void OnDownloadOperationStarted() =>
        Logger?.OnBundleDownloadStart(ContentUrl, ContentName, 0, RetryCount, _isLoadingFromCache);

    protected override void OnDownloadOperationCompleted()
    {
        Logger?.OnBundleDownloadFinished(
            ContentUrl, ContentName, WebRequestOperation?.DownloadedBytes ?? 0, RetryCount,
            RequestStartDate, RequestStartTimeInSeconds, _isLoadingFromCache);
        // Also reached when a bundle is only fetched ahead; GetAssetBundle then has none to give.
        provideHandle.Complete(this, isSuccessful: true);
    }

    protected override void OnDownloadOperationFailed(string error, bool retrying)
    {
        // A stored bundle that can't be opened must not be used again.
        if (_isLoadingFromCache)
            BundleUtilities.Remove(ContentName);
        Logger?.OnBundleDownloadFailed(
            ContentUrl, ContentName, 0, WebRequestOperation?.DownloadedBytes ?? 0, RetryCount,
            RequestStartDate, RequestStartTimeInSeconds, error, _isLoadingFromCache);
        // While a retry follows, the handle stays open: completing it now would report a failure
        // that the next attempt may still avert.
        if (!retrying)
            provideHandle.Complete(asset: null, isSuccessful: false, new InvalidOperationException(error));
    }
}

/// <summary>Keeps a downloaded bundle under its name, and opens it unless it is only fetched ahead.</summary>
internal sealed class BundleDownloadHandler(string name, bool keeps, bool isOnlyStored) : DownloadHandler
{
    /// <summary>
    /// GetTempFileName creates the file immediately, so a handler that doesn't keep its bundle must
    /// be disposed of even if nothing was received.
    /// </summary>
    private readonly string _file = keeps ? BundleUtilities.FileOf(name) : Path.GetTempFileName();

    /// <summary>The file gets its final name only after its checksum has been added.</summary>
    public override string TargetFile => keeps ? _file + ".new" : _file;
    public override bool HasContent => keeps && BundleUtilities.IsBundleCached(name);
    public ContentBundle? Bundle { get; private set; }

    public override async Task Receive()
    {
        // A bundle that was stored earlier has no new file to seal and move, so this step is left
        // out for it.
        if (keeps && !HasContent)
            await Task.Run(Keep);
        if (keeps)
            BundleUtilities.NoteUse(name);
        // Bundle stays null here, and the stored file isn't checked until someone opens it.
        if (isOnlyStored)
            return;
        try
        {
            Bundle = await Task.Run(Open);
        }
        catch (BadInputException error)
        {
            Error = error.Message;
            // Otherwise, the damaged file would be taken for the bundle from now on.
            File.Delete(_file);
        }
    }

    public override void Dispose()
    {
        // A kept file has to outlive the handler, as later requests read it again; a temporary one
        // has no further use.
        if (!keeps)
            File.Delete(_file);
        Bundle = null;
    }

    private void Keep()
    {
        // If sealing throws, the move doesn't happen, and a file that already has the final name
        // stays untouched.
        KeptFile.Seal(TargetFile);
        File.Move(TargetFile, _file, overwrite: true);
    }

    /// <summary>
    /// Only kept files are sealed, so a temporary one is opened without the check. A failed check
    /// ends in the catch block of Receive, like a file that can't be read as a bundle.
    /// </summary>
    private ContentBundle Open() =>
        !keeps || KeptFile.IsWhole(_file) ? ContentBundle.Open(_file) : throw new BadInputException($"{Path.GetFileName(_file)} is damaged");
}
