using Raylib_cs;

namespace Nelvora.Engine.Audio;

/// <summary>
/// Sends one voice to the sound card. It starts with the card's next buffer, and buffers so far ahead that the sound goes on while the whole game
/// stands still, for instance during a garbage collection.
/// </summary>
internal sealed class VoiceStream : IDisposable
{
    /// <summary>The size of each of the two buffers, which last 93 ms.</summary>
    private const int FramesAhead = 4096;

    /// <summary>No buffer can have been played sooner than this, and each question to the sound card slows it down.</summary>
    private const int SoonestMilliseconds = 70;

    /// <summary>The sound card's own factor for a sound that is neither left nor right.</summary>
    private const float InTheMiddle = 0.6875f;

    private readonly AudioStream _stream;
    private readonly float[] _next = new float[FramesAhead * 2];
    private int _silentOnes;
    private long _asksAt;

    public VoiceStream()
    {
        Raylib.SetAudioStreamBufferSizeDefault(FramesAhead);
        _stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(_stream, 1 / InTheMiddle);
    }

    /// <summary>Null once its last sound has been played.</summary>
    public Voice? Voice { get; private set; }

    /// <summary>Stops the voice that uses this stream until now.</summary>
    public void Begin(Voice voice, float master)
    {
        End();
        Voice = voice;
        _silentOnes = 0;
        _asksAt = 0;
        Feed(master, isHeld: false);
        Raylib.PlayAudioStream(_stream);
    }

    public void End()
    {
        Voice = null;
        Raylib.StopAudioStream(_stream);
    }

    /// <summary>Sends the next sounds to the card. Call it often. It must not allocate.</summary>
    public unsafe void Feed(float master, bool isHeld)
    {
        if (Environment.TickCount64 < _asksAt)
            return;
        while (Voice is { } voice && voice.HasMore(isHeld) && Raylib.IsAudioStreamProcessed(_stream))
        {
            // The last sounds are in the two buffers before this one.
            if (voice.HasEnded && ++_silentOnes > 2)
            {
                End();
                return;
            }
            Array.Clear(_next);
            voice.MixInto(_next, master, isHeld);
            fixed (float* start = _next)
                Raylib.UpdateAudioStream(_stream, start, FramesAhead);
            _asksAt = Environment.TickCount64 + SoonestMilliseconds;
        }
    }

    public void Dispose() => Raylib.UnloadAudioStream(_stream);
}
