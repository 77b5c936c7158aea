using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

/// <summary>Turns a bee towards its goal: of eight directions the one that leads there best, with a little caprice, and is free.</summary>
internal sealed class AttackerSteering
{
    private const int DirectionCount = 8;
    private const float Nothing = 0.00001f;

    private static readonly Vector2[] Directions =
        [
            .. Enumerable.Range(0, DirectionCount)
                .Select(static i => i * MathF.Tau / DirectionCount)
                .Select(static angle => new Vector2(MathF.Cos(angle), MathF.Sin(angle))),
        ];

    private readonly float[] _interestMap = new float[DirectionCount];

    /// <summary>The direction, as a vector of length 1 or 0.</summary>
    public Vector2 Heading { get; set; } = -Vector2.UnitY;

    /// <param name="place">The bee's place.</param>
    /// <param name="goal">Where the bee wants to go.</param>
    /// <param name="world">The world with the obstacles; if null, the bee ignores them.</param>
    /// <param name="obstacles">Which layers are obstacles.</param>
    /// <param name="config">How bees fly.</param>
    /// <param name="seconds">How long the bee turns.</param>
    public void Turn(Vector2 place, Vector2 goal, FlatWorld? world, FlatLayers obstacles, SaveThePiggyAttackerConfig config, float seconds)
    {
        var wanted = DirectionOf(goal - place);
        BuildInterestMap(wanted, config.NoiseScale);
        if (world != null)
            wanted = Solve(place, world, obstacles, config);
        Heading = DirectionOf(Vector2.Lerp(Heading, wanted, float.Clamp(config.SteeringSpeed * seconds, 0, 1)));
    }

    public static Vector2 DirectionOf(Vector2 way) => way.Length() > Nothing ? Vector2.Normalize(way) : Vector2.Zero;

    private void BuildInterestMap(Vector2 wanted, float noise)
    {
        for (var i = 0; i < DirectionCount; i++)
            _interestMap[i] = MathF.Max(0, Vector2.Dot(wanted, Directions[i])) + GameRandom.Shared.Range(-noise, noise);
    }

    /// <summary>Shut in on all sides, it goes on as it does.</summary>
    private Vector2 Solve(Vector2 place, FlatWorld world, FlatLayers obstacles, SaveThePiggyAttackerConfig config)
    {
        var (best, most) = (Heading, float.MinValue);
        for (var i = 0; i < DirectionCount; i++)
        {
            if (_interestMap[i] > most
                && !world.CircleCast(place, place + Directions[i] * config.ContextDetectionDistance, config.ContextCheckRadius, obstacles))
            {
                best = Directions[i];
                most = _interestMap[i];
            }
        }
        return best;
    }
}
