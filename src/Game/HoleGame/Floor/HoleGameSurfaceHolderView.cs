/*
 * Puts the floor of a level in place and lets the moving mechanics take hold of it.
 * HoleGameSurfaceHolderView passes the surface data of the level state to the modular surface
 * view, then hands that view to each injected IFloorMechanic. Injection has to come before
 * StartLevel, and UnloadLevel clears the surface again.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Floor
{
    /// <summary>Moves parts of the floor once it lies.</summary>
    public interface IFloorMechanic
    {
        void LinkViews(HoleGameModularSurfaceView surfaceView);
    }
}

namespace Modules.HoleGame.Runtime.View
{
    /// <summary>The floor as the level sees it.</summary>
    public sealed class HoleGameSurfaceHolderView(HoleGameModularSurfaceView modularSurfaceView) : Component
    {
        /// <summary>
        /// Starts empty, so that without an injection StartLevel links nothing instead of failing
        /// on null.
        /// </summary>
        private IFloorMechanic[] _mechanics = [];

        public Bounds SurfaceBounds => modularSurfaceView.SurfaceBounds;
        public HoleGameModularSurfaceView ModularSurfaceView => modularSurfaceView;

        /// <summary>Platforms come before belts, in the order of their bindings.</summary>
        [Inject]
        public void Inject(IFloorMechanic[] mechanics) => _mechanics = mechanics;

        /// <summary>
        /// The surface is set first, because the goal blockers and the mechanics work on the floor
        /// that SetSurface lays. Mechanics are linked in array order, which keeps the order of
        /// their bindings.
        /// </summary>
        public void StartLevel(HoleGameLevelState levelState, BoardCamera camera)
        {
            modularSurfaceView.SetSurface(levelState.SurfaceId, levelState.SurfaceRotation, levelState.ModularSurfaceData, levelState.SpawnPosition);
            modularSurfaceView.InitializeGoalBlockers(camera);
            foreach (var mechanic in _mechanics)
                mechanic.LinkViews(modularSurfaceView);
        }

        public void UnloadLevel() => modularSurfaceView.ClearSurface();
        public Transform? GetSurface(ModularSurfaceType surfaceType) => modularSurfaceView.GetSurface(surfaceType);
        public Transform? GetSurfaceIndicator(HoleGameBlockerType blockerType) => modularSurfaceView.GetSurfaceIndicator(blockerType);
    }

    /// <summary>A floor of one piece.</summary>
    public sealed class HoleGameSurfaceView(PieceRenderer surfaceRenderer) : Component
    {
        public Bounds SurfaceBounds => surfaceRenderer.Bounds;
    }
}
