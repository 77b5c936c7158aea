using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Features.Store.PiggyBank;

/// <summary>Puts some coins into the bank for each level won, without a word: the player is told of it when it is for sale.</summary>
public sealed class PiggyBankService(IActionSequencerService actions) : GameService
{
    /// <summary>Comes after the rewards of the level, and before the lobby is free.</summary>
    private const int Priority = 200;

    public override Task InitializeAsync()
    {
        EventManager.LevelWinEvent += OnLevelWon;
        Listen<GameStateChangedSignal>(OnGameStateChanged);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        EventManager.LevelWinEvent -= OnLevelWon;
        return base.DeinitializeAsync();
    }

    /// <summary>Part of what is stored together for the won level.</summary>
    private void OnLevelWon(LevelWinParams won)
    {
        if (PiggyBankData.IsPiggyBankFull())
            return;
        PiggyBankData.AddToCoin(PiggyBankData.GetEachLevelGainedCoin());
        EventManager.InvokePiggyBankCoinChanged();
    }

    private void OnGameStateChanged(GameState from, GameState to)
    {
        if (to == GameState.LOBBY && PiggyBankData.ShouldShowButtonAtLobby())
            actions.AddAction(
                SequenceKind.Lobby,
                new PiggyBankGameAction(Priority, from == GameState.NOTINITIALIZED ? RequestFrom.SessionStart : RequestFrom.ReturnToLobby));
    }
}

[RootInstaller]
public sealed class PiggyBankInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<PiggyBankService>().AsInterfaces().Single();
}
