namespace Nelvora.Engine.Audio;

/// <summary>Sound as numbers from -1 to 1, left and right in turn.</summary>
public sealed class SoundClip
{
    public const int Rate = 44100;

    /// <summary>If all were rendered at once, files that the start needs would have to wait for the thread pool.</summary>
    private static readonly TaskFactory Renderers = new(
        new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, maxConcurrencyLevel: 2).ConcurrentScheduler);

    private readonly Lazy<Task> _made;
    private volatile float[]? _samples;

    public SoundClip(string name, float[] samples)
    {
        Name = name;
        Frames = samples.Length / 2;
        _samples = samples;
        _made = new(Task.CompletedTask);
    }

    /// <summary>Is rendered on the pool, since that takes a while. A voice that plays it waits in silence.</summary>
    public SoundClip(string name, float seconds, Func<float[]> render)
    {
        Name = name;
        Frames = FramesIn(seconds);
        _made = new(() => Renderers.StartNew(() => _samples = render()));
    }

    public string Name { get; }
    public int Frames { get; }
    public float Seconds => Frames / (float)Rate;

    /// <summary>Ends when the sound is ready. Sounds are rendered on request, so never without a sound card.</summary>
    public Task Made => _made.Value;
    internal float[] Samples => Made.IsCompleted ? _samples ?? [] : [];

    internal static int FramesIn(float seconds) => (int)(seconds * Rate);
}
