/*
 * Moves the flying pieces of lobby rewards: a base class runs the flight, and subclasses change
 * its path, text and timing for their kind. A piece gets its arguments in Initialize,
 * StartAnimation builds a Flight from them, and Fly reports the landing and then lets the piece be
 * recycled. LobbyRewardQueue awaits GetDelayBetweenSameRewardTypes before it sends out the next
 * piece of a group. Initialize must come before StartAnimation, because the flight reads its
 * start, goal and size from the arguments.
 */
using Core.Event;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Game.Rewards.Flights;

namespace Modules.Reward.Scripts.Animations
{
    using Amount;

    /// <summary>The start, the goal and the size of flying pieces of one kind, in world units.</summary>
    public sealed record RewardAnimationSpawnInfo(Vector3 screenPositionStart, Vector3 screenPositionEnd, Vector2 targetWorldSize);

    /// <summary>One piece of a reward in flight. Used again when it has landed.</summary>
    public class RewardAnimationView(string picture) : FlyingView(picture)
    {
        protected RewardAnimationViewArguments? rewardAnimationViewArguments;

        /// <summary>
        /// The factory listens to this to take the piece back into its pool.
        /// </summary>
        public event Action<RewardAnimationView>? OnRecycleEndEvent;

        /// <summary>
        /// Null before the first Initialize. The arguments stay in place after landing, because the
        /// factory reads the kind from here to find the pool.
        /// </summary>
        public IRewardType? RewardType => rewardAnimationViewArguments?.RewardType;

        protected RewardAnimationSpawnInfo Way => rewardAnimationViewArguments!.RewardAnimationSpawnInfo;

        public virtual void Initialize(RewardAnimationViewArguments arguments)
        {
            rewardAnimationViewArguments = arguments;
            ShowAmount($"x{arguments.DisplayText}");
        }

        /// <summary>Lets the reward fly to its place. Completes when it has landed.</summary>
        public virtual Task StartAnimation() =>
            Fly(Usual(UsualTiming.animationDuration) with { Rest = SecondsToSee }, EventManager.InvokeCollectibleArrived);

        public virtual Task GetDelayBetweenSameRewardTypes() => Wait.Seconds(UsualTiming.delayBetweenSameRewardTypes);

        /// <summary>
        /// For rewards without an amount, which LobbyRewardQueue sends out without waiting for
        /// them.
        /// </summary>
        public void StartAnimationNotAwaitable() => StartAnimation().Forget();

        /// <summary>
        /// The common base of the flights here. Subclasses adjust it using "with", so a value set
        /// here holds unless they replace it, as the lotus does with LastScale.
        /// </summary>
        protected Flight Usual(float seconds) =>
            new(Way.screenPositionStart, Way.screenPositionEnd, Way.targetWorldSize.X, seconds) { LastScale = collectibleAnimationOptions.lastScale };

        /// <summary>Calls <paramref name="arrived"/> before listeners hear that the flight has ended.</summary>
        protected new Task Fly(Flight flight, Action arrived) => base.Fly(flight, () =>
        {
            try
            {
                arrived();
            }
            finally
            {
                // In the finally block so that the piece returns to its pool even if arrived
                // throws. It comes last because a returned piece may be initialized again, which
                // replaces the arguments that arrived still reads.
                OnRecycleEndEvent?.Invoke(this);
            }
        }).Done;

        protected void Complete(Action tell)
        {
            // Goes before tell: in the lobby this callback takes the landed piece off the reward's
            // data queue, so listeners to the arrival event find the data already up to date.
            rewardAnimationViewArguments!.OnRewardAnimationComplete?.Invoke();
            tell();
        }
    }
}

namespace Modules.Reward.Scripts.Animations.Amount
{
    /// <param name="Order">Among the pieces of its group, from 0.</param>
    public sealed record RewardAnimationViewArguments(
        string DisplayText, RewardAnimationSpawnInfo RewardAnimationSpawnInfo,
        Action? OnRewardAnimationComplete, IRewardType RewardType, int Order = 0);

    public class AmountRewardAnimationView(string picture) : RewardAnimationView(picture);

    public sealed class BoosterRewardAnimationView() : AmountRewardAnimationView("gift")
    {
        public override void Initialize(RewardAnimationViewArguments arguments)
        {
            base.Initialize(arguments);
            // The factory creates this view without telling it which booster it is for, so the
            // "gift" picture is replaced here, once the reward is known.
            Show(GetBoosterTypeSprite(arguments.RewardType.GetRewardType()));
        }

