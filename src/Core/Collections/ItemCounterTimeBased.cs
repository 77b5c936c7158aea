/*
 * Queues times oldest first; Count includes expired ones until CleanupFinished, which callers must
 * run, drops them.
 */
namespace Nelvora.Core.Collections;

/// <summary>Counts what happened within the last moments. Times come in ascending order.</summary>
public sealed class ItemCounterTimeBased(int capacity)
{
    private const float CleanupPause = 0.1f;

    private readonly Queue<float> _items = new(capacity);
    private float _lastCleanupTime = int.MinValue;

    public int Count => _items.Count;
    public float LastItem { get; private set; } = float.MinValue;

    public void Register(float now)
    {
        _items.Enqueue(now);
        LastItem = now;
    }

    public void CleanupFinished(float now, float length)
    {
        // Within 0.1 of the last cleanup nothing is removed.
        if (now - _lastCleanupTime < CleanupPause)
            return;
        // Ascending order lets this stop early; with length 1, a time of 4 goes at 5.
        while (_items.TryPeek(out var oldest) && now - oldest >= length)
            _items.Dequeue();
        _lastCleanupTime = now;
    }
}
