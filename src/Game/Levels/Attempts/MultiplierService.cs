/*
 * Passes on the factor of IRewardMultiplierService through a small interface, from which
 * LevelAttemptTrackingService fills the multiplyBy2 field of a won attempt.
 */
using Modules.RewardMultiplier;

namespace Levels;

/// <summary>The factor by which the running level's prizes are multiplied.</summary>
public interface IMultiplierService
{
    int GetMultiplier();
}

public sealed class MultiplierService(IRewardMultiplierService rewardMultiplierService) : IMultiplierService
{
    public int GetMultiplier() => rewardMultiplierService.GetMultiplier();
}

[RootInstaller]
public sealed class LevelAttemptTrackingServiceMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MultiplierService>().AsInterfaces().Single();
}
