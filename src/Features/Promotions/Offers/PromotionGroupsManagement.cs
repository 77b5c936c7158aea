/*
 * Connects the groups of the config with the offers in the view data, by offer index. UpdateData
 * must run before UpdateViewData, which marks offers from the stored config's groups; the
 * claimable count later reads both stored objects.
 */
namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Updates the offers of a group with their state in it.</summary>
public sealed class PromotionGroupsManagement(ILogger logger, string eventType, PromotionGroupValidatorProvider validators)
{
    private const string RemovedGroup = "removedGroup";

    private readonly IPromotionGroupsValidator _groupsValidator = validators.GetValidator(eventType);
    private PromotionLiveOpConfig? _config;
    private PromotionViewData? _promotionViewData;

    public void UpdateData(PromotionLiveOpConfig config) => _config = config;

    public void UpdateViewData(PromotionViewData viewData)
    {
        _promotionViewData = viewData;
        var first = viewData.OffersGroups?.FirstOrDefault()?.OffersIndex ?? [];
        // Follows the order of the offers, not of the indexes, with 0 for an offer without a
        // mission.
        viewData.GroupsTargetProgress =
            [
                .. (viewData.OffersData ?? []).Where(offer => first.Contains(offer.OfferIndex))
                    .Select(static offer => offer.MissionData?.TargetProgress ?? 0),
            ];
        foreach (var group in _config?.OffersGroups ?? [])
        {
            var indexes = group.OffersIndex ?? [];
            // For indexes [4, 7] only offer 7 is marked as last. In a removed group, an offer
            // without a mission counts as incomplete.
            foreach (var (place, index) in indexes.Index())
                if (Find(group, index) is { } offer)
                    offer.GroupViewData = new(
                        place == indexes.Count - 1, group.Type == RemovedGroup && offer.MissionData is not { IsComplete: true });
        }
    }

    /// <summary>
    /// Offers without a mission don't match the pattern and aren't counted.
    /// </summary>
    public int GetActiveGroupsClaimableRewards() => (
        from @group in _config?.OffersGroups ?? []
        where _groupsValidator.IsValid(@group)
        from index in @group.OffersIndex ?? []
        select Find(@group, index)).Count(static offer => offer is { IsOfferLocked.Value: false, IsConsumed: false, MissionData.IsComplete: true });

    /// <summary>
    /// A missing index is logged at each search and gives null, which both callers pass over.
    /// </summary>
    private PromotionOfferViewData? Find(OffersGroup group, int index)
    {
        var offer = Array.Find(_promotionViewData?.OffersData ?? [], offer => offer.OfferIndex == index);
        if (offer == null)
            logger.Error($"Offer index {index} not found in offers list but exist in group {group.Index}, event id {_config?.Name}", "promotion");
        return offer;
    }
}
