/*
 * Pairs an amount with a multiplier; the total is computed from their current values at each call,
 * and the sealed types only tell the kinds apart.
 */
namespace Nelvora.Game.Rewards;

public abstract class AmountReward(int amount, int multiplier)
{
    public int Amount { get; set; } = amount;
    public int Multiplier { get; set; } = multiplier;

    public int GetTotalAmount() => Amount * Multiplier;
}

public sealed class CoinReward(int amount, int multiplier) : AmountReward(amount, multiplier);

/// <summary>Cups for the season's pass.</summary>
public sealed class NelvoPassCupReward(int amount, int multiplier) : AmountReward(amount, multiplier);
