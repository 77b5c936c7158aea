/*
 * Checks whether an event of a small game has all it needs to run, and turns its data into
 * analytics fields and reward payloads. The methods keep no state. ValidateData stops at the first
 * gap and returns a short key for it. GetLiveOpsAnalytics and the unclaimed rewards start from a
 * copy of the event's Analytics, so the event itself stays unchanged, while
 * AddMergeLiveOpAnalytics writes into the map of its caller.
 */
using System.Globalization;
using Modules.Gift.Scripts;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

public static class MiniGameUtils
{
    /// <summary>The event's number within its series, taken from the end of its id. Returns 0 if there is none.</summary>
    public static int GetIteration(string eventId) =>
        int.TryParse(eventId[(eventId.LastIndexOf('_') + 1)..], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var iteration)
            ? iteration : 0;

    /// <returns>Returns what is missing; nothing if all is there.</returns>
    public static string? ValidateData(MiniGameLiveOpData data, MiniGameLiveOpDataModel? state, IMiniGameKind kind)
    {
        // The checks run from the outside in, as later ones read what earlier ones found present.
        if (state == null)
            return "state";
        // Endless kinds may run without a theme or its assets.
        if (!kind.IsEndless && MissingIn(data.Theme) is { } missing)
            return missing;
        if (data.Config == null)
            return "config";
        if (data.Config.MiniGameConfig == null)
            return "mini_game_config";
        if (data.Config.GeneralSettings is not { } settings)
            return "general_settings";
        if (settings.Stages is not { Count: > 0 })
            return settings.Stages == null ? "general_settings_stages" : "general_settings_stages_empty";
        // An index equal to the count passes: with 5 stages, 5 is accepted as the position after
        // the last one, and 6 is reported. Endless kinds may go beyond the list.
        if (state.StageIndex > settings.Stages.Count && !kind.IsEndless)
            return "state_index_not_mach_stages_count";
        // Finds the first stage that is null or, if the kind pays by stage, has no rewards. The
        // key holds the zero-based index: a null third stage gives stage_2, one without rewards
        // stage_2_rewards.
        var broken = settings.Stages.FindIndex(stage => stage == null || (kind.PaysByStage && stage.Rewards is not { Rewards.Count: > 0 }));
        return broken < 0 ? null : settings.Stages[broken] == null ? $"stage_{broken}" : $"stage_{broken}_rewards";
    }

    private static string? MissingIn(LiveOpThemeData? theme)
    {
        if (theme?.ClientAssets is not { Count: > 0 } assets)
            return theme == null ? "theme" : "theme_client_assets";
        // The popup is looked for before the icon, so if both are absent only the popup is named.
        // Find returns null when both exist.
        return Array.Find([LiveOpConst.Popup, LiveOpConst.Icon], name => !assets.Exists(asset => asset.Name == name)) is { } missing
            ? $"theme_client_assets_{missing}" : null;
    }

    /// <summary>
    /// Adds up the amounts whatever the kind of reward; null gives 0. LINQ's Sum is checked, so a
    /// total above int.MaxValue throws instead of wrapping.
    /// </summary>
    public static int GetRewardsAmount(GenericRewardsData? rewards) => rewards?.Rewards.Sum(static reward => reward.Amount) ?? 0;

    /// <summary>The name of the first pack among the rewards, or an empty text without a pack.</summary>
    public static string GetPackType(GenericRewardsData? rewards) => rewards?.Rewards.OfType<GenericRewardPackData>().FirstOrDefault()?.Name ?? "";

    /// <summary>The fields that every report of an event has.</summary>
    public static Dictionary<string, object?> GetLiveOpsAnalytics(MiniGameLiveOpData data, long serverTime) => new(data.Analytics)
    {
        ["event_id"] = data.EventId,
        ["group_type"] = "live_op",
        ["type"] = data.EventType,
        ["sub_type"] = data.EventSubType,
        ["start_date"] = data.StartDate,
        ["end_date"] = data.EndDate,
        ["theme_id"] = data.Theme?.Id,
        ["parent_event_id"] = data.ParentEventId,
        ["reward_expiration_date"] = data.RewardsExpiration,
        ["state"] = "unlocked",
        ["time_left"] = (int)TimeSpan.FromMilliseconds(data.EndDate - serverTime).TotalMinutes,
        ["duration"] = (int)TimeSpan.FromMilliseconds(data.EndDate - data.StartDate).TotalMinutes,
    };

