namespace Quillfen.Nelvora.Common.SettingsNotification;

public enum SettingsButton
{
    None,
    /// <summary>The entry for all marks together.</summary>
    All,
    InvitePartner,
}

public enum NotificationMarkType { General, Number }

public sealed record NotificationMarkData(SettingsButton Button, NotificationMarkType Type, int Value)
{
    public SettingsButton Button { get; set; } = Button;
    public NotificationMarkType Type { get; set; } = Type;
    public int Value { get; set; } = Value;
}

/// <summary>The red dots of the settings.</summary>
public interface ISettingsNotification
{
    /// <summary>Raised when a button's mark changes. Without data, the mark disappears.</summary>
    event Action<SettingsButton, NotificationMarkData?>? OnNotificationMarkChanged;
    void SetNotificationMark(SettingsButton button, int value);
    void SetNotificationMark(SettingsButton button);
    void RemoveNotificationMark(SettingsButton button);
    bool IsAnyNotification();
    List<NotificationMarkData> GetAllNotification();
    void GetNotificationByType(SettingsButton settingsButton, out NotificationMarkData? data);
}
