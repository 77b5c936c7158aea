using System.Runtime.InteropServices;
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Audio;

/// <summary>Plays all voices. Without a sound card they run on unheard, on the game's clock.</summary>
public sealed class AudioPlayer : IRunPart, IDisposable
{
    private const int MostVoices = 48;
    private const double AtOnceSeconds = 0.03;
    private static readonly TimeSpan _feedingPause = TimeSpan.FromMilliseconds(20);

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private readonly List<VoiceStream> _streams = [];
    private readonly ManualResetEvent _isClosed = new(false);
    private Task _opening = Task.CompletedTask;
    private bool _hasDevice;
    private Thread? _feeder;
    private GameHost? _host;
    private double _now;

    public float MasterVolume { get; set; } = 1;

    public int VoiceCount { get { lock (_lock) return _voices.Count; } }

    public void Attach(GameHost host)
    {
        _host = host;
        if (host.Window != null)
            _opening = Task.Run(OpenDevice);
        host.On(FramePhase.EachFrame, () => GoOn(host.Clock.UnscaledDelta));
    }

    /// <summary>Renders a clip in advance, so that it can start without delay.</summary>
    public void Prepare(SoundClip clip)
    {
        if (!_opening.IsCompleted || _hasDevice)
            _ = clip.Made;
    }

    public Voice Play(SoundClip clip, float volume = 1, float pitch = 1, bool loops = false, bool isHeardAlways = false)
    {
        lock (_lock)
        {
            var voice = new Voice(clip, _lock)
            {
                Volume = volume,
                Pitch = pitch,
                Loops = loops,
                IsHeardAlways = isHeardAlways,
                Share = 1f / (1 + 2 * CountJustBegun(clip)),
                BegunAt = _now,
            };
            // More voices at once would only be noise, so the oldest short one ends.
            if (_voices.Count >= MostVoices && _voices.Find(old => !old.Loops) is { } oldest)
                Drop(oldest);
            _voices.Add(voice);
            if (_hasDevice)
                FreeStream().Begin(voice, MasterVolume);
            return voice;
        }
    }

    public void EndRun()
    {
        lock (_lock)
        {
            _voices.Clear();
            foreach (var stream in _streams)
                stream.End();
        }
        MasterVolume = 1;
    }

    public void Dispose()
    {
        _opening.GetAwaiter().GetResult();
        _isClosed.Set();
        _feeder?.Join();
        _isClosed.Dispose();
        if (!_hasDevice)
            return;
        _hasDevice = false;
        foreach (var stream in _streams)
            stream.Dispose();
        Raylib.CloseAudioDevice();
    }

    /// <summary>Adds up the next samples of all voices, left and right in turn, as the sound card does.</summary>
    public void Mix(Span<float> target)
    {
        target.Clear();
        lock (_lock)
        {
            foreach (var voice in _voices)
                voice.MixInto(target, MasterVolume);
            _voices.RemoveAll(static voice => voice.HasEnded);
            _now += target.Length / 2 / (double)SoundClip.Rate;
        }
    }

    /// <summary>While its window is minimised the game is silent, and every sound goes on from where it was.</summary>
    private bool IsHeld => _host is { IsPaused: true };

    /// <summary>The same sound several times at once would only be louder.</summary>
    private int CountJustBegun(SoundClip clip)
    {
        var count = 0;
        foreach (var voice in _voices)
            count += voice.Clip == clip && !voice.Loops && _now - voice.BegunAt < AtOnceSeconds ? 1 : 0;
        return count;
    }

    /// <summary>
    /// Opening the sound card can take a while. A sound that has started before is then heard from its present place, not from its beginning.
    /// </summary>
    private void OpenDevice()
    {
        HushSystem();
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warning("no sound card found: the game is silent");
            return;
        }
        lock (_lock)
        {
            _hasDevice = true;
            foreach (var voice in _voices)
                FreeStream().Begin(voice, MasterVolume);
        }
        _feeder = new Thread(Feed) { IsBackground = true, Priority = ThreadPriority.AboveNormal, Name = "sound" };
        _feeder.Start();
    }

    /// <summary>Without a sound card, Linux would print many messages, although one line is enough.</summary>
    private static unsafe void HushSystem()
    {
        if (OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)set)(&Ignore);
    }

    [UnmanagedCallersOnly]
    private static void Ignore() { }

    private VoiceStream FreeStream()
    {
        foreach (var stream in _streams)
        {
            if (stream.Voice == null)
                return stream;
        }
        var another = new VoiceStream();
        _streams.Add(another);
        return another;
    }

    private void Drop(Voice voice)
    {
        _voices.Remove(voice);
        voice.HasEnded = true;
        _streams.Find(stream => stream.Voice == voice)?.End();
    }

    /// <summary>Must not allocate: a garbage collection would interrupt the sound.</summary>
    private void Feed()
    {
        while (!_isClosed.WaitOne(_feedingPause))
        {
            lock (_lock)
            {
                foreach (var stream in _streams)
                    stream.Feed(MasterVolume, IsHeld);
                _voices.RemoveAll(static voice => voice.HasEnded);
            }
        }
    }

    private void GoOn(float seconds)
    {
        lock (_lock)
        {
            _now += seconds;
            if (_hasDevice)
                return;
            foreach (var voice in _voices)
                voice.RunUnheard(SoundClip.FramesIn(seconds));
            _voices.RemoveAll(static voice => voice.HasEnded);
        }
    }
}
