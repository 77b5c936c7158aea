/*
 * Changes the state behind booster input: locks by id, disabled types and running actions.
 */
using Modules.Booster.Scripts;

namespace Nelvora.Game.Boosters;

public partial class BoosterInputService
{
    /// <summary>
    /// An id is entered only once, so a single Unlock undoes repeated locks with it.
    /// </summary>
    public void Lock(string id)
    {
        if (!_lockersForBoosters.Contains(id))
            _lockersForBoosters.Add(id);
    }

    public void Unlock(string id) => _lockersForBoosters.Remove(id);
    public void Enable(BoosterType type) => _disabled.Remove(type);
    public void Disable(BoosterType type) => _disabled.Add(type);
    /// <summary>
    /// A kind not seen before counts from 0. Overlapping actions add up: two starts need two ends.
    /// </summary>
    public void RecordInputActionStart(InputActionType kind) => _runningInputActions[kind] = _runningInputActions.GetValueOrDefault(kind) + 1;
    public void RecordInputActionEnd(InputActionType kind) => _runningInputActions[kind] = _runningInputActions.GetValueOrDefault(kind) - 1;
    public void SetTakingTileFromBoard(bool isTaking) => TakingTileFromBoardEnabled = isTaking;
}
