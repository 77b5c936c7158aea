namespace Nelvora.Game.Reminders;

/// <summary>Messages that call the player back to the game. This device shows none.</summary>
public static class NotificationManager
{
    /// <summary>The device allows them, and the player wants them.</summary>
    public static bool NotificationsEnabled => false;

    /// <summary>Asks the player, where the device wants that.</summary>
    public static Task SendRequestForPermission() => Task.CompletedTask;
}
