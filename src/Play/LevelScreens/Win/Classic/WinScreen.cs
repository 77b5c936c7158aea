using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens.Registry;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Win.Classic;

/// <summary>The older screen after a won level: praise, coins, the level chest, and the ways on.</summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed partial class WinScreen : NamedWinScreen
{
    public const string ScreenName = "WinScreen";

    protected override CurrencyController Coins => _coins;

    public override string GetName() => ScreenName;

    protected override void Prepare(WinScreenArguments won)
    {
        var messages = GameSettingsData.CongratsMessages;
        var praise = GameRandom.Shared.Range(0, messages.Length);
        _praiseText.SetLocalization($"win_screen_congrats_message_{praise}", messages[praise].ToUpperInvariant());
        _levelText.SetLocalization("LEVEL_NUMBER", "Level {0}", PlayerData.Progress);
        var cups = won.CupReward.GetTotalAmount();
        _cups.SetNonLocalizedText($"{cups}");
        _cups.SceneObject.Parent!.Parent!.Active = cups > 0;
        _levelChest.Initialize(won.LevelChest ?? new WinScreenLevelChestData((1, 10)));
        foreach (var widget in _widgets)
            widget.Whole.Active = widget.Prepare(won);
    }

    protected override async Task Present(WinScreenArguments won)
    {
        await _praise.ExecuteCommandsSafe();
        if (won.remainingTilesGold.Amount + won.InLevelCoins is > 0 and var found)
            await _coins.AddCurrency(found);
        await _levelChest.ShowProgressAsync();
        await PresentRows(_widgets);
    }

    protected override Task ShowButtons() => _buttonsAppear.ExecuteCommandsSafe();
}
