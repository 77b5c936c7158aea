/*
 * Reports, when its turn in the action sequence comes, that the sequence has finished for the
 * given game state, then completes at once without waiting.
 */
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Quillfen.Nelvora.ActionSequencer;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The last step before a level can be played.</summary>
public sealed class LevelGameSequenceFinished(int priority, GameState gameState, LevelAnalyticsService levelAnalytics) : GameAction(priority)
{
    public override void Run()
    {
        base.Run();
        levelAnalytics.SendLevelActionSequenceFinished(gameState);
        Complete();
    }
}
