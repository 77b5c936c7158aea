/*
 * Plays the rewards earned elsewhere once the player is in the lobby, or settles them silently if
 * a level is set up first. Other code fills the queues held here, and GiveAllGiftsRecursive plays
 * the reward queue. Between InitializeAsync and DeinitializeAsync the service also listens for the
 * level event, which triggers Settle.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Rewards.Collectibles;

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
        // Needs the matching removal in DeinitializeAsync. Otherwise the event would keep this
        // service alive, and initializing twice would settle twice for each level.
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
            // Also runs when a flight throws; the exception then still reaches the caller.
            onCompleteAction?.Invoke();
        }
    }

    Task IRewardShow.OpenChests() => CollectibleAnimationManager.Instance?.collectibleChestManager.GiveAllChests() ?? Task.CompletedTask;
    Task IRewardShow.ShowEarnings() => GiveAllGiftsRecursive(null);
    Task IRewardShow.ShowGifts() => CollectibleAnimationManager.Instance?.PlayClaimAnimation() ?? Task.CompletedTask;

    /// <summary>Gives prizes that the lobby hasn't shown yet, without waiting for an animation.</summary>
    private void Settle(LevelEntranceDetails level)
    {
        PlayerData.ClaimCoinQue();
        PlayerData.ClaimLotusQue();
        LifeSystemData.ClaimLifeQueue();
        // Also raises the queue's round, so a StartToAnimate that is still running sends out no
        // further piece.
        LobbyRewardQueue.ClearRewards();
        CollectibleAnimationManager.Instance?.ClearWillSpawnCollectibles();
    }
}
