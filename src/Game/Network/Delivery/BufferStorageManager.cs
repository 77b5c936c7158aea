using Core.Signal;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.OfflineBuffer;

/// <summary>Writes the queue to the disk when it has changed, one write at a time.</summary>
public sealed class BufferStorageManager(
    IOfflineBufferSaveLoad offlineBufferSaveLoad, IWebSocketDeliveryGuaranteeService delivery, IOfflineBufferProvider offlineBuffer,
    IWebSocketConfiguration configuration) : GameService, ITickable
{
    private int _changes, _writtenChanges;
    private bool _isWritingBuffer;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    public void Tick()
    {
        if (_writtenChanges < _changes && !_isWritingBuffer && configuration.EnableOfflineBuffer && offlineBuffer.IsBufferLoaded())
            Write().Forget();
    }

    /// <summary>Ends when the disk has the messages that wait at present.</summary>
    public async Task Written()
    {
        for (var due = _changes; _writtenChanges < due && configuration.EnableOfflineBuffer;)
            await Wait.NextFrame();
    }

    private async Task Write()
    {
        _isWritingBuffer = true;
        var changes = _changes;
        try
        {
            // The last run's messages aren't in the queue until the backend has said which of them it knows.
            var kept = offlineBuffer.CanSendMessage() ? null : offlineBuffer.Buffer;
            await offlineBufferSaveLoad.SaveBufferAsync([.. kept ?? [], .. delivery.GetBuffer()]);
        }
        finally
        {
            _isWritingBuffer = false;
            _writtenChanges = changes;
        }
    }

    private void OnProfileFetched()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(OnProfileFetched);
        if (!configuration.EnableOfflineBuffer)
            return;
        Listen<BufferUpdatedSignal>(OnBufferUpdated);
        // A new session deletes the file. Messages that still wait then need a new one.
        Listen<WebSocketNewSessionSignal>(OnBufferUpdated);
        OnBufferUpdated();
    }

    private void OnBufferUpdated() => _changes++;
}
