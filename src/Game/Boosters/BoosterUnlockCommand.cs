using Nelvora.Core.StartUp;

namespace Nelvora.Game.Boosters;

/// <summary>Runs before each level, since the player may have reached the level for another booster.</summary>
public sealed class BoosterUnlockCommand
{
    public Task ExecuteAsync()
    {
        NelvoApplication.RootContainer.Resolve<IBoosterInventoryService>().AttemptUnlockBoosters();
        return Task.CompletedTask;
    }
}
