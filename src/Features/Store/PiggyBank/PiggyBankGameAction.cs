/*
 * Takes one turn in the lobby's action sequence, and decides only when that turn comes whether the
 * piggy bank is shown. The popup gets Complete as its callback, so the sequence goes on once the
 * player has closed it. Such an unasked popup runs the command below when it is activated, which
 * keeps the counts up to date.
 */
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Features.Store.PiggyBank;

/// <summary>Opens the piggy bank for a player who hasn't asked for it, as seldom as the configuration wants.</summary>
public sealed class PiggyBankGameAction(int priority, RequestFrom _piggyBankOpenRequestKind) : GameAction(priority)
{
    private IGameStateManager _game = null!;

    public override bool ShouldBlockFlow => PiggyBankData.ShouldShowPopUpAtLobby(0);

    [Inject]
    public void Inject(IGameStateManager game) => _game = game;

    public override void Run()
    {
        if (_game.GameState != GameState.LOBBY)
        {
            // The player may have left the lobby while this action was waiting for its turn.
            Cancel();
            return;
        }
        base.Run();
        var isWanted = _piggyBankOpenRequestKind switch
        {
            RequestFrom.ReturnToLobby => ShouldBlockFlow,
            RequestFrom.SessionStart => PiggyBankData.ShouldShowAtSessionStart(),
            _ => false,
        };
        var arguments = new PiggyBankPopUpArguments(_piggyBankOpenRequestKind, forced: true, Complete);
        // If no popup opens, nobody else would call Complete, and the action would never end.
        if (!isWanted || UIContainer.Instance?.screenManager?.OpenScreen(PiggyBankPopUpArguments.ScreenName, arguments) == null)
            Complete();
    }
}

/// <summary>Counts how often the bank was shown unasked, for what it could do then.</summary>
public sealed class SetPiggyBankPopUpVisibilityConditionsCommand
{
    public void Execute()
    {
        var shown = PiggyBankData.Variables;
        // Full is asked first, so a full bank is counted only there, even if it is for sale as
        // well.
        if (PiggyBankData.IsPiggyBankFull())
            shown.showCountWhenItFull++;
        else if (PiggyBankData.IsPurchasable())
            shown.showCountWhenItPurchasable++;
        PiggyBankData.SaveData();
    }
}
