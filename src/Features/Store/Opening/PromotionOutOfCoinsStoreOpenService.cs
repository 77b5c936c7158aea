/*
 * Leads a player whose promotion purchase failed for lack of coins to the store. InitializeAsync
 * registers the listener; after that, a payload with ShouldClose set ends in one
 * OutOfCoinsStoreCommand, and an exception on the way is logged and goes no further.
 */
using Nelvora.Game.Store;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Nelvora.Features.Store.Opening;

/// <summary>Opens the store for a player who can't afford a promotion.</summary>
public sealed class PromotionOutOfCoinsStoreOpenService(ILogger logger) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<PromotionViewOfferPurchaseFailedOutOfCoinsSignal>(OpenStore);
        return Task.CompletedTask;
    }

    private void OpenStore(PromotionViewOfferPurchasedFailedOutOfCoinsPayload failed)
    {
        if (!failed.ShouldClose)
            return;
        try
        {
            // The sub type gets a reason of its own if the enum has its name with "Prebooster"
            // behind it, in upper or lower case; otherwise the general reason is used.
            var reason = Enum.TryParse<OpenStoreReason>($"{failed.SubType}Prebooster", ignoreCase: true, out var ofBooster)
                ? ofBooster : OpenStoreReason.PromotionsOutOfCoins;
            new OutOfCoinsStoreCommand(reason).Execute();
        }
        catch (Exception error)
        {
            logger.Error(
                $"An error occured while attempting to open the store during a promotion offer purchase failure by out of coins. Error: {error}",
                "PromotionLiveOp");
        }
    }
}
