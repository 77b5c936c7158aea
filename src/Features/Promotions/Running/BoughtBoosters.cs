using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Game.Boosters;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Liveops.Migration;

/// <summary>A button that had nothing to give, and whose offer was taken, shows what has come.</summary>
public sealed class BoughtBoosters : GameService
{
    public override Task InitializeAsync()
    {
        Listen<PromotionPurchaseCompletedSignal>((PromotionPurchaseCompletedPayload completed) => NotifyOfBooster(completed).Forget());
        return Task.CompletedTask;
    }

    private static async Task NotifyOfBooster(PromotionPurchaseCompletedPayload completed)
    {
        if (completed.OfferData.ShownRewards is not { } rewards || RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards) is not [var first, ..])
            return;
        // The purchase belongs to the player only after all listeners have heard of it.
        await Wait.NextFrame();
        if (first.giftType is GiftType.NewPrebooster or GiftType.NewLimitedPrebooster
            || first.giftType == GiftType.Booster && Enum.GetNames<BoosterType>().Any(type => completed.ImpressionSource == $"{type}Button"))
            SignalBus.Get<BoosterBoughtSignal>().Invoke(first);
    }
}
