namespace Nelvora.Engine.Motion;

/// <summary>One animation of a figure as it plays.</summary>
public sealed class TrackEntry(Clip clip, bool loops)
{
    public Clip Clip => clip;
    public float TimeScale { get; set; } = 1;
    public float MixTime { get; internal init; }
    public float AnimationEnd => clip.Length;

    internal double Time { get; set; }

    /// <summary>The start, in the time of the previous animation.</summary>
    internal double StartsAt { get; set; }
    internal float ClipTime => (float)(loops && clip.Length > 0 ? Time % clip.Length : Math.Min(Time, clip.Length));

    /// <summary>When the pass that plays now is over.</summary>
    internal double NextEnd => loops && clip.Length > 0 ? clip.Length * (1 + Math.Floor(Time / clip.Length)) : Math.Max(clip.Length, Time);

    internal float? ValueOf(Track track)
    {
        foreach (var own in clip.Tracks)
        {
            if (own.Path == track.Path && own.Property == track.Property)
                return own.Curve.Evaluate(ClipTime);
        }
        return null;
    }
}

internal sealed class SkeletonTrack
{
    public TrackEntry? Current { get; private set; }

    /// <summary>The previous entry, which stands still while the next one fades in.</summary>
    public TrackEntry? Before { get; private set; }
    public Queue<TrackEntry> Queue { get; } = new();
    public TrackEntry? Last => Queue.Count > 0 ? Queue.Last() : Current;

    public void Start(TrackEntry entry)
    {
        Queue.Clear();
        Before = Current;
        Current = entry;
    }

    public void Advance(float seconds)
    {
        if (Current is not { } entry)
            return;
        entry.Time += seconds * entry.TimeScale;
        if (Queue.TryPeek(out var next) && entry.Time >= next.StartsAt)
        {
            Before = entry;
            Current = Queue.Dequeue();
        }
    }
}
