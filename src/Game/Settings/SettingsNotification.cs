/*
 * Keeps at most one mark for each settings entry in memory and tells listeners of changes. Setting
 * a mark replaces the entry's earlier one, and both kinds of mark go through Set.
 */
using Quillfen.Nelvora.Common.SettingsNotification;

namespace UI.ScreenNS.SettingsNs;

/// <summary>Which entries of the settings have a mark. Features set theirs again at each start.</summary>
public sealed class SettingsNotification : ISettingsNotification
{
    private readonly Dictionary<SettingsButton, NotificationMarkData> _settingsNotificationMarkTypes = [];

    public event Action<SettingsButton, NotificationMarkData?>? OnNotificationMarkChanged;

    public void SetNotificationMark(SettingsButton button, int value) => Set(new NotificationMarkData(button, NotificationMarkType.Number, value));
    public void SetNotificationMark(SettingsButton button) => Set(new NotificationMarkData(button, NotificationMarkType.General, 0));

    /// <summary>
    /// Listeners get null for a removed mark, and hear nothing if there was none.
    /// </summary>
    public void RemoveNotificationMark(SettingsButton button)
    {
        if (_settingsNotificationMarkTypes.Remove(button))
            OnNotificationMarkChanged?.Invoke(button, null);
    }

    public bool IsAnyNotification() => _settingsNotificationMarkTypes.Count > 0;
    /// <summary>
    /// A new list, so adding to it or clearing it leaves the marks here alone.
    /// </summary>
    public List<NotificationMarkData> GetAllNotification() => [.. _settingsNotificationMarkTypes.Values];
    public void GetNotificationByType(SettingsButton settingsButton, out NotificationMarkData? data) =>
        _settingsNotificationMarkTypes.TryGetValue(settingsButton, out data);

    private void Set(NotificationMarkData mark)
    {
        // Stored before the event, so a listener that asks back finds the new mark.
        _settingsNotificationMarkTypes[mark.Button] = mark;
        OnNotificationMarkChanged?.Invoke(mark.Button, mark);
    }
}
