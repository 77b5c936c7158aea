using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Everything that is counted up on the win screen.</summary>
public sealed class WinScreenRevampCurrencyController(
    CurrencyController coinsCurrency, CurrencyController goldenTileCurrency, CurrencyController _packCurrency)
{
    private Task _counted = Task.CompletedTask;

    public ScenarioBase? setCoinCurrencyScenario, setGoalBasedExtraCoinsScenario;

    public int TotalCoinAmount => coinsCurrency.CurrencyAmount;

    /// <summary>What the coins that fly in next bring.</summary>
    public int ArrivingCoins { get; private set; }

    /// <summary>Coins from the board come later, unless the level itself has paid none.</summary>
    public void Initialize(WinScreenPopupData data)
    {
        ArrivingCoins = data.EarnedCoin > 0 ? data.EarnedCoin : data.InLevelEarnedCoin;
        coinsCurrency.Initialize(ArrivingCoins);
        goldenTileCurrency.Initialize(data.EarnedGoldenTile);
        _packCurrency.Initialize(data.InLevelEarnedPacks);
    }

    public Task AddCoinsAsync(int rewardedCoin) => Add(rewardedCoin, setCoinCurrencyScenario);
    public Task AddGoalBasedExtraCoins(int rewardedCoin) => Add(rewardedCoin, setGoalBasedExtraCoinsScenario);

    public bool ShouldShowMultiplication() => goldenTileCurrency.CurrencyAmount >= 1;

    /// <summary>
    /// Multiplies only the golden tiles. The coins show the level's normal pay, since the extra ones are already on the player's account.
    /// </summary>
    public Task CurrencyMultiplication(int multiplier) => goldenTileCurrency.Multiplication(multiplier);

    /// <summary>
    /// Counts coins after those that are being counted already. Otherwise, both would begin at the same number. A video may have paid none.
    /// </summary>
    private Task Add(int coins, ScenarioBase? arrival) => coins > 0 ? _counted = AddAfter(_counted, coins, arrival) : _counted;

    /// <summary>Waits for the first coin before the number changes.</summary>
    private async Task AddAfter(Task former, int coins, ScenarioBase? arrival)
    {
        await former;
        ArrivingCoins = coins;
        await arrival.ExecuteCommandsSafe();
        await coinsCurrency.AddCurrency(coins);
    }
}

/// <summary>A running multiplier is shown at work.</summary>
public sealed class WinScreenMultiplierController(ScenarioBase multiplierScenario, WinScreenRevampCurrencyController currencyController)
{
    public async Task ShowMultiplier(int multiplier)
    {
        if (multiplier < 2 || !currencyController.ShouldShowMultiplication())
            return;
        await multiplierScenario.ExecuteCommandsSafe();
        await currencyController.CurrencyMultiplication(multiplier);
    }
}
