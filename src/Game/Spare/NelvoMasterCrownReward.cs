/*
 * Defines two rewards that change nothing when applied: a crown reward with an amount, and a tile
 * reward that is fixed at one and differs only by its icon.
 */
namespace Modules.Reward.Scripts.NelvoMasterCrown
{
    /// <summary>The masters count their crowns themselves.</summary>
    public sealed class NelvoMasterCrownReward : AmountReward
    {
        public NelvoMasterCrownReward(int amount, int multiplier) : base(amount, multiplier) { }
        public NelvoMasterCrownReward(int amount) : base(amount) { }
        public NelvoMasterCrownReward() { }

        public override RewardType GetRewardType() => RewardType.NelvoMasterCrown;
        public override void Apply() { }
    }
}

namespace Modules.Reward.Scripts.BasicTile
{
    /// <summary>Only to be seen.</summary>
    public sealed class BasicTileReward(int iconType) : AmountReward(1, 1)
    {
        public int iconType { get; } = iconType;

        public override RewardType GetRewardType() => RewardType.BasicTile;
        /// <summary>
        /// The icon is added so that tiles with different icons get different strings; icon 7 ends
        /// in -7.
        /// </summary>
        public override string GetRewardUniqString() => $"{base.GetRewardUniqString()}-{iconType}";
        public override void Apply() { }
    }
}
