/*
 * Sends one HTTP request and turns its outcome into a WebResult. Send builds the message, picks a
 * shared client by redirect limit and waits for the headers; Read then chooses memory or a file as
 * the target, and Copy moves the body there in chunks, updating the progress. Exceptions from
 * these steps travel up to Send, which sorts them into outcomes. Cancellation by the caller is the
 * exception to this: it is thrown, not returned.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;

namespace Nelvora.Engine.Web;

public enum WebOutcome
{
    Success,
    /// <summary>Nobody answered.</summary>
    ConnectionError,
    /// <summary>The server answered with an error status.</summary>
    HttpError,
    TimedOut,
    /// <summary>The answer could not be stored.</summary>
    StorageError,
}

/// <summary>
/// Status is 0 when the call failed before a complete answer was read. An error status from the
/// server keeps its status, headers and body. Body is empty if the answer went to a file.
/// </summary>
public sealed record WebResult(WebOutcome Outcome, int Status, byte[] Body, IReadOnlyDictionary<string, string> Headers, string Error = "")
{
    public bool IsSuccess => Outcome == WebOutcome.Success;
    public string Text => System.Text.Encoding.UTF8.GetString(Body);
}

/// <summary>A call over the network. A failure is returned as a result, not thrown.</summary>
public sealed class WebRequest(string method, Uri url)
{
    private const int UsualRedirects = 50;

    /// <summary>By the maximum number of redirects.</summary>
    private static readonly ConcurrentDictionary<int, HttpClient> Clients = new();

    /// <summary>
    /// Shared by requests on different threads, so it is changed only through Interlocked. Send
    /// lowers it in a finally block, because a missed decrement would leave AreUnderWay true for
    /// good.
    /// </summary>
    private static int _underWay;

    /// <summary>True while at least one request waits for an answer.</summary>
    public static bool AreUnderWay => Volatile.Read(ref _underWay) > 0;

    public Dictionary<string, string> Headers { get; } = [];
    public byte[]? Body { get; init; }

    /// <summary>For the whole call. Null means no limit.</summary>
    public TimeSpan? Timeout { get; init; }

    /// <summary>The number of redirects allowed; 0 stands for the usual limit.</summary>
    public int RedirectLimit { get; init; }

    /// <summary>The answer goes there instead of into memory, and only when it is whole.</summary>
    public string? TargetFile { get; init; }

    /// <summary>From 0 to 1. Stays 0 until the length is known.</summary>
    public float Progress { get; private set; }
    public long DownloadedBytes { get; private set; }

    public async Task<WebResult> Send(CancellationToken token = default)
    {
        // Joins the caller's token with the time limit. The limit runs on while the body is read,
        // not just until the headers arrive.
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        if (Timeout is { } time)
            limit.CancelAfter(time);
        Interlocked.Increment(ref _underWay);
        try
        {
            // Returning after the headers lets Copy stream the body, so progress can be seen and a
            // large file needn't fit into memory. A redirect beyond the limit is not followed, and
            // its 3xx status becomes an HttpError.
            using var message = Message();
            using var answer = await ClientFor(RedirectLimit > 0 ? RedirectLimit : UsualRedirects)
                .SendAsync(message, HttpCompletionOption.ResponseHeadersRead, limit.Token)
                .ConfigureAwait(false);
            return await Read(answer, limit.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            // The caller's token wasn't cancelled, so the time limit is taken as the cause.
            return Failed(WebOutcome.TimedOut, "the request has timed out");
        }
        catch (Exception error) when (error is HttpRequestException or HttpIOException
            or SocketException or IOException { InnerException: SocketException })
        {
            // Must be tested before storage errors: HttpIOException is an IOException, too, and an
            // IOException around a SocketException comes from the network, not from the disk.
            return Failed(WebOutcome.ConnectionError, error.Message);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Failed(WebOutcome.StorageError, error.Message);
        }
        finally
        {
            Interlocked.Decrement(ref _underWay);
        }
    }

    /// <summary>
    /// The redirect limit belongs to the handler and can't change once it is in use, hence one
    /// client for each limit. Clients are kept so that connections are reused. Their own timeout is
    /// off, since it would otherwise cut off requests that set a longer one or none.
    /// </summary>
    private static HttpClient ClientFor(int redirects) => Clients.GetOrAdd(redirects, static limit => new HttpClient(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(2),
        MaxAutomaticRedirections = limit,
    })
    { Timeout = System.Threading.Timeout.InfiniteTimeSpan });

    private static WebResult Failed(WebOutcome outcome, string error) => new(outcome, 0, [], new Dictionary<string, string>(), error);

    private HttpRequestMessage Message()
    {
        var message = new HttpRequestMessage(new HttpMethod(method), url);
        if (Body != null)
            message.Content = new ByteArrayContent(Body);
        foreach (var (name, value) in Headers)
        {
            // .NET keeps headers that describe the body, such as Content-Type, on the content and
            // refuses them on the message. A request without a body gets an empty content to hold
            // them.
            if (name.Equals("Content-Type", StringComparison.OrdinalIgnoreCase))
                (message.Content ??= new ByteArrayContent([])).Headers.ContentType = MediaTypeHeaderValue.Parse(value);
            else if (!message.Headers.TryAddWithoutValidation(name, value))
                (message.Content ??= new ByteArrayContent([])).Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private async Task<WebResult> Read(HttpResponseMessage answer, CancellationToken token)
    {
        // Several values of one header are joined, so "a" and "b" become "a,b". Names are found
        // regardless of case.
        var headers = answer.Headers.Concat(answer.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(",", header.Value), StringComparer.OrdinalIgnoreCase);
        // The body of an error answer stays in memory, so an error page never replaces the target
        // file.
        var toFile = TargetFile != null && answer.IsSuccessStatusCode;
        await using Stream target = toFile ? File.Create(TargetFile + ".part") : new MemoryStream();
        try
        {
            await Copy(answer, target, token).ConfigureAwait(false);
        }
        catch when (toFile)
        {
            // The file is closed before it is deleted, as Windows refuses to delete it while it is
            // open. The error goes on to Send, which picks the outcome.
            await target.DisposeAsync().ConfigureAwait(false);
            File.Delete(TargetFile + ".part");
            throw;
        }
        var body = target is MemoryStream memory ? memory.ToArray() : [];
        // Closing writes out what is still buffered and releases the file, so the move below puts
        // a whole file in place.
        await target.DisposeAsync().ConfigureAwait(false);
        if (toFile)
            File.Move(TargetFile + ".part", TargetFile!, overwrite: true);
        Progress = 1;
        var outcome = answer.IsSuccessStatusCode ? WebOutcome.Success : WebOutcome.HttpError;
        return new WebResult(
            outcome, (int)answer.StatusCode, body, headers,
            answer.IsSuccessStatusCode ? "" : $"{(int)answer.StatusCode} {answer.ReasonPhrase}");
    }

    private async Task Copy(HttpResponseMessage answer, Stream target, CancellationToken token)
    {
        await using var source = await answer.Content.ReadAsStreamAsync(token).ConfigureAwait(false);
        // Without a Content-Length the length is 0, and Progress stays 0 until Read sets it to 1.
        // With 65536 bytes announced, a first read of 16384 gives 0.25.
        var (buffer, done, length) = (new byte[16384], 0L, answer.Content.Headers.ContentLength ?? 0);
        for (int read; (read = await Unpack(source, buffer, token).ConfigureAwait(false)) > 0;)
        {
            await target.WriteAsync(buffer.AsMemory(0, read), token).ConfigureAwait(false);
            DownloadedBytes = done += read;
            Progress = length > 0 ? done / (float)length : 0;
        }
    }

    /// <summary>Each kind of compression reports a broken answer in its own way.</summary>
    private static async Task<int> Unpack(Stream source, byte[] buffer, CancellationToken token)
    {
        // Send doesn't catch these two exception types. As an HttpRequestException, a broken
        // answer becomes a ConnectionError.
        try
        {
            return await source.ReadAsync(buffer, token).ConfigureAwait(false);
        }
        catch (Exception error) when (error is InvalidDataException or InvalidOperationException)
        {
            throw new HttpRequestException($"the answer can't be unpacked: {error.Message}", error);
        }
    }
}
