/*
 * Tests the path of a log message: CoreLogger filters it and raises an event, QuillfenLogger
 * reports errors or hands them to the cache when offline, and LogCacheService stores them and
 * later sends them in batches. CoreLogger is static, so the constructor subscribes and Dispose
 * undoes that and restores the mask. The private classes at the end replace the services around
 * the loggers and record what they are given. Time moves only when a test runs the host, which
 * makes the pauses between batches predictable.
 */
using FeatureToggles.Runtime;
using Logger.Models;
using Logger.Services;
using Logger.Types;
using Nelvora.Core.Contracts;
using Nelvora.Core.Logging;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Core.Tests.Logging;

public sealed class LoggingTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<LogMessageData> _heard = [];
    private readonly Defaults _defaults = new();
    private readonly Reporter _reporter = new();
    private readonly Store _store = new();

    public LoggingTests()
    {
        CoreLogger.Init();
        CoreLogger.OnLogMessage += _heard.Add;
    }

    public void Dispose()
    {
        // A method group on the same list makes an equal delegate, so this removes the one added
        // in the constructor.
        CoreLogger.OnLogMessage -= _heard.Add;
        // The mask is static and one test narrows it. 31 sets the five lowest flags again.
        CoreLogger.LogType = (ELogType)31;
        _host.Dispose();
    }

    [Fact]
    public void TheMaskSilencesAndForeignLinesAreHeardOnce()
    {
        CoreLogger.LogType = ELogType.Error | ELogType.Exception;
        CoreLogger.Log("quiet", "a");
        CoreLogger.LogWarning("quiet", "a");
        CoreLogger.LogError("loud", "a");
        CoreLogger.LogException(new InvalidOperationException("outer", new InvalidDataException("inner")), "b");
        Log.Error("from elsewhere");
        // The warning and the plain line are masked out. The line written through the engine's Log
        // arrives once, under the tag "Global".
        Assert.Equal(
            [("a", ELogType.Error), ("b", ELogType.Exception), ("Global", ELogType.Error)],
            _heard.Select(data => (data.Tag!, data.LogType)));
        Assert.Contains("inner", _heard[1].Message);
    }

    [Fact]
    public void MessagesOfOtherThreadsAreReportedOnTheMainThread()
    {
        var thread = new Thread(() => CoreLogger.LogError("far", "x"));
        thread.Start();
        // After Join the message has surely been logged, so the empty list shows that it waits for
        // the next frame of the main thread.
        thread.Join();
        Assert.Empty(_heard);
        _host.RunFrame(0.01f);
        Assert.Equal("far", Assert.Single(_heard).Message);
    }

    [Theory]
    [InlineData(false, "report x", 0)]
    [InlineData(true, "", 1)]
    public void ErrorsGoToTheReporterOrWaitForAConnection(bool offline, string reported, int kept)
    {
        var cache = Cache();
        var logger = new QuillfenLogger(_defaults, new(() => _reporter), new(() => cache), () => new Mode(offline));
        // Warnings are sent only if a client default asks for it. Defaults returns the fallback it
        // is given, so this one is neither reported nor kept.
        logger.Warning("only with the client default");
        logger.Error("x");
        Assert.Equal(reported, string.Join(",", _reporter.Sent));
        // Saved stays null if nothing was cached, which counts as 0.
        Assert.Equal(kept, _store.Saved?.Logs.Count ?? 0);
    }

    [Fact]
    public void AnErrorAfterTheEndIsStillWritten()
    {
        // Asking for the reporter throws, as it would from a disposed container, and the offline
        // service is null. The error must still reach CoreLogger, and nothing may be thrown to the
        // caller.
        var logger = new QuillfenLogger(_defaults, new(() => throw new ObjectDisposedException("container")), new(Cache), () => null);
        logger.Error("too late to be sent");
        Assert.Equal("too late to be sent", Assert.Single(_heard).Message);
    }

    [Fact]
    public void KeptErrorsAreBoundedAndGoOutInBatches()
    {
        var cache = Cache();
        // 45 different errors are kept in full, but of 12 equal exceptions only 10, which makes
        // 55.
        for (var i = 0; i < 45; i++)
            cache.CacheError($"error {i}", "t", []);
        for (var i = 0; i < 12; i++)
            cache.CacheException("same", "t", []);
        Assert.Equal(55, _store.Saved!.Logs.Count);

        // Not awaited, because the pauses between batches pass only while the host runs. The first
        // 20 go out at once, the next 20 after about three seconds, and then the last 15.
        var flush = cache.FlushCacheAsync();
        Assert.Equal(20, _reporter.Sent.Count);
        _host.Run(3.1f);
        Assert.Equal(40, _reporter.Sent.Count);
        _host.Run(3.1f);
        Assert.Equal((55, true, 0, 0), (_reporter.Sent.Count, flush.IsCompletedSuccessfully, _store.Saved.Logs.Count, _store.Saved.HashCounts.Count));
        Assert.True((bool)_reporter.Values[0]["was_cached_offline"]!);
    }

    [Fact]
    public void ErrorsThatComeWhileKeptOnesAreSentAreKeptToo()
    {
        var cache = Cache();
        cache.CacheError("old", "t", []);
        // From here on a save stays open until the test ends it, which holds the flush while new
        // errors come in.
        _store.Disk = new TaskCompletionSource<bool>();
        var flush = cache.FlushCacheAsync();
        cache.CacheError("new", "t", []);
        cache.CacheError("newer", "t", []);
        _store.Disk.SetResult(true);
        _host.Run(0.1f);
        Assert.True(flush.IsCompletedSuccessfully);
        // The flush may remove only what it has sent. Emptying the whole cache at its end would
        // lose these two.
        Assert.Equal(["new", "newer"], _store.Saved!.Logs.Select(static log => log.Message));
    }

    /// <summary>It is written later, on another thread.</summary>
    [Fact]
    public void WhatWasHandedOverForWritingNoLongerChanges()
    {
        var cache = Cache();
        cache.CacheError("first", "t", []);
        // The store keeps the very object it was given. Later errors and a flush must therefore
        // work on another one, or the counts seen here would change.
        var written = _store.Saved!;
        cache.CacheError("second", "t", []);
        Assert.Equal((1, 1), (written.Logs.Count, written.HashCounts.Count));
        written = _store.Saved!;
        _ = cache.FlushCacheAsync();
        cache.CacheError("third", "t", []);
        Assert.Equal((2, 2), (written.Logs.Count, written.HashCounts.Count));
    }

    [Fact]
    public async Task SendingStopsWithTheService()
    {
        var cache = Cache();
        await cache.InitializeAsync();
        for (var i = 0; i < 45; i++)
            cache.CacheError($"error {i}", "t", []);
        _store.Disk = new TaskCompletionSource<bool>();
        var flush = cache.FlushCacheAsync();
        // The service stops while the flush waits for the disk. The remaining 25 errors aren't
        // sent, and the flush ends normally rather than as cancelled.
        await cache.DeinitializeAsync();
        _store.Disk.SetResult(true);
        _host.Run(3.1f);
        Assert.Equal((20, true), (_reporter.Sent.Count, flush.IsCompletedSuccessfully));
    }

    private LogCacheService Cache() => new(_defaults, _reporter, new(() => _store), new Core());

    /// <summary>
    /// A fixed time, so the results don't depend on the day of the run.
    /// </summary>
    private sealed class Core : ITimeProvider
    {
        public DateTime Now => new(2026, 1, 1);
        public DateTime UtcNow => new(2026, 1, 1);
        public long ServerTimeInMilliseconds => 0;
        public DateTime ServerTimeDate => Now;
        public float AppRunTime => 0;
        public long GetServerTimeStartOfDay(long offset) => 0;
    }

    private sealed class Defaults : IConfigDefaultsService
    {
        public bool IsInitialized => true;
        public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
        public bool GetToggle(string key) => false;
        /// <summary>
        /// Hands back the caller's own fallback, so the loggers run with their built-in settings.
        /// </summary>
        public T GetClientDefault<T>(string key, T defaultValue) => defaultValue;
        public bool GetToggleWithDefaultValueTrue(string key) => true;
    }

    private sealed class Reporter : IErrorReporterService
    {
        public List<string> Sent { get; } = [];
        public List<Dictionary<string, object?>> Values { get; } = [];
        public void ReportWarning(string message, string tag, Dictionary<string, object?> values) => Sent.Add($"warn {message}");
        public void ReportError(string message, string tag, Dictionary<string, object?> values)
        {
            Sent.Add($"report {message}");
            // Filled for errors only, so its indexes match those of Sent as long as no warning was
            // reported.
            Values.Add(values);
        }
    }

    private sealed class Mode(bool offline) : IOfflineService
    {
        public bool IsEnable => true;
        public GameplayMode CurrentMode => offline ? GameplayMode.Offline : GameplayMode.Online;
        public bool IsOffline => offline;
        public bool IsOnline => !offline;
        public bool OfflineModeIsReadyToUse => true;
        public void OnLoginFailure() { }
    }

    private sealed class Store : IOfflineStorageService
    {
        public LogCacheData? Saved { get; private set; }

        /// <summary>Each save waits until this task has ended.</summary>
        public TaskCompletionSource<bool>? Disk { get; set; }
        public Task<bool> SaveDataAsync<T>(
            OfflineStorageType dataType, T data, CancellationToken cancellationToken = default, string? bucketId = null)
        {
            // Keeps the reference without copying, so that a test can notice later changes to it.
            Saved = data as LogCacheData;
            return Disk?.Task ?? Task.FromResult(true);
        }
        /// <summary>
        /// Finds nothing stored, so a cache that loads from here starts empty.
        /// </summary>
        public Task<T?> GetDataAsync<T>(OfflineStorageType dataType, CancellationToken cancellationToken = default, string? bucketId = null) =>
            Task.FromResult(default(T));
        public Task<bool> DeleteBucketAsync(OfflineStorageType dataType, string bucketId, CancellationToken cancellationToken = default) =>
            Task.FromResult(false);
        public bool IsValidData() => true;
    }
}
