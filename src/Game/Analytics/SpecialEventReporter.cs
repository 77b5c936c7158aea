using Core.Analytics;

namespace Nelvora.Game.Analytics;

/// <summary>The base for events of the older kind: a badge in the lobby, with popups behind it.</summary>
public abstract class SpecialEventReporter(EventMaker events, ILogger logger, string tag, ITimeProvider time) : FeatureReporter(events, logger, tag)
{
    public const string BadgeShown = "badge_in", BadgeClicked = "badge_clicked", Displayed = "special_event_popup_displayed",
        Clicked = "special_event_popup_clicked", Closed = "special_event_popup_closed";

    /// <param name="what">One of the names above.</param>
    /// <param name="seen">The event.</param>
    /// <param name="page">The popup, if it is one.</param>
    public void Seen(string what, OnlineSpecialEvent seen, string? page = null) => Report(what, stat =>
    {
        AddGenericParamsForLiveOpEvents(stat, seen);
        if (what == Clicked)
            stat.AddParam("action", seen.action);
        if (page != null)
            stat.AddParam("page_name", page);
        else
            stat.AddParam("state", seen.State).AddParamIfNotNull("unlock_level", seen.UnlockLevel);
    });

    /// <summary>"time_left" counts the minutes that have gone by: those who read the reports know it so.</summary>
    protected IAnalyticsEvent AddGenericParamsForLiveOpEvents(IAnalyticsEvent stat, OnlineSpecialEvent one)
    {
        var isActive = IsSpecialEventActive(one.startTime, one.endTime);
        return stat.AddParam("event_id", one.eventId).AddParam("configuration_id", one.eventId).AddParam("type", one.eventName)
            .AddParam("start_date", isActive ? Milliseconds(one.startTime) : null).AddParam("end_date", isActive ? Milliseconds(one.endTime) : null)
            .AddParam("total_missions_count", one.totalMissionsCount).AddParam("duration", (int)(one.endTime - one.startTime).TotalMinutes)
            .AddParam("time_left", (int)(time.UtcNow - one.startTime).TotalMinutes).AddParam("creative", one.themeName)
            .AddParamIfNotNull("segment", one.segment.Length > 0 ? one.segment : null);
    }

    private bool IsSpecialEventActive(DateTime startTime, DateTime endTime)
    {
        var now = time.UtcNow;
        return startTime <= now && now < endTime;
    }

    protected static long Milliseconds(DateTime time) => new DateTimeOffset(DateTime.SpecifyKind(time, DateTimeKind.Utc)).ToUnixTimeMilliseconds();
}
