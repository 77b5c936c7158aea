namespace Nelvora.Game.Rewards;

public sealed class CoinReward(int amount, int multiplier)
{
    public int Amount { get; set; } = amount;
    public int Multiplier { get; set; } = multiplier;

    public int GetTotalAmount() => Amount * Multiplier;
}
