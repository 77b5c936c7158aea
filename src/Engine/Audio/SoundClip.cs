namespace Nelvora.Engine.Audio;

/// <summary>Sound as numbers from -1 to 1, left and right in turn.</summary>
public sealed class SoundClip
{
    public const int Rate = 44100;

    /// <summary>All at once, they would keep the pool from the files that a start is waiting for.</summary>
    private static readonly TaskFactory Renderers = new(new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, maxConcurrencyLevel: 2).ConcurrentScheduler);

    private volatile float[]? _samples;

    public SoundClip(string name, float[] samples) => (Name, _samples, Made) = (name, samples, Task.CompletedTask);

    /// <summary>Is rendered on the pool, since that takes a while. A voice that plays it waits in silence.</summary>
    public SoundClip(string name, Func<float[]> render)
    {
        Name = name;
        Made = Renderers.StartNew(() => _samples = render());
    }

    public string Name { get; }

    /// <summary>Done when there is something to hear.</summary>
    public Task Made { get; }
    public int Frames => Samples.Length / 2;
    public float Seconds => Frames / (float)Rate;
    internal float[] Samples => _samples ?? [];
}
