/*
 * Runs the carriers of a level from start to end. StartLevel only stores its arguments and
 * subscribes; the two helper controllers are created when the level-started signal arrives, and
 * until then Tick does nothing. After that, a Tick with a running timer first registers waiting
 * carriers and then moves the loads. DeinitializeLevel clears both helpers and drops what was held
 * for the level, recovery data included.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The items of the running level on which others ride. A group ends as soon as one of its items is woken.</summary>
public sealed class HoleGameCarrierController(IHoleGameConfiguration configuration, ITimeBaseLevelTimerController timerController)
    : IHoleGameCarrierController, IHoleGameService, ITickable
{
    private readonly Listeners _signals = new();
    private IHoleGameController? _holeGameController;
    private HoleGameLevelState? _levelState;
    private CarrierInteractionController? _interactionController;
    private CarrierPhysicsSyncController? _physicsSyncController;
    private HoleGameCarrierRecoveryData? _recoveryData;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _holeGameController = holeGameController;
        _levelState = state;
        _signals.Listen<HoleGameLevelStartedSignal>(OnLevelStarted);
        _signals.Listen<OnClearCarrierGroupSignal>(OnClearCarrierGroup);
    }

    public void Tick()
    {
        if (_interactionController == null || !timerController.IsTimerActive.Value)
            return;
        // Registering comes first. A new group starts with its carrier's present pose, so the move
        // that follows finds no shift for it.
        _interactionController.TrySetupPendingCarrierGroups();
        _physicsSyncController?.Tick();
    }

    public HoleGameCarrierRecoveryData? GetCarrierRecoveryData()
    {
        if (_interactionController is not { CarrierGroups: { Count: > 0 } groups } interaction)
            return null;
        // Group 3 with carrier 7 and items 7, 8 and 9 gives the pairs 8 to 3 and 9 to 3. An item
        // may be in one group only, since ToDictionary throws on a repeated key.
        var load = from groupData in groups.Values
                   from item in interaction.GetItemsInCarrierGroup(groupData.GroupId)
                   where item != groupData.CarrierItemIndex
                   select (item, groupData.GroupId);
        return new HoleGameCarrierRecoveryData
        {
            CarrierGroups = groups.Values.ToDictionary(groupData => groupData.GroupId, groupData => new HoleGameCarrierGroupRecoveryData
            {
                GroupId = groupData.GroupId,
                CarrierItemIndex = groupData.CarrierItemIndex,
                LastPosition = groupData.LastPosition,
            }),
            ItemToCarrierMapping = load.ToDictionary(),
        };
    }

    /// <summary>
    /// Only kept here. OnLevelStarted applies it, so it has to be set before that signal; of its
    /// content, only ItemToCarrierMapping is read.
    /// </summary>
    public void RestoreCarrierState(HoleGameCarrierRecoveryData? recoveryData) => _recoveryData = recoveryData;

    public void DeinitializeLevel()
    {
        _signals.End();
        _interactionController?.Clear();
        _physicsSyncController?.Clear();
        _holeGameController = null;
        _levelState = null;
        _interactionController = null;
        _physicsSyncController = null;
        _recoveryData = null;
    }

    private void OnLevelStarted(HoleGameLevelState state)
    {
        // Unsubscribes before looking for the view, so the helpers are set up at most once for
        // each StartLevel.
        SignalBus.Get<HoleGameLevelStartedSignal>().Unsubscribe(OnLevelStarted);
        if (_holeGameController?.LevelView?.ItemsView is not { } itemsView)
            return;
        _interactionController = new CarrierInteractionController(configuration);
        _interactionController.Initialize(_levelState!, itemsView);
        _interactionController.TrySetupPendingCarrierGroups();
        _physicsSyncController = new CarrierPhysicsSyncController();
        _physicsSyncController.Initialize(_interactionController.CarrierGroups, _interactionController, itemsView);
        // Has to follow the setup above, because items of groups that aren't registered are
        // skipped.
        _interactionController.RestoreItemsOnCarrier(_recoveryData?.ItemToCarrierMapping);
    }

    private void OnClearCarrierGroup(int groupId) => _interactionController?.RemoveCarrierGroup(groupId);
}
