/*
 * Keeps won chests in a list and opens them from its end. GiveNextChest takes one chest out and
 * hands its contents to the claim screen. GiveAllChests repeats that until the list is empty, and
 * each claim callback lets the next chest open.
 */
using Data;
using Modules.UI.Chest.Scripts;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Rewards.Collectibles;

/// <summary>Chests that the player has won and not opened yet. The last one comes first.</summary>
public sealed class CollectibleChestManager
{
    private readonly List<ChestContent> chests = [];

    public void AddToChestQueue(List<GiftData> giftList, ChestType chestType, bool shouldCollectableAnimPlay) =>
        chests.Add(new ChestContent(giftList, chestType, shouldCollectableAnimPlay));

    public bool IsAllGiftGiven() => chests.Count == 0;

    public void GiveNextChest(Action? onClaimCallback, bool autoPlayCollectedCurrencies)
    {
        // Throws on an empty list, so IsAllGiftGiven has to be false first. The chest is removed
        // before its screen opens, so a claim callback already sees the shortened list.
        var next = chests[^1];
        chests.RemoveAt(chests.Count - 1);
        OpenChestClaimScreen(next.gifts, onClaimCallback, next.chestType, autoPlayCollectedCurrencies, next.shouldCollectableAnimPlay);
    }

    /// <summary>Opens one after the other. Ends when the last one is empty.</summary>
    public async Task GiveAllChests()
    {
        while (!IsAllGiftGiven())
        {
            var claimed = new TaskCompletionSource();
            // The callback must run once per chest, because a second SetResult throws.
            GiveNextChest(claimed.SetResult, autoPlayCollectedCurrencies: true);
            await claimed.Task;
        }
    }

    public static void OpenChestClaimScreen(
        List<GiftData> gifts, Action? onClaimCallback, ChestType chestType, bool autoPlayCollectedCurrencies, bool shouldCollectableAnimPlay) =>
        UIContainer.Instance?.screenManager?.OpenScreen(
            ChestClaimScreen.ScreenName,
            new ChestClaimScreenArguments(gifts, onClaimCallback, chestType, autoPlayCollectedCurrencies, shouldCollectableAnimPlay));
}
