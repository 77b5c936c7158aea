using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Levels;

/// <summary>The lamps round an island's hole. Each won level lights one, also where nothing is being built.</summary>
public sealed class LevelLamps : Component
{
    /// <summary>As many as an area has levels.</summary>
    private const int Count = 15;

    private const float Size = 30;

    /// <summary>Half the width and height of the hole's rim.</summary>
    private static readonly Vector2 Rim = new(184, 86);

    private readonly Lamp[] _lamps = [.. Enumerable.Range(0, Count).Select(static number => new Lamp(Size, number))];

    public LevelLamps()
    {
        foreach (var (number, lamp) in _lamps.Index())
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (number + 0.5f) / Count);
            lamp.Whole.At(-sin * Rim.X, -cos * Rim.Y);
        }
        Group(0, 0, [.. _lamps.Select(static lamp => lamp.Whole)]).At(0, Island.HoleHeight).With(this);
    }

    /// <param name="part">Which part of the area's levels is won.</param>
    public void Show(float part)
    {
        foreach (var (number, lamp) in _lamps.Index())
            lamp.IsLit = IsWon(number, part);
    }

    /// <summary>Lights what the last win has brought.</summary>
    public void GoOn(float part)
    {
        foreach (var (_, lamp) in _lamps.Index().Where(lamp => !lamp.Item.IsLit && IsWon(lamp.Index, part)))
        {
            lamp.Flash();
            SoundManager.Instance?.PlaySoundFx(SoundFxType.LotusArrived, 0, isLooping: false);
        }
    }

    private static bool IsWon(int number, float part) => number < MathF.Round(part * Count);
}
