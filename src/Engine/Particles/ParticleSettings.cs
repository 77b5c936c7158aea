using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;

namespace Nelvora.Engine.Particles;

/// <summary>A range. Each particle gets a value between both ends.</summary>
public readonly record struct Span(float Min, float Max)
{
    public static implicit operator Span(float value) => new(value, value);
    public static implicit operator Span((float Min, float Max) range) => new(range.Min, range.Max);
    internal float Pick(Random random) => Min + (Max - Min) * random.NextSingle();
}

/// <summary>How a stream or burst of particles looks. Lengths in canvas units, angles in degrees from the right.</summary>
public sealed record ParticleSettings
{
    public required Sprite[] Sprites { get; init; }

    /// <summary>The number of particles at the beginning.</summary>
    public int Burst { get; init; }
    /// <summary>The number of particles per second.</summary>
    public float Rate { get; init; }
    /// <summary>How long particles are sent. A loop never stops.</summary>
    public float Duration { get; init; } = 1;
    public bool Loops { get; init; }
    public Span Life { get; init; } = 1;
    public Span Speed { get; init; } = (200, 400);
    public Span Direction { get; init; } = (0, 360);
    public Span Size { get; init; } = 40;
    public Span Turn { get; init; } = (0, 360);
    public Span TurnSpeed { get; init; } = (-90, 90);
    public Vector2 Gravity { get; init; }

    /// <summary>Share of the speed that is left after a second.</summary>
    public float Drag { get; init; } = 1;

    /// <summary>The area around the middle in which particles start.</summary>
    public Vector2 Area { get; init; }
    public Color[] Colors { get; init; } = [Color.White];
    public bool Additive { get; init; }
    public AnimationCurve? SizeOverLife { get; init; }
    public AnimationCurve? AlphaOverLife { get; init; }
}
