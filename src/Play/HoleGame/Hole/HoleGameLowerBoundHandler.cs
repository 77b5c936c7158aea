using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>A border far below the board. Things that fall off the board count as swallowed, except for bombs.</summary>
public sealed class HoleGameLowerBoundHandler : Component
{
    private const float Thickness = 10_000;

    private readonly Collider _bound;

    public HoleGameLowerBoundHandler(Collider bound)
    {
        _bound = bound;
        bound.TriggerEnter += OnEnter;
    }

    /// <summary>A volume so wide that nothing falls beside it, and so thick that nothing is flung through it.</summary>
    public static SceneObject Create(float depth)
    {
        var bound = new Collider(new ColliderShape.Box(new System.Numerics.Vector3(900, Thickness, 900)))
        {
            IsTrigger = true,
            Layer = BoardLayers.Hole,
            ExcludeLayers = ~(1u << BoardLayers.HoleGameProp),
        };
        var holder = new SceneObject("lower bound");
        holder.Transform.LocalPosition = new System.Numerics.Vector3(0, -depth - Thickness / 2, 0);
        holder.Add(new BodyView(body =>
        {
            body.Kind = BodyKind.Kinematic;
            body.Add(bound);
        }));
        holder.Add(new HoleGameLowerBoundHandler(bound));
        return holder;
    }

    protected override void OnDestroy() => _bound.TriggerEnter -= OnEnter;

    private static void OnEnter(Collider other)
    {
        if (other.Layer == BoardLayers.HoleGameProp && HoleGameItemView.Of(other) is { Consumed: false, IsBomb: false } item)
            item.OnConsumed();
    }
}
