using Nelvora.Engine.Audio;

namespace Nelvora.Engine.Tests.Audio;

public sealed class ScoreTests
{
    [Fact]
    public void NotesChordsAndRestsStandInTheirSteps()
    {
        var clip = Made(new Score { Step = 0.1f, Ring = 0.1f, Loudness = -6, Parts = ["flute 0.5 x2: a4. -3 | a5+c6"] });
        // The score has two sounding steps, three silent ones, and a chord of one step, and is played twice.
        Assert.Equal(1.3f, clip.Seconds, 0.001f);
        Assert.Equal(
            "xx...xxx...x",
            string.Concat(Enumerable.Range(0, 12).Select(step => LoudnessAt(clip, step * 0.1f + 0.085f) > 0.15f ? 'x' : '.')));
        // At 440 Hz, the wave crosses zero upwards 22 times in the first half step.
        Assert.InRange(Enumerable.Range(0, 2205).Count(i => clip.Samples[i * 2] < 0 && clip.Samples[i * 2 + 2] >= 0), 21, 23);
    }

    /// <summary>Notes that still ring at the end of a loop, and their echo, continue at its beginning.</summary>
    [Fact]
    public void ALoopHasNoSeam()
    {
        var twice = Made(new Score { Step = 0.2f, Loops = true, EchoDelay = 0.3f, Parts = ["pluck 0.5 x2: a4 c5 e5 a5"] }).Samples;
        var (first, second) = (twice[..(twice.Length / 2)], twice[(twice.Length / 2)..]);
        Assert.True(first.Zip(second, static (one, other) => MathF.Abs(one - other)).Max() < 0.001f);
    }

    [Theory]
    [InlineData("flute 0.5: a5..........", -20)]
    [InlineData("bass 0.1: a2 -9", -20)]
    [InlineData("wood 0.1: a5 -9", -26)]
    public void EverySoundIsAsLoudAsItsScoreSays(string part, float loudness) =>
        Assert.Equal(loudness, Loudness.Of(Made(new Score { Step = 0.1f, Loudness = loudness, Parts = [part] }).Samples), 0.2f);

    [Theory]
    [InlineData("flute 0.5: c4 h4", "h4")]
    [InlineData("trumpet: c4", "trumpet")]
    [InlineData("flute c4", "flute c4")]
    public void AWrongLineTellsItselfAtOnce(string part, string told) =>
        Assert.Contains(told, Assert.Throws<BadInputException>(() => new Score { Step = 0.1f, Parts = [part] }.ToClip("test")).Message);

    private static SoundClip Made(Score score)
    {
        var clip = score.ToClip("test");
        Assert.True(SpinWait.SpinUntil(() => clip.Made.IsCompleted, TimeSpan.FromMinutes(2)));
        return clip;
    }

    private static float LoudnessAt(SoundClip clip, float seconds)
    {
        var middle = (int)(seconds * SoundClip.Rate);
        return clip.Samples[(middle * 2)..(middle * 2 + 800)].Max(MathF.Abs);
    }
}
