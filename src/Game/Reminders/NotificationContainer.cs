/*
 * Holds two reminder definitions in a fixed order and finds them by the id that is computed from
 * their text ids. Load returns a filled container, while Initialize fills an existing one and
 * publishes it in the ServiceLocator; one of them has to run before a lookup, since the fallback
 * takes the first entry.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Reminders;

public interface INotificationContainer
{
    /// <summary>The first, if there is none of that id.</summary>
    NotificationSO GetNotificationById(int id);
}

/// <summary>The reminders for players who are stuck.</summary>
public sealed class NotificationContainer : INotificationContainer
{
    private readonly List<NotificationSO> _notifications = [];

    /// <summary>Loads both of them.</summary>
    public static NotificationContainer Load()
    {
        var container = new NotificationContainer();
        container.Fill();
        return container;
    }

    public void Initialize()
    {
        Fill();
        ServiceLocator.Add<INotificationContainer>(this);
    }

    public NotificationSO GetNotificationById(int id) =>
        _notifications.Find(notification => notification.GetDefaultNotificationId() == id) ?? _notifications[0];

    /// <summary>
    /// A missing definition throws, so Load never hands out a half-filled container. The order
    /// matters too: the first name becomes the answer for unknown ids.
    /// </summary>
    private void Fill()
    {
        var content = GameHost.Current.Part<ContentResources>();
        foreach (var name in (ReadOnlySpan<string>)["StuckAtLevelNotification", "StuckAtLevelNotification2"])
            _notifications.Add(content.Load<NotificationSO>(name) ?? throw new InvalidDataException($"there is no reminder {name}"));
    }
}
