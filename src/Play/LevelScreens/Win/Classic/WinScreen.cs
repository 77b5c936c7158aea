/*
 * Fills the older win screen with one win and plays its prizes in a fixed order. The base class
 * calls Prepare, then Present, then ShowButtons. Prepare shows the amounts without multipliers and
 * decides which tiles are seen. Present then lets the praise, the coins found, the multipliers,
 * the chests and the widgets follow one another, each awaited, since they share one coin counter.
 */
using Data.DataBaseNS;
using Nelvora.Game.Screens.Registry;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Win.Classic;

/// <summary>
/// The older screen after a won level: praise, coins, the chests, and the ways on. Only used if <c>new_level_complete_screen_510</c> is false.
/// </summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed partial class WinScreen : NamedWinScreen
{
    public const string ScreenName = "WinScreen";

    protected override CurrencyController Coins => _coins;

    public override string GetName() => ScreenName;

    protected override void Prepare(WinScreenArguments won)
    {
        var (message, key) = WinPraise.Choose();
        _praiseText.SetLocalization(key, message);
        _levelText.SetLocalization("LEVEL_NUMBER", "Level {0}", PlayerData.Progress);
        // Starts without multipliers, which are shown later.
        _coins.Initialize(won.coinReward.Amount);
        _cups.SetNonLocalizedText($"{won.CupReward.Amount}");
        _cupCard.Active = won.CupReward.Amount > 0;
        _coinFactor.Whole.Active = false;
        _cupFactor.Whole.Active = false;
        // The level chest is always shown, so a win without its data gets a bar of (1, 10). The
        // journey chest is hidden in that case instead.
        _levelChest.Initialize(won.LevelChest ?? new WinScreenLevelChestData((1, 10)));
        _contentTile.Whole.Active = won.ContentChest != null;
        if (won.ContentChest is { } content)
            _contentChest.Initialize(content);
        foreach (var widget in _widgets)
            widget.SceneObject.Active = widget.Prepare(won);
        // Arranges the tiles only after the journey chest and each widget have been switched on or
        // off. The crowd gives way as soon as one widget is active.
        _tiles.Arrange();
        Crowd.Active = !_widgets.Exists(static widget => widget.SceneObject.Active);
    }

    protected override async Task Present(WinScreenArguments won)
    {
        ReportStep(12, "win_screen_congrats");
        await _praise.ExecuteCommandsSafe();
        if (won.coinReward.Amount > 0)
            ReportStep(13, "win_screen_currency");
        if (won.CupReward.Amount > 0)
            ReportStep(14, "win_screen_cup");
        // Added before Multiply, which raises the counter by a difference and so keeps these
        // coins.
        if (won.remainingTilesGold.Amount is > 0 and var found)
            await _coins.AddCurrency(found);
        await Multiply(won);
        await _levelChest.ShowProgressAsync();
        if (won.ContentChest != null)
            await _contentChest.ShowProgressAsync();
        await Present(_widgets);
    }

    /// <summary>Shows the factor by which the prizes grow, and then the result.</summary>
    private async Task Multiply(WinScreenArguments won)
    {
        var (coins, cups) = (won.coinReward, won.CupReward);
        // A prize takes part only if there is some of it and its multiplier is above 1. With
        // neither, the step is skipped without a pause.
        var (hasCoins, hasCups) = (coins is { Amount: > 0, Multiplier: > 1 }, cups is { Amount: > 0, Multiplier: > 1 });
        if (!hasCoins && !hasCups)
            return;
        _coinFactor.SetNonLocalizedText($"x{coins.Multiplier}");
        _cupFactor.SetNonLocalizedText($"x{cups.Multiplier}");
        // Both cards grow at the same time, and a prize without a factor counts as finished at
        // once.
        await Task.WhenAll(
            hasCoins ? _coinsGrow.ExecuteCommandsSafe() : Task.CompletedTask,
            hasCups ? _cupsGrow.ExecuteCommandsSafe() : Task.CompletedTask);
        _cups.SetNonLocalizedText($"{cups.GetTotalAmount()}");
        // Swaps the plain reward for its total and keeps what was added before. With a reward of
        // 25, a total of 50 and 12 coins found, the counter goes from 37 to 37 - 25 + 50 = 62.
        if (hasCoins)
            await _coins.SetCurrencyAsync(_coins.CurrencyAmount - coins.Amount + coins.GetTotalAmount());
    }

    protected override Task ShowButtons() => _buttonsAppear.ExecuteCommandsSafe();
}
