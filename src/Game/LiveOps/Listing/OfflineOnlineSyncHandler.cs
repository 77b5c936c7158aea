/*
 * When OfflineModeSyncSignal fires, starts flushing the cached logs without awaiting the flush,
 * then invokes the signals for updating events, requesting the level state and sending stored
 * analytics, in that order.
 */
using Levels.Signals;
using Nelvora.Core.Logging;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Catches up on what went stale without a connection.</summary>
public sealed class OfflineOnlineSyncHandler(ILogCacheService logCache) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<OfflineModeSyncSignal>(CatchUp);
        return Task.CompletedTask;
    }

    private void CatchUp()
    {
        logCache.FlushCacheAsync().Forget();
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        SignalBus.Get<RequestLevelStateSignal>().Invoke(false);
        SignalBus.Get<SendStoredAnalyticsSignal>().Invoke();
    }
}
