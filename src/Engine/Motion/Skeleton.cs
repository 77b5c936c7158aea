using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Motion;

/// <summary>
/// A figure whose limbs are the objects below it. Animations follow each other on tracks; a higher track moves what it names
/// in place of the lower ones.
/// </summary>
public sealed class Skeleton : Component, IEachFrame
{
    private readonly Dictionary<string, Clip> _clips = [];
    private readonly SortedList<int, SkeletonTrack> _tracks = [];

    /// <summary>Seconds in which one animation goes over into the next.</summary>
    public float MixTime { get; set; }

    public Skeleton Add(params ReadOnlySpan<Clip> clips)
    {
        foreach (var clip in clips)
            _clips[clip.Name] = clip;
        return this;
    }

    /// <summary>Replaces everything on the track.</summary>
    public TrackEntry SetAnimation(string name, bool loops, int track = 0)
    {
        var place = TrackAt(track);
        var entry = Create(name, loops, place.Current);
        place.Start(entry);
        Show(place);
        return entry;
    }

    /// <summary>Plays after the last animation on the track. A positive delay counts from the start of that one, any other from its end.</summary>
    public TrackEntry AddAnimation(string name, bool loops, float delay = 0, int track = 0)
    {
        var place = TrackAt(track);
        if (place.Last is not { } last)
            return SetAnimation(name, loops, track);
        var entry = Create(name, loops, last);
        entry.StartsAt = delay > 0 ? delay : last.NextEnd + delay;
        place.Queue.Enqueue(entry);
        return entry;
    }

    public void EachFrame()
    {
        for (var i = 0; i < _tracks.Count; i++)
        {
            _tracks.Values[i].Advance(GameHost.Current.Clock.Delta);
            Show(_tracks.Values[i]);
        }
    }

    private SkeletonTrack TrackAt(int index)
    {
        if (!_tracks.TryGetValue(index, out var track))
            _tracks.Add(index, track = new SkeletonTrack());
        return track;
    }

    private TrackEntry Create(string name, bool loops, TrackEntry? before) =>
        _clips.TryGetValue(name, out var clip)
            ? new TrackEntry(clip, loops) { MixTime = before == null ? 0 : MixTime }
            : throw new KeyNotFoundException($"{SceneObject} has no animation \"{name}\"");

    private void Show(SkeletonTrack place)
    {
        if (place.Current is not { } entry)
            return;
        var share = entry.MixTime > 0 ? (float)Math.Clamp(entry.Time / entry.MixTime, 0, 1) : 1;
        foreach (var track in entry.Clip.Tracks)
        {
            var value = track.Curve.Evaluate(entry.ClipTime);
            if (share < 1 && place.Before?.ValueOf(track) is { } former)
                value = former + (value - former) * share;
            AnimatedProperties.Set(track.Path.Length == 0 ? SceneObject : LimbAt(track.Path), track.Property, value);
        }
    }

    private SceneObject LimbAt(string path) =>
        SceneObject.Find(path) ?? throw new InvalidOperationException($"{SceneObject} has no limb \"{path}\"");
}
