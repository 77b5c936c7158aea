using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Economy;

namespace Core.EconomyNS;

/// <summary>Has the prices ready for screens.</summary>
public sealed class EconomyManager : SceneSingleton<EconomyManager>
{
    public LinearPriceCalculator priceCalculator { get; } = new();
}

/// <summary>
/// All prices of the level economy in one place, for older code. It only passes questions on to the price service, which new code
/// should use directly. Two prices aren't here: the revive service of the level's screens knows what playing on costs, and the
/// hole game's configuration what a win pays.
/// </summary>
public sealed partial class LinearPriceCalculator
{
    public LevelBasedEconomyDataModel EconomyDataMode => LevelBasedEconomyData.Instance.model;
    public IPlayOnUsage? BoosterManager => ServiceLocator.Get<IPlayOnUsage>();

    private static IPriceService PriceService =>
        ServiceLocator.Get<IPriceService>() ?? throw new InvalidOperationException("no price service is registered");
    public int GetRefillPrice() => PriceService.GetRefillPrice();
    public int GetBoosterPrice(BoosterType boosterType) => PriceService.GetBoosterPrice(boosterType);
}
