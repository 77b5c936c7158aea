using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>The backend's description of an event with a small game.</summary>
public sealed class MiniGameLiveOpData : ITimedLiveOpData, ILockedLiveOpData
{
    public string EventType { get; init; } = "";

    /// <summary>The kind of small game.</summary>
    public string EventSubType { get; init; } = "";

    /// <summary>The player's part in it: see <see cref="LiveOpConst"/>.</summary>
    public string? Status { get; set; }
    public string EventId { get; init; } = "";

    /// <summary>The series that it belongs to.</summary>
    public string? ParentEventId { get; init; }
    public long StartDate { get; init; }
    public long EndDate { get; init; }
    public int? Priority { get; set; }
    public int SubEventIndex { get; init; }

    /// <summary>True if the player has just joined the event.</summary>
    public bool IsFirstActivation { get; set; }

    /// <summary>The moments at which the popup may open by itself.</summary>
    public List<LiveOpTriggerData> DisplayTriggers { get; init; } = [];
    public LiveOpThemeData? Theme { get; init; }
    public MiniGameLiveOpConfig? Config { get; set; }

    /// <summary>Values that are added to all reports of the event.</summary>
    public Dictionary<string, object?> Analytics { get; init; } = [];
    public MiniGameLiveOpSettings? Settings { get; init; }

    /// <summary>The number of days for which rewards can be claimed after the event's end.</summary>
    [JsonIgnore] public int DaysKept => Math.Clamp(Settings?.RewardExpirationDays ?? 0, 0, 36500);

    /// <summary>The time until which rewards that were won can be claimed.</summary>
    [JsonIgnore] public long RewardsExpiration => EndDate + (long)TimeSpan.FromDays(DaysKept).TotalMilliseconds;

    string? ILockedLiveOpData.EventType => EventType;
    string? ILockedLiveOpData.EventSubType => EventSubType;
}

public sealed record MiniGameLiveOpSettings(int RewardExpirationDays);

/// <param name="GeneralSettings">The settings that all small games have.</param>
/// <param name="MiniGameConfig">The settings that only the game itself understands.</param>
public sealed record MiniGameLiveOpConfig(MiniGameGeneralSettings? GeneralSettings, JToken? MiniGameConfig);

/// <summary>The backend's answer when the player joins the event.</summary>
public sealed record MiniGameLiveOpActivationConfig(MiniGameLiveOpConfig? Config);

public sealed class MiniGameGeneralSettings
{
    public int InitialCurrency { get; init; }

    /// <summary>The additional starting amount for players who get the tutorial.</summary>
    public int FtueInitialCurrency { get; init; }

    /// <summary>The game begins with a lesson.</summary>
    public bool MiniGameFtue { get; init; }

    /// <summary>True if the currency left from the previous event of the same series is kept.</summary>
    public bool MoveCurrencyBetweenComboEvents { get; init; }
    public string? CurrencyType { get; init; }
    public string? DynamicCurrencyName { get; init; }

    /// <summary>The currency that a won level pays.</summary>
    public List<MiniGameCurrencyLevelConfig> CurrencyPerLevel { get; init; } = [];
    public List<MiniGameStageConfig> Stages { get; init; } = [];

    /// <summary>The currency that every player starts with.</summary>
    [JsonIgnore] public int Gift => InitialCurrency + (MiniGameFtue ? FtueInitialCurrency : 0);
}

/// <param name="From">
/// From when on this counts. Hammers go by the levels that were won before, so that the first has 0; an event's own currency goes by the level
/// itself, and the first has 1.
/// </param>
public sealed record MiniGameCurrencyLevelConfig(int From, int RegularLevel, int HardLevel, int SuperHardLevel);

public sealed record MiniGameStageConfig
{
    public int Index { get; init; }

    /// <summary>The points that finish the stage.</summary>
    public int Goal { get; init; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; init; }
}
