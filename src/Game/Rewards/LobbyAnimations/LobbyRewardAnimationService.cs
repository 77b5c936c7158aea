using Core.Event;
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Rewards.Flights;

namespace Modules.Reward.Scripts.Animations.Service;

/// <summary>Shows in the lobby what the player has earned elsewhere.</summary>
public interface ILobbyRewardAnimationService
{
    LobbyChestQueue LobbyChestQueue { get; }
    LobbyRewardQueue LobbyRewardQueue { get; }

    /// <summary>Calls back in every case: the lobby waits for it.</summary>
    Task GiveAllGiftsRecursive(Action? onCompleteAction);
}

public sealed class LobbyRewardAnimationService : ILobbyRewardAnimationService, IRewardShow, IService
{
    public LobbyChestQueue LobbyChestQueue { get; } = new();
    public LobbyRewardQueue LobbyRewardQueue { get; } = new();

    public Task InitializeAsync()
    {
        EventManager.LevelInitializeEvent += Settle;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelInitializeEvent -= Settle;
        return Task.CompletedTask;
    }

    public async Task GiveAllGiftsRecursive(Action? onCompleteAction)
    {
        try
        {
            await LobbyRewardQueue.StartToAnimate();
        }
        finally
        {
            onCompleteAction?.Invoke();
        }
    }

    Task IRewardShow.OpenChests() => CollectibleAnimationManager.Instance?.collectibleChestManager.GiveAllChests() ?? Task.CompletedTask;
    Task IRewardShow.ShowEarnings() => GiveAllGiftsRecursive(null);
    Task IRewardShow.ShowGifts() => CollectibleAnimationManager.Instance?.PlayClaimAnimation() ?? Task.CompletedTask;

    async Task<bool> IRewardShow.Finish()
    {
        var hasCoins = PlayerData.Instance.model.coinQueue > 0;
        CollectibleAnimationManager.Instance?.HurryAll();
        Settle();
        // The counter grows while they stream in.
        if (hasCoins)
            await Wait.Seconds(CoinAmount.Seconds);
        CollectibleAnimationManager.Instance?.LandAll();
        return hasCoins;
    }

    private void Settle(LevelEntranceDetails level) => Settle();

    /// <summary>Gives prizes that the lobby hasn't shown yet, without waiting for an animation.</summary>
    private void Settle()
    {
        PlayerData.ClaimCoinQue();
        PlayerData.ClaimLotusQue();
        LifeSystemData.ClaimLifeQueue();
        LobbyRewardQueue.ClearRewards();
        CollectibleAnimationManager.Instance?.ClearWillSpawnCollectibles();
    }
}
