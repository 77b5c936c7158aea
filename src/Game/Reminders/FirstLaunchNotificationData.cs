namespace Data.DataBaseNS;

public enum NativePermissionStatus { NotRequested = 0, Allowed = 1, Denied = 2, DeniedAndDontAskAgain = 3 }

public sealed class FirstLaunchNotificationDataModel : DataModel
{
    public int permissionStatus;
}

/// <summary>The player's answer when the game first asked for permission to send reminders.</summary>
[LoadedAtStart(81)]
public sealed class FirstLaunchNotificationData : BaseData<FirstLaunchNotificationDataModel, FirstLaunchNotificationData>
{
    public static NativePermissionStatus NativePermissionStatus
    {
        get => (NativePermissionStatus)Instance.model.permissionStatus;
        set => Set(ref Instance.model.permissionStatus, (int)value);
    }
}
