using Core;
using Quillfen.Nelvora.AssetManagement.Data;

namespace RemoteContent;

/// <summary>
/// Downloads one thing, with as many attempts as allowed, one right after another. Derived classes decide what it is and who is notified.
/// </summary>
public abstract class RemoteContentResourceOperation
{
    /// <summary>The handler of the last attempt. It is kept until this is unloaded.</summary>
    protected DownloadHandler? DownloadHandler { get; set; }
    protected ContentRequest? WebRequestOperation { get; private set; }
    protected RemoteContentProviderOptions Options { get; private set; } = new(0, 0, 0, CacheContent: false);
    protected IRemoteContentLogger? Logger { get; private set; }

    /// <summary>Attempts that have failed.</summary>
    protected int RetryCount { get; private set; }
    protected string ContentUrl { get; private set; } = "";

    /// <summary>The file's name without its ending.</summary>
    protected string ContentName { get; private set; } = "";
    protected DateTime RequestStartDate { get; private set; }
    protected float RequestStartTimeInSeconds { get; private set; }

    /// <param name="options">How often and how long to try.</param>
    /// <param name="logger">Gets the messages of subclasses.</param>
    /// <param name="path">Where the file lies.</param>
    /// <param name="skipQueue">Doesn't wait for its turn at the first attempt.</param>
    public void Start(RemoteContentProviderOptions options, IRemoteContentLogger? logger, string path, bool skipQueue)
    {
        Options = options;
        Logger = logger;
        ContentUrl = path;
        ContentName = Path.GetFileNameWithoutExtension(path);
        BeginOperation(skipQueue);
    }

    public virtual void Start(RemoteContentProviderOptions options, IRemoteContentLogger? logger, string path) =>
        Start(options, logger, path, skipQueue: false);

    public float GetPercentComplete() => WebRequestOperation?.Progress ?? 0;

    /// <summary>Counts in hundredths, not in bytes.</summary>
    public DownloadStatus GetDownloadStatus() => new(100, (long)(GetPercentComplete() * 100), GetPercentComplete() >= 1);

    public virtual void Unload()
    {
        DownloadHandler?.Dispose();
        DownloadHandler = null;
        WebRequestOperation = null;
    }

    protected abstract ContentRequest CreateWebRequest();
    protected virtual void OnDownloadOperationStarted() { }
    protected virtual void OnDownloadOperationCompleted() { }

    /// <param name="error">What went wrong.</param>
    /// <param name="retrying">Whether another attempt follows.</param>
    protected virtual void OnDownloadOperationFailed(string error, bool retrying) { }

    /// <summary>False when no attempt is left.</summary>
    protected bool PerformRetry(string reason)
    {
        if (WebRequestOperation is { IsDone: false })
        {
            Log.Error("can't perform retry because the operation is still running");
            return false;
        }
        if (RetryCount >= Options.RetryCount)
            return false;
        OnDownloadOperationFailed(
            $"Web request {ContentUrl} failed with error '{reason}', retrying ({RetryCount}/{Options.RetryCount})...", retrying: true);
        RetryCount++;
        BeginOperation(skipQueue: false);
        return true;
    }

    private void BeginOperation(bool skipQueue)
    {
        var request = GetWebRequest();
        if (skipQueue)
        {
            request.Send();
            OnSent(request);
        }
        else if (WebRequestQueue.QueueRequest(request) is var queued && queued.Result is { } sent)
            OnSent(sent);
        else
            queued.OnComplete += OnSent;
    }

    private ContentRequest GetWebRequest()
    {
        var request = CreateWebRequest();
        request.Timeout = Options.Timeout;
        request.RedirectLimit = Options.RedirectLimit;
        return request;
    }

    private void OnSent(ContentRequest request)
    {
        WebRequestOperation = request;
        DownloadHandler = request.Handler;
        RequestStartDate = DeviceClock.Now;
        RequestStartTimeInSeconds = (float)GameHost.Current.Clock.UnscaledNow;
        OnDownloadOperationStarted();
        request.Completed += OnDownloadOperationEnded;
    }

    private void OnDownloadOperationEnded(ContentRequest request)
    {
        if (request.Error.Length == 0)
        {
            OnDownloadOperationCompleted();
            return;
        }
        var handlerError = request.Handler.Error;
        DownloadHandler?.Dispose();
        DownloadHandler = null;
        if (PerformRetry(request.Error))
            return;
        var more = handlerError.Length > 0 ? $", Download Handler error='{handlerError}'" : "";
        OnDownloadOperationFailed(
            $"{GetType().FullName} unable to load from url {request.Url}, result='{request.Error}', responseCode={request.ResponseCode}{more}",
            retrying: false);
    }
}
