using Common.ScenarioEditor.ScenarioActions;
using Nelvora.Core.Maths;
using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>Lets an animation begin anew when its object has changed.</summary>
public sealed class AnimatorRebinder(Animator? animator) : Component
{
    public void Rebind()
    {
        if (animator?.Entry is { } entry)
            animator.Play(entry);
    }
}

/// <summary>A cell of a level's grid.</summary>
public readonly record struct TileCoordinateData(int Layer, Vector2Int Coordinates);

/// <summary>Sees to it that a step which moves something knows what.</summary>
public sealed class TweenMoveCommandTutorialComponent(TweenMoveCommandConfiguration? configuration, TileCoordinateData targetTileToMove = default)
    : Component
{
    public TileCoordinateData TargetTileToMove => targetTileToMove;

    public void Init()
    {
        if (configuration == null)
            Log.Error("Tween move configuration is null!");
        else if (configuration.Start == null)
            Log.Error("Start field is null! Attach a Transform object to it.");
    }
}
