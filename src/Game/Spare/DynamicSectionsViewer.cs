/*
 * Turns a bundle's gifts into sections below its own object, one new section for each gift type
 * that has a prefab, and hands that type's gifts to the section's holder view as rewards.
 */
using Data;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>What a bundle holds.</summary>
public sealed record DynamicBundleRewardSectionParam(List<GiftData> giftData);

/// <summary>Splits a bundle: one section for what runs out by time, one for boosters. Coins are shown elsewhere.</summary>
public sealed class DynamicSectionsViewer(Func<SceneObject> RewardSectionTLBoostersPrefab, Func<SceneObject> RewardSectionBoostersPrefab) : Component
{
    public void Activate(DynamicBundleRewardSectionParam dynamicBundleRewardSectionParam)
    {
        // Grouping is by exact type, so Booster and NewPrebooster gifts give two sections, though
        // both come from the same prefab.
        foreach (var gifts in dynamicBundleRewardSectionParam.giftData.GroupBy(gift => gift.giftType))
        {
            // Types without a section, such as Coin, yield null here and are passed over.
            if (SectionFor(gifts.Key)?.Invoke() is not { } section)
                continue;
            SceneObject.Add(section);
            section.GetInChildren<RewardsHolderView>(includeInactive: true)?.SetRewards(GenericRewardsData.FromGifts(gifts), default);
        }
    }

    private Func<SceneObject>? SectionFor(GiftType type) => type switch
    {
        GiftType.PreBooster or GiftType.PreBoosterTime or GiftType.LimitedBooster or GiftType.NewLimitedPrebooster
            or GiftType.LimitlessLife or GiftType.MultiplierBy2 => RewardSectionTLBoostersPrefab,
        GiftType.Booster or GiftType.NewPrebooster => RewardSectionBoostersPrefab,
        _ => null,
    };
}
