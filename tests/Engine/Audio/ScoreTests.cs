using Nelvora.Engine.Audio;

namespace Nelvora.Engine.Tests.Audio;

public sealed class ScoreTests
{
    [Fact]
    public void NotesChordsAndRestsStandInTheirSteps()
    {
        var clip = new Score { Step = 0.1f, Ring = 0.1f, Parts = ["flute 0.5 x2: a4. -3 | a5+c6"] }.ToClip("test");
        Assert.True(SpinWait.SpinUntil(() => clip.Made.IsCompleted, TimeSpan.FromSeconds(30)));
        // Two steps sound, three are silent, the chord takes one, twice.
        Assert.Equal(1.3f, clip.Seconds, 0.001f);
        Assert.Equal("xx...xxx...x", string.Concat(Enumerable.Range(0, 12).Select(step => LoudnessAt(clip, step * 0.1f + 0.085f) > 0.15f ? 'x' : '.')));
        // 440 turns a second cross zero upwards 22 times in the first half step.
        Assert.InRange(Enumerable.Range(0, 2205).Count(i => clip.Samples[i * 2] < 0 && clip.Samples[i * 2 + 2] >= 0), 21, 23);
    }

    [Theory]
    [InlineData("flute 0.5: c4 h4", "h4")]
    [InlineData("trumpet: c4", "trumpet")]
    [InlineData("flute c4", "flute c4")]
    public void AWrongLineTellsItselfAtOnce(string part, string told) =>
        Assert.Contains(told, Assert.Throws<BadInputException>(() => new Score { Step = 0.1f, Parts = [part] }.ToClip("test")).Message);

    private static float LoudnessAt(SoundClip clip, float seconds)
    {
        var middle = (int)(seconds * SoundClip.Rate);
        return clip.Samples[(middle * 2)..(middle * 2 + 800)].Max(MathF.Abs);
    }
}
