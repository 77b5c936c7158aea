/*
 * Fills an analytics event with shared keys about the session, the device, the settings and the
 * player. DecorateEvent passes the one event through a fixed chain: session keys, device keys,
 * player keys, then the connection flags. The player keys wait until local data is loaded, and
 * first_open_time is added in the first session alone. Nothing is stored here, so the values are
 * read anew for each event. Services wrapped in Lazy are resolved on first use, not when this
 * object is built.
 */
using System.Globalization;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Data.DataBaseNS;
using Modules.LegalPermissions.Scripts;
using Modules.OnlineOnlyMode.Service;
using Modules.SocialLogin.Scripts;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Devices;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Reminders;
using Nelvora.Game.Reports;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;

namespace Core.Analytics;

/// <summary>Adds the player's id, device and progress to every event.</summary>
public sealed class GameAnalyticsEventDecorator(
    Lazy<KVTAnalytics> sessions, IUserInfo userInfo, Lazy<IInternetReachabilityService> internetReachabilityService,
    Lazy<IWebSocketService> webSocketService, Lazy<IOfflineService> offlineService,
    Lazy<ConfigurationService> configuration, AnalyticsWrapperSender sender, Lazy<PlayerKeys> player, IGameStateManager game)
    : IAnalyticsEventDecorator
{
    public void DecorateEvent(IAnalyticsEvent analyticsEvent)
    {
        AddSession(analyticsEvent);
        AddDevice(analyticsEvent);
        // Until the sender says that local data is loaded, events go on without the player keys;
        // PlayerKeys isn't even resolved before then.
        if (sender.IsLocalDataLoaded)
            player.Value.AddTo(analyticsEvent);
        if (sessions.Value.IsFirstSession)
            analyticsEvent.AddParam("first_open_time", sessions.Value.UserData.FirstTouchTimestamp);
        analyticsEvent.AddParam("ws_open", webSocketService.Value.IsOpen).AddParam("is_offline", offlineService.Value.IsOffline);
    }

    /// <summary>
    /// The invariant culture keeps the text of session_id the same in any device language. Flags
    /// put in through interpolation arrive as the text "True" or "False", not as booleans, so a
    /// change of type here changes what the receiver gets.
    /// </summary>
    private void AddSession(IAnalyticsEvent analyticsEvent) => analyticsEvent
        .AddParam("session_id", sessions.Value.GetSessionId().ToString(CultureInfo.InvariantCulture))
        .AddParam("session_number", sessions.Value.UserData.AmountSession)
        .AddParam("is_lat", $"{LegalPermissionsUtil.AdvertisingIdentifierIsDefault}")
        .AddParam("push_notifications_status", $"{NotificationManager.NotificationsEnabled}")
        .AddParam("nelvo_id", userInfo.NelvoId)
        .AddParam("system_device_id", userInfo.SystemDeviceId)
        .AddParam("fb_id", SocialLoginData.FacebookId)
        .AddParam("language", EngineApplication.SystemLanguage)
        .AddParam("advertising_id", LegalPermissionsUtil.CachedAdvertisingIdentifier)
        .AddParam("country_code", userInfo.CountryCode)
        .AddParam("client_device_id", userInfo.ClientDeviceId);

    /// <summary>
    /// Memory is told in whole gigabytes, because the division is between integers: 6144 MB gives 6
    /// and 3500 MB gives 3.
    /// </summary>
    private void AddDevice(IAnalyticsEvent analyticsEvent)
    {
        analyticsEvent
            .AddParam("is_internet_active", internetReachabilityService.Value.IsConnected)
            .AddParam("device_memory", (long)DeviceInfo.Current.MemoryMegabytes / 1024)
            .AddParam("config_version", configuration.Value.CurrentConfigVersion)
            .AddParam("push_allowed", NotificationManager.NotificationsEnabled)
            .AddParam("push_allowed_JX", PlayerData.IsNotificationsOn)
            .AddParam("push_allowed_OS", FirstLaunchNotificationData.NativePermissionStatus == NativePermissionStatus.Allowed)
            .AddParam("cheats_enabled", false)
            .AddParam("build_number", EngineApplication.BuildNumber)
            .AddParam("game_state", game.GameState)
            .AddParam("sound", PlayerData.IsSoundOn)
            .AddParam("music", PlayerData.IsMusicOn)
            .AddParam("vibration", VibrationManager.IsVibrating);
        // TryAdd keeps a user_id that the event already has.
        analyticsEvent.AsDictionary().TryAdd("user_id", userInfo.UserId);
    }
}
