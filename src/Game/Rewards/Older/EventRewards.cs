using Modules.NelvoPass.Scripts;
using Nelvora.Game.Streaks;
using TimeProvider = Core.TimeProvider;

namespace Modules.Reward.Scripts.NelvoPassCup
{
    /// <summary>Cups for the week's pass.</summary>
    public sealed class NelvoPassCupReward : AmountReward
    {
        public NelvoPassCupReward(int amount, int multiplier) : base(amount, multiplier) { }
        public NelvoPassCupReward(int amount) : base(amount) { }
        public NelvoPassCupReward() { }

        /// <summary>The pass that takes the cups. Without a pass they are lost.</summary>
        public IWeeklyPass? Pass { get; init; }

        public override RewardType GetRewardType() => RewardType.NelvoPassCup;

        /// <summary>The amount that is shown afterwards is what the pass has really taken.</summary>
        public override void Apply()
        {
            var taken = Pass?.TryClaimCups(GetTotalAmount(), TimeProvider.Current.LosAngeles) ?? 0;
            Amount = Multiplier == 0 ? 0 : taken / Multiplier;
        }
    }
}

namespace Modules.Reward.Scripts.DavereVuvuvevidoTile
{
    /// <summary>Golden tiles.</summary>
    public sealed class DavereVuvuvevidoTileReward(int amount, int multiplier, IGoldenTileService? quest) : AmountReward(amount, multiplier)
    {
        public override RewardType GetRewardType() => RewardType.DavereVuvuvevidoTile;
        public override void Apply() => quest?.AddToGoldenTileQueue(GetTotalAmount());
    }
}
