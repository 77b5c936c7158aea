using Nelvora.Core.Collections;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>Keeps a shower of swallowed items from becoming a shower of effects.</summary>
public static class HoleGameNotificationVisualsUtility
{
    private const int FewEnough = 5;

    /// <summary>Whether another one may start now. Each one is counted for this many seconds.</summary>
    public static bool ShouldSpawnAndCleanup(ItemCounterTimeBased timeBased, float duration)
    {
        var now = (float)GameHost.Current.Clock.Now;
        timeBased.CleanupFinished(now, duration);
        if (!ShouldSpawn(now, timeBased.LastItem, timeBased.Count))
            return false;
        timeBased.Register(now);
        return true;
    }

    public static bool ShouldSpawn(float now, float lastTime, int totalItems) => totalItems <= FewEnough || now - lastTime >= PauseAfter(totalItems);

    private static float PauseAfter(int running) => running < 16 ? 0.05f : running <= 30 ? 0.075f : 0.1f;
}
