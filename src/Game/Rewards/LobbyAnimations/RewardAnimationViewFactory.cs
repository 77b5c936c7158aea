/*
 * Lends out flying pieces from one pool for each reward kind. Enable has to run first, because it
 * builds the pools. Get then wakes a piece and subscribes Return to its end event, so a piece that
 * has landed goes back without help from the caller.
 */
using Core;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations.Amount;
using Modules.Reward.Scripts.Animations.TimeBased;

namespace Modules.Reward.Scripts.Animations;

public interface IRewardAnimationViewFactory
{
    void Enable();
    RewardAnimationView Get(IRewardType reward);
    void Return(RewardAnimationView view);
}

public sealed class RewardAnimationViewGenerator(Func<RewardAnimationView> template, SceneObject stage) : IGenerator<RewardAnimationView>
{
    public RewardAnimationView Generate()
    {
        var view = template();
        // Pieces wait in the pool inactive; Get switches them on.
        view.SceneObject.Active = false;
        stage.Add(view.SceneObject);
        return view;
    }
}

/// <summary>Flying pieces of each kind, used again and again.</summary>
public sealed class RewardAnimationViewFactory(SceneObject stage) : IRewardAnimationViewFactory
{
    private const int MadeAtOnce = 5;

    /// <summary>
    /// Holds functions instead of views because a pool needs a new view each time. A kind that is
    /// missing here gets no pool, and Get throws for it. The boosters share a class but not a pool.
    /// </summary>
    private static readonly Dictionary<RewardType, Func<RewardAnimationView>> rewardAnimationViews = new()
    {
        [RewardType.Coin] = static () => new CoinRewardAnimationView(),
        [RewardType.Lotus] = static () => new LotusRewardAnimationView(),
        [RewardType.LimitlessLife] = static () => new LimitlessLifeAmountRewardAnimationView(),
        [RewardType.BasicTile] = static () => new AmountRewardAnimationView(GiftPictures.Of(GiftType.TileType, 0)),
        [RewardType.BoosterSizeIncrease] = static () => new BoosterRewardAnimationView(),
        [RewardType.BoosterTimeFreeze] = static () => new BoosterRewardAnimationView(),
        [RewardType.BoosterCompass] = static () => new BoosterRewardAnimationView(),
        [RewardType.BoosterMagnet] = static () => new BoosterRewardAnimationView(),
        [RewardType.MultiplierBy2] = static () => new TimeBasedRewardAnimationView(GiftPictures.Of(GiftType.MultiplierBy2, 0)),
    };

    private readonly Dictionary<RewardType, Pool<RewardAnimationView>> pools = [];

    public void Enable()
    {
        // Lets Enable run again, since Add would throw for a kind that already has a pool.
        pools.Clear();
        foreach (var (kind, template) in rewardAnimationViews)
            pools.Add(kind, new Pool<RewardAnimationView>(new RewardAnimationViewGenerator(template, stage), MadeAtOnce));
    }

    public RewardAnimationView Get(IRewardType reward)
    {
        var view = pools[reward.GetRewardType()].Get();
        view.SceneObject.Active = true;
        // Added for each loan and removed again in Return. If it stayed, the next landing would
        // return the same piece twice.
        view.OnRecycleEndEvent += Return;
        return view;
    }

    public void Return(RewardAnimationView view)
    {
        view.OnRecycleEndEvent -= Return;
        view.SceneObject.Active = false;
        // The kind comes from the piece's last Initialize, so that call must use the same kind as
        // Get, or the piece would end up in another pool.
        pools[view.RewardType!.GetRewardType()].Return(view);
    }
}
