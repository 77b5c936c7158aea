using FeatureToggles.Runtime;

namespace Nelvora.Game.Boosters;

/// <summary>Decides which boosters the player may see at work for the first time.</summary>
public interface IBoosterTutorialTriggerService
{
    /// <summary>Whenever a play screen opens.</summary>
    void ResetAndUpdateTutorialUnlockState();
}

public sealed class BoosterTutorialTriggerService(IBoosterInventoryService inventory, IConfigDefaultsService defaults) : IBoosterTutorialTriggerService
{
    public void ResetAndUpdateTutorialUnlockState()
    {
        if (!defaults.GetToggle("booster_improvements_on"))
            return;
        var isTriggered = defaults.GetToggle("triggered_booster_ftue");
        foreach (var handler in inventory.BoosterHandlersByKind.Values)
        {
            if (handler.IsPassedTutorialLevel())
                continue;
            if (isTriggered && handler.IsTutorialLevel())
                handler.Unlock();
            else
                handler.Lock();
            handler.UpdateData();
        }
    }
}
