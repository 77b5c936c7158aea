using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.MiniGames;

/// <summary>An event that is a small game, as the backend describes it. Times are the server's, in milliseconds.</summary>
public sealed class MiniGameLiveOpData : ILiveOpData, ILockedLiveOpData
{
    private const long Day = 86_400_000;

    private long? _rewardsExpiration;

    public string? EventType { get; set; }

    /// <summary>Which game it is: one of the names in <see cref="MiniGameConst"/>.</summary>
    public string? EventSubType { get; set; }
    public string? Status { get; set; }
    public string EventId { get; set; } = "";

    /// <summary>The same for all events of one series.</summary>
    public string? ParentEventId { get; set; }
    public long StartDate { get; set; }
    public long EndDate { get; set; }
    public int? Priority { get; set; }

    /// <summary>The event's place in its series.</summary>
    public int SubEventIndex { get; set; }

    /// <summary>The player has just entered it.</summary>
    public bool IsFirstActivation { get; set; }
    public List<LiveOpTriggerData>? DisplayTriggers { get; set; }
    public LiveOpThemeData? Theme { get; set; }
    public MiniGameLiveOpConfig? Config { get; set; }
    public Dictionary<string, object?>? Analytics { get; set; }
    public MiniGameLiveOpSettings? Settings { get; set; }

    [JsonIgnore] public long RewardExpirationDaysTotalMilliseconds => (Settings?.RewardExpirationDays ?? 0) * Day;

    /// <summary>Until then the player can ask for what he has won.</summary>
    [JsonIgnore] public long RewardsExpiration => _rewardsExpiration ??= EndDate + RewardExpirationDaysTotalMilliseconds;
}

/// <param name="GeneralSettings">What all small games have in common.</param>
/// <param name="MiniGameConfig">Only the game itself can read it.</param>
public sealed record MiniGameLiveOpConfig(MiniGameGeneralSettings? GeneralSettings, JToken? MiniGameConfig);

/// <summary>What the backend tells when it lets the player in.</summary>
public sealed record MiniGameLiveOpActivationConfig(MiniGameLiveOpConfig? Config);

public sealed class MiniGameGeneralSettings
{
    public int InitialCurrency { get; set; }

    /// <summary>On top, for whoever still has to learn the game.</summary>
    public int FtueInitialCurrency { get; set; }
    public bool MiniGameFtue { get; set; }

    /// <summary>What is left after one event of a series goes on to the next.</summary>
    public bool MoveCurrencyBetweenComboEvents { get; set; }
    public string? CurrencyType { get; set; }
    public string? DynamicCurrencyName { get; set; }
    public List<MiniGameCurrencyLevelConfig>? CurrencyPerLevel { get; set; }
    public List<MiniGameStageConfig>? Stages { get; set; }
}

/// <summary>What a won level brings, from one level on until the next entry.</summary>
public sealed record MiniGameCurrencyLevelConfig(int From, int RegularLevel, int HardLevel, int SuperHardLevel);

/// <param name="Index">Under which number it is paid.</param>
/// <param name="Goal">So many points complete it.</param>
/// <param name="Rewards">Paid once.</param>
public sealed record MiniGameStageConfig(int Index, int Goal, [property: JsonConverter(typeof(GenericRewardsJsonConverter))] GenericRewardsData? Rewards);

public sealed class MiniGameLiveOpSettings
{
    public int RewardExpirationDays { get; set; }
}
