using Nelvora.Game.Ads;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

public static class RVConsts
{
    public const string ErrorTag = "TriggerRV";

    /// <summary>Which switch opens which place.</summary>
    public static readonly IReadOnlyDictionary<RVPlacementType, string> TogglesDict = new Dictionary<RVPlacementType, string>
    {
        [RVPlacementType.Lobby] = "trigger_rv_lobby_enabled",
        [RVPlacementType.WinScreen] = "trigger_rv_win_screen_enabled",
        [RVPlacementType.Level] = "trigger_rv_level_enabled",
    };
}

/// <summary>The rewards that the backend offers this player for videos. Only the first entry of each list counts.</summary>
public sealed class RVConfiguration
{
    [JsonProperty("lobby")] public List<PlacementData>? LobbyConfiguration { get; set; }
    [JsonProperty("winScreen")] public List<PlacementData>? WinScreenConfiguration { get; set; }
    [JsonProperty("inLevel")] public List<InLevelPlacementData>? InLevelConfiguration { get; set; }
    [JsonProperty("settings")] public Settings? SettingConfig { get; set; }

    /// <summary>Limits of 0 or less are none.</summary>
    public sealed class Settings
    {
        [JsonProperty("globalCapLimitPerDay")] public int Capping { get; set; }

        /// <summary>When the day begins, like 06:30.</summary>
        [JsonProperty("adResetTimeUTC")] public string? ResetAtUtc { get; set; }
        [JsonProperty("minLevelLevel")] public int MinLevelLevel { get; set; }
        [JsonProperty("minLevelLobby")] public int MinLevelLobby { get; set; }
        [JsonProperty("minLevelWinScreen")] public int MinLevelWinScreen { get; set; }

        public int MinLevelOf(RVPlacementType type) => type switch
        {
            RVPlacementType.Lobby => MinLevelLobby,
            RVPlacementType.WinScreen => MinLevelWinScreen,
            RVPlacementType.Level => MinLevelLevel,
        };
    }
}

public class PlacementData
{
    /// <summary>The offer stands only while a video is there that pays as much.</summary>
    [JsonProperty("eCpm")] public float MinEcpm { get; set; }
    [JsonProperty("rewards"), JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? RewardsData { get; set; }
    [JsonProperty("capLimit")] public int Capping { get; set; }
}

public sealed class InLevelPlacementData : PlacementData
{
    /// <summary>The thing on the board that brings the offer.</summary>
    [JsonProperty("itemId")] public string? ItemId { get; set; }
}

public sealed class TriggerRvDataFetched : Signal<RVConfiguration>;
