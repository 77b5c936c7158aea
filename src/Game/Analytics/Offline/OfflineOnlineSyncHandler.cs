using Levels.Signals;
using Nelvora.Core.Logging;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Timed events are to be asked for anew.</summary>
public sealed class UpdateLiveOpsSignal : Signal;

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
