/*
 * Checks that the badge of a locked feature is shown after each kind of start, explains itself
 * when tapped, and goes away once the level is reached.
 */
using Data.DataBaseNS;
using Modules.GameElementsAndFeature;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.Common;

namespace Nelvora.Features.Tests.LockedBadges;

public sealed class LockedBadgesTests() : FeatureTests(typeof(LockedBadgeIconView).Assembly)
{
    [Fact]
    public void TheBadgeStaysUntilItsLevelIsReached()
    {
        using var events = new EventGame(level: 38);
        events.Until(() => events.Finger.Sees("Level 45"));
        // If the player only leaves the game, the badge is there again.
        events.Restart();
        events.Until(() => events.Finger.Sees("Level 45"));
        events.Game.End();
        // This start has no connection, and the returned function brings it back. The badge must
        // be there before that.
        var connect = events.StartWithoutLine();
        events.Until(() => events.Finger.Sees("Level 45"));
        connect();
        events.Tap("Level 45");
        events.Until(() => events.Finger.Sees("Contests unlock at level 45"));
        PlayerData.Progress = 44;
        // A Progress of 44 is enough for the badge of level 45 to go. The signal follows the new
        // value, so that listeners read it.
        SignalBus.Get<ProgressIncreasedSignal>().Invoke();
        events.Until(() => !events.Finger.Sees("Level 45"));
    }
}
