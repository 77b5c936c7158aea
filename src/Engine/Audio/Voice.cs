namespace Nelvora.Engine.Audio;

/// <summary>One playing of a clip.</summary>
public sealed class Voice
{
    private readonly Lock _lock;
    private double _frame;
    private float _heard, _goal = 1, _fade = 1, _fadePerFrame;
    private bool _hasBegun, _stopsAfterFade;

    internal Voice(SoundClip clip, Lock mixer) => (Clip, _lock) = (clip, mixer);

    public SoundClip Clip { get; }
    public float Volume { get; set; } = 1;

    /// <summary>The share of the volume that is left when the same clip has just begun elsewhere.</summary>
    internal float Share { get; init; } = 1;

    /// <summary>Seconds on the player's clock.</summary>
    internal double BegunAt { get; init; }

    /// <summary>2 is an octave higher, and twice as fast.</summary>
    public float Pitch { get; set; } = 1;
    public bool Loops { get; set; }

    /// <summary>Audible even while the rest of the game is muted.</summary>
    public bool IsHeardAlways { get; set; }
    public bool IsPaused { get; private set; }
    public bool HasEnded { get; internal set; }
    public bool IsPlaying => !HasEnded && !IsPaused;

    /// <summary>Seconds from the clip's start.</summary>
    public float Position
    {
        get { lock (_lock) return (float)(_frame / SoundClip.Rate); }
        set { lock (_lock) _frame = Math.Clamp((double)value * SoundClip.Rate, 0, Math.Max(Clip.Frames - 1, 0)); }
    }

    /// <summary>Pauses at the present place, without a click at either end.</summary>
    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;
    public void Stop() => FadeTo(0, 0.01f, stop: true);

    /// <summary>On top of <see cref="Volume"/>.</summary>
    public void FadeTo(float share, float seconds, bool stop = false)
    {
        lock (_lock)
        {
            _goal = share;
            _stopsAfterFade = stop;
            _fadePerFrame = MathF.Abs(share - _fade) / MathF.Max(seconds * SoundClip.Rate, 1);
            if (stop && IsPaused)
                HasEnded = true;
        }
    }

    /// <summary>Silence isn't buffered, so that the voice can be heard at once when it continues.</summary>
    internal bool HasMore(bool isHeld) => HasEnded || (Clip.Samples.Length > 0 && !IsStill(isHeld));

    /// <summary>Adds this voice to the output. While all voices are held, it falls silent.</summary>
    internal void MixInto(Span<float> target, float master, bool isHeld = false)
    {
        var samples = Clip.Samples;
        if (samples.Length == 0)
            return;
        var wanted = IsPaused || isHeld ? 0 : Volume * (IsHeardAlways ? 1 : master);
        if (!_hasBegun)
        {
            _hasBegun = true;
            _heard = wanted;
        }
        if (IsStill(isHeld))
            return;
        for (var i = 0; i < target.Length && !HasEnded; i += 2)
        {
            _heard += (wanted - _heard) * 0.01f;
            var frame = (int)_frame;
            var next = frame + 1 < Clip.Frames ? frame + 1 : Loops ? 0 : frame;
            var share = (float)(_frame - frame);
            var loudness = _heard * _fade * Share;
            target[i] += (samples[frame * 2] * (1 - share) + samples[next * 2] * share) * loudness;
            target[i + 1] += (samples[frame * 2 + 1] * (1 - share) + samples[next * 2 + 1] * share) * loudness;
            GoOn(1);
        }
    }

    private bool IsStill(bool isHeld) => (IsPaused || isHeld) && _hasBegun && _heard < 0.001f;

    /// <summary>Runs as if it were audible.</summary>
    internal void RunUnheard(int frames)
    {
        if (!IsPaused)
            GoOn(frames);
    }

    private void GoOn(int frames)
    {
        _frame += Pitch * frames;
        if (_frame >= Clip.Frames && Loops)
            _frame %= Clip.Frames;
        HasEnded |= _frame >= Clip.Frames;
        _fade = _fade < _goal ? MathF.Min(_fade + _fadePerFrame * frames, _goal) : MathF.Max(_fade - _fadePerFrame * frames, _goal);
        HasEnded |= _fade == _goal && _stopsAfterFade;
    }
}
