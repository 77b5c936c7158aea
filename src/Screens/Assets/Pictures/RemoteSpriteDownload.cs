/*
 * Turns a picture's address into a file on the device. DownloadResource answers with a handle,
 * which is complete at once if the file is already here, or else is kept under the address while
 * an operation downloads. The operation writes to a temporary file, checks and moves it, and
 * reports back through OnDownloaded, which ends the shared handle. Initialize must come first, as
 * it sets the folder and the naming that requests use.
 */
using Nelvora.Engine.Storage;
using RemoteContent;

namespace RemoteSprites.Scripts.Runtime.Download;

/// <summary>Has pictures as files on the device. Once there, a file answers for its name as long as it is whole.</summary>
public sealed class RemoteSpriteDownloadService
{
    /// <summary>
    /// Handles of downloads still running, by address. An entry is added before the start and
    /// leaves when the download finally succeeds or fails.
    /// </summary>
    private readonly Dictionary<string, OperationHandle<string>> _activeDownloadOperations = [];
    private RemoteContentProviderOptions _providerOptions = new(0, 0, 0, CacheContent: false);
    private IRemoteSpriteLogger? _remoteSpriteLogger;
    private string _cachePath = "", _tmpFileSuffix = "";
    private bool _includeAssetPathInCache;

    public void Initialize(
        RemoteContentProviderOptions providerOptions, IRemoteSpriteLogger? remoteSpriteLogger,
        string cachePath, string tmpFileSuffix, bool includeAssetPathInCache)
    {
        _providerOptions = providerOptions;
        _remoteSpriteLogger = remoteSpriteLogger;
        _cachePath = cachePath;
        _tmpFileSuffix = tmpFileSuffix;
        _includeAssetPathInCache = includeAssetPathInCache;
    }

    /// <summary>Returns the path of the file. All requests for the same path wait for one download.</summary>
    public OperationHandle<string> DownloadResource(string path, bool skipDownloadQueue, int priority)
    {
        // Set before the check for a running download, so a repeated request can change the
        // priority recorded for the address.
        WebRequestQueue.UrlToPriority[path] = priority;
        if (_activeDownloadOperations.TryGetValue(path, out var active))
            return active;
        var file = FileOf(path);
        if (KeptFile.IsWhole(file))
            return new OperationHandle<string>(file);
        // The path may itself name a file on the device, which is used where it lies and not
        // copied.
        if (File.Exists(path))
            return new OperationHandle<string>(path);
        // Stored before Start, so that OnDownloaded finds the handle however early it is called.
        var handle = _activeDownloadOperations[path] = new OperationHandle<string>();
        new RemoteSpriteDownloadOperation(file, _tmpFileSuffix, _remoteSpriteLogger, OnDownloaded)
            .Start(_providerOptions, logger: null, path, skipDownloadQueue);
        return handle;
    }

    public bool IsCached(string path) => File.Exists(FileOf(path)) || File.Exists(path);

    private string FileOf(string path) => Path.Combine(_cachePath, _includeAssetPathInCache ? KeptFiles.DigestOf(path) : KeptFiles.NameOf(path));

    private void OnDownloaded(string url, string cachedPath, bool success, Exception? error)
    {
        // Taken out before it is ended, so a request made from OnComplete looks at the disk again
        // instead of joining this finished handle. After a failure it can start a new download.
        if (!_activeDownloadOperations.Remove(url, out var handle))
            return;
        if (success)
            handle.Complete(cachedPath);
        else
            handle.Fail(error!);
    }
}

/// <summary>Downloads one picture beside its place, and puts it there when it is whole.</summary>
public sealed class RemoteSpriteDownloadOperation(
    string cachePath, string tmpFileSuffix, IRemoteSpriteLogger? logger, Action<string, string, bool, Exception?> onRequestedResourceDownloaded)
    : RemoteContentResourceOperation
{
    private readonly string _tempPath = cachePath + tmpFileSuffix, _flowId = $"{Guid.NewGuid()}";

    protected override ContentRequest CreateWebRequest() => new(ContentUrl, new FileDownloadHandler(_tempPath));

    protected override void OnDownloadOperationStarted() => logger?.DownloadStarted(ContentUrl, ContentName, RetryCount, _flowId);

    protected override void OnDownloadOperationCompleted()
    {
        if (FaultOfFile() is { } reason)
        {
            // When PerformRetry returns false no further attempt follows, so the failure is final
            // and goes to those who wait.
            if (!PerformRetry(reason))
                OnDownloadOperationFailed(reason, retrying: false);
            return;
        }
        Report("");
        onRequestedResourceDownloaded(ContentUrl, cachePath, true, null);
        Unload();
    }

    protected override void OnDownloadOperationFailed(string error, bool retrying)
    {
        Report(error);
        if (!retrying)
            onRequestedResourceDownloaded(ContentUrl, cachePath, false, new InvalidOperationException(error));
    }

    /// <summary>Moves the downloaded file to its place. Returns what went wrong, or null.</summary>
    private string? FaultOfFile()
    {
        try
        {
            var (saved, announced) = (new FileInfo(_tempPath).Length, WebRequestOperation?.ContentLength ?? 0);
            // Without an announced length a cut-off file can't be told from a full one, so that
            // counts as a fault. With 1000 bytes announced and 900 saved, the next check rejects
            // the file.
            if (announced == 0)
                return $"downloading {cachePath} failed. Content-Length not received.";
            if (saved != announced)
                return $"downloading {cachePath} failed. saved size and download size doesn't match {saved} / {announced}";
            // Sealed while still under its temporary name, so a file reaches its final place only
            // after the length check and the seal.
            KeptFile.Seal(_tempPath);
            File.Move(_tempPath, cachePath, overwrite: true);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return $"{error}";
        }
    }

    private void Report(string error) => logger?.DownloadFinished(
        ContentUrl, ContentName, (ulong)(WebRequestOperation?.DownloadedBytes ?? 0),
        RetryCount, RequestStartDate, RequestStartTimeInSeconds, error, _flowId);

    private sealed class FileDownloadHandler(string path) : DownloadHandler
    {
        public override string TargetFile => path;
    }
}
