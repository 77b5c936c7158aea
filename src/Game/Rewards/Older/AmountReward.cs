/*
 * Gives rewards with an amount their common arithmetic: the total and the text follow from amount
 * and multiplier, while subclasses supply the kind and Apply.
 */
namespace Modules.Reward.Scripts;

/// <summary>A reward that has an amount.</summary>
public abstract class AmountReward(int amount, int multiplier) : IAmountReward
{
    protected AmountReward(int amount) : this(amount, 1) { }
    protected AmountReward() : this(0) { }

    public virtual int Amount { get; set; } = amount;
    public virtual int Multiplier { get; set; } = multiplier;

    public virtual int GetTotalAmount() => GetTotalMultiplier() * Amount;
    public virtual int GetTotalMultiplier() => Multiplier;
    /// <summary>
    /// Multipliers build up: an amount of 10 at 2, then multiplied by 3, totals 60.
    /// </summary>
    public virtual void AddMultiplier(int multiplier) => Multiplier *= multiplier;
    public abstract void Apply();
    public virtual string GetRewardUniqString() => $"{GetRewardType()}";
    public abstract RewardType GetRewardType();
    public virtual string GetDisplayText() => $"{GetTotalAmount()}";
}
