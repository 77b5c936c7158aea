using Data;
using Data.DataBaseNS;
using Logger.Services;
using Modules.Booster.Scripts;
using Modules.Prebooster;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Boosters;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Gift.Scripts;

public sealed class GiftBoosterClaimedSignal : Signal<BoosterType>;

/// <summary>Every grant of the game ends here: each kind of gift goes to whoever keeps it.</summary>
public static partial class GiftManager
{
    private const string Tag = "Rewards", Unknown = "Global";

    public static void ClaimGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productId = null) =>
        ClaimGiftData(giftData, false, payload, productId);

    /// <param name="useQueue">The player has it now, but sees it arrive later.</param>
    public static void ClaimGiftData(GiftData giftData, bool useQueue, InventoryUpdatePayload payload, string? productId = null)
    {
        try
        {
            InventoryUpdateCommand.Execute(InventoryUpdateRequest.Create(giftData, payload), productId);
        }
        catch (Exception error)
        {
            // What can't be told to the statistics is the player's all the same.
            CoreLogger.LogError($"Unable to report gift {giftData}. Exception: {error}", Tag);
        }
        Apply(giftData, useQueue);
    }

    /// <param name="addToCollectibles">Whether it is to be seen flying to its place.</param>
    public static void QueueGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productId = null, bool addToCollectibles = true)
    {
        ClaimGiftData(giftData, true, payload, productId);
        if (addToCollectibles)
            QueueGiftAnimation(giftData);
    }

    /// <summary>Nothing flies yet, so that it arrives at once. Coins are counted up by the lobby.</summary>
    public static void QueueGiftAnimation(GiftData giftData)
    {
        if (giftData.giftType == GiftType.LimitlessLife)
            LifeSystemData.GetFromLifeQueue(giftData.amount);
    }

    private static void Apply(GiftData gift, bool useQueue)
    {
        switch (gift.giftType)
        {
            case GiftType.Booster:
                AddBooster(gift);
                if (!useQueue)
                    SignalBus.Get<GiftBoosterClaimedSignal>().Invoke((BoosterType)gift.type);
                break;
            case GiftType.LimitlessLife when useQueue:
                LifeSystemData.AddToLifeQueue(gift.amount);
                break;
            case GiftType.LimitlessLife:
                LifeSystemData.AddToLimitlessLifeAsSeconds(gift.amount);
                break;
            case GiftType.Coin when useQueue:
                PlayerData.AddToCoinQueue(gift.amount);
                break;
            case GiftType.Coin:
                PlayerData.AddToCoin(gift.amount);
                break;
            case GiftType.NewPrebooster:
                FindPrebooster(gift, "new prebooster")?.AddAmount(gift.amount);
                break;
            case GiftType.NewLimitedPrebooster:
                FindPrebooster(gift, "new limited prebooster")?.AddTimeLimited(TimeSpan.FromMinutes(gift.amount));
                break;
            case GiftType.MultiplierBy2 or GiftType.LimitedBooster or GiftType.VanityTokenCurrency or GiftType.Hammer or GiftType.DynamicCurrency:
                CoreLogger.LogError($"Nobody keeps gifts of the kind {gift.giftType} yet", Tag);
                break;
        }
    }

    private static void AddBooster(GiftData gift)
    {
        if (Enum.IsDefined((BoosterType)gift.type))
            ServiceLocator.Get<IBoosterInventoryService>()?.GetBoosterHandler((BoosterType)gift.type).Add(gift.amount);
        else
            CoreLogger.LogError("Invalid Gift Type", Unknown);
    }

    private static PreboosterInventoryHandler? FindPrebooster(GiftData gift, string kind)
    {
        var handler = ServiceLocator.Get<IPreboosterInventoryService>()?.GetPreboosterInventoryHandler((PreBoosterKind)gift.type);
        if (handler == null)
            CoreLogger.LogError($"Invalid Gift Type for {kind} {gift.type}", Unknown);
        return handler;
    }
}
