using Core.ObjectPool;
using Nelvora.Engine.Motion;

namespace Modules.ContentBlocks.Runtime;

/// <summary>How a kind of producer throws.</summary>
public sealed class ProducerDynamicItemsRules : DynamicItemsRules
{
    public const string IndicatorElementId = "indicator", TrailElementId = "trail";

    /// <summary>Shows where the next item will land.</summary>
    public SceneObject? TargetIndicatorPrefab;

    /// <summary>Follows an item as it flies.</summary>
    public SceneObject? TrailPrefab;

    /// <summary>The share of the flight that goes straight up the slope, before the arc.</summary>
    public float InitialStraightPhaseRatio;
    public float LaunchAngleDeg = 55;
    public float MinArcAmplitude = 1;

    /// <summary>Seconds until the producer faces its target.</summary>
    public float RotationDuration = 0.4f;
    public AnimationCurve? RotationCurve;
    public int MaxLandingAttempts = 10;

    /// <summary>The radius around the landing place that must be free.</summary>
    public float LandingOverlapRadius = 0.3f;

    /// <summary>Played by the producer just before the item leaves.</summary>
    public string FireItemScenarioKey = "FireItem";

    public static string GetIndicatorPoolContext(string producerItemId) => $"ProducerTargetIndicator_{producerItemId}";
    public static string GetTrailPoolContext(string producerItemId) => $"ProducerTrail_{producerItemId}";

    public void RegisterPools(IObjectPool objectPool, string producerItemId)
    {
        Register(objectPool, GetIndicatorPoolContext(producerItemId), IndicatorElementId, TargetIndicatorPrefab);
        Register(objectPool, GetTrailPoolContext(producerItemId), TrailElementId, TrailPrefab);
    }

    private static void Register(IObjectPool objectPool, string context, string element, SceneObject? template)
    {
        if (template == null)
            return;
        objectPool.Register(new ObjectPoolConfiguration<SceneObject>
        {
            Id = context,
            ActivateOnGet = true,
            PoolIsWarmOnStart = true,
            PoolElements = [new ObjectPoolElement<SceneObject> { id = element, Template = template, InitialAmount = 1 }],
        });
    }
}
