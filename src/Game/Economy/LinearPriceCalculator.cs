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
/// The prices of the level economy in one place. It calculates nothing itself: the price service does, which is looked up anew each
/// time, and which new code asks. What playing on costs in a lost level isn't asked here, but of the revive service of the level's
/// screens; what a win pays, of the hole game's configuration.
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
