/*
 * Turns reward data into looks from RewardsPoolController, each attached to a slot from
 * EntityWrappers. The Create methods pick a look, initialize it and pass it through Wrap, which
 * records look and slot in two parallel lists. Receive must run before a reward is created, since
 * the pool, logger and asset service are null until then. ClearViews ends a set by destroying the
 * looks and handing the slots back; creating more without it adds to the current set.
 */
using Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Makes the looks of rewards, each in a place, and keeps them until the next set.</summary>
public sealed class RewardsHolder(EntityWrappers entityWrappers)
{
    private const string RewardsTag = "Rewards";

    /// <summary>
    /// Wrap adds to both lists at once, so the same index in each means the same reward. Views
    /// exposes this very list, not a snapshot, and is therefore empty after ClearViews.
    /// </summary>
    private readonly List<RewardView> _rewardViews = [];
    private readonly List<EntityWrapperView> _entityViews = [];
    private RewardsPoolController _rewardsPool = null!;
    private ILogger _logger = null!;
    private IGenericRewardAssetsService _genericRewardAssetsService = null!;

    /// <summary>Listed in the order in which they were made.</summary>
    public IReadOnlyList<RewardView> Views => _rewardViews;

    /// <summary>Only an empty row can do without them.</summary>
    public void Receive(RewardsPoolController rewardsPool, ILogger logger, IGenericRewardAssetsService genericRewardAssetsService) =>
        (_rewardsPool, _logger, _genericRewardAssetsService) = (rewardsPool, logger, genericRewardAssetsService);

    public EntityWrapperView? CreateItemView(GiftData gift, bool showAmounts, bool isCollectable = false)
    {
        // The look is sought before a slot is taken, so a missing look returns null and leaves
        // both lists as they were.
        if (LookOf(gift, isCollectable) is not { } view)
            return null;
        var slot = Wrap(view);
        slot.Gift = gift.giftType;
        view.Initialize(gift.amount, showAmounts);
        return slot;
    }

    public EntityWrapperView? CreateCardItemView(GenericRewardCardData card)
    {
        // Cards share the one container named "card"; only the name given to Initialize tells them
        // apart.
        if (_rewardsPool.GetRewardsContainer("card") is not { } view)
            return null;
        var slot = Wrap(view);
        view.Initialize(card.Name);
        return slot;
    }

    public EntityWrapperView? CreateChestView(LegacyChestRewardData chest, GenericRewardOptions options)
    {
        if (_rewardsPool.GetRewardChest(chest.ChestType) is not { } view)
            return null;
        // A chest never shows an amount, whatever the caller asked for. The with expression
        // changes a copy, so the caller's options stay valid for its next reward.
        view.Initialize(chest, options with { ShowsAmount = false });
        return Wrap(view);
    }

    /// <summary>Its look may come later.</summary>
    public EntityWrapperView CreateGenericRewardView(IGenericRewardData reward, GenericRewardOptions options)
    {
        var view = _rewardsPool.GetGenericRewardView();
        // The slot has to exist before Initialize, because the scenario key in the options is read
        // from it.
        var slot = Wrap(view);
        // Nobody awaits this, so the slot is returned, and its place in the row is taken, even if
        // the picture isn't there yet.
        view.Initialize(reward, options with { ScenarioKey = slot.SpecialScenarioKey }).Forget();
        return slot;
    }

    /// <summary>A promised reward, with the least and the most that it can be.</summary>
    public EntityWrapperView? CreateConfigItemView(GenericRewardConfigData reward, GenericRewardOptions options, bool isCollectable = false)
    {
        // A reward with its own asset leaves here, so isCollectable and the checks of the amount
        // below apply only to looks found by gift type.
        if (HasOwnAsset(reward))
            return CreateGenericRewardView(reward, options);
        var gift = RewardsUtil.CreateGiftDataFromGenericReward(reward);
        if (LookOf(gift, isCollectable) is not { } view)
        {
            // The pool has already logged the key that it lacks; this adds which reward asked for
            // it.
            _logger.Error($"Can't find item view {reward}", RewardsTag);
            return null;
        }
        // An amount below 1 counts as not given, and the maximum stands in for it. Amount 0 with
        // Min and Max 20 shows 20. Amount 0 with Min 10 and Max 50 passes the zero check with 50,
        // but is then shown as the range 10 to 50. A real range also wins over a given amount: 5
        // with Min 1 and Max 10 shows 1 to 10.
        var amount = reward.Amount < 1 ? reward.Max : reward.Amount;
        if (amount == 0)
        {
            _logger.Error("Generic reward config amount, min and max can't equal to 0", RewardsTag);
            return null;
        }
        var slot = Wrap(view);
        slot.Gift = gift.giftType;
        if (reward.Max > 0 && reward.Min < reward.Max)
            view.Initialize(reward.Min, reward.Max, options.ShowsAmount);
        else
            view.Initialize(amount, options.ShowsAmount);
        return slot;
    }

    /// <summary>Creates the places from which rewards fly to the player. Chests are opened, and equal rewards are added up.</summary>
    public List<CollectableEntityWrapperView> CreateCollectableEntities(GenericRewardsData rewardsData) =>
        [.. RewardsUtil.GetCollectablesAggregatedRewards(rewardsData.Rewards).Select(CollectableSlotFor).OfType<CollectableEntityWrapperView>()];

    public void ClearViews()
    {
        // The filter is lazy, so each look is checked just before its turn, and one that has been
        // destroyed in the meantime is skipped.
        foreach (var view in _rewardViews.Where(static view => view.Alive()))
            view.SceneObject.DestroyNow();
        // Slots are handed back rather than destroyed here, since EntityWrappers gave them out.
        foreach (var slot in _entityViews.Where(static slot => slot.Alive()))
            entityWrappers.Return(slot);
        _rewardViews.Clear();
        _entityViews.Clear();
    }

    private EntityWrapperView? CollectableSlotFor(IGenericRewardData reward)
    {
        // A reward on its way to the player offers nothing to tap, so it has neither info icon nor
        // tooltip.
        if (HasOwnAsset(reward))
            return CreateGenericRewardView(reward, new() { HidesInfoIcon = true, HasTooltip = false });
        // The reward is aggregated alone, and only the first resulting gift is used. If there is
        // none, the null is dropped by OfType in CreateCollectableEntities.
        return RewardsUtil.GetAggregatedGiftsFromGenericRewards(new([reward])) is [var gift, ..]
            ? CreateItemView(gift, showAmounts: true, isCollectable: true)
            : null;
    }

    private RewardItemView? LookOf(GiftData gift, bool isCollectable) =>
        isCollectable ? _rewardsPool.GetRewardCollectableItem(gift.GetGiftDataKey()) : _rewardsPool.GetRewardItem(gift.GetGiftDataKey());

    /// <summary>
    /// The asset is looked up by the reward's name. The answer decides between the generic view and
    /// a look found by gift type.
    /// </summary>
    private bool HasOwnAsset(IGenericRewardData reward) => _genericRewardAssetsService.GetAsset(reward.Name, "reward") != null;

    private EntityWrapperView Wrap(RewardView view)
    {
        var slot = entityWrappers.GetEntity();
        slot.Attach(view);
        _entityViews.Add(slot);
        _rewardViews.Add(view);
        return slot;
    }
}
