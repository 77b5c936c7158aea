using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Lobby.Icons;
using Newtonsoft.Json;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The backend's description of an event with a track of missions.</summary>
public sealed class GenericProgressLiveOpData : ITimedLiveOpData, ILockedLiveOpData
{
    public string? ParentEventId { get; init; }
    public string? Status { get; set; }
    public string? EventId { get; init; }
    public int SubEventIndex { get; init; }
    public long StartDate { get; init; }

    /// <summary>After this time, wins no longer count.</summary>
    public long EndDate { get; init; }
    public int? Priority { get; set; }

    /// <summary>True if the player sees a track for the first time.</summary>
    public bool Ftue { get; init; }
    public List<LiveOpTriggerData> DisplayTriggers { get; init; } = [];
    public LiveOpThemeData? Theme { get; init; }

    /// <summary>Fetched beforehand.</summary>
    public LiveOpThemeData? NextSubEventTheme { get; init; }
    public GenericProgressStateData? State { get; set; }
    public GenericProgressConfig? Config { get; set; }
    public GenericProgressLiveOpSettings? Settings { get; init; }

    /// <summary>Goes along with every report.</summary>
    public Dictionary<string, object>? Analytics { get; init; }
    [JsonProperty("uiKeys")] public List<DynamicLocalizationData>? DynamicLocalizationList { get; init; }
    public string? EventType { get; init; }
    public string? EventSubType { get; init; }
}

/// <summary>How the track is shown. What the backend doesn't say stays as it is here.</summary>
public sealed class GenericProgressLiveOpSettings
{
    public long PopupExpiration { get; init; }
    public SequenceKind SequenceKind { get; init; } = SequenceKind.Lobby;
    public IconContainerType IconContainerType { get; init; } = IconContainerType.LobbyLeft;
    public string IconControllerType { get; init; } = GenericProgressControllerFactory.LIFE_BASED;
    public string PopupControllerType { get; init; } = GenericProgressControllerFactory.LIFE_BASED_POPUP_V2;

    /// <summary>True if the player is warned before giving up a level that would cost progress.</summary>
    public bool UseAreYouSure { get; init; } = true;
}

/// <summary>The data that the device keeps for one event.</summary>
public sealed class GenericProgressLiveOpModel(ILogger logger) : LiveOpModel<LiveOpModelData>(logger);

/// <summary>The data that the icon and the popups of one event show.</summary>
public sealed class GenericProgressLiveOpViewData(string id, int priority) : IIconData, ITimeData, IGenericBadgeIndicatorData, IDynamicTextPopupData
{
    public string Id => id;
    public int Priority => priority;
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new();

    /// <summary>The source that opened the popup.</summary>
    public string ImpressionSource { get; set; } = "";
    public bool LiveOpEnded { get; set; }
    public List<DynamicLocalizationData>? DynamicLocalizationList { get; set; }
}

public static class GenericProgressLiveOpConst
{
    public const string BADGE_CLICKED = "Badge_clicked", INFO_CLICKED = "info_clicked", FTUE = "FTUE", TIME_IS_UP = "time_is_up";

    /// <summary>Names of a theme's assets; the first two also say which view replays the track.</summary>
    public const string POPUP = "popup", ICON = "icon", INFO = "info", ARE_YOU_SURE = "areYouSure", ARE_YOU_SURE_V2 = "areYouSureV2";

    /// <summary>The first visit comes after everything else that the lobby shows.</summary>
    public const int FTUE_PRIORITY = 10000;
}
