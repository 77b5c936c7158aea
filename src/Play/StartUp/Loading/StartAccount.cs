using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Levels;
using Modules.SocialLogin.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens.Popups.Updates;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Finds out who is playing, and loads that player's configuration and progress.</summary>
public sealed class StartAccount(
    StartRetries retries, UpdateManager updateManager, ILoginService login, IAuthService auth, IAuthHelpers sessions,
    IUserInfo user, ConfigurationService configuration, ConfigurationResolver resolver, IStateReplicator replicator,
    IOfflineService offline, PlayerChange playerChange, UpdatePopupModel updatePopup, Container container)
{
    private const string Source = "app load";
    private const double ForEver = 999_999.999;

    private BackendAnalyticsEnrichmentDeviceData? _backendEnrichmentData;

    /// <summary>Null while nobody has logged in.</summary>
    public LoginResult? Result { get; private set; }

    /// <summary>The player signed out in the last run, and the game restarts to ask the backend who is playing now.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>Empty if the game has started without a connection.</summary>
    private ClientConfigData Client => configuration.ClientConfigData ?? new ClientConfigData();

    /// <summary>Logs in, and returns whether there is a configuration. Without a connection, the start continues anyway.</summary>
    public async Task<bool> LoginAndCheckIfHasConfig()
    {
        var facts = _backendEnrichmentData = DeviceFacts.GenerateBackEndEnrichmentData(user);
        var isAlreadyRegistered = login.IsDeviceRegistered;
        if (!await retries.WaitForCompletionWithOfflineFallback(() => login.RegisterDevice(facts), wait: true) && !offline.IsOffline)
            return false;
        Result = await retries.WaitForCompletionWithOfflineFallback(() => LoginWithPriority(isAlreadyRegistered), wait: true);
        if (Result is { DeleteUserData: true })
            return true;
        // If an account was deleted, the device's former player comes back automatically.
        if (Result is { UserId: { } player } && StatesVersionData.Instance.IsOfAnotherThan(player))
            playerChange.Begin();
        await HandleUpdateClientPopups(Result);
        container.Resolve<RemoteDataResolver>().SendSocialAnalytics(Client.TokenBasedSocialLogin && auth.HasState);
        if (isAlreadyRegistered)
            login.UpdateDevice(facts);
        return await retries.WaitForCompletionWithOfflineFallback(resolver.DownloadAdminConfiguration, wait: true) || offline.IsOffline;
    }

    public async Task<bool> TryToFetchRemoteData(LoginResult loginResponse)
    {
        if (!await replicator.PullState(loginResponse.ProgressInfo ?? new LoginProgressInfo(), PlayerData.Progress))
            return false;
        if (!playerChange.IsDue)
            playerChange.End();
        else if (!offline.IsOffline && await replicator.SendRest())
            Leave();
        return true;
    }

    /// <summary>True if the backend has progress that this device lacks.</summary>
    public bool IsBehind(LoginProgressInfo? told) =>
        playerChange.IsUnderWay
        || told != null && (Math.Max(told.Progress, told.NewSystemProgress) > PlayerData.Progress || told.ForceFetch || told.NewSystemForceFetch);

    /// <summary>Handles the first profile that a login brings.</summary>
    public void FollowProfile() => login.ProfileDataReceived += LoginServiceOnProfileDataReceived;

    /// <summary>While the player was away, the device's notification settings may have changed.</summary>
    public void OnApplicationPause(bool isPaused)
    {
        if (isPaused
            || !login.IsLoggedIn
            || !login.IsDeviceRegistered
            || _backendEnrichmentData is not { } told
            || told.NotificationState == DeviceFacts.NotificationState)
            return;
        login.UpdateDevice(_backendEnrichmentData = DeviceFacts.GenerateBackEndEnrichmentData(user));
    }

    /// <summary>Also called for a login that succeeds only during play.</summary>
    public void OnLoginSuccessful(LoginResult response)
    {
        if (response.DeleteUserData)
        {
            RemovePlayer();
            return;
        }
        container.Resolve<SetFirebaseUserIdPropertyCommand>().Execute();
        container.Create<RequestsLevelStateDataCommand>(DlbRequestsType.GameStart).Execute();
        container.TryResolve<ILevelWinStreakService>()?.ValidateActiveStatusOnProgressUpdated();
    }

    /// <summary>Deletes the player's data on this device, and restarts the game.</summary>
    public void RemovePlayer() => container.Create<RemoveUserDataCommand>().Execute();

    public void LogInDuringPlay() => login.StartAttemptingLoginInBackground(OnLoginSuccessful, sessions.GetSessionId(), sessions.GetSessionNumber());

    private void Leave()
    {
        HasLeft = true;
        playerChange.Begin();
        new RestartGameCommand("Social Logout").Execute();
    }

    /// <summary>Tries the account with which the player has signed in, and then the device. A new device may still know an older account.</summary>
    private Task<LoginResult?> LoginWithPriority(bool isAlreadyRegistered)
    {
        // What this player hasn't sent yet would be lost if another one came now.
        if (playerChange.IsDue)
            return login.LoginWithDevice(useNelvoId: false, sessions.GetSessionId(), sessions.GetSessionNumber());
        if (Client.TokenBasedSocialLogin && (Client.GooglePlayLogin || auth.HasState))
            return auth.Refresh(!isAlreadyRegistered, Source);
        var (sessionId, sessionNumber) = (sessions.GetSessionId(), sessions.GetSessionNumber());
        if (isAlreadyRegistered)
            return login.LoginWithDevice(useNelvoId: false, sessionId, sessionNumber);
        if (SocialLoginData.FacebookId is { Length: > 0 } facebookId)
            return login.LoginWithSocialId(new("facebook", facebookId, sessionId, sessionNumber, Source));
        if (SocialLoginData.AppleId is { Length: > 0 } appleId)
            return login.LoginWithSocialId(new("apple", appleId, sessionId, sessionNumber, Source));
        return login.LoginWithDevice(useNelvoId: true, sessionId, sessionNumber);
    }

    private async Task HandleUpdateClientPopups(LoginResult? loginResult)
    {
        if (loginResult?.ClientVersionUpdateData is not { } update)
            return;
        updatePopup.UpdateUrl = update.Url ?? "";
        if (update.Type == ClientVersionUpdateMode.Soft)
            await updateManager.DisplaySoftUpdatePopup();
        if (update.Type != ClientVersionUpdateMode.Force)
            return;
        updateManager.DisplayForceUpdatePopup();
        await Wait.Seconds(ForEver);
    }

    private void LoginServiceOnProfileDataReceived(ProfileInformation profileInfo)
    {
        login.ProfileDataReceived -= LoginServiceOnProfileDataReceived;
        if (!string.IsNullOrEmpty(profileInfo.Id))
            PlayerData.InitialProfile = profileInfo.Id;
    }
}
