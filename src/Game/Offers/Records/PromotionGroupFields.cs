/*
 * Adds the number of offer groups to the analytics parameters, and a JSON text with one entry for
 * each group's current goal.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The analytics fields of offers that belong to groups.</summary>
public static class PromotionGroupFields
{
    /// <summary>A goal's target and its progress stand under each other's names: the collectors know them so.</summary>
    public static void AddGroupsPromotionFields(Dictionary<string, object?>? parameters, PromotionViewData? promotion)
    {
        if (parameters == null || promotion is not { OffersGroups: { Count: > 0 } groups })
            return;
        // Add throws on a key that is already there, so a dictionary can go through here only
        // once.
        parameters.Add("group_number", groups.Count);
        var list = new JArray();
        foreach (var group in groups)
        {
            var offers = (promotion.OffersData ?? []).Where(offer => group.OffersIndex?.Contains(offer.OfferIndex) == true).ToList();
            // The current goal is the group's first offer with an unfinished mission, or its last
            // offer if there is none. With missions done, open, open it is the second. An offer
            // without a mission does not count as unfinished.
            var current = offers.Find(static offer => offer.MissionData is { IsComplete: false }) ?? offers[^1];
            list.Add(new JObject
            {
                ["index"] = group.Index,
                ["group_id"] = group.ID,
                ["goal_index"] = current.Step,
                ["goal_type"] = current.MissionData?.MissionType,
                ["goal_target"] = current.MissionData?.Progress,
                ["goal_progress"] = current.MissionData?.TargetProgress,
            });
        }
        parameters.Add("groups_list", list.ToString(Formatting.None));
    }
}
