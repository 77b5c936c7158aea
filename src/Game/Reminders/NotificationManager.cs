using Core;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Outside;
using Nelvora.Game.Presentation.Localization;
using Newtonsoft.Json;

namespace Nelvora.Game.Reminders;

/// <summary>The player's switch for reminders, or the device's leave, may have changed; says where.</summary>
public sealed class NotificationsStateUpdatedSignal : Signal<string>;

/// <summary>Plans what the device is to tell the player later. A desktop needs no leave for it: only the player's own switch counts.</summary>
public sealed class NotificationManager(OutsideServices outside, IConfigDefaultsService defaults) : GameService
{
    public const string PushToggle = "onesignal_push_notifications";

    public bool NotificationsEnabled => PlayerData.IsNotificationsOn;

    /// <summary>Reminders of events come from outside while that service is used.</summary>
    public bool LocalNotificationsEnabled => !defaults.GetToggle(PushToggle) && NotificationsEnabled;

    private static PlannedReminders Device => GameHost.Current.Part<PlannedReminders>();

    public override Task InitializeAsync()
    {
        Listen<GameDataLoadedSignal>(AskOnce);
        Listen<NotificationsStateUpdatedSignal>(OnNotificationSettingsUpdate);
        UpdateRunner.SecondsUpdate += TellDue;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        UpdateRunner.SecondsUpdate -= TellDue;
        return base.DeinitializeAsync();
    }

    public void CancelNotificationById(int id) => Device.Cancel(id);

    public void SendNotification(double seconds, NotificationDataModel model, Func<string, string>? translate = null)
    {
        translate ??= static key => LocalizationUtil.GetTranslation(key);
        Device.Plan(new(
            model.notificationId, translate(model.headerTextLocalizationId), translate(model.bodyTextLocalizationId),
            DeviceClock.Now.AddSeconds(seconds), JsonConvert.SerializeObject(model)));
    }

    private static void TellDue() => Device.TellDue();

    /// <summary>At the first start; later only the switch is heeded.</summary>
    private void AskOnce()
    {
        if (FirstLaunchNotificationData.NativePermissionStatus == NativePermissionStatus.NotRequested)
        {
            outside.Report("analytics", "notification_permission_flow_started");
            PlayerData.IsNotificationsOn = true;
            outside.Report("analytics", "notification_permission_authorized");
            FirstLaunchNotificationData.NativePermissionStatus = NativePermissionStatus.Allowed;
        }
        OnNotificationSettingsUpdate("first_login");
    }

    private void OnNotificationSettingsUpdate(string source)
    {
        if (!NotificationsEnabled)
            Device.CancelAll();
    }
}

/// <summary>Keeps one reminder planned: each time it is sent it is planned anew.</summary>
public sealed class NotificationSenderWithModel(NotificationManager manager, NotificationDataModel model)
{
    /// <summary>For texts that need more than a translation.</summary>
    public Func<string, string>? Translate { get; set; }

    public void SendNotification(int remainingSeconds)
    {
        if (!model.active)
            return;
        ClearNotification();
        var delay = remainingSeconds - model.sendNSecondsBefore;
        if (delay > model.doNotSendIfItIsSmallerThan && delay >= 1)
            manager.SendNotification(delay, model, Translate);
    }

    public void ClearNotification() => manager.CancelNotificationById(model.notificationId);
}
