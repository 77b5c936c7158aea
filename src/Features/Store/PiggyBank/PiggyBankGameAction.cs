using Data.DataBaseNS;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Features.Store.PiggyBank;

/// <summary>Opens the piggy bank for a player who hasn't asked for it, as seldom as the configuration wants.</summary>
/// <param name="returns">How often the player has come back to the lobby since the start.</param>
public sealed class PiggyBankGameAction(int priority, RequestFrom _piggyBankOpenRequestKind, int returns) : GameAction(priority)
{
    public override bool ShouldBlockFlow => _piggyBankOpenRequestKind switch
    {
        RequestFrom.ReturnToLobby => PiggyBankData.ShouldShowPopUpAtLobby(returns),
        RequestFrom.SessionStart => PiggyBankData.ShouldShowAtSessionStart(),
        _ => false,
    };

    public override void Run()
    {
        if (GameStateManager.Instance?.IsInLobby() != true)
        {
            Cancel();
            return;
        }
        base.Run();
        var arguments = new PiggyBankPopUpArguments(_piggyBankOpenRequestKind, forced: true, Complete);
        if (!ShouldBlockFlow || UIContainer.Instance?.screenManager?.OpenScreen(PiggyBankPopUpArguments.ScreenName, arguments) == null)
            Complete();
    }
}

/// <summary>Shows how the coins of the last level drop in.</summary>
public sealed class PiggyBankFillAction(int priority) : GameAction(priority)
{
    public override bool ShouldBlockFlow => true;

    public override void Run()
    {
        base.Run();
        var arguments = new PiggyBankScreenArguments(PiggyBankData.GetEachLevelGainedCoin(), Complete);
        if (GameStateManager.Instance?.IsInLobby() != true || UIContainer.Instance?.screenManager?.OpenScreen(PiggyBankScreen.ScreenName, arguments) == null)
            Complete();
    }
}

/// <summary>Counts how often the bank was shown unasked, for what it could do then.</summary>
public sealed class SetPiggyBankPopUpVisibilityConditionsCommand
{
    public void Execute()
    {
        var shown = PiggyBankData.Variables;
        if (PiggyBankData.IsPiggyBankFull())
            shown.showCountWhenItFull++;
        else if (PiggyBankData.IsPurchasable())
            shown.showCountWhenItPurchasable++;
        PiggyBankData.SaveData();
    }
}
