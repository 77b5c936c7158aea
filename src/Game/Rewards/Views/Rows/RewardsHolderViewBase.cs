/*
 * Gives views of rewards their shared services and a way to announce created gifts. Inject hands
 * the pool, logger and asset service to the RewardsHolder, and has to come before a derived
 * SetRewards creates rewards.
 */
using Data;
using Quillfen.Nelvora.Common;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Shows a set of rewards.</summary>
public abstract class RewardsHolderViewBase : Component
{
    /// <summary>Raised when the picture of a gift was created.</summary>
    public virtual event Action<GiftData>? OnRewardCreated;

    protected ILogger Logger { get; private set; } = null!;

    /// <summary>
    /// Made on first read and then kept, because a field initializer can't refer to the instance's
    /// SceneObject or MakeEntity. MakeEntity is passed as a delegate, so a derived class's override
    /// supplies the slots.
    /// </summary>
    protected RewardsHolder RewardsHolder => field ??= new(EntityWrappers);
    protected EntityWrappers EntityWrappers => field ??= new(SceneObject, MakeEntity);

    [Inject]
    public void Inject(RewardsPoolController rewardsPool, ILogger logger, IGenericRewardAssetsService genericRewardAssetsService)
    {
        Logger = logger;
        RewardsHolder.Receive(rewardsPool, logger, genericRewardAssetsService);
    }

    public abstract void SetRewards(GenericRewardsData? rewardsData, TooltipAnalyticData tooltipAnalyticData);

    /// <summary>A place for one more reward.</summary>
    protected virtual EntityWrapperView MakeEntity() => EntityWrapperView.Of(110);

    protected void NotifyOfReward(GiftData gift) => OnRewardCreated?.Invoke(gift);
}
