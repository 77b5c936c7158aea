using Nelvora.Core.StartUp;

namespace Nelvora.Game.Boosters;

/// <summary>Before each level the player may have got far enough for another booster.</summary>
public sealed class BoosterUnlockCommand
{
    public Task ExecuteAsync()
    {
        NelvoApplication.RootContainer.Resolve<IBoosterInventoryService>().AttemptUnlockBoosters();
        return Task.CompletedTask;
    }
}
