using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Reminders;

/// <summary>The reminders that the game can send, by name.</summary>
public sealed class NotificationContainer
{
    private static readonly string[] AtALevel = ["StuckAtLevelNotification", "StuckAtLevelNotification2"];

    private readonly Dictionary<string, NotificationSO> _definitions = GameHost.Current.Part<ContentResources>().Load<Dictionary<string, NotificationSO>>("reminders") ?? [];

    public NotificationSO Get(string name) => _definitions.GetValueOrDefault(name) ?? new NotificationSO { active = false };

    /// <summary>One of those for players who are stuck; an id that nobody knows means the first.</summary>
    public NotificationSO GetNotificationById(int id) => Get(AtALevel.FirstOrDefault(name => Get(name).GetDefaultNotificationId() == id) ?? AtALevel[0]);
}
