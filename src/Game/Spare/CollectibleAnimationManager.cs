/*
 * Hands out waiting gifts in stages: chests, then flying collectibles, then the callback.
 */
namespace Nelvora.Game.Rewards.Collectibles;

public partial class CollectibleAnimationManager
{
    public bool IsCollectibleWaiting() => willSpawnCollectibles.Count > 0;

    /// <summary>First every chest is opened, then everything flies.</summary>
    public void GiveAllGiftsRecursive(Action? onCompleteAction)
    {
        // Each chest calls this method again when it is done, so the chests open one after another
        // and onCompleteAction is only carried along until the end.
        if (!collectibleChestManager.IsAllGiftGiven())
            collectibleChestManager.GiveNextChest(() => GiveAllGiftsRecursive(onCompleteAction), autoPlayCollectedCurrencies: true);
        else if (IsCollectibleWaiting())
            StartToAnimate(onCompleteAction);
        else
            onCompleteAction?.Invoke();
    }

    public void BlockScreensAndGiveAllGiftsRecursive(Action? onCompleteAction) => GiveAllGiftsRecursive(onCompleteAction);
}
