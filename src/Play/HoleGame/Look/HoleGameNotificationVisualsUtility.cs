using Nelvora.Core.Collections;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Keeps a shower of swallowed items from becoming a shower of effects.</summary>
public static class HoleGameNotificationVisualsUtility
{
    private const int FewEnough = 5;

    /// <summary>Whether one more may start now; it is counted for so many seconds.</summary>
    public static bool ShouldSpawnAndCleanup(ItemCounterTimeBased counter, float duration)
    {
        var now = (float)GameHost.Current.Clock.Now;
        counter.CleanupFinished(now, duration);
        if (counter.Count > FewEnough && now - counter.LastItem < PauseAfter(counter.Count))
            return false;
        counter.Register(now);
        return true;
    }

    private static float PauseAfter(int running) => running < 16 ? 0.05f : running <= 30 ? 0.075f : 0.1f;
}
