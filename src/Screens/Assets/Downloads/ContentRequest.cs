using System.Collections.Concurrent;
using System.Globalization;
using Nelvora.Engine.Web;

namespace RemoteContent;

/// <summary>Takes the body of an answer. It outlives its request.</summary>
public abstract class DownloadHandler : IDisposable
{
    /// <summary>An error on this device, not on the network.</summary>
    public string Error { get; protected set; } = "";

    /// <summary>The body goes there.</summary>
    public abstract string TargetFile { get; }

    /// <summary>True when nothing has to come over the network.</summary>
    public virtual bool HasContent => false;

    /// <summary>The file is whole.</summary>
    public virtual Task Receive() => Task.CompletedTask;

    public virtual void Dispose() { }
}

/// <summary>One attempt to download a file. It completes once, on the game's thread, even if there was nothing to download.</summary>
public sealed class ContentRequest(string url, DownloadHandler handler)
{
    private const int NoAnswer = 0;

    /// <summary>By file. Another request for the same file waits for the task, and then finds the file or tries itself.</summary>
    private static readonly PerRun<ConcurrentDictionary<string, Task>> FilesUnderWay = new(static () => []);

    private WebRequest? _request;

    public string Url => url;
    public DownloadHandler Handler => handler;

    /// <summary>The limit in seconds; 0 sets none.</summary>
    public int Timeout { get; set; }
    public int RedirectLimit { get; set; }

    public bool IsDone { get; private set; }
    public float Progress => IsDone ? 1 : _request?.Progress ?? 0;
    public long DownloadedBytes => _request?.DownloadedBytes ?? 0;
    public long ResponseCode { get; private set; } = NoAnswer;
    public long? ContentLength { get; private set; }

    /// <summary>Empty after a success.</summary>
    public string Error { get; private set; } = "";

    public event Action<ContentRequest>? Completed;

    public void Send() => Run().Forget();

    private async Task Run()
    {
        // The request must not complete before the caller can subscribe, even if there is nothing to download.
        await Task.Yield();
        Error = await Fetch();
        IsDone = true;
        Completed?.Invoke(this);
    }

    private async Task<string> Fetch()
    {
        var (underWay, file, done) = (FilesUnderWay.Value, handler.TargetFile, new TaskCompletionSource());
        while (!underWay.TryAdd(file, done.Task))
            await underWay.GetValueOrDefault(file, Task.CompletedTask);
        try
        {
            if (!handler.HasContent && await Download() is { Length: > 0 } error)
                return error;
            await handler.Receive();
            return handler.Error.Length > 0 ? "Data Processing Error, see Download Handler error" : "";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return $"Unable to write data: {error.Message}";
        }
        finally
        {
            underWay.TryRemove(file, out _);
            done.SetResult();
        }
    }

    private async Task<string> Download()
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
            return "Malformed URL";
        Directory.CreateDirectory(Path.GetDirectoryName(handler.TargetFile)!);
        _request = new WebRequest("GET", address)
        {
            TargetFile = handler.TargetFile,
            Timeout = Timeout > 0 ? TimeSpan.FromSeconds(Timeout) : null,
            RedirectLimit = RedirectLimit,
        };
        var result = await _request.Send(GameHost.Current.RunToken);
        ResponseCode = result.Status;
        ContentLength = long.TryParse(result.Headers.GetValueOrDefault("Content-Length"), CultureInfo.InvariantCulture, out var length)
            ? length : null;
        return result.Outcome switch
        {
            WebOutcome.Success => "",
            WebOutcome.ConnectionError => $"Cannot connect to destination host: {result.Error}",
            WebOutcome.HttpError => $"HTTP {result.Error}",
            WebOutcome.TimedOut => "Request timeout",
            WebOutcome.StorageError => $"Unable to write data: {result.Error}",
        };
    }
}
