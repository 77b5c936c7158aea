using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Audio;

/// <summary>Plays one clip at a time, and falls silent with its object.</summary>
public sealed class AudioSource : Component
{
    private Voice? _voice;

    /// <summary>Another clip ends the one that plays.</summary>
    public SoundClip? Clip
    {
        get;
        set
        {
            if (field == value)
                return;
            Stop();
            field = value;
        }
    }

    public float Volume { get; set { field = value; Adjust(); } } = 1;
    public float Pitch { get; set { field = value; Adjust(); } } = 1;
    public bool Loops { get; set { field = value; Adjust(); } }
    public bool PlaysOnWake { get; set; }

    /// <summary>Audible even while the rest of the game is muted.</summary>
    public bool IsHeardAlways { get; set { field = value; Adjust(); } }
    public bool IsPlaying => _voice is { IsPlaying: true };

    /// <summary>Seconds from the clip's start.</summary>
    public float Position
    {
        get => _voice is { HasEnded: false } voice ? voice.Position : 0;
        set
        {
            if (_voice is { } voice)
                voice.Position = value;
        }
    }

    /// <summary>Goes on where it was paused; otherwise from the start.</summary>
    public void Play()
    {
        if (_voice is { HasEnded: false, IsPaused: true } paused)
        {
            paused.Resume();
            return;
        }
        Stop();
        if (Clip is { } clip)
            _voice = GameHost.Current.Part<AudioPlayer>().Play(clip, Volume, Pitch, Loops, IsHeardAlways);
    }

    public void Pause() => _voice?.Pause();

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    protected override void OnWake()
    {
        if (PlaysOnWake)
            Play();
    }

    protected override void OnDisable() => Stop();

    private void Adjust()
    {
        if (_voice is { } voice)
        {
            voice.Volume = Volume;
            voice.Pitch = Pitch;
            voice.Loops = Loops;
            voice.IsHeardAlways = IsHeardAlways;
        }
    }
}
