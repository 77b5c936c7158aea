using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Reminders;

/// <summary>What a reminder says, and when it is worth sending.</summary>
public sealed record NotificationSO
{
    private const int Seed = 5381, Factor = 1566083941;

    public bool Active { get; init; } = true;
    public required string HeaderTextLocalizationId { get; init; }
    public required string BodyTextLocalizationId { get; init; }

    /// <summary>The same in every run, since the device and the configuration keep it.</summary>
    public int GetDefaultNotificationId() => unchecked(Hash(HeaderTextLocalizationId) + Hash(BodyTextLocalizationId));

    private static int Hash(string text)
    {
        var (even, odd) = (Seed, Seed);
        unchecked
        {
            for (var i = 0; i < text.Length && text[i] != 0; i += 2)
            {
                even = (even * 33) ^ text[i];
                if (i + 1 == text.Length || text[i + 1] == 0)
                    break;
                odd = (odd * 33) ^ text[i + 1];
            }
            return even + odd * Factor;
        }
    }
}

public interface INotificationContainer
{
    /// <summary>The first, if there is none of that id.</summary>
    NotificationSO GetNotificationById(int id);
}

/// <summary>The reminders for players who are stuck.</summary>
public sealed class NotificationContainer : INotificationContainer
{
    private readonly List<NotificationSO> _notifications = [];

    public void Initialize()
    {
        var content = GameHost.Current.Part<ContentResources>();
        foreach (var name in (ReadOnlySpan<string>)["StuckAtLevelNotification", "StuckAtLevelNotification2"])
            _notifications.Add(content.Load<NotificationSO>(name) ?? throw new InvalidDataException($"there is no reminder {name}"));
        ServiceLocator.Add<INotificationContainer>(this);
    }

    public NotificationSO GetNotificationById(int id) =>
        _notifications.Find(notification => notification.GetDefaultNotificationId() == id) ?? _notifications[0];
}
