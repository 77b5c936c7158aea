/*
 * Declares the configuration record with four switches for lobby notifications, and the class that
 * is loaded at start and configured under its own name.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.Lobby.Notifications;

/// <summary>Which features may show a red dot at all.</summary>
public sealed class LobbyNotificationsConfigDataModel : DataModel
{
    public bool isWinStreakNotificationOn, isDavereVuvuvevidoNotificationOn, isDailyQuestNotificationOn, isRoomNotificationOn;
}

[LoadedAtStart(42), Configured(nameof(LobbyNotificationsConfigData))]
public sealed class LobbyNotificationsConfigData : ConfigurationData<LobbyNotificationsConfigDataModel, LobbyNotificationsConfigData>;
