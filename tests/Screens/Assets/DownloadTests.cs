/*
 * Runs the download code against a real HTTP listener on the loopback address, which picks its
 * answer by words in the requested path. A path with "missing" gets a 404, one with "endless" a
 * chunked body without a length, and others the seven bytes of "content". The constructor points
 * the game's folders at a temporary directory and starts the loop in Serve, which lists the path
 * of each request, so that tests can count what really reached the server. Tests start their
 * downloads and then drive the host through Until, since results arrive only while it runs.
 */
using System.Net;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using RemoteContent;
using RemoteSprites.Scripts.Runtime;
using RemoteSprites.Scripts.Runtime.Download;

namespace Nelvora.Game.Tests.Assets;

/// <summary>Tests downloads from a server that makes mistakes.</summary>
public sealed class DownloadTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly GameHost _host = new();
    private readonly HttpListener _server = new();
    /// <summary>
    /// Holds one entry for each request that arrived, so retries count separately and answers from
    /// disk or from a shared download don't appear.
    /// </summary>
    private readonly List<string> _asked = [];
    private readonly Uri _address;

    public DownloadTests()
    {
        _host.Part<GameFolders>().Use(_folder);
        // Port 0 lets the system choose a free port. HttpListener needs a definite one in its
        // prefix, so the probe learns the number and must be disposed before the listener can take
        // it.
        using (var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _address = new Uri($"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }
        _server.Prefixes.Add(_address.AbsoluteUri);
        _server.Start();
        // The loop isn't awaited. Closing the listener in Dispose makes the pending
        // GetContextAsync fail, and that exception stays in the discarded task instead of failing
        // a test.
        _ = Serve();
    }

    public void Dispose()
    {
        _server.Close();
        _host.Dispose();
        TemporaryFolder.Delete(_folder);
    }

    [Fact]
    public void EachAttemptIsReportedAndTheLastFailureIsTheResult()
    {
        var told = new Told();
        var download = Downloads(retries: 2, told).DownloadResource($"{_address}missing/cat.sprite", skipDownloadQueue: false, priority: 0);
        Until(() => download.IsDone);
        // Two retries after the first attempt make three requests, with the attempt numbers 0, 1
        // and 2. Only the last failure shows the response code, while the earlier ones say that
        // another attempt follows.
        Assert.Equal((false, 3), (download.Success, _asked.Count));
        Assert.Equal(["start 0", "retrying (0/2)...", "start 1", "retrying (1/2)...", "start 2", "responseCode=404"], told.Lines);
    }

    /// <summary>Neither answer has a length, so nobody knows whether the picture is complete.</summary>
    [Fact]
    public void AFileOfUnknownLengthIsNotKept()
    {
        var downloads = Downloads(retries: 1);
        // The word "endless" only removes the Content-Length header. The body still ends after
        // seven bytes, so the missing length alone must make the download fail.
        var path = $"{_address}endless/cat.sprite";
        var download = downloads.DownloadResource(path, skipDownloadQueue: false, priority: 0);
        Until(() => download.IsDone);
        Assert.EndsWith("Content-Length not received.", download.Exception!.Message);
        Assert.False(downloads.IsCached(path));
    }

    [Theory]
    [InlineData("pictures/cat.sprite")]
    [InlineData("pictures/..")]
    [InlineData("pictures/")]
    [InlineData("pictures/?of=cat")]
    public void AFileIsFetchedOnceAndStaysInItsFolder(string path)
    {
        // The addresses end in a plain name, in dots, in nothing and in a query. Each must still
        // give a usable file name directly inside "kept".
        var (downloads, url) = (Downloads(), _address + path);
        var first = downloads.DownloadResource(url, skipDownloadQueue: false, priority: 0);
        // The host hasn't run since the first call, so that download is still under way and the
        // same object must come back.
        Assert.Same(first, downloads.DownloadResource(url, skipDownloadQueue: false, priority: 0));
        Until(() => first.IsDone);
        // GetFullPath resolves dots before the folder is compared. A result such as "kept/.."
        // would become the temporary folder itself, whose parent isn't "kept", and the test would
        // fail.
        Assert.Equal(Path.Combine(_folder, "kept"), Path.GetDirectoryName(Path.GetFullPath(first.Result!)));
        Assert.StartsWith("content", File.ReadAllText(first.Result!));
        // There is no Until here: once the file is kept, the result must be there at once, and the
        // server must not be asked again.
        Assert.Equal(first.Result, downloads.DownloadResource(url, skipDownloadQueue: false, priority: 0).Result);
        Assert.Single(_asked);
    }

    /// <summary>A bundle may be opened while it is still being downloaded in advance.</summary>
    [Fact]
    public void ASecondRequestWaitsForARunningDownload()
    {
        // All three share one address and one target file, and they are sent before the host runs.
        // One transfer has to serve them all without an error.
        ContentRequest[] requests =
            [.. Enumerable.Range(0, 3).Select(_ => new ContentRequest($"{_address}party", new Sink(Path.Combine(_folder, "party"))))];
        Array.ForEach(requests, static request => request.Send());
        Until(() => Array.TrueForAll(requests, static request => request.IsDone));
        Assert.All(requests, static request => Assert.Empty(request.Error));
        Assert.Single(_asked);
    }

    [Fact]
    public void FiftyRunAtOnceAndTheMostImportantWaitLeast()
    {
        // Fifty requests fill the queue and four wait, numbers 50 to 53. Two of them get the
        // priorities -1 and 5, while 51 and 52 get none here. So 53 goes first, 51 and 52 follow
        // in the order they were queued, and 50 is last.
        ContentRequest[] requests =
            [.. Enumerable.Range(0, 54).Select(i => new ContentRequest($"{_address}{i}", new Sink(Path.Combine(_folder, $"{i}"))))];
        (WebRequestQueue.UrlToPriority[requests[50].Url], WebRequestQueue.UrlToPriority[requests[53].Url]) = (-1, 5);
        var sent = new List<int>();
        for (var i = 0; i < requests.Length; i++)
        {
            // The loop variable is shared by all callbacks, so each one needs its own copy of the
            // number.
            var (number, queued) = (i, WebRequestQueue.QueueRequest(requests[i]));
            Assert.Equal(i < 50, queued.IsDone);
            // The expected list holds only the four that waited, so subscribing to an operation
            // that is already done must not call back.
            queued.OnComplete += _ => sent.Add(number);
        }
        Until(() => Array.TrueForAll(requests, static request => request.IsDone));
        Assert.Equal([53, 51, 52, 50], sent);
    }

    /// <summary>
    /// Files end up in "kept" below the temporary folder, which the tests rely on when they compare
    /// folders. Without an argument there are no retries, so one failure is final.
    /// </summary>
    private RemoteSpriteDownloadService Downloads(int retries = 0, IRemoteSpriteLogger? logger = null)
    {
        var service = new RemoteSpriteDownloadService();
        service.Initialize(
            new RemoteContentProviderOptions(20, retries, 0, true), logger,
            Path.Combine(_folder, "kept"), ".tmp", includeAssetPathInCache: false);
        return service;
    }

    /// <summary>Also runs the code that waits for the condition.</summary>
    private void Until(Func<bool> isDone)
    {
        _host.WaitFor(isDone);
        _host.Run(0.1f);
    }

    /// <summary>
    /// Answers one request at a time, as the next is accepted only after the response is closed.
    /// The path is listed before the answer is written, so a client that has its answer can count
    /// on the entry.
    /// </summary>
    private async Task Serve()
    {
        while (_server.IsListening)
        {
            var context = await _server.GetContextAsync();
            var path = context.Request.Url!.AbsolutePath;
            lock (_asked)
                _asked.Add(path);
            context.Response.StatusCode = path.Contains("missing") ? 404 : 200;
            if (path.Contains("endless"))
                context.Response.SendChunked = true;
            else
                context.Response.ContentLength64 = "content".Length;
            // The body is sent with a 404 too, and its size must agree with the ContentLength64
            // set above.
            context.Response.OutputStream.Write("content"u8);
            context.Response.Close();
        }
    }

    /// <summary>
    /// Whether there is content is judged by the file on disk, so requests with the same target see
    /// each other's result.
    /// </summary>
    private sealed class Sink(string file) : DownloadHandler
    {
        public override string TargetFile => file;
        public override bool HasContent => File.Exists(file);
    }

    private sealed class Told : IRemoteSpriteLogger
    {
        public List<string> Lines { get; } = [];
        public void DownloadStarted(string url, string contentName, int retryCount, string flowId) => Lines.Add($"start {retryCount}");

        /// <summary>
        /// Keeps only what follows the last comma and space, so a message ending in ",
        /// responseCode=404" is listed as "responseCode=404".
        /// </summary>
        public void DownloadFinished(
            string url, string contentName, ulong sizeInBytes, int retryCount,
            DateTime startTime, float startTimeInSeconds, string errorMessage, string flowId) =>
            Lines.Add(errorMessage[(errorMessage.LastIndexOf(", ", StringComparison.Ordinal) + 2)..]);
    }
}
