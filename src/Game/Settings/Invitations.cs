namespace Nelvora.Game.Settings;

/// <summary>Inviting friends, as far as the settings ask for it.</summary>
public interface IInvitations
{
    bool IsFeatureFlagActive();

    /// <summary>True if the player has been told of it.</summary>
    bool IsUnlocked();

    /// <summary>Returns true if the popup was shown.</summary>
    Task<bool> TryShowMainPopupAsync(string impressionSource);
}

/// <summary>Playing with a partner, as far as the settings ask for it.</summary>
public interface IInvitePartnerProvider
{
    /// <summary>Null before the first of these events.</summary>
    string? EventId { get; }
    bool IsPopupOpen { get; }
    bool IsActiveEvent();
    bool IsButtonActive();
}

/// <summary>The device's leave to remind the player, beside the player's own switch.</summary>
public interface INotificationPermission
{
    bool NotificationsEnabled { get; }
    bool NativePermissionsAllowed { get; }

    /// <summary>True if permission was never requested, or refused once. After that, only the device's own settings can change it.</summary>
    bool ShouldRequestNativePermission { get; }
    void OpenNotificationDeviceSettings();
}
