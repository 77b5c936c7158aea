/*
 * Picks a chest claim strategy by name, ignoring case, and has the container create it; names
 * other than "accumulated" and "pack" get ConfigChestClaimStrategy.
 */
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

public sealed class ChestClaimStrategyFactory(Container container) : IChestClaimStrategyFactory
{
    public IChestClaimStrategy Create(string strategyName) => strategyName.ToLowerInvariant() switch
    {
        "accumulated" => container.Create<AccumulatedChestClaimStrategy>(),
        "pack" => container.Create<BaseChestClaimStrategy<GenericRewardPackData>>(),
        _ => container.Create<ConfigChestClaimStrategy>(),
    };
}
