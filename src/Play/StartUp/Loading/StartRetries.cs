using Modules.OnlineOnlyMode;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Tries a step of the start again and again, as the player wishes, until it succeeds. Null and false are failures.</summary>
public sealed class StartRetries(ConnectionManager connectionManager, IOfflineService offlineService, IOfflineStorageService offlineStorageService, ILogger logger)
{
    internal const string LogTag = "appload-funnel";
    private const int MaxRetries = 3;

    /// <param name="wait">Otherwise there is one attempt, whatever comes of it.</param>
    public async Task<T?> WaitForCompletion<T>(Func<Task<T?>> step, bool wait)
    {
        if (!wait)
            return await Attempt(step);
        while (true)
        {
            var result = await Attempt(step);
            if (!IsFailure(result))
                return Finish(result);
            await connectionManager.DisplayNoInternetPopup(allowManualRetry: true);
        }
    }

    /// <summary>After some failures the game goes on offline, if what it needs for that is here. The result may be a failure then.</summary>
    public async Task<T?> WaitForCompletionWithOfflineFallback<T>(Func<Task<T?>> step, bool wait, int maxRetries = MaxRetries)
    {
        if (!wait)
            return await Attempt(step);
        for (var retryCount = 1; ; retryCount++)
        {
            var result = await Attempt(step);
            // Without a connection the step reads only what lies on the device: another attempt finds the same.
            if (!IsFailure(result) || offlineService.IsOffline)
                return Finish(result);
            if (retryCount >= maxRetries && TryGoOffline())
                return await Attempt(step);
            await connectionManager.DisplayNoInternetPopup(allowManualRetry: true);
        }
    }

    /// <summary>False when the game can't be played without a connection.</summary>
    public bool TryGoOffline()
    {
        if (!offlineService.IsEnable || !offlineStorageService.IsValidData())
            return false;
        offlineService.OnLoginFailure();
        connectionManager.DeactivatePopupAndLoadingBar();
        return true;
    }

    private static bool IsFailure<T>(T? result) => result is null or false;

    private T? Finish<T>(T? result)
    {
        connectionManager.DeactivatePopupAndLoadingBar();
        return result;
    }

    /// <summary>An answer that nobody can read is as good as none: the player must not be left before a bar that stands still.</summary>
    private async Task<T?> Attempt<T>(Func<Task<T?>> step)
    {
        try
        {
            return await step();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"{error}", LogTag);
            return default;
        }
    }
}
