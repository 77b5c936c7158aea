using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Swallowed things play a melody. Its five notes of the octave fit every chord of the levels' music.</summary>
public sealed class SwallowMelody : RisingNotes
{
    public SwallowMelody() : base(pause: 0.4f, shortest: 0.06f, 0, 2, 4, 7, 9, 12, 14, 16, 14, 12, 14, 16, 12, 9, 12, 14)
    {
        FirstAtTheTop = 7;
        Beginnings = [0, 2, 3, 1];
    }
}
