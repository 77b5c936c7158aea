using Modules.UI.Settings.Scripts;

namespace UI.ScreenNS.SettingsNs;

/// <summary>Everything that the settings can change or open. Each switch returns its new value.</summary>
public interface IGameSettingsService
{
    bool IsInviteFriendsButtonActive { get; }
    bool IsMusicOn { get; }
    bool IsSoundOn { get; }
    bool IsVibrationOn { get; }

    /// <summary>If false, the row is hidden.</summary>
    bool IsVibrationEnabled { get; }
    bool IsNotificationsOn { get; }

    /// <summary>If false, the row is hidden.</summary>
    bool IsNotificationsEnabled { get; }

    /// <summary>If false, the row is hidden.</summary>
    bool IsPrivacyPreferencesEnabled { get; }
    bool IsSocialLoginEnabled { get; }

    /// <summary>True if the player is signed in with one of the older accounts.</summary>
    bool IsUserAlreadyLoggedIn { get; }
    bool IsInvitePartnerButtonEnabled { get; }

    /// <summary>Why that button doesn't work; empty when it does.</summary>
    string InvitePartnerButtonTooltipKey { get; }
    void OpenInviteFriends(SettingsScreenArguments arguments);
    bool ToggleMusic(SettingsScreenArguments arguments);
    bool ToggleSound(SettingsScreenArguments arguments);
    bool ToggleVibration(SettingsScreenArguments arguments);

    /// <summary>The answer may come only when the player is back from the device's own settings.</summary>
    void ToggleNotifications(SettingsScreenArguments arguments, Action<bool>? onNotificationsStateChanged);
    void OpenPrivacyPolicy(SettingsScreenArguments arguments);
    void OpenTermsAndConditions(SettingsScreenArguments arguments);
    void DeleteAccount(SettingsScreenArguments arguments);
    void OpenSupport(SettingsScreenArguments arguments);

    /// <summary>Opens nothing any more once it is cancelled.</summary>
    Task OpenPrivacyPreferences(CancellationToken token);
    Task OpenInvitePartner(SettingsScreenArguments arguments);
}
