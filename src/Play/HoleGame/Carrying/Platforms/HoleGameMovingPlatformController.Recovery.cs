/*
 * Saves where each platform is on its way and puts it back there. RestoreMovingPlatformState only
 * stores the data; LinkViews applies it once the paths and connections are built, and before the
 * signs are made.
 */
using Modules.HoleGame.Runtime.Recovery.Data;

namespace Modules.HoleGame.Runtime.Controllers;

public sealed partial class HoleGameMovingPlatformController
{
    /// <summary>
    /// Survives Clear, which StartLevel calls, and is dropped only in DeinitializeLevel.
    /// </summary>
    private HoleGameMovingPlatformRecoveryData? _recoveryData;

    public HoleGameMovingPlatformRecoveryData? GetMovingPlatformRecoveryData() => _platformGroups.Count == 0 ? null : new()
    {
        PlatformGroups = _platformGroups.Values.ToDictionary(group => group.GroupId, group => new HoleGameMovingPlatformGroupRecoveryData
        {
            GroupId = group.GroupId,
            PathProgress = group.PathProgress,
            CurrentPathIndex = group.CurrentPathIndex,
            CurrentPauseTimer = group.CurrentPauseTimer,
            IsMovingForward = group.IsMovingForward,
            PlatformPosition = group.ParentObject?.Transform.Position ?? Vector3.Zero,
        }),
    };

    public void RestoreMovingPlatformState(HoleGameMovingPlatformRecoveryData? recoveryData) => _recoveryData = recoveryData;

    private void RestoreMovingPlatformRecoveryMode(MovingPlatformBorderController borders)
    {
        // Groups that are gone and indexes outside the path, negative ones too through the cast to
        // uint, are skipped and keep their starting state.
        foreach (var saved in _recoveryData?.PlatformGroups?.Values ?? Enumerable.Empty<HoleGameMovingPlatformGroupRecoveryData>())
        {
            // The level's file may have changed since then.
            if (!_platformGroups.TryGetValue(saved.GroupId, out var group) || (uint)saved.CurrentPathIndex >= group.PathWorldPositions.Count)
                continue;
            // The direction comes first: the next point depends on it.
            group.IsMovingForward = saved.IsMovingForward;
            group.PathProgress = saved.PathProgress;
            // The setter also works out the next point, so the path must be known: with four
            // points, index 3 leads back to 2.
            group.CurrentPathIndex = saved.CurrentPathIndex;
            group.CurrentPauseTimer = saved.CurrentPauseTimer;
            // Not the saved place: the deck may have another first cell now.
            var place = group.PathWorldPositions[group.CurrentPathIndex];
            // A path of one point, going forward, has -1 as its next index, so there is nothing to
            // blend towards.
            group.ParentObject?.Transform.Position = group.NextPathIndex < 0
                ? place
                : Vector3.Lerp(place, group.PathWorldPositions[group.NextPathIndex], group.PathProgress);
            // Border gaps are measured from the pieces' places, so this follows the move. The
            // setup's point is now the previous one and is measured again too.
            borders.UpdateBorders(group);
        }
    }
}
