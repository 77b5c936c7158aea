/*
 * Plans the local reminders that bring a player back before or after the end of the masters'
 * event. An update first cancels the planned reminders and then sends those that fit the state, so
 * repeated updates replace earlier ones instead of adding to them. The reminder about being passed
 * in the league is sent only through its own method, but an update cancels it as well, so it has
 * to be sent after the update.
 */
using Nelvora.Engine.Storage;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Reminders;

namespace Nelvora.Features.Masters.Boards;

/// <summary>The reminders of the masters' event.</summary>
public sealed record MastersNotifications
{
    public required NotificationSO Ended { get; init; }

    /// <summary>Sent to players who have taken part.</summary>
    public required NotificationSO UsersEnded { get; init; }
    public required NotificationSO LastDay { get; init; }
    public required NotificationSO SomeonePassedOnLeague { get; init; }
    public required NotificationSO LastDayOfJourney { get; init; }
}

/// <summary>Reminds players who are away that the masters' event ends. Each reminder keeps its number between runs.</summary>
public sealed class NelvoMasterNotificationController(Lazy<NelvoMasterService> journeys)
{
    /// <summary>
    /// Loaded as the controller is constructed, so missing content fails there and not at the first
    /// reminder.
    /// </summary>
    private readonly MastersNotifications _reminders = GameHost.Current.Part<ContentResources>()
        .Load<MastersNotifications>(nameof(MastersNotifications))
        ?? throw new FileNotFoundException("the masters' reminders are missing", $"{nameof(MastersNotifications)}.json");

    public void UpdateNotificationsByNelvoMasterSate(NelvoMasterState state)
    {
        // Comes before the check of the setting, so that reminders planned earlier are cancelled
        // even if the player has since turned notifications off.
        ClearAllNotifications();
        if (!NotificationManager.LocalNotificationsEnabled)
            return;
        // A player who has neither joined a league nor reached the last journey gets no reminder.
        if (state.HasJoined)
        {
            Send(_reminders.UsersEnded, state.SecondsLeft);
            Send(_reminders.LastDay, state.SecondsLeft);
        }
        else if (journeys.Value.IsReachedLastJourney())
        {
            Send(_reminders.Ended, state.SecondsLeft);
            SendLastDayOfJourneyNotification(state.SecondsLeft);
        }
    }

    public void ClearAllNotifications()
    {
        // A reminder added to MastersNotifications must be listed here, too, or a planned one
        // outlives the next update.
        foreach (var reminder in (ReadOnlySpan<NotificationSO>)[
            _reminders.Ended, _reminders.UsersEnded, _reminders.LastDay, _reminders.SomeonePassedOnLeague, _reminders.LastDayOfJourney])
            NotificationManager.CancelNotificationById(reminder.GetDefaultNotificationId());
    }

    public void SendNelvoMasterSomeOnePassedOnLeagueNotification(int seconds) => Send(_reminders.SomeonePassedOnLeague, seconds);

    /// <summary>Names the gem that can still be won.</summary>
    private void SendLastDayOfJourneyNotification(int seconds)
    {
        // Without a last journey there is no gem to name, so only this reminder is left out.
        if (!journeys.Value.TryGetLastJourney(out var last))
            return;
        // Translated while planning, so the name keeps the language of this moment. An unknown gem
        // gets the name of the first one.
        var gem = LocalizationUtil.GetTranslation(NelvoMasterCollectableItemSO.GetCollectableItemSO(last!.collectableId).localizationKey);
        Send(_reminders.LastDayOfJourney, seconds, new NelvoMasterWithCollectableNameNotificationStringManipulator(gem));
    }

    private static void Send(NotificationSO reminder, int seconds, ILocalizationStringManipulator? words = null) =>
        new NotificationSenderWithModel(new(reminder)) { LocalizationStringManipulator = words ?? new LocalizationStringManipulator() }
            .SendNotification(seconds);
}
