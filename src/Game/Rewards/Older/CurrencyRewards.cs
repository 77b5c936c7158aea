/*
 * Gives coins to the player in two ways. Apply runs a command, which passes the total through an
 * adder to PlayerData. The queue methods change only PlayerData's coin queue, and without an
 * argument they take out the same total that AddToQueue puts in.
 */
using Core.CommandNS;
using Data.DataBaseNS;

namespace Modules.Reward.Scripts.Coin;

public sealed class CoinReward : AmountReward, IRewardDataQueue
{
    public CoinReward(int amount, int multiplier) : base(amount, multiplier) { }
    public CoinReward(int amount) : base(amount) { }
    public CoinReward() { }

    public override RewardType GetRewardType() => RewardType.Coin;
    public override void Apply() => new CoinRewardApplyCommand(this).Execute();
    public void AddToQueue() => PlayerData.AddToCoinQueue(GetTotalAmount());
    public void RemoveFromQueue(int amount) => PlayerData.GetFromCoinQueue(amount);
    public void RemoveFromQueue() => RemoveFromQueue(GetTotalAmount());
}

public interface IPlayerCoinAdder
{
    void AddToCoin(int amount);
}

public sealed class PlayerCoinAdder : IPlayerCoinAdder
{
    public void AddToCoin(int amount) => PlayerData.AddToCoin(amount);
}

public sealed class CoinRewardApplyCommand(CoinReward reward) : ICommand
{
    private readonly IPlayerCoinAdder _adder = new PlayerCoinAdder();

    /// <summary>
    /// Reads the total on execution, so a multiplier added after the command was made still counts.
    /// </summary>
    public void Execute() => _adder.AddToCoin(reward.GetTotalAmount());
}
