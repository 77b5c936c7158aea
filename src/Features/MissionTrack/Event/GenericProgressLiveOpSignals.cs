namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Carries the event's id, like all others here with a text.</summary>
public sealed class GenericProgressActivatedSignal : Signal<string>;
public sealed class GenericProgressActivatedFailedSignal : Signal<GenericProgressActivatedFailedPayload>;
public sealed class GenericProgressDeactivatedSignal : Signal<string>;
public sealed class GenericProgressIconShownSignal : Signal<string>;
public sealed class GenericProgressIconClickedSignal : Signal<string>;

/// <summary>An icon has come into sight again, and shows nothing yet.</summary>
public sealed class GenericProgressIconViewEnableSignal : Signal<string>;
public sealed class GenericProgressPopupShownSignal : Signal<GenericProgressPopupShownPayload>;
public sealed class GenericProgressPopupCloseSignal : Signal<GenericProgressPopupClosePayload>;
public sealed class GenericProgressPopupClickedSignal : Signal<GenericProgressPopupClickedPayload>;
public sealed class GenericProgressAreYouSurePopupShownSignal : Signal<string>;

public sealed record GenericProgressActivatedFailedPayload(string EventId, string? Error);

/// <param name="Id">The event's.</param>
/// <param name="Impression">The action that has opened the popup.</param>
/// <param name="PageName">The popup's name.</param>
public sealed record GenericProgressPopupShownPayload(string Id, string Impression, string PageName);
public sealed record GenericProgressPopupClosePayload(string Id, string Impression, string PageName);

/// <param name="ButtonSource">The button.</param>
public sealed record GenericProgressPopupClickedPayload(string Id, string Impression, string PageName, string ButtonSource);

public static class GenericProgressAnalyticsUtility
{
    /// <summary>The values that every report of the event contains. They are added to the backend's own list, if there is one.</summary>
    public static Dictionary<string, object> GetDefaultLiveOpsAnalytics(GenericProgressLiveOpData data)
    {
        var all = data.Analytics ?? [];
        all["event_id"] = data.EventId!;
        all["group_type"] = "live_op";
        all["type"] = data.EventType!;
        all["sub_type"] = data.EventSubType!;
        all["event_index"] = data.SubEventIndex;
        all["start_date"] = data.StartDate;
        all["end_date"] = data.EndDate;
        all["theme_id"] = data.Theme?.Id!;
        all["parent_event_id"] = data.ParentEventId!;
        all["state"] = "unlocked";
        return all;
    }
}
