/*
 * Drives the platforms along their points and records in each group how far it moved, so that the
 * hole and items can be carried along. Initialize hands over the shared group list and the two
 * controllers that tell where the hole is. Tick passes over groups that are pausing or held up by
 * the hole, moves the others through MovePlatform and then reports them to the callback. The step
 * stays in CurrentDelta until MovingPlatformPhysicsSyncController uses it and sets it back to
 * zero, so this Tick has to run before that one.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Physics;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IMovingPlatformMovementController
{
    void Initialize(
        List<MovingPlatformGroupData> groups, IHoleGameSurfaceBlockerController surfaceBlockerController,
        MovingPlatformInteractionController interactionController);
    void RegisterPositionChangedCallback(Action<MovingPlatformGroupData> callback);
    void Tick();
    void Clear();
}

/// <summary>Moves the platforms to and fro, with a pause at each end of their way.</summary>
public sealed class MovingPlatformMovementController : IMovingPlatformMovementController
{
    /// <summary>
    /// A leg no longer than this adds no progress, because a division by a length near zero would
    /// give infinity or NaN.
    /// </summary>
    private const float ShortestWay = 0.001f;

    private List<MovingPlatformGroupData> _groups = [];
    private IHoleGameSurfaceBlockerController? _surfaceBlockerController;
    private MovingPlatformInteractionController? _interactionController;
    private Action<MovingPlatformGroupData>? _positionChanged;

    public void Initialize(
        List<MovingPlatformGroupData> groups, IHoleGameSurfaceBlockerController surfaceBlockerController,
        MovingPlatformInteractionController interactionController) =>
        (_groups, _surfaceBlockerController, _interactionController) = (groups, surfaceBlockerController, interactionController);

    /// <summary>
    /// Holds one callback: a second registration replaces the first, and Clear drops it.
    /// </summary>
    public void RegisterPositionChangedCallback(Action<MovingPlatformGroupData> callback) => _positionChanged = callback;

    public void Tick()
    {
        foreach (var group in _groups)
            UpdatePlatformMovement(group, GameHost.Current.Clock.Delta);
    }

    public void Clear()
    {
        _groups = [];
        _surfaceBlockerController = null;
        _interactionController = null;
        _positionChanged = null;
    }

    /// <summary>True while the hole is partly on the platform and partly on the floor. The platform never leaves then.</summary>
    public bool IsHeldUp(MovingPlatformGroupData group) => IsTouched(group) && _surfaceBlockerController?.IsPlayerOnSurface == true;

    /// <summary>True while any part of the hole is on the platform.</summary>
    public bool IsTouched(MovingPlatformGroupData group) => _interactionController?.IsPlayerPartiallyOnPlatform(group.GroupId) == true;

    private void UpdatePlatformMovement(MovingPlatformGroupData group, float seconds)
    {
        if (!group.ParentObject.Alive() || group.PathWorldPositions.Count < 2)
            return;
        if (group.CurrentPauseTimer > 0)
        {
            // The tick in which the timer runs out still doesn't move the platform; it can leave
            // in the next one.
            group.CurrentPauseTimer -= seconds;
            return;
        }
        if (IsHeldUp(group))
            return;
        MovePlatform(group, group.ParentObject, seconds);
        _positionChanged?.Invoke(group);
    }

    private static void MovePlatform(MovingPlatformGroupData group, SceneObject platform, float seconds)
    {
        var (before, points) = (platform.Transform.Position, group.PathWorldPositions);
        var next = Turn(group);
        var length = Vector3.Distance(points[group.CurrentPathIndex], points[next]);
        // Speed is in world units per second, while progress is a share of the leg: at speed 2, a
        // tick of 0.1 seconds on a leg of 4 adds 0.05.
        if (length > ShortestWay)
            group.PathProgress += group.Speed * seconds / length;
        if (group.PathProgress >= 1)
        {
            // Drops what goes beyond the point, so the platform stands exactly on it before the
            // next leg or the pause.
            group.PathProgress = 0;
            group.CurrentPathIndex = next;
            if (group.IsAtEnd)
                group.CurrentPauseTimer = group.PauseDuration;
            // The index has moved on, so the leg needs a new target; with the old one, both ends
            // of the Lerp would be the same point.
            next = Turn(group);
        }
        platform.Transform.Position = Vector3.Lerp(points[group.CurrentPathIndex], points[next], Math.Clamp(group.PathProgress, 0, 1));
        group.PreviousPosition = platform.Transform.Position;
        group.CurrentDelta = group.PreviousPosition - before;
        // Walls must not lag behind the hole that they push.
        foreach (var view in group.Views)
            view.SceneObject.Get<BodyView>()?.PlaceBody();
    }

    /// <summary>Returns the next point. At an end, the platform turns round.</summary>
    private static int Turn(MovingPlatformGroupData group)
    {
        var next = group.CalculateNextIndex(out var isForward);
        group.IsMovingForward = isForward;
        return next;
    }
}
