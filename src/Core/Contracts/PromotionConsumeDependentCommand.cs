using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.Promotions.Runtime.Commands;

/// <summary>
/// Runs the command after all queued promotions, and drops it if the player takes what one of them offers.
/// </summary>
public abstract class PromotionConsumeDependentCommand
{
    /// <summary>Far behind everything that a promotion queues.</summary>
    private const int Priority = 1000;

    /// <summary>The commands that still wait for the lobby: a second tap must not add the same command again.</summary>
    private static readonly PerRun<HashSet<Type>> Waiting = new(static () => []);

    private readonly IActionSequencerService _actionSequencerService = NelvoApplication.RootContainer.Resolve<IActionSequencerService>();
    private RunCallbackGameAction? _executeCommandAction;

    public virtual void Execute()
    {
        if (!AbortIfPromotionIsConsumed)
        {
            ExecuteAction();
            return;
        }
        if (!Waiting.Value.Add(GetType()))
            return;
        SignalBus.Get<PromotionConsumedSignal>().Subscribe(OnPromotionConsumed);
        InvokeTrigger();
        _executeCommandAction = new RunCallbackGameAction(Priority, ExecuteQueued);
        // The player may leave the lobby before.
        _executeCommandAction.Cancelled += _ => Forget();
        _actionSequencerService.AddAction(SequenceKinds.Everywhere, _executeCommandAction);
    }

    protected abstract bool AbortIfPromotionIsConsumed { get; }
    protected abstract void InvokeTrigger();
    protected abstract void ExecuteAction();

    private void ExecuteQueued()
    {
        Forget();
        ExecuteAction();
    }

    private void OnPromotionConsumed(PromotionConsumedPayload payload)
    {
        var queued = _executeCommandAction;
        Forget();
        queued?.Cancel();
    }

    private void Forget()
    {
        SignalBus.Get<PromotionConsumedSignal>().Unsubscribe(OnPromotionConsumed);
        _executeCommandAction = null;
        Waiting.Value.Remove(GetType());
    }
}
