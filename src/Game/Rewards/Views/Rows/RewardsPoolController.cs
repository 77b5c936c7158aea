/*
 * Looks up factories in the RewardViewsRegistry and runs them to get the views that RewardsHolder
 * places. Lookups that may fail go through Make, which logs the miss and returns null, so callers
 * must handle null.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.View;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Creates the look of a reward. If there is none, that is logged, and the row is shown without it.</summary>
public sealed class RewardsPoolController(RewardViewsRegistry registry, ILogger logger)
{
    private const string RewardsTag = "Rewards";

    public BaseContainerView? GetRewardsContainer(string containerName) =>
        Make(registry.GetContainerViewData(containerName), nameof(GetRewardsContainer), containerName);

    public RewardItemView? GetRewardItem(GiftDataKey key) => Make(registry.GetItemView(key), nameof(GetRewardItem), $"{key.giftType} {key.type}");

    public RewardItemView? GetRewardCollectableItem(GiftDataKey key) =>
        Make(registry.GetCollectableItemView(key), nameof(GetRewardCollectableItem), $"{key.giftType} {key.type}");

    public GenericRewardView? GetRewardChest(ChestType type) => Make(registry.GetChestView(type), nameof(GetRewardChest), $"{type}");
    /// <summary>
    /// This runs the registry's factory directly, without Make.
    /// RewardsHolder.CreateGenericRewardView relies on a view and has no branch for null.
    /// </summary>
    public ContainerGenericRewardView GetGenericRewardView() => registry.GetGenericRewardView()();

    /// <summary>
    /// The operation's name goes into the message to show which lookup failed. A missing card
    /// container gives "GetRewardsContainer didn't find any prefab with the key: card".
    /// </summary>
    private T? Make<T>(Func<T>? template, string operation, string key) where T : RewardView
    {
        if (template == null)
            logger.Error($"{operation} didn't find any prefab with the key: {key}", RewardsTag);
        return template?.Invoke();
    }
}
