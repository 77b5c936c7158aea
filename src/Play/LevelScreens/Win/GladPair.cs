using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Two friends beside the won level's hole. The more stars, the gladder they are.</summary>
internal sealed class GladPair : Component
{
    private const float Size = 268, Feet = -304;

    private static readonly (string Left, string Right)[] Pairs = [("bear", "bunny"), ("fox", "panda"), ("penguin", "cat"), ("koala", "tiger"), ("pig", "owl"), ("frog", "chick")];

    /// <summary>By the number of stars: the friends' pose, the height of their leap at the last star, and their movements afterwards.</summary>
    private static readonly (Stance? Stance, float Leap, Act[] After)[] Joys =
    [
        (null, 0.8f, [Act.Call, Act.Laugh]),
        (Stance.Welcoming, 1.3f, [Act.Laugh, Act.Hop]),
        (Stance.Cheering, 1.6f, [Act.Leap(1.3f), Act.Dance]),
    ];

    private readonly (Breathing Left, Breathing Right) _friends;
    private readonly int _stars;

    /// <param name="aside">How far each of the two stands from the middle.</param>
    public GladPair(int stars, float aside = 284)
    {
        _stars = Math.Clamp(stars, 1, Joys.Length);
        var (left, right) = Pairs[GameRandom.Shared.Range(0, Pairs.Length)];
        var (first, second) = (Friend(left, 0.1f), Friend(right, 0.3f));
        _friends = (first.Get<Breathing>()!, second.Get<Breathing>()!);
        Group(0, 0, Standing(first, -aside, Feet), Standing(second, aside, Feet)).At(0, 0).With(this);
    }

    /// <param name="star">That has just landed. The last one makes them leap highest, and go on.</param>
    public void Cheer(int star)
    {
        var (_, height, after) = Joys[_stars - 1];
        var leap = Act.Leap(star < _stars ? 0.7f : height);
        _friends.Left.Play(leap, 1);
        _friends.Right.Play(leap, -1);
        if (star < _stars)
            return;
        _friends.Left.Plan(after[0], leap.Seconds + 0.1f);
        _friends.Right.Plan(after[0], leap.Seconds + 0.35f);
    }

    private SceneObject Friend(string animal, float phase)
    {
        var (stance, _, after) = Joys[_stars - 1];
        var friend = WavingFigure(stance?.Of(animal) ?? $"{animal}Standing", Size, phase);
        friend.Add(new Breathing(phase) { Seconds = 2.8f, Acts = after });
        return friend;
    }
}
