using Core.Signal;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Service;
using Modules.RewardMultiplier;
using Nelvora.Core;

namespace Modules.Reward.Scripts.LevelFlow;

/// <summary>Pays the currencies of running events for won levels.</summary>
public interface IGenericRewardLevelFlowHandler
{
    /// <param name="id">The currency's name.</param>
    /// <param name="from">The first level with these amounts. If several rows apply, the one with the highest first level counts.</param>
    /// <param name="regularLevel">The amount for a level that is neither hard nor very hard.</param>
    /// <param name="hardLevel">The amount for a hard level.</param>
    /// <param name="superHardLevel">The amount for a very hard level.</param>
    void RegisterLevelRewards(string id, int from, int regularLevel, int hardLevel, int superHardLevel);
}

public sealed class GenericRewardLevelFlow(IDynamicCurrencyService currencies, IRewardMultiplierService multiplier)
    : GameService, IGenericRewardLevelFlowHandler
{
    private readonly Dictionary<string, List<LevelConfig>> levelConfigs = [];

    /// <summary>The amounts that levels pay, starting with the level <see cref="From"/>.</summary>
    public sealed record LevelConfig(int From, int RegularLevel, int HardLevel, int SuperHardLevel)
    {
        public int AmountFor(LevelDifficulty difficulty) => difficulty switch
        {
            LevelDifficulty.Hard => HardLevel,
            LevelDifficulty.SuperHard => SuperHardLevel,
            LevelDifficulty.Normal or LevelDifficulty.EGT => RegularLevel,
        };
    }

    public override Task InitializeAsync()
    {
        Listen<PreLevelWinSignal>(OnLevelComplete);
        return base.InitializeAsync();
    }

    public void RegisterLevelRewards(string id, int from, int regularLevel, int hardLevel, int superHardLevel)
    {
        if (!levelConfigs.TryGetValue(id, out var rows))
            levelConfigs.Add(id, rows = []);
        rows.Add(new LevelConfig(from, regularLevel, hardLevel, superHardLevel));
    }

    private void OnLevelComplete(int progress, int nextProgress, LevelDifficulty difficulty)
    {
        foreach (var (currency, rows) in levelConfigs)
        {
            if (rows.Where(row => row.From <= progress + 1).MaxBy(static row => row.From) is not { } row)
                continue;
            var amount = row.AmountFor(difficulty) * Math.Max(1, multiplier.GetDynamicCurrencyMultiplier(currency));
            var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.PerProgress, isWithCachedDefaults: false);
            currencies.AddDynamicCurrency(currency, amount, useQueue: true, InventoryUpdateReason.PerProgress, payload);
        }
    }
}
