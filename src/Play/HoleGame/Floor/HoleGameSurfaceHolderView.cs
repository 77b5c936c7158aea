/*
 * Connects a level with its floor by passing calls on to the modular surface view. StartLevel
 * builds the surface from the level's state, clears marks around the items, sets up the goal
 * blockers and links the platform and belt controllers to the view; UnloadLevel clears the surface
 * again. Inject has to run before StartLevel, which uses both controllers. The second component
 * just reports the bounds of a single renderer.
 */
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The floor as the level sees it.</summary>
public sealed class HoleGameSurfaceHolderView(HoleGameModularSurfaceView modularSurfaceView) : Component
{
    /// <summary>
    /// Both controllers are null until Inject has run.
    /// </summary>
    private IHoleGameMovingPlatformController _movingPlatformController = null!;
    private IHoleGameConveyorBeltController _conveyorBeltController = null!;

    /// <summary>
    /// Read from the view at each call, so the value follows a change of surface.
    /// </summary>
    public Bounds SurfaceBounds => modularSurfaceView.SurfaceBounds;
    public HoleGameModularSurfaceView ModularSurfaceView => modularSurfaceView;

    [Inject]
    public void Inject(IHoleGameMovingPlatformController movingPlatformController, IHoleGameConveyorBeltController conveyorBeltController) =>
        (_movingPlatformController, _conveyorBeltController) = (movingPlatformController, conveyorBeltController);

    public void StartLevel(HoleGameLevelState levelState, BoardCamera camera)
    {
        // The surface comes first, because the steps after it work on the view that this call
        // fills.
        modularSurfaceView.SetSurface(levelState.SurfaceId, levelState.SurfaceRotation, levelState.ModularSurfaceData, levelState.SpawnPosition);
        // OfType drops the items whose layout position is null.
        modularSurfaceView.ClearMarks(levelState.Items.Values.Select(static item => item.LayoutPosition).OfType<Vector3>());
        modularSurfaceView.InitializeGoalBlockers(camera);
        _movingPlatformController.LinkViews(modularSurfaceView);
        _conveyorBeltController.LinkViews(modularSurfaceView);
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
