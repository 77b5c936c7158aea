using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.OfflineBuffer;

/// <summary>Writes the queue to the disk when it has changed, one write at a time.</summary>
public sealed class BufferStorageManager(
    IOfflineBufferSaveLoad offlineBufferSaveLoad, IWebSocketDeliveryGuaranteeService delivery, IOfflineBufferProvider offlineBuffer,
    IWebSocketConfiguration configuration) : GameService, ITickable
{
    private bool _isBufferChanged, _isWritingBuffer;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    /// <summary>Not before the last run's messages are in the queue: their file would be overwritten.</summary>
    public void Tick()
    {
        if (_isBufferChanged && !_isWritingBuffer && configuration.EnableOfflineBuffer && offlineBuffer.IsBufferLoaded() && offlineBuffer.CanSendMessage())
            Write().Forget();
    }

    private async Task Write()
    {
        (_isBufferChanged, _isWritingBuffer) = (false, true);
        try
        {
            await offlineBufferSaveLoad.SaveBufferAsync([.. delivery.GetBuffer()]);
        }
        finally
        {
            _isWritingBuffer = false;
        }
    }

    private void OnProfileFetched()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(OnProfileFetched);
        if (!configuration.EnableOfflineBuffer)
            return;
        Listen<BufferUpdatedSignal>(OnBufferUpdated);
        // A new session deletes the file, and so does loading the previous run's messages. Messages that still wait then need a new file.
        Listen<WebSocketNewSessionSignal>(OnBufferUpdated);
        OnBufferUpdated();
    }

    private void OnBufferUpdated() => _isBufferChanged = true;
}
