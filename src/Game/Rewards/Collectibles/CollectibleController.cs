/*
 * Flies the picture of a gift from its start to its end and reports the arrival when it lands.
 * Initialize stores the params and options that the flight is built from, so it must run before
 * StartAnimation. The base class announces the gift itself, while the coin and endless life
 * versions also take their amount out of a queue in PlayerData or LifeSystemData. All of them
 * build the path with Way and return the flight's length without the delay.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Game.Rewards.Flights;

namespace Nelvora.Game.Rewards.Collectibles;

/// <summary>A flying gift, or a part of one.</summary>
public class CollectibleController() : FlyingView("gift")
{
    protected CollectibleParams? collectibleParams;

    public virtual void Initialize(CollectibleParams collectible, CollectibleAnimationOptions options)
    {
        collectibleParams = collectible;
        collectibleAnimationOptions = options;
        Show(GiftPictures.Of(collectible.giftData));
        ShowAmount(GiftPictures.AmountOf(collectible.giftData));
    }

    /// <returns>The seconds until it lands, without the delay.</returns>
    public virtual float StartAnimation(float delay) => Fly(Way(UsualTiming.animationDuration, delay), () =>
    {
        SignalBus.Get<CollectibleArrivedSignal>().Invoke(collectibleParams!.giftData);
        EventManager.InvokeCollectibleArrived();
        SceneObject.Destroy();
    }).TotalDuration - delay;

    protected Flight Way(float seconds, float delay)
    {
        var gift = collectibleParams!;
        // Both ends get the same depth, so the flight stays in one plane whatever Z the positions
        // came with.
        var (start, end) = (gift.screenPositionStart with { Z = gift.targetZPosition }, gift.screenPositionEnd with { Z = gift.targetZPosition });
        // A null width leaves the picture at its own size. The flight rests for SecondsToSee only
        // if the player hasn't been able to read the amount yet.
        return new Flight(start, end, gift.useLocalSize ? null : gift.targetWorldSize.X, seconds)
        {
            Delay = delay,
            LastScale = collectibleAnimationOptions.lastScale,
            Rest = gift.isAmountKnown ? 0 : SecondsToSee,
        };
    }
}

/// <summary>One of the coins of a gift. The counter grows when it lands.</summary>
public sealed class CoinCollectibleController : CollectibleController
{
    public override float StartAnimation(float delay)
    {
        CloseAmountText();
        return Fly(InHeap(Way(CoinTiming.animationDuration, delay), collectibleParams!.order, isFromHole: !collectibleParams.isAmountKnown), () =>
        {
            // The amount leaves the queue before the event is raised, so listeners already find
            // the new balance.
            PlayerData.GetFromCoinQueue(collectibleParams.giftData.amount);
            EventManager.InvokeCoinArrived();
            // The coin goes back to the animation manager, where the other controllers destroy
            // their object.
            CollectibleAnimationManager.Instance?.ReturnGold(this);
        }).TotalDuration - delay;
    }
}

/// <summary>Endless lives begin when they land.</summary>
public sealed class LimitlessLifeCollectibleController : CollectibleController
{
    public override void Initialize(CollectibleParams collectible, CollectibleAnimationOptions options)
    {
        base.Initialize(collectible, options);
        // Must follow the base call, which has just shown the plain amount. The amount is in
        // seconds: 5400 gives 1 hour, 5400 / 60 % 60 = 30 minutes and no rest, so "1h30m".
        ShowAmount(Briefly(collectible.giftData.amount));
        if (!collectible.showAmountText)
            CloseAmountText();
    }

    public override float StartAnimation(float delay)
    {
        // Without timings, the default duration of a new config is used.
        var seconds = (Timings?.GetLimitlessLobbyAnimationConfig() ?? new()).animationDuration;
        return Fly(Way(seconds, delay), () =>
        {
            EventManager.InvokeHeartArrived();
            LifeSystemData.GetFromLifeQueue(collectibleParams!.giftData.amount);
            SceneObject.Destroy();
        }).TotalDuration - delay;
    }

    /// <summary>1h30m, 1m30s: days would take longer to read than it flies.</summary>
    private static string Briefly(int seconds) =>
        (seconds >= 3600 ? $"{seconds / 3600}h" : "")
        + (seconds / 60 % 60 is > 0 and var minutes ? $"{minutes}m" : "")
        + (seconds % 60 is > 0 and var rest ? $"{rest}s" : "");
}
