using Modules.Reward.Scripts.Chest;
using Modules.UI.Chest.Scripts;
using Nelvora.Game.Screens;

namespace Modules.Reward.Scripts.Animations.Service;

public sealed record LobbyChestInfo(ChestReward chestReward, bool shouldCollectableAnimPlay);

/// <summary>Chests that the player has won and will open in the lobby, the first one first.</summary>
public sealed class LobbyChestQueue
{
    private readonly Queue<LobbyChestInfo> chestQueue = [];

    public void AddToQueue(ChestReward chestReward, bool shouldCollectableAnimPlay) =>
        chestQueue.Enqueue(new(chestReward, shouldCollectableAnimPlay));

    /// <param name="onClaimCallback">Called for each chest, and once more at the end.</param>
    /// <param name="autoPlayCollectedCurrencies">Passed on to the screen.</param>
    public async Task GiveAllChests(Action? onClaimCallback, bool autoPlayCollectedCurrencies)
    {
        while (chestQueue.TryDequeue(out var next))
        {
            var claimed = new TaskCompletionSource();
            UIContainer.Instance?.screenManager?.OpenScreen(ChestClaimScreen.ScreenName, new ChestClaimScreenArguments(next.chestReward, () =>
            {
                claimed.TrySetResult();
                onClaimCallback?.Invoke();
            }, autoPlayCollectedCurrencies, next.shouldCollectableAnimPlay));
            await claimed.Task;
        }
        onClaimCallback?.Invoke();
    }
}
