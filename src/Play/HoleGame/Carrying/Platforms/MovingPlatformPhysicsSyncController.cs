/*
 * Passes each platform's last step on to what stands on it: to the hole if it is partly on the
 * platform, and to the items found there. It reads CurrentDelta, which the movement controller
 * writes, and so has to tick after it.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Takes hole and items along with the platforms, once these have moved.</summary>
public sealed class MovingPlatformPhysicsSyncController
{
    /// <summary>
    /// Compared with a squared length, so it stands for a step of 0.00001.
    /// </summary>
    private const float SmallestMove = 1e-10f;

    private List<MovingPlatformGroupData>? _platformGroups;
    private MovingPlatformInteractionController? _interactionController;
    private IHoleGameItemsView? _itemsView;
    private IHoleGamePlayerView? _playerView;

    public void Initialize(
        List<MovingPlatformGroupData> platformGroups, MovingPlatformInteractionController interactionController,
        IHoleGameItemsView? itemsView, IHoleGamePlayerView? playerView) =>
        (_platformGroups, _interactionController, _itemsView, _playerView) = (platformGroups, interactionController, itemsView, playerView);

    public void Tick()
    {
        if (_platformGroups == null || _interactionController == null || _itemsView == null || _playerView == null)
            return;
        foreach (var group in _platformGroups)
        {
            // SetPlayerPosition gets the platform's step here, not a place in the world.
            if (_interactionController.IsPlayerPartiallyOnPlatform(group.GroupId))
                _playerView.SetPlayerPosition(group.CurrentDelta);
            SyncItemsPhysics(group, _interactionController, _itemsView);
            // A paused platform doesn't write its step again, so without this reset its riders
            // would go on sliding while it stands.
            group.CurrentDelta = Vector3.Zero;
        }
    }

    public void Clear()
    {
        _platformGroups = null;
        _interactionController = null;
        _itemsView = null;
        _playerView = null;
    }

    private static void SyncItemsPhysics(
        MovingPlatformGroupData group, MovingPlatformInteractionController interactionController, IHoleGameItemsView itemsView)
    {
        if (group.CurrentDelta.LengthSquared() < SmallestMove)
            return;
        foreach (var item in interactionController.GetItemsOnPlatform(group.GroupId))
            itemsView.GetSpawnedItem(item)?.RideBy(group.CurrentDelta);
    }
}
