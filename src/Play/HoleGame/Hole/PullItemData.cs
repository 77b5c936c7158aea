using Nelvora.Engine;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>An item on which the hole has an effect.</summary>
public sealed class PullItemData(Body body)
{
    public Body Body => body;

    /// <summary>The number of its colliders that touch the detector.</summary>
    public int CollidersCount { get; set; }

    /// <summary>Seconds that it has spent well inside the hole.</summary>
    public float InRangeTimeCounter { get; set; }

    public Bounds WorldBounds { get; set; }

    /// <summary>The distance from the hole's middle to the item's box, along the ground.</summary>
    public float CachedDistance { get; set; }
}
