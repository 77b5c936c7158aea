using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>One kind of prize on the win screen. Its number counts up to what the player has earned.</summary>
public sealed class CurrencyController(LocalizedText currencyText, SceneObject currencyHolder)
{
    /// <summary>The time in which the coins fly in.</summary>
    private const float addCurrencyAnimationDuration = 0.3f;

    /// <summary>The amount that the counter shows. It changes when the animation of the number has ended.</summary>
    public int CurrencyAmount { get; private set; }

    public void Initialize(int amount)
    {
        CurrencyAmount = amount;
        SetCurrencyText(amount);
        currencyHolder.Active = amount > 0;
    }

    public Task AddCurrency(int amount)
    {
        currencyHolder.Active = amount > 0;
        return SetCurrencyAsync(CurrencyAmount + amount);
    }

    public Task Multiplication(int multiplier) => CurrencyAmount == 0 ? Task.CompletedTask : SetCurrencyAsync(CurrencyAmount * multiplier);

    public async Task SetCurrencyAsync(int endValue)
    {
        await Move.Value(CurrencyAmount, endValue, addCurrencyAnimationDuration, value => SetCurrencyText((int)value)).For(currencyHolder);
        CurrencyAmount = endValue;
        // If the player leaves the screen early, the full amount is shown.
        if (!currencyHolder.IsDestroyed)
            SetCurrencyText(endValue);
    }

    private void SetCurrencyText(int amount) => currencyText.SetNonLocalizedText(amount.ToLocalizedIntFormatNumber("N0"));
}
