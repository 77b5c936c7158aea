using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Liveops.RunTime
{
    /// <summary>The timed events that the backend has for the player, in no order that counts.</summary>
    public sealed class LiveOpsResponse
    {
        public List<LiveOpResponse>? events;
    }

    /// <summary>One event as the backend sent it. Only the feature for its type understands the data.</summary>
    public sealed class LiveOpResponse
    {
        public string eventId = "";
        public string eventType = "";
        public JObject? data;
    }
}

namespace Quillfen.Nelvora.LiveOps.Runtime.Data
{
    /// <summary>One event, as its feature reads it.</summary>
    public record LiveOpData<T>(string Id, string Type, T Data);

    /// <summary>The look of an event.</summary>
    /// <param name="localPath">A look that ships with the game: then nothing is fetched.</param>
    public record LiveOpThemeData(string? Id, List<LiveOpThemeAssetData>? ClientAssets, string? localPath);

    /// <param name="Name">Its purpose: "popup", "icon", "info"…</param>
    /// <param name="Url">The address of its bundle.</param>
    public record LiveOpThemeAssetData(string Name, string Url);

    /// <summary>A moment at which the event may show its popup, and how often.</summary>
    public record LiveOpTriggerData(int Frequency, int FirstRun, int Capping, string Trigger);
}

namespace Quillfen.Nelvora.LiveOps.Runtime
{
    /// <summary>What the backend says about an event, for the class that runs the event.</summary>
    public interface ILiveOpData
    {
        /// <summary>The player's part in it, for events that the backend lets players into.</summary>
        string? Status => null;
    }

    /// <summary>News about one event, for its observers.</summary>
    public interface ILiveOpsData
    {
        string EventId { get; set; }
    }

    /// <summary>Says what kind of event this is, for badges that wait for one.</summary>
    public interface ILockedLiveOpData
    {
        string? EventType { get; }
        string? EventSubType { get; }
    }

    public static class LiveOpConst
    {
        public const string LiveOp = "live_op";
        public const string BadgeClicked = "Badge_clicked", InfoClicked = "info_clicked",
            XClicked = "x_clicked", Ftue = "FTUE", TimeIsUp = "time_is_up";
        public const string Competitors = "competitors", AreYouSure = "areYouSure",
            ContinueWinScreen = "ContinueWinScreen", HomeWinScreen = "HomeWinScreen", Restart = "restart";

        /// <summary>The purposes of an event's bundles.</summary>
        public const string Popup = "popup", Icon = "icon", Info = "info", Background = "bg", Badge = "badge", ARE_YOU_SURE_V2 = "areYouSureV2";

        /// <summary>The player's part in an event.</summary>
        public const string Eligible = "ELIGIBLE", Future = "FUTURE", Active = "ACTIVE", NonActive = "NonActive";

        /// <summary>The event is over, but rewards that were won are still being given out.</summary>
        public const string CompensationPeriod = "COMPENSATION_PERIOD", PendingRewards = "PENDING_REWARDS";

        /// <summary>Added to an event's own priority, so that its tutorial waits until everything else was shown.</summary>
        public const int FTUE_PRIORITY = 10000;
    }
}
