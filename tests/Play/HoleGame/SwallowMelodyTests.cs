using Nelvora.Game.HoleGame.Hole;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class SwallowMelodyTests
{
    [Fact]
    public void AStreakClimbsAndAPauseBringsItBackDown()
    {
        var melody = new SwallowMelody();
        var pitches = Enumerable.Range(0, 50).Select(time => melody.Next(time * 0.2f)!.Value).ToList();
        Assert.Equal(1, pitches[0]);
        Assert.Equal(pitches[..8].Order().Distinct(), pitches[..8]);
        // A long melody stays high, but never repeats one note.
        Assert.All(pitches[8..], pitch => Assert.InRange(pitch, 1.6f, 2.6f));
        Assert.DoesNotContain(pitches.Zip(pitches[1..]), pair => pair.First == pair.Second);
        Assert.Null(melody.Next(9.81f));
        // The next series begins with another note.
        Assert.Equal(MathF.Pow(2, 4 / 12f), melody.Next(10.5f));
    }
}
