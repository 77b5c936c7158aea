using Quillfen.Nelvora.SaveThePiggy.Runtime.View;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

/// <summary>How bees fly. Lengths are those of the world, times are seconds.</summary>
public sealed class SaveThePiggyAttackerConfig
{
    public SaveThePiggyStageCamera? GameCamera { get; set; }

    /// <summary>Between two bees of a hive.</summary>
    public float SpawnDelay { get; set; } = 0.3f;
    public float Speed { get; set; } = 6;

    /// <summary>How fast a bee turns to where it wants to go.</summary>
    public float SteeringSpeed { get; set; } = 10;

    /// <summary>How far it looks for what is in its way, and how much room it needs.</summary>
    public float ContextDetectionDistance { get; set; } = 3;
    public float ContextCheckRadius { get; set; } = 0.5f;
    public float PersonalSpaceRadius { get; set; } = 0.6f;
    public float PersonalSpaceDanger { get; set; } = 1.5f;
    public float NoiseScale { get; set; } = 0.1f;
    public float ArrivalThreshold { get; set; } = 0.5f;
    public float KnockbackForce { get; set; } = 2;

    /// <summary>Slower than this, a bee that was knocked back comes again.</summary>
    public float KnockbackSpeedThreshold { get; set; } = 100;
    public float FlyOutStuckSpeedThreshold { get; set; } = 1;
    public float FlyOutMaxStuckTime { get; set; } = 0.3f;
    public float WobbleSpeed { get; set; } = 8;

    /// <summary>Degrees.</summary>
    public float WobbleAmount { get; set; } = 12;
    public float AttackScenarioDistance { get; set; } = 3;

    /// <summary>How often a bee that knows ways looks for one.</summary>
    public int PathfindRerouteCount { get; set; } = 3;
    public float PathfindGridCellSize { get; set; } = 0.5f;
    public float StageDuration { get; set; } = 30;

    /// <summary>The share of bees that can find a way around lines.</summary>
    public float PathfindRerouteChance { get; set; } = 0.3f;

    /// <summary>The delay before the first new route, as a share of the stage's duration.</summary>
    public float PathfindFirstRerouteDelay { get; set; } = 0.3f;
    public float PathfindRecalculateInterval { get; set; } = 3;
}
