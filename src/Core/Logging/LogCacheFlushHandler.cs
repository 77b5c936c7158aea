using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Core.Logging;

/// <summary>Once in a run, as soon as the game's data are there, sends what an earlier run could not.</summary>
public sealed class LogCacheFlushHandler(LogCacheService cache, Lazy<IOfflineService> offlineService) : GameService
{
    private bool _hasFlushed;

    public override Task InitializeAsync()
    {
        Listen<GameDataLoadedSignal>(TryFlushLogs);
        return Task.CompletedTask;
    }

    private void TryFlushLogs()
    {
        if (_hasFlushed || !offlineService.Value.IsOnline)
            return;
        _hasFlushed = true;
        cache.FlushCacheAsync().Forget();
    }
}
