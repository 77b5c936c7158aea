using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Lobby.Icons;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Modules.GenericPopup.Runtime;

/// <summary>A popup as the backend describes it: its look, its words, and the moments at which it comes.</summary>
public sealed class GenericPopupLiveOpData : ITimedLiveOpData
{
    /// <summary>If true, the popup can be opened again from the lobby.</summary>
    public bool DisplayIcon { get; init; }
    public int? Priority { get; set; }
    public long StartDate { get; init; }

    /// <summary>Without one it never ends.</summary>
    public long? EndDate { get; init; }

    /// <summary>Whether the backend must let the player in first.</summary>
    public string? Status { get; init; }
    public string? Name { get; init; }
    public List<LiveOpTriggerData> DisplayTriggers { get; init; } = [];
    public LiveOpThemeData? Theme { get; init; }
    [JsonProperty("uiKeys")] public List<DynamicLocalizationData>? DynamicLocalizationList { get; init; }

    long ITimedLiveOpData.EndDate => EndDate ?? LiveOpsUtility.EndlessTimeStamp;
}

/// <summary>The data that the popup and its icon show.</summary>
public sealed class GenericPopupViewData(string id, List<DynamicLocalizationData>? texts) : IIconData, ITimeData, IDynamicTextPopupData
{
    public string Id => id;
    public int Priority { get; set; }
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();

    /// <summary>The source that opened the popup this time: a trigger's name or another one.</summary>
    public string? ImpressionSource { get; set; }

    /// <summary>The texts of the open popup with their keys.</summary>
    public List<(string Key, string Text)> LocalizationInformationList { get; set; } = [];
    public List<DynamicLocalizationData>? DynamicLocalizationList { get; set; } = texts;
}

/// <summary>Nothing else of it is stored.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class GenericPopupLiveOpModelData : LiveOpModelData
{
    [JsonProperty] public bool HasTriggered;
}

/// <summary>The data that the device keeps for one popup.</summary>
public sealed class GenericPopupLiveOpModel(ILogger logger) : LiveOpModel<GenericPopupLiveOpModelData>(logger)
{
    /// <summary>True if the popup was already due, whether or not it could be shown.</summary>
    public bool HasTriggered => Data.HasTriggered;

    public void MarkAsShown()
    {
        Data.HasTriggered = true;
        Save();
    }
}
