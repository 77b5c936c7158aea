using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Audio;

/// <summary>Mixes all voices. Without a sound card they run on unheard, on the game's clock.</summary>
public sealed class AudioPlayer : IRunPart, IDisposable
{
    private const int MostVoices = 48;
    private const float AtOnce = 0.03f;

    private static AudioPlayer? _heard;
    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private AudioStream _stream;
    private GameHost? _host;

    public float MasterVolume { get; set; } = 1;
    public bool HasDevice { get; private set; }
    public int VoiceCount { get { lock (_lock) return _voices.Count; } }

    public void Attach(GameHost host)
    {
        _host = host;
        if (host.Window != null)
            OpenDevice();
        host.On(FramePhase.EachFrame, () => RunUnheard(host.Clock.UnscaledDelta));
    }

    /// <summary>What will be heard is rendered ahead.</summary>
    public void Prepare(SoundClip clip)
    {
        if (HasDevice)
            _ = clip.Made;
    }

    public Voice Play(SoundClip clip, float volume = 1, float pitch = 1, bool loops = false)
    {
        lock (_lock)
        {
            var voice = new Voice(clip, _lock) { Volume = volume, Pitch = pitch, Loops = loops, Share = 1f / (1 + 2 * CountJustBegun(clip)) };
            // Too many at once are noise: the oldest short one makes room.
            if (_voices.Count >= MostVoices && _voices.Find(old => !old.Loops) is { } oldest)
                _voices.Remove(oldest);
            _voices.Add(voice);
            return voice;
        }
    }

    public void EndRun()
    {
        lock (_lock)
            _voices.Clear();
        MasterVolume = 1;
    }

    public void Dispose()
    {
        if (!HasDevice)
            return;
        _heard = null;
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        HasDevice = false;
    }

    /// <summary>What all voices sound like next, left and right in turn.</summary>
    public void Mix(Span<float> target)
    {
        target.Clear();
        lock (_lock)
        {
            foreach (var voice in _voices)
                voice.MixInto(target, MasterVolume);
            _voices.RemoveAll(static voice => voice.HasEnded);
        }
        // Loud moments bend instead of crackling.
        for (var i = 0; i < target.Length; i++)
            target[i] = MathF.Abs(target[i]) < 0.5f ? target[i] : MathF.Sign(target[i]) * (0.5f + 0.5f * MathF.Tanh((MathF.Abs(target[i]) - 0.5f) * 2));
    }

    /// <summary>One sound several times at once would only be a louder one.</summary>
    private int CountJustBegun(SoundClip clip)
    {
        var count = 0;
        foreach (var voice in _voices)
            count += voice.Clip == clip && !voice.Loops && voice.Position < AtOnce ? 1 : 0;
        return count;
    }

    private unsafe void OpenDevice()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        HasDevice = true;
        _heard = this;
        _stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Fill(void* buffer, uint frames)
    {
        var target = new Span<float>(buffer, (int)frames * 2);
        // While its window is minimised the game is silent, and every sound goes on from where it was.
        if (_heard is { _host.IsPaused: false } player)
            player.Mix(target);
        else
            target.Clear();
    }

    private void RunUnheard(float seconds)
    {
        if (HasDevice)
            return;
        lock (_lock)
        {
            foreach (var voice in _voices)
                voice.RunUnheard(SoundClip.FramesIn(seconds));
            _voices.RemoveAll(static voice => voice.HasEnded);
        }
    }
}
