/*
 * Puts a pause signal before a game action and a continue signal after it. CreateLevelAction
 * builds the sequence, and both ends share LevelHoldAction, whose type argument picks the signal.
 * Each end reads the game state when it runs, not when the sequence is built.
 */
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.LevelContinuePause.Runtime
{
    /// <summary>The player can't move the hole while the steps that follow it run.</summary>
    public sealed class LevelPauseAction(int priority) : LevelHoldAction<LevelPauseSignal>(priority);

    public sealed class LevelContinueAction(int priority) : LevelHoldAction<LevelContinueSignal>(priority);

    public abstract class LevelHoldAction<TSignal>(int priority) : GameAction(priority) where TSignal : Signal, new()
    {
        private IGameStateManager _gameStateManager = null!;

        [Inject]
        public void Inject(IGameStateManager gameStateManager) => _gameStateManager = gameStateManager;

        public override void Run()
        {
            base.Run();
            // In other states nothing is sent, but the action still completes, so that the
            // sequence can go on.
            if (_gameStateManager.GameState == GameState.NORMALSEQUENCE)
                SignalBus.Get<TSignal>().Invoke();
            Complete();
        }
    }
}

namespace Modules.Level.Scripts.Actions
{
    using Quillfen.Nelvora.LevelContinuePause.Runtime;

    public static class LevelGameActionCreator
    {
        /// <summary>The level is held while the action runs.</summary>
        public static IAction CreateLevelAction(IAction action)
        {
            var sequence = new ActionSequence { Priority = action.Priority };
            // The sequence must have read the priority before this: an action with 7 gives a
            // sequence with 7 and three steps with 0.
            action.Priority = 0;
            sequence.AddAction(new LevelPauseAction(0));
            sequence.AddAction(action);
            sequence.AddAction(new LevelContinueAction(0));
            return sequence;
        }
    }
}
