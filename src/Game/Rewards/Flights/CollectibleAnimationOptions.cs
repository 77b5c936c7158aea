using Nelvora.Engine.Motion;

namespace Nelvora.Game.Rewards.Flights;

/// <summary>How prizes move. Distances in the world, where the screen is 10 high; times in seconds.</summary>
public sealed record CollectibleAnimationOptions
{
    /// <summary>Hesitates, then is drawn in.</summary>
    private static readonly AnimationCurve Drawn = new(new(0, 0), new(0.3f, -0.04f), new(1, 1, 2.6f, 2.6f));

    private static readonly AnimationCurve Falling = new(new(0, 0, 0.5f, 0.5f), new(1, 1, 2, 2));

    public float moveDuration { get; init; } = 0.8f;
    public float lastScale { get; init; } = 0.65f;
    public float lotusLastScale { get; init; } = 0.5f;
    public float scaleDuration { get; init; } = 0.2f;
    public float delayPerCoin { get; init; } = 0.07f;
    public float minPositionDistance { get; init; } = 0.3f;
    public float maxPositionDistance { get; init; } = 0.5f;

    /// <summary>How far a bent way leads aside.</summary>
    public float curveXPosition { get; init; } = -0.4f;
    public bool startAnimationWithScale0 { get; init; } = true;
    public AnimationCurve animationCurve { get; init; } = Drawn;
    public AnimationCurve burstCurve { get; init; } = Falling;

    /// <summary>Pieces of one prize don't all begin at the same point.</summary>
    public Vector3 PickDistance() => new(1.5f * Between(), Between(), 0);

    /// <summary>The distance from a flight's start to the middle of the places where its pieces begin.</summary>
    public Vector3 UsualDistance => (minPositionDistance + maxPositionDistance) / 2 * new Vector3(1.5f, 1, 0);

    private float Between() => minPositionDistance + (maxPositionDistance - minPositionDistance) * Random.Shared.NextSingle();
}
