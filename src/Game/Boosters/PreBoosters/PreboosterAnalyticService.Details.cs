/*
 * Fills in pre-booster parameters on the analytics events of other features. AddTo describes the
 * current stock, DecorateLevelEvent a level and DecorateEarnedEvent a gift. The level's data come
 * from _atEntry and _usageCounts, which the signal handlers of the same class keep, so the entry
 * signal has to arrive before a level's start is decorated. DecorateEarnedEvent also stores a flow
 * id in PlayerPrefs, which later reports of activation, use and spending read to refer to the same
 * gift.
 */
using Core.Analytics;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Prebooster;

/// <summary>Adds details about pre-boosters to the reports of other features.</summary>
public sealed partial class PreboosterAnalyticService
{
    /// <summary>Adds what every report tells.</summary>
    public void AddTo(Dictionary<string, object?> parameters)
    {
        foreach (var kind in PreboosterInventoryService.Kinds)
        {
            // The parameter names carry the enum's number, so renumbering PreBoosterKind would
            // rename them.
            parameters[$"prebooster_{(int)kind}_name"] = $"{kind}";
            parameters[$"prebooster_{(int)kind}_amount"] = inventory.GetPreboosterInventoryHandler(kind)?.ViewData.Amount.Value;
            parameters[$"is_prebooster_{(int)kind}_limited_time_active"] = IsLimited(kind) ? 1 : 0;
        }
    }

    /// <summary>Adds the boosters with which a level begins or, at its end, those that were used.</summary>
    /// <param name="ofStreak">Says how strong the pre-boosters from a win streak are.</param>
    public void DecorateLevelEvent(IAnalyticsEvent levelEvent, bool isStart, Func<PreBoosterKind, Dictionary<string, JToken>?>? ofStreak = null)
    {
        foreach (var kind in PreboosterInventoryService.Kinds)
        {
            // A kind that is missing from _atEntry is reported with zero counts, and one that
            // wasn't used with 0.
            if (isStart)
                AddEntry(levelEvent, kind, _atEntry.GetValueOrDefault(kind) ?? new(0, 0, 0), ofStreak?.Invoke(kind));
            else
                levelEvent.AddParam($"{kind}_prebooster_usage", _usageCounts.GetValueOrDefault(kind));
        }
    }

    /// <summary>Remembers how the player got a pre-booster, for the report when it is spent.</summary>
    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        if (gift.giftType is not (GiftType.NewPrebooster or GiftType.NewLimitedPrebooster))
            return;
        var (isLimited, kind, reason, flow) =
            (gift.giftType == GiftType.NewLimitedPrebooster, (PreBoosterKind)gift.type, payload.Reason, $"{Guid.NewGuid()}");
        // The keys must match those that OnSpent and LimitedFlowOf read: flow_id_Lightning for a
        // counted booster, flow_id_LimitedLimitedTimeLightning for a limited one. A later gift
        // under the same key replaces the id.
        PlayerPrefs.Current.Set(isLimited ? $"{FlowId}Limited{Limited}{kind}" : $"{FlowId}{kind}", flow);
        PlayerPrefs.Current.Flush();
        earned.AddParam("flow_id", flow).AddParam("group_type", isLimited ? "LimitedTimePreBooster" : "PreBooster").AddParam("reason", reason switch
        {
            InventoryUpdateReason.IAPSoftCurrency => "PreboosterSoftCurrencyPurchase",
            InventoryUpdateReason.FreePrebooster => "PreboostersFreeEarn",
            _ => reason.AsText(),
        });
        if (isLimited)
            earned.AddParam("amount", null);
        else if (reason == InventoryUpdateReason.FreePrebooster)
            earned.AddParam("amount", inventory.GetPreboosterInventoryHandler(kind)?.ViewData.Amount.Value);
    }

    /// <summary>
    /// The total counts sources, not boosters: two from the inventory and one from the streak give
    /// 1 + 1 = 2. Streak numbers without the field of this kind are passed as null.
    /// </summary>
    private void AddEntry(
        IAnalyticsEvent levelEvent, PreBoosterKind kind,
        NumberOfPreboosterWhenStartingTheLevelPayload counts, Dictionary<string, JToken>? ofStreak) =>
        levelEvent
            .AddParam(
                $"in_level_prebooster_{(int)kind}_unit_details",
                CreateJsonConfig(kind, counts.FromInventory, configuration.AdminConfiguration?.PreBoostersConfig?.GetValueOrDefault(kind)?.Metadata))
            .AddParam(
                $"in_level_prebooster_{(int)kind}_from_win_streak_unit_details",
                CreateJsonConfig(
                    kind, counts.FromBubble, ofStreak?.ContainsKey(PreBoosterMapper.ToConfigFieldName(kind)) == true ? ofStreak : null))
            .AddParam($"total_active_prebooster_{(int)kind}_in_level", Math.Sign(counts.FromInventory) + Math.Sign(counts.FromBubble));

    private static string CreateJsonConfig(PreBoosterKind kind, int count, Dictionary<string, JToken>? numbers)
    {
        // A count of 0 and missing numbers are treated alike: both give 0 boosters, 0 units and a
        // null duration. Numbers that merely lack a duration give 0 for it instead.
        var known = count == 0 ? null : numbers;
        int Read(string field) => known?.GetValueOrDefault(field)?.ToObject<int>() ?? 0;
        return JsonConvert.SerializeObject(new
        {
            num_of_pre_booster = known == null ? 0 : count,
            units = Read(PreBoosterMapper.ToConfigFieldName(kind)),
            duration = known == null ? (int?)null : Read("duration"),
        });
    }
}
