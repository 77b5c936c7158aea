using Core.Signal;
using FeatureToggles.Runtime;
using Modules.OnlineOnlyMode;
using Modules.OnlineOnlyMode.Service;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Connection;

namespace Nelvora.Game.StartUp.Loading;

public sealed partial class SceneLoader
{
    private const int MaxRounds = 3;

    private enum Entrance
    {
        Open,
        Closed,

        /// <summary>The game restarts, because the player's account is being deleted, or the player has signed out.</summary>
        Over,
    }

    /// <summary>Returns false if this start is over. An unusable answer is requested again, with pauses, up to a limit.</summary>
    private async Task<bool> EnterAccount()
    {
        if (!HasBackend && !Offline.IsOffline && !_account.IsBehind(null))
        {
            OnlineOnlyConfigData.InitializeConfig(_container.Resolve<IConfigDefaultsService>());
            Try(SignalBus.Get<OnProfileFetchedSignal>().Invoke);
            return true;
        }
        for (var round = 1; ; round++)
        {
            var entrance = await TryToEnter();
            if (entrance != Entrance.Closed)
                return entrance == Entrance.Open;
            if (round < MaxRounds)
                await Wait.RealSeconds(round);
            else if (!_retries.TryGoOffline())
                await connectionManager.DisplayNoInternetPopup(allowManualRetry: true);
        }
    }

    private async Task<Entrance> TryToEnter()
    {
        try
        {
            var hasConfig = await _account.LoginAndCheckIfHasConfig();
            if (_account.Result is { DeleteUserData: true })
            {
                _account.RemovePlayer();
                return Entrance.Over;
            }
            var isOffline = Offline.IsOffline;
            if (hasConfig && await _configuration.TryParseConfigData() is { } config)
                await _configuration.ParseAdminOnlyConfiguration(config);
            else if (!isOffline)
                return Entrance.Closed;
            // Sent even without a connection, since the lobby depends on services that this signal wakes.
            Try(SignalBus.Get<OnProfileFetchedSignal>().Invoke);
            var isFetched = await FetchProgress(isOffline);
            return _account.HasLeft ? Entrance.Over : isFetched ? Entrance.Open : Entrance.Closed;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _container.Resolve<ILogger>().Error($"{error}", StartRetries.LogTag);
            return Entrance.Closed;
        }
    }

    /// <summary>Returns false if the game needs a player whom the backend knows.</summary>
    private async Task<bool> FetchProgress(bool isOffline)
    {
        if (_account.Result is not { } player)
            return isOffline || !_container.Resolve<IConnectionCheckService>().IsActive();
        _container.Resolve<IWebSocketConnectionService>().OpenConnection();
        await _retries.WaitForCompletionWithOfflineFallback(() => Fetch(player), wait: true);
        return true;
    }

    /// <summary>Some networks refuse the live line. There, only a player who has newer progress in the backend has to wait.</summary>
    private async Task<bool> Fetch(LoginResult player) =>
        await _account.TryToFetchRemoteData(player)
        || (_container.Resolve<IWebSocketService>().IsRefused && !_account.IsBehind(player.ProgressInfo));
}
