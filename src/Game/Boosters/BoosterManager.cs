using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.Economy;
using Nelvora.Game.Levels;
using Nelvora.Game.Store;

namespace Nelvora.Game.Boosters;

/// <summary>Turns a tap on a booster into its effect, and takes what that costs.</summary>
public sealed partial class BoosterManager(
    IBoosterInventoryService inventory, BoosterInputService input, IHoleGameBoosterController boosters, ITimeBaseLevelTimerController timer, PlayOnUsage playOns,
    IPriceService prices)
{
    /// <summary>True if it was used. What can't start now costs nothing.</summary>
    public bool TryClickBoosterButton(BoosterType type)
    {
        if (timer.IsTimeUp || !input.CanStartBooster(type))
            return false;
        var handler = inventory.GetBoosterHandler(type);
        if (handler.CanUse())
        {
            if (!boosters.TryUseBooster(type, 0))
                return false;
            handler.Use();
            return true;
        }
        if (GetPrice(type) is > 0 and var price && price <= PlayerData.Coin)
            return boosters.TryUseBooster(type, 0) && PlayerData.TryUseCoin(price);
        new OutOfCoinsStoreCommand(StoreReasonOf(type)).Execute();
        return false;
    }

    public int GetPrice(BoosterType type) => prices.GetBoosterPrice(type);

    private static OpenStoreReason StoreReasonOf(BoosterType type) => type switch
    {
        BoosterType.Compass => OpenStoreReason.Compass,
        BoosterType.TimeFreeze => OpenStoreReason.Freeze,
        BoosterType.SizeIncrease => OpenStoreReason.Expand,
        BoosterType.Magnet => OpenStoreReason.Magnet,
    };
}
