namespace Nelvora.Engine.Audio;

/// <summary>Sound as numbers from -1 to 1, left and right in turn.</summary>
public sealed class SoundClip(string name, float[] samples)
{
    public const int Rate = 44100;

    public string Name => name;
    internal float[] Samples => samples;
    public int Frames => samples.Length / 2;
    public float Seconds => Frames / (float)Rate;
}
