/*
 * Queues a warning about missing hammers in the MiniGame sequence, one action for each trigger
 * signal. An action starts to age when it is created, not when it runs, so one that has waited in
 * the queue for longer than a second completes without a warning.
 */
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>Tells the player that there are no hammers left, unless the tap was too long ago.</summary>
public sealed class OutOfHammersCurrencyGameAction : GameAction
{
    private const float FreshSeconds = 1;

    private bool _skipWarning;

    public OutOfHammersCurrencyGameAction() : base(int.MaxValue) => Age().Forget();

    public override void Run()
    {
        base.Run();
        if (!_skipWarning)
            SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("picking_game_oop"));
        // Reached with or without the warning, so a stale action ends too.
        Complete();
    }

    private async Task Age()
    {
        await Wait.Seconds(FreshSeconds);
        _skipWarning = true;
    }
}

public sealed class PickingGameService(IActionSequencerService actionSequencer) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<OutOfHammersCurrencyTriggerSignal>(OnOutOfHammersCurrencyTrigger);
        return Task.CompletedTask;
    }

    private void OnOutOfHammersCurrencyTrigger() => actionSequencer.AddAction(SequenceKind.MiniGame, new OutOfHammersCurrencyGameAction());
}
