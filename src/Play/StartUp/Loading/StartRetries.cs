using Modules.OnlineOnlyMode;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Repeats a step of the start, as often as the player wants, until it succeeds. Null and false count as failures.</summary>
public sealed class StartRetries(
    ConnectionManager connectionManager, IOfflineService offlineService, IOfflineStorageService offlineStorageService, ILogger logger)
{
    internal const string LogTag = "appload-funnel";
    private const int MaxRetries = 3;

    /// <param name="wait">If false, there is only one attempt.</param>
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

    /// <summary>After some failures, the game continues offline, if it has the data for that. The result may then be a failure.</summary>
    public async Task<T?> WaitForCompletionWithOfflineFallback<T>(Func<Task<T?>> step, bool wait, int maxRetries = MaxRetries)
    {
        if (!wait)
            return await Attempt(step);
        for (var retryCount = 1; ; retryCount++)
        {
            var result = await Attempt(step);
            if (!IsFailure(result))
                return Finish(result);
            if (retryCount >= maxRetries && TryGoOffline())
                return await Attempt(step);
            await connectionManager.DisplayNoInternetPopup(allowManualRetry: true);
        }
    }

    /// <summary>Returns false if the game can't be played without a connection.</summary>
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

    /// <summary>An unreadable answer counts as none: the player must not be left with a bar that doesn't move.</summary>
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
