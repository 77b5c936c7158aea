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
    IWebSocketConfiguration configuration) : IService, ITickable
{
    private bool _isBufferChanged, _isWritingBuffer;

    public Task InitializeAsync()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Subscribe(OnProfileFetched);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(OnProfileFetched);
        SignalBus.Get<BufferUpdatedSignal>().Unsubscribe(OnBufferUpdated);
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
        if (configuration.EnableOfflineBuffer)
            SignalBus.Get<BufferUpdatedSignal>().Subscribe(OnBufferUpdated);
    }

    private void OnBufferUpdated() => _isBufferChanged = true;
}
