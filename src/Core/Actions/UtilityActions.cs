using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.ActionSequencer
{
    /// <summary>Shares what callback and task actions do when they are interrupted.</summary>
    public abstract class InterruptibleGameAction(int priority, Action? actionToExecuteOnInterruption) : GameAction(priority)
    {
        public override void OnInterrupted()
        {
            try
            {
                actionToExecuteOnInterruption?.Invoke();
            }
            catch (Exception error)
            {
                Logger?.Error($"An error occured while executing OnInterrupted of {this}. Error: {error}");
            }
        }
    }

    /// <summary>Calls something and is done.</summary>
    public class RunCallbackGameAction(int priority, Action? actionToExecute, Action? actionToExecuteOnInterruption = null)
        : InterruptibleGameAction(priority, actionToExecuteOnInterruption)
    {
        public override void Run()
        {
            base.Run();
            try
            {
                actionToExecute?.Invoke();
            }
            catch (Exception error)
            {
                Logger?.Error($"An error occured while running {this}. Error: {error}");
            }
            Complete();
        }
    }

    /// <summary>Runs a task. Completes when the task has ended, even if it failed.</summary>
    public class RunTaskGameAction(Func<Task> taskToExecute, int priority, Action? actionToExecuteOnInterruption = null)
        : InterruptibleGameAction(priority, actionToExecuteOnInterruption)
    {
        public override bool ShouldBlockFlow => true;

        public override void Run() => RunToTheEnd(taskToExecute);
    }

    /// <summary>Marks a place in a sequence. When it runs, everything before it is done.</summary>
    public sealed class WaitForSequenceAction(int priority) : GameAction(priority)
    {
        public override void Run() => Complete();
    }
}

namespace Modules.Generic_Tutorial.LobbyTutorial.Actions
{
    /// <summary>Ends when the signal is next sent. Until then the action counts as not started, so it can still be cancelled.</summary>
    public sealed class WaitForSignalAction(int priority, ISignal completionSignal) : Quillfen.Nelvora.ActionSequencer.GameAction(priority)
    {
        public override void Run() => completionSignal.Subscribe(OnSignal);

        private void OnSignal(ISignal signal)
        {
            completionSignal.Unsubscribe(OnSignal);
            Complete();
        }
    }
}
