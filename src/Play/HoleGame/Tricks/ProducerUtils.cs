/*
 * Holds the stateless steps that ProducerItemHandler uses in launch, landing and clean-up:
 * computing a flight, giving pooled objects back, hiding the indicator and drawing an item id. The
 * two return methods do nothing for an object that is not alive, so callers can pass on an
 * indicator or trail that was never there.
 */
using Core.ObjectPool;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.View;
using Quillfen.ScenarioEditor;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>How high and how long a thrown item flies. It may begin with a straight piece.</summary>
public readonly record struct TrajectoryData(float ArcAmplitude, float FlightDuration, float StraightPhaseRatio, Vector3 StraightPhaseEndPosition);

public static class ProducerUtils
{
    private const float Gravity = 9.81f;

    public static TrajectoryData TrajectoryCalculate(Vector3 from, Vector3 to, ProducerDynamicItemsRules rules)
    {
        var slope = MathF.Tan(float.DegreesToRadians(rules.LaunchAngleDeg));
        var way = to - from;
        var rise = slope * new Vector2(way.X, way.Z).Length();
        // Subtracting way.Y makes a path without a straight phase leave at exactly the launch
        // angle, unless the minimum amplitude is larger.
        var amplitude = MathF.Max(rules.MinArcAmplitude, rise - way.Y);
        var straight = Math.Clamp(rules.InitialStraightPhaseRatio, 0, 1);
        // Without a straight phase, this duration makes the arc fall with Gravity, since its
        // downward acceleration is 2 * amplitude / duration². For 4 level units along x at 45
        // degrees and a ratio of 0.25, the rise is 4, the flight takes about 0.9 s and the
        // straight part ends at (1, 1, 0) from the start.
        return new TrajectoryData(
            amplitude, MathF.Sqrt(2 * amplitude / Gravity), rules.InitialStraightPhaseRatio,
            from + new Vector3(way.X * straight, rise * rules.InitialStraightPhaseRatio, way.Z * straight));
    }

    public static void ReturnIndicator(IObjectPool objectPool, SceneObject? indicator, string producerItemId)
    {
        if (indicator.Alive())
            objectPool.Return(ProducerDynamicItemsRules.GetIndicatorPoolContext(producerItemId), indicator);
    }

    public static void ReturnTrail(IObjectPool objectPool, SceneObject? trail, string producerItemId)
    {
        if (!trail.Alive())
            return;
        // Taken off the item first, or it would still hang on it after going back to the pool.
        trail.SetParent(null, keepPlace: true);
        objectPool.Return(ProducerDynamicItemsRules.GetTrailPoolContext(producerItemId), trail);
    }

    public static Task PlayIndicatorHideScenarioAsync(SceneObject? indicator, CancellationToken cancellation) =>
        indicator.Alive() && indicator.Get<ProducerTargetIndicatorView>()?._hideScenario is { } hide
            ? hide.ExecuteScenarioWithToken(cancellation)
            : Task.CompletedTask;

    /// <summary>Picks one of the producer's own items, or one of all items in the level if the producer has none.</summary>
    public static string? SelectItemId(List<string>? producedItemIds, List<string>? allProducibleItemIds)
    {
        var ids = producedItemIds is { Count: > 0 } ? producedItemIds : allProducibleItemIds;
        return ids is { Count: > 0 } ? ids[GameRandom.Shared.Range(0, ids.Count)] : null;
    }
}