    /// <summary>Adds the event's fields to reports of things won and spent in a merge game.</summary>
    public static void AddMergeLiveOpAnalytics(MiniGameLiveOpData data, Dictionary<string, object?> map, DateTime now)
    {
        map["parent_event_id"] = data.ParentEventId;
        map["event_id"] = data.EventId;
        map["end_date"] = data.EndDate;
        map["start_date"] = data.StartDate;
        // EndDate counts milliseconds since the Unix epoch, so now must be in UTC; subtraction
        // ignores the kind of a DateTime. The cast cuts off fractions: 90.9 minutes left gives 90,
        // and an end 5.5 minutes ago gives -5.
        map["time_left"] = (int)(DateTime.UnixEpoch.AddMilliseconds(data.EndDate) - now).TotalMinutes;
        map["liveops_event_name"] = $"{data.EventType}_{data.EventSubType}";
    }

    /// <summary>Returns the data for rewards that a game gives at once.</summary>
    public static InventoryUpdatePayload GetInventoryUpdatePayload(MiniGameLiveOpData data, GenericRewardsData rewards, string rewardId)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.MiniGame, isWithCachedDefaults: false);
        RewardsUtil.AddRewardsAnalytics(payload.ExtraInfo ??= [], rewards, allRewards: true, filterZeroRewards: false);
        payload.ExtraInfoStreaming = new()
        {
            ["event_id"] = data.EventId,
            ["combo"] = data.SubEventIndex,
            ["reward_id"] = rewardId,
            ["reason"] = data.EventSubType,
            ["type"] = data.EventSubType,
        };
        return payload;
    }

    /// <summary>Returns the data for the popup that gives unclaimed rewards.</summary>
    public static UnclaimedRewardsPayloadData GetUnclaimedRewardsPayloadData(
        MiniGameLiveOpData data, UnclaimedRewardsEventKeys? words, List<UnclaimedRewardsDataModel> rewards,
        string rewardId, int stageIndex, Action onClaimed, Action? onQueued = null)
    {
        // Stages count from 0 but the report from 1, so index 0 is mission 1.
        var report = new Dictionary<string, object?>(data.Analytics) { ["event_id"] = data.EventId, ["current_mission_index"] = stageIndex + 1 };
        return new UnclaimedRewardsPayloadData(
            GetUnclaimedRewardsEventData(data, words, rewards, report),
            InventoryUpdateReason.MiniGame, rewardId, rewards, SequenceKind.Lobby,
            new(report) { ["reason"] = data.EventSubType }, onClaimed, onQueued);
    }

    private static UnclaimedRewardsEventData GetUnclaimedRewardsEventData(
        MiniGameLiveOpData data, UnclaimedRewardsEventKeys? words, List<UnclaimedRewardsDataModel> rewards, Dictionary<string, object?> report)
    {
        // Copied, because the caller uses the same report afterwards for the payload, and
        // impression_source must not show up there.
        var shown = new Dictionary<string, object?>(report) { ["impression_source"] = "gem_hunt_pending_rewards" };
        // The rewards of all entries are put together first, so the popup reports one set of
        // reward fields instead of one per entry.
        RewardsUtil.AddRewardsAnalytics(
            shown, new GenericRewardsData(RewardsUtil.ExtractGenericRewardData(rewards.Select(static entry => entry.GenericRewardsData))),
            allRewards: true, filterZeroRewards: false);
        return new UnclaimedRewardsEventData(data.EventId, data.EventType, data.EventSubType, data.RewardsExpiration, words, shown);
    }
}
