/*
 * Rounds the rewards of a sale by configurable steps. InitializeConfig saves the rules from the
 * configuration, and Reset copies them into the store's data when a sale begins.
 * CalculateRoundReward then works with that copy through GlobalRoundingCalculator, which picks the
 * step and does the arithmetic.
 */
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Purchases.Rounding;

/// <summary>The rounding rules for the next sale. A running sale keeps the rules with which it began.</summary>
[LoadedAtStart(89)]
public sealed class GlobalRoundingConfigData : BaseData<GlobalRoundingConfigDataModel, GlobalRoundingConfigData>
{
    /// <summary>A configuration without rules changes nothing.</summary>
    public static void InitializeConfig(GameConfig gameConfig, IConfigDefaultsService configDefaults)
    {
        // Missing or empty rules leave the saved ones in force, and the toggle isn't read either.
        if (gameConfig.RoundingRules?.ToObject<List<RoundingRule>>() is not { Count: > 0 } rules)
            return;
        Instance.model.globalRoundingRulesEnabled = configDefaults.GetToggle("global_rounding_rules");
        Instance.model.roundingRules = rules;
        SaveData();
    }
}

/// <summary>Makes round numbers of what a sale has multiplied.</summary>
public interface IGlobalRoundingService
{
    bool IsEnabled();
    int CalculateRoundReward(int amount);

    /// <summary>A sale begins: it takes the present rules.</summary>
    void Reset();
}

public sealed class GlobalRoundingRuleService : IGlobalRoundingService, IConfigurationHolder
{
    private static GlobalRoundingConfigDataModel Rules => GlobalRoundingConfigData.Instance.model;

    public bool IsEnabled() => Rules.globalRoundingRulesEnabled;

    /// <summary>
    /// Rounds only if the present toggle is on and the sale has rules of its own; otherwise the
    /// amount comes back unchanged.
    /// </summary>
    public int CalculateRoundReward(int amount) =>
        IsEnabled()
        && StoreData.Instance.model.globalRoundingConfigDataModel is { globalRoundingRulesEnabled: true, roundingRules.Count: > 0 } ofTheSale
            ? GlobalRoundingCalculator.RoundReward(ofTheSale, amount)
            : amount;

    public void Reset()
    {
        if (!IsEnabled())
            return;
        // The list is copied, so a configuration that arrives during the sale doesn't change its
        // rules.
        StoreData.Instance.model.globalRoundingConfigDataModel =
            new() { globalRoundingRulesEnabled = true, roundingRules = [.. Rules.roundingRules] };
        StoreData.SaveData();
    }

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults) => GlobalRoundingConfigData.InitializeConfig(config, defaults);
}

public static class GlobalRoundingCalculator
{
    /// <summary>The step of the last rule that the number has reached; below all of them every number is round.</summary>
    public static int FindRoundNumber(GlobalRoundingConfigDataModel model, int number)
    {
        // The rules must not be empty and must be sorted by fromAmount, because the search stops
        // at the first one not reached. With steps of 10 from 100 and 50 from 1000, the number
        // 1234 gives 50, 340 gives 10 and 60 gives 1.
        if (model.roundingRules[^1] is var last && last.fromAmount < number)
            return last.roundToAmount;
        return model.roundingRules.TakeWhile(rule => number >= rule.fromAmount).LastOrDefault()?.roundToAmount ?? 1;
    }

    /// <summary>
    /// With a step of 50, 1234 leaves a rest of 34 and becomes 1250, while 1250 stays. The step
    /// must not be zero, here or in RoundDown.
    /// </summary>
    public static int RoundUp(int step, int number) => number % step is not 0 and var rest ? number + step - rest : number;
    public static int RoundDown(int step, int number) => step * (number / step);
    /// <summary>
    /// The step is chosen by the amount before rounding. Rewards go up and prices go down, so
    /// rounding never costs the player anything.
    /// </summary>
    public static int RoundReward(GlobalRoundingConfigDataModel model, int reward) => RoundUp(FindRoundNumber(model, reward), reward);
    public static int RoundPrice(GlobalRoundingConfigDataModel model, int price) => RoundDown(FindRoundNumber(model, price), price);
}

[RootInstaller]
public sealed class RoundingInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<GlobalRoundingRuleService>().AsInterfaces().Single();
}
