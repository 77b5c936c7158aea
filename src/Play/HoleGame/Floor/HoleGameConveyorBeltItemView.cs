using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.ConveyorBelt.Data;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Floor;
using Quillfen.ScenarioEditor;

namespace Modules.HoleGame.Runtime.ConveyorBelt.Data
{
    /// <summary>The arrows for one way through a belt's cell. Directions are degrees on the unturned piece.</summary>
    public sealed record ConveyorBeltArrowsViewData(
        int Direction, int PreviousDirection, ScenarioBase? scenario, BeltArrows? animator, int angle, SceneObject? holder)
    {
        /// <summary>The belt's edge around the corner of a bend.</summary>
        public SceneObject? Lip { get; init; }
    }
}

namespace Modules.HoleGame.Runtime.ConveyorBelt.View
{
    /// <summary>One cell of a belt.</summary>
    public sealed class HoleGameConveyorBeltItemView : HoleGameModularSurfaceItemView
    {
        public List<ConveyorBeltArrowsViewData> arrows { get; init; } = [];
        public float animationSpeedMultiplier { get; init; } = 0.363f;

        /// <summary>Shows which way the belt runs through this cell.</summary>
        public void InitializeArrows(ConveyorBeltGroupData group)
        {
            var (outOf, into) = group.PathDirections.TryGetValue(Coordinates, out var path)
                ? (path.Direction, path.PreviousDirection ?? path.Direction)
                : (group.Direction, group.Direction);
            // Where the belt also lies inside its bend, it has no edge there.
            var hasLip = !group.BeltCells.Contains(path.PreviousCoordinates + path.NextCoordinates - Coordinates);
            PlayArrows(
                (ConveyorBeltUtilities.AngleOf(outOf) - Angle) % 360,
                (ConveyorBeltUtilities.AngleOf(into) - Angle) % 360, group.Speed, hasLip);
        }

        /// <summary>Plays the arrows that lead from one side to the other, as the unturned piece names them.</summary>
        private void PlayArrows(int outAngle, int inAngle, float beltSpeed, bool hasLip)
        {
            if (arrows.Find(entry => entry.Direction == outAngle && entry.PreviousDirection == inAngle) is not { } way)
                return;
            if (way.animator is { } animator)
                animator.Speed = animationSpeedMultiplier * beltSpeed;
            if (way.holder is { } holder)
                holder.Transform.LocalAngles = new Vector3(0, way.angle, 0);
            way.Lip?.Active = hasLip;
            way.scenario.ExecuteSafe();
        }
    }
}

namespace Nelvora.Game.HoleGame.Floor
{
    /// <summary>Arrows that run over a belt.</summary>
    public sealed class BeltArrows(BoardMesh mesh) : Component, IEachFrame
    {
        /// <summary>Arrows that pass in a second at full speed.</summary>
        private const float ArrowsPerSecond = 1.92f;

        public float Speed { get; set; }

        public void EachFrame() => mesh.Flow = (mesh.Flow + GameHost.Current.Clock.Delta * Speed * ArrowsPerSecond) % 1;
    }
}
