using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.Presentation.Scenarios;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>The extra parts of an item that moves: its effects, and the collider with which it notices obstacles.</summary>
public sealed class HoleGameDynamicItemHolder : Component
{
    private const uint Obstacles = 1u << BoardLayers.HoleGameProp | 1u << BoardLayers.HoleGameLevelBounds;

    public List<KeyScenarioMap>? ScenarioMap { get; init; }
    public Animator? Animator { get; init; }

    /// <summary>Notices what rests on an item that carries others.</summary>
    public HoleGameModularSurfaceTrigger? SurfaceTrigger { get; init; }

    /// <summary>How large the item counts while it moves.</summary>
    public Collider? BoundsCollider
    {
        get;
        init
        {
            field = value;
            value?.TriggerEnter += OnTouch;
        }
    }

    public event Action? OnCollisionDynamicItem;
    public event Action? OnAnySurfaceContact;

    /// <summary>Adds the sensors to the item's body.</summary>
    public void PutOn(Body body, Vector3 scale)
    {
        Resize(scale);
        foreach (var sensor in Sensors)
            body.Add(sensor);
    }

    /// <summary>An item that grows notices more, and is seen from farther off.</summary>
    public void Resize(Vector3 scale)
    {
        foreach (var sensor in Sensors)
        {
            sensor.Position = sensor.Position / sensor.Scale * scale;
            sensor.Scale = scale;
        }
    }

    public void TakeOff()
    {
        foreach (var sensor in Sensors)
            sensor.Owner?.Remove(sensor);
    }

    public void InitializeGroupId(int groupId) => SurfaceTrigger?.SetGroupId(groupId);

    private Collider[] Sensors => field ??= [.. ((Collider?[])[BoundsCollider, SurfaceTrigger?.Collider]).OfType<Collider>()];

    private void OnTouch(Collider other)
    {
        if (!other.IsTrigger && other.Layer == BoardLayers.HoleGameWorld)
            OnAnySurfaceContact?.Invoke();
        if ((Obstacles >> other.Layer & 1) == 1)
            OnCollisionDynamicItem?.Invoke();
    }
}

/// <summary>The wheels of a vehicle, for the command that drives it.</summary>
public sealed class HoleGameWheeledVehicleItemHolder : Component
{
    public SceneObject[] DriveWheels { get; init; } = [];
    public SceneObject[] SteeringWheels { get; init; } = [];
}

/// <summary>Shows on an item what reward is in it.</summary>
public interface IItemRewardHolder
{
    void Initialize(object? rewardToolTipData);
}
