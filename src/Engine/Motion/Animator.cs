/*
 * Moves one current clip forward each frame, writes its tracks to the scene objects and invokes
 * bound methods as their times are passed. EachFrame tries the transitions, advances and shows the
 * clip, then makes its calls; when a clip ends without looping, it tries the transitions again,
 * now with those marked AtEnd. Clips and methods are looked up by name at the time of use, so a
 * clip must be added before it is entered.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Motion;

/// <summary>Plays named clips on the tree of its object, and goes from one to the next by triggers and conditions.</summary>
public sealed class Animator : Component, IEachFrame
{
    private readonly Dictionary<string, Clip> _clips = [];
    private readonly List<Transition> _transitions = [];
    /// <summary>
    /// A trigger waits here until a transition uses it or OnDisable clears it; setting it twice
    /// before that counts once.
    /// </summary>
    private readonly HashSet<string> _triggers = [];
    private readonly Dictionary<string, float> _numbers = [];
    private readonly Dictionary<string, Action> _methods = [];
    /// <summary>
    /// Stays set after the clip has ended, so transitions from that state still match.
    /// </summary>
    private Clip? _clip;
    private float _time;

    /// <summary>Negative plays backwards.</summary>
    public float Speed { get; set; } = 1;
    public bool IsUnscaled { get; set; }

    /// <summary>If true, the animation continues after the object was inactive, instead of starting again.</summary>
    public bool KeepsState { get; set; }

    /// <summary>Played when the animator is first enabled.</summary>
    public string? Entry { get; set; }
    public string? State => _clip?.Name;
    public bool IsPlaying { get; private set; }

    public event Action<string>? Entered;

    public Animator Add(params ReadOnlySpan<Clip> clips)
    {
        foreach (var clip in clips)
        {
            _clips[clip.Name] = clip;
            Entry ??= clip.Name;
        }
        return this;
    }

    /// <summary>
    /// The order of adding is the order of priority: Follow takes the first transition that fits.
    /// </summary>
    public Animator Add(params ReadOnlySpan<Transition> transitions)
    {
        _transitions.AddRange(transitions);
        return this;
    }

    /// <summary>Defines what happens when a clip calls this name.</summary>
    public void Bind(string method, Action call) => _methods[method] = call;

    public bool Has(string clip) => _clips.ContainsKey(clip);
    public float LengthOf(string clip) => Find(clip).Length;

    /// <summary>Begins a clip at once; backwards it begins at its end.</summary>
    public void Play(string clip, float startTime = 0) => Enter(Find(clip), startTime);

    public void SetTrigger(string name) => _triggers.Add(name);
    public void Set(string parameter, float value) => _numbers[parameter] = value;
    public void Set(string parameter, bool value) => _numbers[parameter] = value ? 1 : 0;
    public float Number(string parameter) => _numbers.GetValueOrDefault(parameter);

    public void EachFrame()
    {
        // Comes before the check for playing, so that a trigger can also lead out of a finished
        // clip.
        Follow(ended: false);
        if (!IsPlaying || _clip is not { } clip)
            return;
        var clock = GameHost.Current.Clock;
        var before = _time;
        _time += (IsUnscaled ? clock.UnscaledDelta : clock.Delta) * Speed;
        var ends = Speed >= 0 ? _time >= clip.Length : _time <= 0;
        // A looping clip of length 0 is treated as ended, which avoids the division by zero below.
        if (ends && clip.Loops && clip.Length > 0)
        {
            // Makes the calls left before the end, which the wrapped time would skip.
            Call(clip, before, Speed >= 0 ? clip.Length : 0);
            // With length 2, a time of 2.3 becomes 0.3, and -0.3 when playing backwards becomes
            // 1.7.
            _time -= MathF.Floor(_time / clip.Length) * clip.Length;
            // Just outside the clip, so that a call exactly at its first moment counts as passed
            // in the new round.
            before = Speed >= 0 ? -1 : clip.Length + 1;
            ends = false;
        }
        _time = Math.Clamp(_time, 0, clip.Length);
        Show(clip);
        Call(clip, before, _time);
        // A called method may have played another clip, which must not be stopped here.
        if (!ends || _clip != clip)
            return;
        // Cleared before Follow, because entering the next clip sets it to true again.
        IsPlaying = false;
        Follow(ended: true);
    }

    protected override void OnEnable()
    {
        // With KeepsState and a clip already entered, time and playing state go on from where they
        // were.
        if (Entry != null && (_clip == null || !KeepsState))
            Enter(Find(Entry), 0);
    }

    protected override void OnDisable()
    {
        if (KeepsState)
            return;
        _triggers.Clear();
        IsPlaying = false;
    }

    private Clip Find(string name) =>
        _clips.TryGetValue(name, out var clip) ? clip : throw new KeyNotFoundException($"{SceneObject} has no clip \"{name}\"");

    private void Enter(Clip clip, float startTime)
    {
        _clip = clip;
        IsPlaying = true;
        // At negative speed a start time of 0 means the end of the clip.
        _time = Speed < 0 && startTime == 0 ? clip.Length : startTime;
        Show(clip);
        Entered?.Invoke(clip.Name);
    }

    private void Follow(bool ended)
    {
        foreach (var way in _transitions)
        {
            // Without From, a transition leaves any state except the one it leads to.
            if ((way.From != null && way.From != State) || (way.From == null && way.To == State) || (way.AtEnd && !ended))
                continue;
            if (way.Trigger == null && way.When == null && !way.AtEnd)
                continue;
            // The condition is asked first, so a trigger isn't used up while the condition is
            // false.
            if (way.When?.Invoke(this) == false || (way.Trigger != null && !_triggers.Remove(way.Trigger)))
                continue;
            Enter(Find(way.To), 0);
            return;
        }
    }

    private void Show(Clip clip)
    {
        foreach (var track in clip.Tracks)
            AnimatedProperties.Set(At(track.Path), track.Property, track.Curve.Evaluate(_time));
        foreach (var track in clip.Frames)
        {
            // Four frames at 10 a second: time 0.25 shows index 2, and from 0.4 on the last one
            // stays.
            if (At(track.Path).Get<Image>() is { } image && track.Frames.Length > 0)
                image.Sprite = track.Frames[Math.Min((int)(_time * track.PerSecond), track.Frames.Length - 1)];
        }
    }

    private SceneObject At(string path) =>
        path.Length == 0
            ? SceneObject
            : SceneObject.Find(path) ?? throw new InvalidOperationException($"{SceneObject} has no part \"{path}\" to animate");

    private void Call(Clip clip, float from, float to)
    {
        foreach (var call in clip.Calls)
        {
            // The old time is excluded and the new one included, so a call at 0.2 fires in the
            // step from 0.1 to 0.2, not again in the next.
            var passed = Speed >= 0 ? call.Time > from && call.Time <= to : call.Time < from && call.Time >= to;
            // A clip that starts at 0 would miss its call at 0 by that rule. Names without a bound
            // method are ignored.
            if (passed || (call.Time == 0 && from == 0 && to > 0))
                _methods.GetValueOrDefault(call.Method)?.Invoke();
        }
    }
}
