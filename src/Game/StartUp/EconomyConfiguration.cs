/*
 * Hands each economy section of the downloaded configuration to the model that owns it, all within
 * one joint save. Sections that arrive as raw JSON go through Keep, which reads and applies them
 * one by one; those that arrive typed need only a check for null.
 */
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Logger.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.StartUp;

/// <summary>Lives, prices and offers. What the configuration doesn't tell stays as the device has it.</summary>
public sealed class EconomyConfiguration : IConfigurationHolder
{
    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults) => BaseData.SaveTogether(() =>
    {
        // The type is written out because the compiler can't infer it from a method group or an
        // untyped lambda.
        Keep<LevelBasedEconomyDataModel>(config.LevelBasedEconomyDataModel, LevelBasedEconomyData.InitializeConfig);
        Keep<BoosterConfigModel>(config.BoosterConfigModel, BoosterData.InitializeConfig);
        Keep<PiggyBankDataModelConfig>(config.PiggyBankDataModelConfig, PiggyBankData.InitializeConfig);
        Keep<TimedRewardedButtonsDataConfig>(config.TimedRewardedButtonsDataConfig, static buttons => TimedRewardedButtonsData.Config = buttons);
        if (config.BackToLobbyDataModelConfig is { } wayHome)
            BackToLobbyData.Config = wayHome;
        if (config.NewInAppModels is { } products)
            StoreData.NewInAppModels = products;
        // Start and duration come from one section and are replaced together.
        if (config.StoreSaleConfig is { } sale)
            (StoreData.SaleStartsNDaysLater, StoreData.SaleDurationAsHours) = (sale.SaleStartsNDaysLater, sale.SaleDurationAsHours);
        if (config.GameplayConfigLives is { } lives)
            LifeSystemData.InitializeConfig(lives);
    });

    /// <summary>A section that can't be read leaves the former one, and the others alone.</summary>
    private static void Keep<T>(JToken? section, Action<T> keep) where T : class
    {
        try
        {
            // A missing section and a JSON null both end up as null here, so the model isn't
            // touched. Text where a number belongs throws instead and is logged below.
            if (section?.ToObject<T>() is { } read)
                keep(read);
        }
        catch (JsonException error)
        {
            CoreLogger.LogError($"The configuration's {typeof(T).Name} can't be read: {error.Message}", "data");
        }
    }
}
