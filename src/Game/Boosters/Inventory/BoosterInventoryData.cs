using Data;
using Modules.Booster.Scripts;
using Newtonsoft.Json;

namespace Modules.BoosterInventory.Runtime;

/// <summary>The player's stock of one booster: a number of uses, and a time in which it is free.</summary>
public abstract class BoosterInventoryData
{
    /// <summary>By the server's clock.</summary>
    public long TimeLimitedActivationDateMs;
    public TimeSpan TimeLimitedDuration;

    /// <summary>Free time that was given but hasn't begun, because the player must see a message first.</summary>
    public TimeSpan TimeLimitedInventory;
    public TutorialShowKind TutorialShowKind = TutorialShowKind.NotShowed;
    public bool HasPlayerClaimInitialInventory;

    [JsonIgnore] public abstract int Amount { get; }
    public abstract void Use();
    public abstract void Add(int amount);
    public abstract void Set(int amount);
}

public sealed class GenericBoosterInventoryData : BoosterInventoryData
{
    [JsonProperty("Amount")] private int _amount;

    public override int Amount => _amount;

    public override void Use() => _amount = Math.Max(0, _amount - 1);
    public override void Add(int amount) => _amount = Purse.Add(_amount, amount);
    public override void Set(int amount) => _amount = amount;
}
