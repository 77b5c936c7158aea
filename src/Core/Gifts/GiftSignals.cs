/*
 * Declares two signals that add no members of their own: listeners tell them apart by type and get
 * a BoosterType or GiftData.
 */
using Data;
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;

namespace Modules.Gift.Scripts
{
    public sealed class GiftBoosterClaimedSignal : Signal<BoosterType>;
}

namespace Nelvora.Game.Rewards.Collectibles
{
    /// <summary>A gift has reached its place.</summary>
    public sealed class CollectibleArrivedSignal : Signal<GiftData>;
}
