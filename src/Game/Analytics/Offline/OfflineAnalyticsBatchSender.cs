/*
 * Sends stored analytics events bucket by bucket, a few every couple of seconds. A signal, loaded
 * game data or a return to online mode leads to StartSending, which takes up the oldest bucket and
 * starts a loop. Each turn of the loop sends one batch; when the bucket is used up, ChangeBucket
 * deletes it and takes up the next, until none is left. SendingState decides whether a turn does
 * anything, so pausing keeps both the loop and the position in the bucket.
 */
using Core.Analytics;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.OfflineMode;

public enum AnalyticsSendingState
{
    Idle = 0,
    Sending = 1,
    Paused = 2,
    /// <summary>
    /// Reading or changing a bucket failed. PauseSending and ResumeSending don't leave this state;
    /// only StartSending does.
    /// </summary>
    Failed = 3,
}

/// <summary>Sends kept events in small batches once there is a connection again: the oldest bucket first.</summary>
public sealed class OfflineAnalyticsBatchSender(
    IOfflineAnalyticsStorageService storageService, IOfflineService offlineService,
    IConfigDefaultsService configDefaults, ILogger logger, IUserInfo userInfo, AnalyticsWrapperSender sender)
    : GameService, IDisposable
{
    /// <summary>
    /// Retries after the first failure, so an event gets four tries in all.
    /// </summary>
    private const int MaxRetryCount = 3;
    private const string Tag = "offline-mode";

    private List<OfflineAnalyticsEventData>? _eventsToSend;
    private CancellationTokenSource? _sendingLoopCts;
    /// <summary>
    /// The index points to the next event to send. Size and interval are defaults until the game
    /// data is loaded.
    /// </summary>
    private int _currentEventIndex, _cachedBatchSize = 5, _retryAttempts;
    private float _cachedBatchTimeInterval = 2;
    private bool _isLoadingNextBucket;

    /// <summary>If it is 0, the size from the configuration is used.</summary>
    public int BatchSize { get; set; }
    public AnalyticsSendingState SendingState { get; private set; }
    public bool IsSending => SendingState == AnalyticsSendingState.Sending;

    /// <summary>
    /// Only listens. Nothing is sent before one of these signals arrives.
    /// </summary>
    public override Task InitializeAsync()
    {
        Listen<SendStoredAnalyticsSignal>(RequestSending);
        Listen<OfflineModeChangedSignal>(OnModeChanged);
        Listen<GameDataLoadedSignal>(OnGameDataLoaded);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        StopLoop();
        return base.DeinitializeAsync();
    }

    public void Dispose() => StopLoop();

    /// <summary>
    /// Works only while sending. The loop goes on without sending, so ResumeSending continues with
    /// the same event.
    /// </summary>
    public void PauseSending() => Change(AnalyticsSendingState.Sending, AnalyticsSendingState.Paused);
    public void ResumeSending() => Change(AnalyticsSendingState.Paused, AnalyticsSendingState.Sending);

    /// <summary>Creates an event that reports how much is stored, and for which player.</summary>
    public IAnalyticsEvent CreateOfflineAnalyticsEvent(string eventName, Action<IAnalyticsEvent>? addParameters = null)
    {
        // Both counts are -1 if the store hasn't read its files yet.
        var analyticsEvent = new AnalyticsEvent(eventName, flushImmediately: true)
            .AddParam("level", PlayerData.Progress)
            .AddParam("round_progress", PlayerData.Round)
            .AddParam("cached_events_count", storageService.GetStoredEventCount())
            .AddParam("active_buckets_count", storageService.GetActiveBucketsCount())
            .AddParamIfNotNull("user_id", userInfo.UserId is { Length: > 0 } user ? user : null)
            .AddParamIfNotNull("device_id", userInfo.ClientDeviceId is { Length: > 0 } device ? device : null);
        addParameters?.Invoke(analyticsEvent);
        return analyticsEvent;
    }

    private void OnGameDataLoaded()
    {
        // The present values are passed as fallbacks. A running loop uses the new interval from
        // its next wait on.
        _cachedBatchTimeInterval = configDefaults.GetClientDefault("offline_analytics_batch_time_interval", _cachedBatchTimeInterval);
        _cachedBatchSize = configDefaults.GetClientDefault("offline_analytics_batch_size", _cachedBatchSize);
        RequestSending();
    }

    private void OnModeChanged(GameplayMode mode)
    {
        // After a failure there may be no events in memory, so the bucket is read again. In other
        // cases it is enough to resume, which does nothing when idle.
        if (mode == GameplayMode.Offline)
            PauseSending();
        else if (SendingState == AnalyticsSendingState.Failed)
            StartSending().Forget();
        else
            ResumeSending();
    }

    private void RequestSending()
    {
        // Starting again during sending would take up the same bucket from its first event and
        // send events twice.
        if (offlineService.IsOnline && !IsSending)
            StartSending().Forget();
    }

    private async Task StartSending()
    {
        try
        {
            var bucket = await storageService.GetStoredEventsAsync();
            // Checked after the read, since the connection may have been lost meanwhile.
            if (!offlineService.IsOnline || bucket.Events.Count == 0)
            {
                SendingState = AnalyticsSendingState.Idle;
                return;
            }
            TakeUp(bucket);
            SendingState = AnalyticsSendingState.Sending;
            // Ends an earlier loop, which may still be waiting after a pause or failure. Otherwise
            // two loops would share one index.
            StopLoop();
            _sendingLoopCts = new CancellationTokenSource();
            SendPeriodically(_sendingLoopCts.Token).Forget();
        }
        catch (Exception error)
        {
            logger.Error($"Failed to start sending stored analytics: {error}", Tag);
            SendingState = AnalyticsSendingState.Failed;
        }
    }

    private async Task SendPeriodically(CancellationToken token)
    {
        try
        {
            while (!token.IsCancellationRequested)
            {
                // The wait comes first, so even the first batch goes out one interval after the
                // start.
                await Wait.Seconds(_cachedBatchTimeInterval, token);
                if (IsSending && _eventsToSend is { Count: > 0 } && offlineService.IsOnline)
                    await SendNextBatch();
            }
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Error in periodic batch sending loop: {error}", Tag);
        }
    }

    private async Task SendNextBatch()
    {
        // The bucket changes one turn after its last batch. With 12 events and a size of 5, three
        // turns send 5, 5 and 2, and the fourth changes the bucket.
        if (_eventsToSend == null || _currentEventIndex >= _eventsToSend.Count)
        {
            await ChangeBucket();
            return;
        }
        var size = BatchSize >= 1 ? BatchSize : _cachedBatchSize;
        // Only events that were sent count towards the size. The loop still ends, because a
        // failing event is skipped after its last try and the index moves on.
        for (var sent = 0; sent < size && _currentEventIndex < _eventsToSend.Count;)
        {
            if (TrySend(_eventsToSend[_currentEventIndex]))
                sent++;
        }
    }

    /// <summary>False when it has to be tried again, or was given up.</summary>
    private bool TrySend(OfflineAnalyticsEventData stored)
    {
        try
        {
            sender.SendEventImmediate(
                new AnalyticsEvent(stored.EventName, new(stored.Parameters), stored.FlushImmediately, (AnalyticsSdkIdFlags)stored.ToSdks));
            // Reached only if sending didn't throw, so the index never passes an event that still
            // has tries left.
            _retryAttempts = 0;
            _currentEventIndex = _currentEventIndex + 1;
            return true;
        }
        catch (Exception error)
        {
            // The first three failures find 0, 1 and 2 and leave the index alone. The fourth finds
            // 3, and the event is skipped so that it can't block the bucket.
            if (_retryAttempts++ < MaxRetryCount)
                return false;
            logger.Error($"Failed to send event '{stored.EventName}' after {MaxRetryCount} attempts, skipping: {error}", Tag);
            _retryAttempts = 0;
            _currentEventIndex = _currentEventIndex + 1;
            return false;
        }
    }

    private async Task ChangeBucket()
    {
        if (_isLoadingNextBucket || !IsSending)
            return;
        _isLoadingNextBucket = true;
        try
        {
            // Must come before the next read, which would otherwise return the same bucket.
            if (!await storageService.ClearOldestBucketAsync())
                throw new IOException("The bucket can't be deleted, and would be sent again and again.");
            var bucket = await storageService.GetStoredEventsAsync();
            if (bucket.Events.Count > 0)
                TakeUp(bucket);
            else
                CompleteSending();
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load next bucket: {error}", Tag);
            // Without events the loop's turns do nothing until StartSending reads the store again.
            _eventsToSend = null;
            SendingState = AnalyticsSendingState.Failed;
        }
        finally
        {
            _isLoadingNextBucket = false;
        }
    }

    private void CompleteSending()
    {
        try
        {
            // An error here is only logged, so the state below is set back in any case.
            sender.SendEventImmediate(CreateOfflineAnalyticsEvent("offline_cache_cleared"));
        }
        catch (Exception error)
        {
            logger.Error($"Failed to send offline_cache_cleared event: {error}", Tag);
        }
        // Called from within the loop, which ends when it next checks its token.
        StopLoop();
        _eventsToSend = null;
        _currentEventIndex = 0;
        SendingState = AnalyticsSendingState.Idle;
    }

    private void TakeUp(OfflineAnalyticsStorageData bucket)
    {
        // A list of its own, so the index stays valid whatever the store does with the bucket.
        _eventsToSend = [.. bucket.Events];
        _currentEventIndex = 0;
        _retryAttempts = 0;
    }

    private void Change(AnalyticsSendingState from, AnalyticsSendingState to)
    {
        if (SendingState == from)
            SendingState = to;
    }

    private void StopLoop()
    {
        // Cancelled before it is disposed, since a disposed source can't be cancelled. Setting it
        // to null allows repeated calls, as from DeinitializeAsync and Dispose.
        _sendingLoopCts?.Cancel();
        _sendingLoopCts?.Dispose();
        _sendingLoopCts = null;
    }
}