        /// <summary>
        /// Kinds without an arm of their own get the magnet's picture, so a new booster needs an
        /// arm here as well as an entry in the factory.
        /// </summary>
        private static string GetBoosterTypeSprite(RewardType kind) => kind switch
        {
            Scripts.RewardType.BoosterSizeIncrease => GiftPictures.Of(BoosterType.SizeIncrease),
            Scripts.RewardType.BoosterTimeFreeze => GiftPictures.Of(BoosterType.TimeFreeze),
            Scripts.RewardType.BoosterCompass => GiftPictures.Of(BoosterType.Compass),
            _ => GiftPictures.Of(BoosterType.Magnet),
        };
    }

    public sealed class CoinRewardAnimationView() : AmountRewardAnimationView("coin")
    {
        public override Task StartAnimation()
        {
            CloseAmountText();
            // Order tells the pieces of a heap apart. A total of 20 coins becomes seven pieces, 8
            // in the first and 2 in each of the others, with orders 0 to 6.
            return Fly(
                InHeap(Usual(CoinTiming.animationDuration), rewardAnimationViewArguments!.Order, isFromHole: true),
                () => Complete(EventManager.InvokeCoinArrived));
        }

        /// <summary>Rewards of this kind set out together. They only differ in how long each one hovers.</summary>
        public override Task GetDelayBetweenSameRewardTypes() => Task.CompletedTask;
    }

    public sealed class LotusRewardAnimationView() : AmountRewardAnimationView("lotus")
    {
        /// <summary>
        /// Looked up at each use, with the initial values of a new config, 0.6 s and 0.1 s, when
        /// there are no Timings.
        /// </summary>
        private LobbyAnimationConfigs.FlightConfig Timing =>
            Timings?.GetLotusLobbyAnimationConfig() ?? new LobbyAnimationConfigs.LotusLobbyAnimationConfig();

        public override Task StartAnimation()
        {
            CloseAmountText();
            var flight = Usual(Timing.animationDuration) with { IsBent = true, LastScale = collectibleAnimationOptions.lotusLastScale };
            return Fly(flight, () => Complete(EventManager.InvokeLotusArrived));
        }

        /// <summary>
        /// At 0.1 s, seven pieces set out between 0 and 0.6 s.
        /// </summary>
        public override Task GetDelayBetweenSameRewardTypes() => Wait.Seconds(Timing.delayBetweenSameRewardTypes);
    }
}

namespace Modules.Reward.Scripts.Animations.TimeBased
{
    using Amount;

    /// <summary>An unlimited booster or unlimited lives. It flies alone, and nothing waits for its arrival.</summary>
    public class TimeBasedRewardAnimationView(string picture) : RewardAnimationView(picture)
    {
        private const float Shrinks = 0.3f, BeforeEnd = 0.35f, SecondsToWait = 1;

        protected Flight Slow
        {
            get
            {
                var seconds = collectibleAnimationOptions.moveDuration;
                // A move of 1 s gives (0.3, 0.65). The lower limit of 0 keeps a move shorter than
                // 0.35 s from giving a negative number.
                return Usual(seconds) with { Shrinking = (Shrinks, MathF.Max(seconds - BeforeEnd, 0)) };
            }
        }

        public override Task StartAnimation()
        {
            // The returned task lasts a fixed second whatever the move takes: with a move of 1.5 s
            // it completes half a second before the landing.
            Fly(Slow, EventManager.InvokeCollectibleArrived).Forget();
            return Wait.Seconds(SecondsToWait);
        }
    }

    public sealed class LimitlessLifeAmountRewardAnimationView() : TimeBasedRewardAnimationView("heartEndless")
    {
        public override void Initialize(RewardAnimationViewArguments arguments)
        {
            base.Initialize(arguments);
            // Must follow the base call, whose text with an "x" in front it replaces with the
            // plain one.
            ShowAmount(arguments.DisplayText);
        }

        /// <summary>
        /// Unlike the base class, returns the task of the flight itself, so awaiting it lasts until
        /// the landing. The target width set by Usual is dropped.
        /// </summary>
        public override Task StartAnimation() => Fly(Slow with { Width = null }, () => Complete(EventManager.InvokeHeartArrived));
    }
}
