using Nelvora.Game.Lobby.Icons;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Modules.GameElementsAndFeature
{
    public static class LockedBadgesConst
    {
        public const string LockedBadgesFeatureToggle = "locked_lobby_badges";

        /// <summary>The badge's look in its bundle.</summary>
        public const string Icon = "icon_locked";
    }

    /// <summary>Announces something that the player can't use yet.</summary>
    public sealed class LockedBadgesLiveOpData : ITimedLiveOpData
    {
        public long StartDate { get; set; }
        public int? Priority { get; set; }
        public long EndDate { get; set; }
        public string? Status { get; set; }
        public string EventId { get; set; } = "";
        public string EventType { get; set; } = "";

        /// <summary>Also read before the rest, from what the device keeps: it tells badges from popups.</summary>
        [JsonProperty("eventSubType")] public string? EventSubType { get; set; }
        public LiveOpThemeData? Theme { get; set; }
        [JsonProperty("lockedConfig")] public LockedBadgeInfo LockedBadgeInfo { get; set; } = new();
    }

    public sealed class LockedBadgeInfo
    {
        /// <summary>When an event of this kind exists, the badge isn't needed any more.</summary>
        [JsonProperty("type")] public string? LockedType { get; set; }
        [JsonProperty("subType")] public string? LockedSubType { get; set; }
        public string? LockedTarget { get; set; }

        /// <summary>The number of levels that must be won.</summary>
        public int UnlockLevel { get; set; }
        public IconContainerType IconContainerType { get; set; } = IconContainerType.LobbyLeft;
    }

    public sealed class LockedBadgeIconData(string id, LockedBadgesLiveOpData liveOpData) : IIconData
    {
        public string Id => id;
        public int Priority => LiveOpData.Priority ?? 0;
        public BindableProperty<int> UnlockLevel { get; } = new() { Value = liveOpData.LockedBadgeInfo.UnlockLevel };
        public LockedBadgesLiveOpData LiveOpData { get; private set; } = liveOpData;

        public void Update(LockedBadgesLiveOpData data)
        {
            LiveOpData = data;
            UnlockLevel.Value = data.LockedBadgeInfo.UnlockLevel;
        }
    }
}

namespace Modules.GameElementsAndFeature.Signals
{
    public sealed class LockedBadgeIconShownSignal : Signal<LockedBadgesLiveOpData>;
    public sealed class LockedBadgeIconClickedSignal : Signal<LockedBadgesLiveOpData>;
}
