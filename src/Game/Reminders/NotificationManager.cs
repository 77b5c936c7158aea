using Core;
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.Ticking;
using Nelvora.Game.Presentation.Localization;
using Newtonsoft.Json;

namespace Nelvora.Game.Reminders;

/// <summary>Schedules the device's reminders. A desktop needs no permission for this, so only the player's own switch counts.</summary>
public static class NotificationManager
{
    public static bool NotificationsEnabled => PlayerData.IsNotificationsOn;

    /// <summary>For events. If outside messages are on, they replace the events' reminders.</summary>
    public static bool LocalNotificationsEnabled => !OneSignalService.IsEnabled && NotificationsEnabled;

    private static PlannedReminders Device => GameHost.Current.Part<PlannedReminders>();

    /// <summary>The first start switches reminders on. Later, the player's own switch decides.</summary>
    public static Task SendRequestForPermission(AppCycleAnalyticsService analytics)
    {
        if (FirstLaunchNotificationData.NativePermissionStatus == NativePermissionStatus.NotRequested)
        {
            analytics.SendNotificationPermissionFlowStarted();
            analytics.SendNotificationPermissionNewDeviceID();
            PlayerData.IsNotificationsOn = true;
            FirstLaunchNotificationData.NativePermissionStatus = NativePermissionStatus.Allowed;
            analytics.SendNotificationPermissionAuthorized();
        }
        OnNotificationSettingsUpdate("first_login");
        return Task.CompletedTask;
    }

    public static void CancelNotificationById(int id) => Device.Cancel(id);

    public static void SendNotification(double seconds, NotificationDataModel model, ILocalizationStringManipulator words) => Device.Plan(new(
        model.notificationId, words.GetTranslatedString(model.headerTextLocalizationId), words.GetTranslatedString(model.bodyTextLocalizationId),
        DeviceClock.UtcNow.AddSeconds(seconds), JsonConvert.SerializeObject(model)));

    internal static void OnNotificationSettingsUpdate(string source)
    {
        if (!NotificationsEnabled)
            Device.CancelAllNotifications();
    }

    internal static void ShowDue() => Device.ShowDue();
}

/// <summary>Keeps the reminders going as long as the game runs.</summary>
public sealed class ReminderService : GameService
{
    public override Task InitializeAsync()
    {
        Listen<NotificationsStateUpdatedSignal>(NotificationManager.OnNotificationSettingsUpdate);
        UpdateRunner.SecondsUpdate += NotificationManager.ShowDue;
        GameHost.Current.Resting += NotificationManager.ShowDue;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        UpdateRunner.SecondsUpdate -= NotificationManager.ShowDue;
        GameHost.Current.Resting -= NotificationManager.ShowDue;
        return base.DeinitializeAsync();
    }
}

/// <summary>Says a reminder's words. A feature brings its own where they hold more than a text.</summary>
public interface ILocalizationStringManipulator
{
    string GetTranslatedString(string localizationId);
}

public sealed class LocalizationStringManipulator : ILocalizationStringManipulator
{
    public string GetTranslatedString(string localizationId) => LocalizationUtil.GetTranslation(localizationId);
}

/// <summary>Keeps one reminder scheduled: when it is sent, the next one is scheduled.</summary>
public sealed class NotificationSenderWithModel(NotificationDataModel model)
{
    public ILocalizationStringManipulator LocalizationStringManipulator { get; set; } = new LocalizationStringManipulator();

    public void SendNotification(int remainingSeconds)
    {
        if (!model.active)
            return;
        ClearNotification();
        var delay = remainingSeconds - model.sendNSecondsBefore;
        if (delay > model.doNotSendIfItIsSmallerThan && delay >= 1)
            NotificationManager.SendNotification(delay, model, LocalizationStringManipulator);
    }

    public void ClearNotification() => NotificationManager.CancelNotificationById(model.notificationId);
}
