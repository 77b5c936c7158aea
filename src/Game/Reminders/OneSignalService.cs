/*
 * Starts the push service once, logs the player in, and then keeps the subscription and the
 * descriptive tags in step with the player's switch. InitializeAsync only registers the listeners;
 * calls to the service wait until Initialize has succeeded. Two conditions are kept apart:
 * IsEnabled is the configured toggle and governs the subscription, while
 * NotificationManager.NotificationsEnabled is the player's choice and decides between opting in
 * and out, and whether tags are sent. Calls to the service run through Try, which turns an
 * exception into a logged failure and a false result for the analytics events.
 */
using System.Globalization;
using Core.Analytics;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.Contracts;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;
using Nelvora.Game.Masters;
using Nelvora.Game.Outside;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using UI.ScreenNS.SettingsNs;

namespace Nelvora.Game.Reminders;

/// <summary>Tells the push message service the player's id and possessions, and whether the player wants messages.</summary>
public sealed class OneSignalService(
    OutsideServices outside, EventMaker events, IConfigDefaultsService defaults, IUserInfo userInfo, INelvoMasterProgressService masters,
    ICcpaConsentProvider consent, ILogger logger) : GameService, IOneSignalService
{
    /// <summary>
    /// LoggedIn and Subscribed are preference keys that outlast a run. LoggedIn is 1 after a start
    /// with the toggle on; once the toggle is off, the first successful opt-out sets it to 0, and
    /// later starts skip that call. Subscribed is set at the first start with the toggle on and
    /// marks the player as no longer new.
    /// </summary>
    private const string Service = "push", Tag = "OneSignal", LoggedIn = "one_signal_logged_in",
        Subscribed = "one_signal_subscribed", FirstLogin = "first_login";
    private const string InitializationFailed = "OneSignal initialization failed! Error: ",
        LoginFailed = "OneSignal subscription (login) failed! Error: ";

    /// <summary>
    /// _isOptedIn is what was last asked of the service, even if that call failed. _isNewUser lasts
    /// from the first login with the toggle on until the first reported tag update.
    /// </summary>
    private bool _isInitialized, _isOptedIn, _isNewUser;

    private static readonly PerRun<bool> Enabled = new(static () => false);

    /// <summary>On this machine, the service identifies a player by the device.</summary>
    private string OneSignalId => consent.IfAllowed(userInfo.ClientDeviceId);

    /// <summary>The setting as it was at login. While it is on, events need no reminders of their own.</summary>
    public static bool IsEnabled
    {
        get => Enabled.Value;
        private set => Enabled.Value = value;
    }

    public override Task InitializeAsync()
    {
        // The login reads IsEnabled, so this signal has to arrive before Initialize is called;
        // until then the toggle counts as off.
        Listen<GameDataLoadedSignal>(() => { IsEnabled = defaults.GetToggle(GameSettingsService.PushMessages); });
        Listen<OnApplicationPauseSignal>(OnApplicationPause);
        Listen<NotificationsStateUpdatedSignal>(UpdateNotificationSubscription);
        return Task.CompletedTask;
    }

    /// <summary>At this point the player's data has been loaded.</summary>
    public void Initialize()
    {
        // The flag stays false after a failed start, so a later call tries again, while a
        // successful one is never repeated.
        if (_isInitialized)
            return;
        _isInitialized = Try(InitializationFailed, () => outside.Start(Service), "Exception during initialization");
        events.CreateEvent("onesignal_SDK_initialized").AddParam("reason", Result(_isInitialized)).Send();
        if (_isInitialized)
            SetupOneSignalLoginData();
    }

    private static string Result(bool isDone) => isDone ? "success" : "fail";

    /// <summary>None of these failures stops the game.</summary>
    private bool Try(string prefix, Action call, string? failure = null)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception error)
        {
            // With a failure text the whole exception is logged as well; the line after it carries
            // only the message and the service's id for the player.
            if (failure != null)
                logger.Error($"{failure}: {error}", Tag);
            TrackErrorMessage(prefix + error.Message);
            return false;
        }
    }

    private void SetupOneSignalLoginData()
    {
        // Without the login no reminder would reach the player, whatever else was refused.
        LoginUser();
        // If this fails, the next start tries it again.
        if (IsEnabled || PlayerPrefs.Current.GetInt(LoggedIn) == 1 && OptOut())
            PlayerPrefs.Current.Set(LoggedIn, IsEnabled ? 1 : 0);
        // Has to be read before the preference is written below. At the first start with the
        // toggle on, the preference is 0 and the player is new; at the next it is 1, and the login
        // no longer reports the subscription.
        _isNewUser = IsEnabled && PlayerPrefs.Current.GetInt(Subscribed) == 0;
        if (_isNewUser)
            PlayerPrefs.Current.Set(Subscribed, 1);
        UpdateNotificationSubscription(FirstLogin);
        // Comes after the subscription, because this report clears _isNewUser, which the
        // subscription's report still needs.
        SendDataTags("login");
    }

    private void TrackErrorMessage(string message) => logger.Error($"{message}OneSignal_ID:{OneSignalId}", Tag);

    private void LoginUser() => Try(LoginFailed, () => outside.Call(Service, $"login {userInfo.UserId}"), "OneSignal user login FAILED");
    private bool OptIn() => Try(LoginFailed, () => Subscribe(hasConsent: true, "opt in"), "OneSignal user opt-in FAILED");
    private bool OptOut() => Try(LoginFailed, () => Subscribe(hasConsent: false, "opt out"), "OneSignal opt-out FAILED");

    /// <summary>
    /// The consent goes out before the step that relies on it. If either call throws, the caller's
    /// Try reports the whole as failed.
    /// </summary>
    private void Subscribe(bool hasConsent, string step)
    {
        outside.Call(Service, "consent", hasConsent);
        outside.Call(Service, step);
    }

    private void UpdateNotificationSubscription(string source)
    {
        if (!_isInitialized || !IsEnabled)
            return;
        _isOptedIn = NotificationManager.NotificationsEnabled;
        var isDone = _isOptedIn ? OptIn() : OptOut();
        // Otherwise each later start would repeat the report.
        if (source != FirstLogin || _isNewUser)
            SendPushSubscriptionEventStat(source, isDone);
        // The empty source refreshes the tags without an event, so _isNewUser survives for the
        // report that follows at login.
        SendDataTags("");
    }

    private void SendPushSubscriptionEventStat(string source, bool isDone)
    {
        var stat = events.CreateEvent(_isOptedIn ? "push_register_complete" : "push_unregister_complete")
            .AddParam("source", source).AddParam("reason", Result(isDone)).AddParam("one_signal_player_id", OneSignalId);
        if (_isOptedIn)
            stat.AddParam("is_new_one_signal_player_id", _isNewUser);
        stat.Send();
    }

    /// <summary>Players who have switched it off while the game was away are let go at once.</summary>
    private void OnApplicationPause(bool isPaused)
    {
        // Going into the background does nothing; the work is done on return.
        if (isPaused || !_isInitialized)
            return;
        SendDataTags("back_from_background");
        // Catches a switch that was changed without the signal having been handled. With the
        // toggle off, the update returns without calling the service.
        if (_isOptedIn != NotificationManager.NotificationsEnabled)
            UpdateNotificationSubscription("settings");
    }

    /// <summary>
    /// DateTimeOffset reads a time of unspecified kind as local, so a UTC value has to be marked as
    /// such or converted before it gets here.
    /// </summary>
    private static string Seconds(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);

    private void SendDataTags(string source)
    {
        if (!NotificationManager.NotificationsEnabled)
            return;
        // Assigned inside the call, so that the event can show what was to be sent even when the
        // service refuses it. If Describe itself throws, it stays null and is reported as the text
        // null.
        Dictionary<string, string>? tags = null;
        var isDone = Try("Updating One Signal data tags failed! Error: ", () => outside.Call(Service, "tags", tags = Describe()));
        if (source.Length > 0)
            SendDataTagsUpdateEventStat(source, isDone, tags);
    }

    private void SendDataTagsUpdateEventStat(string source, bool isDone, Dictionary<string, string>? tags)
    {
        events.CreateEvent("onesignal_data_updated")
            .AddParam("source", source)
            .AddParam("reason", Result(isDone))
            .AddParam("is_new_one_signal_player_id", _isNewUser)
            .AddParam("one_signal_player_id", OneSignalId)
            .AddParam("user_segment", JsonConvert.SerializeObject(tags))
            .Send();
        // Reached only by updates with a source. If the player's switch is off at login, the flag
        // therefore stays set until a later update is reported.
        _isNewUser = false;
    }

    /// <summary>An empty tag takes back what the service knew before the player objected.</summary>
    private Dictionary<string, string> Describe() => new()
    {
        ["first_install_date"] = Seconds(PlayerData.FirstSession),
        ["app_version"] = EngineApplication.Version,
        ["device_id"] = consent.IfAllowed(userInfo.ClientDeviceId),
        ["profile"] = ProfileInformationService.ProfileId ?? "",
        ["profile_group"] = ProfileInformationService.ProfileGroup ?? "",
        ["last_purchase_date"] = consent.IfAllowed(
            StoreData.PlayerActivityTrackRecord.buyHistory is [.., var last] ? Seconds(last.dateTime.ToLocalTime()) : "0"),
        ["level"] = consent.IfAllowed($"{PlayerData.Progress + 1}"),
        ["coins"] = consent.IfAllowed($"{PlayerData.Coin}"),
        ["lives"] = consent.IfAllowed($"{LifeSystemData.CurrentLifeCount}"),
        ["lotuses"] = consent.IfAllowed($"{PlayerData.Lotus}"),
        ["nelvo_master_level"] = consent.IfAllowed(masters.HasJoined() ? $"{masters.GetProgress() + 1}" : "0"),
    };
}
