using Data.DataBaseNS;
using Nelvora.Game.Settings;

namespace Nelvora.Game.Reminders;

/// <summary>A desktop lets the game remind its player, unless it was never asked; it has no settings of its own for that.</summary>
public sealed class NotificationPermission : INotificationPermission
{
    public bool NotificationsEnabled => NotificationManager.NotificationsEnabled;
    public bool NativePermissionsAllowed => FirstLaunchNotificationData.NativePermissionStatus == NativePermissionStatus.Allowed;
    public bool ShouldRequestNativePermission =>
        FirstLaunchNotificationData.NativePermissionStatus is NativePermissionStatus.NotRequested or NativePermissionStatus.Denied;
    public void OpenNotificationDeviceSettings() => FirstLaunchNotificationData.NativePermissionStatus = NativePermissionStatus.Allowed;
}
