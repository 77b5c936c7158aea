namespace Nelvora.Game.Presentation.Theme;

/// <summary>A pose. All angles are in degrees.</summary>
/// <param name="Stretch">So much longer than usual is the body; below 0, it crouches.</param>
/// <param name="Height">0 on the ground, 1 at the top of a small hop.</param>
/// <param name="Lean">How far the body leans to the left.</param>
public readonly record struct Pose(float Stretch, float Height, float Lean)
{
    /// <summary>How far the head alone leans to the left.</summary>
    public float Nod { get; init; }

    /// <summary>The direction of the face: 1 is to the right, and -1 to the left.</summary>
    public float Look { get; init; }

    /// <summary>How much higher than usual the arm on the left is.</summary>
    public float Left { get; init; }

    /// <summary>The same for the arm on the right, which is already raised.</summary>
    public float Right { get; init; }

    /// <summary>How much higher than usual both arms of a cheering animal are.</summary>
    public float Flap { get; init; }

    /// <summary>How far the whole animal has turned over to the left, in degrees.</summary>
    public float Turn { get; init; }

    /// <summary>How much higher than usual the animal holds what it carries in front of it; 1 is a little.</summary>
    public float Paws { get; init; }

    public Mood Mood { get; init; }

    /// <summary>An animal that stretches gets thinner.</summary>
    public float Width => 1 - Stretch * 0.6f;
}

/// <summary>What a face shows.</summary>
public enum Mood
{
    Awake,
    Blinking,
    Laughing,
    Frightened,

    /// <summary>Out of breath, with closed eyes.</summary>
    Panting,
}
