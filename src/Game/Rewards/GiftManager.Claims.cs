using Data;
using Data.DataBaseNS;
using Logger.Services;
using Modules.Booster.Scripts;
using Modules.Prebooster;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Modules.RewardMultiplier;
using Modules.UI.Chest.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Boosters;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Modules.Gift.Scripts;

/// <summary>
/// Gives gifts of all kinds to the player: each kind is passed on to the service that stores it. The usual pay for a won level isn't a
/// gift, and comes through <c>WonPrizes</c>.
/// </summary>
public static partial class GiftManager
{
    private const string Tag = "Rewards", Unknown = "Global";

    public static void ClaimGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productId = null) =>
        ClaimGiftData(giftData, useQueue: false, payload, productId);

    /// <param name="useQueue">If true, the player gets the gift now, but sees it arrive later.</param>
    public static void ClaimGiftData(GiftData giftData, bool useQueue, InventoryUpdatePayload payload, string? productId = null)
    {
        BaseData.SaveTogether(() =>
        {
            Report(giftData, payload, productId);
            Apply(giftData, useQueue, payload);
        });
    }

    private static void Report(GiftData giftData, InventoryUpdatePayload payload, string? productId) =>
        RunSafely(giftData, () => InventoryUpdateCommand.Execute(InventoryUpdateRequest.Create(giftData, payload), productId));

    /// <summary>If the gift can't be reported or shown, the player still gets it.</summary>
    private static void RunSafely(GiftData giftData, Action news)
    {
        try
        {
            news();
        }
        catch (Exception error)
        {
            CoreLogger.LogError($"Unable to report gift {giftData}. Exception: {error}", Tag);
        }
    }

    /// <param name="addToCollectibles">Whether the player sees it fly to its place.</param>
    public static void QueueGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productId = null, bool addToCollectibles = true)
    {
        ClaimGiftData(giftData, useQueue: true, payload, productId);
        if (addToCollectibles)
            QueueGiftAnimation(giftData);
    }

    /// <summary>Lets the player see the gift fly to its place. Where nothing can fly, it is simply there.</summary>
    public static void QueueGiftAnimation(GiftData giftData)
    {
        if (CollectibleAnimationManager.Instance is { } collectibles)
            collectibles.AddToWillSpawnCollectibles(CollectibleParams.Of(giftData));
        else if (giftData.giftType == GiftType.LimitlessLife)
            LifeSystemData.GetFromLifeQueue(giftData.amount);
        else if (giftData.giftType == GiftType.Coin)
            PlayerData.GetFromCoinQueue(giftData.amount);
    }

    /// <summary>Gives the contents of the chest. The player opens the chest in the lobby.</summary>
    public static void QueueChest(List<GiftData> giftList, ChestType chestType, InventoryUpdatePayload payload)
    {
        BaseData.SaveTogether(() => giftList.ForEach(gift => ClaimGiftData(gift, useQueue: true, payload)));
        CollectibleAnimationManager.Instance?.collectibleChestManager.AddToChestQueue(giftList, chestType, shouldCollectableAnimPlay: true);
    }

    /// <returns>Whether it is a kind that is given here.</returns>
    internal static bool Apply(GiftData gift, bool useQueue, InventoryUpdatePayload payload)
    {
        switch (gift.giftType)
        {
            case GiftType.Booster:
                FindBooster(gift.type)?.Add(gift.amount);
                if (!useQueue)
                    RunSafely(gift, () => SignalBus.Get<GiftBoosterClaimedSignal>().Invoke((BoosterType)gift.type));
                break;
            case GiftType.LimitedBooster:
                FindBooster(gift.type)?.AddTimeLimited(TimeSpan.FromMinutes(gift.amount));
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
            case GiftType.MultiplierBy2:
                DoubleLevels(TimeSpan.FromSeconds(gift.amount));
                break;
            case GiftType.NewPrebooster:
                FindPrebooster(gift, "new prebooster")?.AddAmount(gift.amount);
                break;
            case GiftType.NewLimitedPrebooster:
                FindPrebooster(gift, "new limited prebooster")?.AddTimeLimited(TimeSpan.FromMinutes(gift.amount));
                break;
            case GiftType.VanityTokenCurrency:
                Hand(gift, SignalBus.Get<VanityIslandGiftTokensSignal>(), (gift.amount, useQueue));
                break;
            case GiftType.Hammer:
                Hand(gift, SignalBus.Get<MiniGameCurrencyGiftSignal>(), new MiniGameCurrencyGiftPayload("hammer", gift.amount, useQueue));
                break;
            case GiftType.DynamicCurrency when gift is DynamicCurrencyGiftData { currencyName: var currency }:
                Hand(
                    gift,
                    SignalBus.Get<DynamicCurrencyGiftSignal>(),
                    new DynamicCurrencyGiftPayload(currency, gift.amount, payload.Reason, useQueue));
                break;
            case GiftType.DynamicCurrency:
                CoreLogger.LogError($"{gift} doesn't name its currency", Tag);
                return false;
            // Lives, tickets, cards and packs are given by the services that store them. Nothing stores the others.
            case GiftType.TileType or GiftType.Life or GiftType.Theme or GiftType.GiftBox or GiftType.PreBooster or GiftType.PreBoosterTime
                or GiftType.Ticket or GiftType.Card or GiftType.Pack:
                return false;
            default:
                CoreLogger.LogError($"Nothing says how to give {gift}: it is lost", Tag);
                return false;
        }
        return true;
    }

    /// <summary>Passes the gift on to the feature that stores it, which may be missing.</summary>
    private static void Hand<T>(GiftData gift, Signal<T> signal, T payload)
    {
        if (signal.IsHeard)
            signal.Invoke(payload);
        else
            CoreLogger.LogError($"Nobody keeps gifts of the kind {gift.giftType} now: {gift} is lost", Tag);
    }

    internal static void DoubleLevels(TimeSpan duration) => ServiceLocator.Get<IRewardMultiplierService>()!.ApplyMultiplier(duration);

    internal static BoosterInventoryHandler? FindBooster(int type)
    {
        if (Enum.IsDefined((BoosterType)type))
            return ServiceLocator.Get<IBoosterInventoryService>()!.GetBoosterHandler((BoosterType)type);
        CoreLogger.LogError("Invalid Gift Type", Unknown);
        return null;
    }

    private static PreboosterInventoryHandler? FindPrebooster(GiftData gift, string kind)
    {
        var handler = ServiceLocator.Get<IPreboosterInventoryService>()!.GetPreboosterInventoryHandler((PreBoosterKind)gift.type);
        if (handler == null)
            CoreLogger.LogError($"Invalid Gift Type for {kind} {gift.type}", Unknown);
        return handler;
    }
}
