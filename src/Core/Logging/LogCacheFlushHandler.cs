using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Core.Logging;

/// <summary>Once in a run, when the game's data is there, sends what earlier runs couldn't send.</summary>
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
