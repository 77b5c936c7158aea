/*
 * Reports to the level analytics that the action sequence has finished and completes at once, so
 * it holds nothing up; without that service it only completes.
 */
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop;

/// <summary>The last step before a level can be played.</summary>
public sealed class LevelGameSequenceFinished(int priority, GameState gameState) : GameAction(priority)
{
    public override void Run()
    {
        base.Run();
        ServiceLocator.Get<LevelAnalyticsService>()?.SendLevelActionSequenceFinished(gameState);
        Complete();
    }
}
