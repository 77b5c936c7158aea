using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.ActionSequencer.Utils;

namespace Quillfen.Nelvora.ActionSequencer.Utils
{
    public enum GameActionState
    {
        Idle = 0,
        Running = 1,
        Completed = 2,
        Cancelled = 3,
    }
}

namespace Quillfen.Nelvora.ActionSequencer
{
    /// <summary>One queued step of a flow that the player sees: a popup, a reward, a tutorial. Lower priorities run first.</summary>
    public interface IAction
    {
        event Action<IAction>? Completed;
        event Action<IAction>? Cancelled;
        int Priority { get; set; }

        /// <summary>While it waits, it should hold the screen's flow.</summary>
        bool ShouldBlockFlow { get; }
        bool IsRunning { get; }
        bool RequiresOnlineConnection { get; set; }
        void Run();
        void Cancel();
    }

    /// <summary>
    /// The base of nearly all actions. A running action can't be cancelled, only interrupted, and then it still ends by completing.
    /// </summary>
    public abstract class GameAction(int priority) : IAction
    {
        private GameActionState _internalState;

        protected ILogger? Logger { get; private set; }

        public virtual event Action<IAction>? Completed;
        public virtual event Action<IAction>? Cancelled;
        public virtual int Priority { get; set; } = priority;
        public virtual bool ShouldBlockFlow => false;
        public virtual bool IsRunning { get; private set; }
        public virtual bool RequiresOnlineConnection { get; set; }

        [Inject]
        public void Inject(ILogger logger) => Logger = logger;

        /// <summary>An action that has already ended raises its event again, so that the caller moves on.</summary>
        public virtual void Run() => Begin();

        public virtual void Cancel()
        {
            if (_internalState == GameActionState.Running)
                OnInterrupted();
            else if (_internalState == GameActionState.Idle)
                End(Cancelled, GameActionState.Cancelled);
        }

        public virtual void OnInterrupted() { }

        public virtual void Complete()
        {
            if (_internalState is GameActionState.Idle or GameActionState.Running)
                End(Completed, GameActionState.Completed);
        }

        public virtual void Dispose() { }

        public override string ToString() => $"[{GetType().Name}, priority: {Priority}]";

        /// <summary>Runs an asynchronous step. Even if it fails, the next action follows.</summary>
        protected void RunToTheEnd(Func<Task> step)
        {
            Begin();
            Finish().Forget();

            async Task Finish()
            {
                try
                {
                    await step();
                }
                finally
                {
                    Complete();
                }
            }
        }

        private void Begin()
        {
            switch (_internalState)
            {
                case GameActionState.Running: break;
                case GameActionState.Completed: Completed?.Invoke(this); break;
                case GameActionState.Cancelled: Cancelled?.Invoke(this); break;
                case GameActionState.Idle: (IsRunning, _internalState) = (true, GameActionState.Running); break;
            }
        }

        /// <summary>Handlers still see the state before.</summary>
        private void End(Action<IAction>? tell, GameActionState state)
        {
            tell?.Invoke(this);
            IsRunning = false;
            _internalState = state;
            Dispose();
        }
    }
}
