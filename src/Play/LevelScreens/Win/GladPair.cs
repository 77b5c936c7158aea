using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Two friends beside the won level's hole. The more stars, the gladder they are.</summary>
internal sealed class GladPair : Component
{
    private const float Size = 268, Feet = -304;

    private static readonly (string Left, string Right)[] Pairs =
        [("bear", "bunny"), ("fox", "panda"), ("penguin", "cat"), ("koala", "tiger"), ("pig", "owl"), ("frog", "chick")];

    /// <summary>The height of the friends' leap at the last star, by the number of stars.</summary>
    private static readonly float[] Leaps = [0.8f, 1.3f, 1.6f];

    /// <summary>With a single star, they only wave.</summary>
    private static readonly Act[] Calm = [Act.Call, Act.Laugh];

    private readonly (Breathing Left, Breathing Right) _friends;
    private readonly int _stars;

    /// <param name="aside">How far each of the two stands from the middle.</param>
    public GladPair(int stars, float aside = 284)
    {
        _stars = Math.Clamp(stars, 1, Leaps.Length);
        var (left, right) = Pairs[GameRandom.Shared.Range(0, Pairs.Length)];
        var joys = Joy.Of(left, right);
        var (first, second) = (Friend(left, joys.Left, 0.1f), Friend(right, joys.Right, 0.3f));
        _friends = (first.Get<Breathing>()!, second.Get<Breathing>()!);
        Group(0, 0, Standing(first, -aside, Feet), Standing(second, aside, Feet)).At(0, 0).With(this);
    }

    /// <param name="star">That has just landed. The last one makes them leap highest, and go on.</param>
    public void Cheer(int star)
    {
        var leap = Act.Leap(star < _stars ? 0.7f : Leaps[_stars - 1]);
        _friends.Left.Play(leap, 1);
        _friends.Right.Play(leap, -1);
        if (star < _stars)
            return;
        _friends.Left.Plan(_friends.Left.Acts[0], leap.Seconds + 0.1f);
        _friends.Right.Plan(_friends.Right.Acts[0], leap.Seconds + 0.35f);
    }

    private SceneObject Friend(string animal, Joy joy, float phase)
    {
        var friend = WavingFigure(_stars > 1 ? joy.Stance.Of(animal) : $"{animal}Standing", Size, phase);
        friend.Add(new Breathing(phase) { Seconds = 2.8f, Acts = _stars > 1 ? [joy.Act, Act.Hop] : Calm });
        return friend;
    }
}
