/*
 * Tracks which kinds of surface are under the hole and under the items, and how long the hole has
 * been on some of them. Trigger signals raise and lower the counts. For the hole, the first enter
 * and the last exit of a kind are passed on as signals; for an item, they set and clear its physic
 * material. StartLevel resets the state and subscribes, Tick adds up the time, and
 * DeinitializeLevel unsubscribes. The times and groups stay readable after that, until the next
 * StartLevel.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Levels;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceType;

namespace Modules.HoleGame.Runtime.Controllers;

public partial interface IHoleGameSurfaceBlockerController
{
    bool IsPlayerInMud { get; }
    bool IsPlayerOnIce { get; }
    bool IsPlayerOnMovingPlatform { get; }
    bool IsPlayerOnSurface { get; }
    bool IsItemOnIce(HoleGameItemView item);
    bool IsItemInMud(HoleGameItemView item);
}

/// <summary>Knows on what the hole and the items lie. Several pieces of one kind count once.</summary>
public sealed partial class HoleGameSurfaceBlockerController(
    ITimeBaseLevelTimerController timerController, IHoleGameGoalBlockersController goalBlockersController, IHoleGameConfiguration config,
    IHoleGameConfigService configService, IHoleGamePowersItemsController powersItemsController, IHoleGameProducerController producerController)
    : IHoleGameSurfaceBlockerController, IHoleGameService, ITickable
{
    private readonly Listeners _signals = new();
    private readonly Dictionary<Kind, Dictionary<HoleGameItemView, BlockerItemData>> _inBlockersRangeItems = [];
    /// <summary>
    /// Triggers of each kind that the hole is inside. A kind is removed when its count reaches 0,
    /// so the properties below only need to look for the key.
    /// </summary>
    private readonly Dictionary<Kind, int> _playersBlockers = [];
    /// <summary>
    /// Keeps the kinds in order of first appearance, on which the numbering in DecorateEvent rests.
    /// </summary>
    private OrderedDictionary<Kind, List<ModularSurfaceSelectedData>>? _groupsDictionary;
    private HoleGameLevelState? _state;
    private float _timeInMud, _timeOnIce, _timeOnMovingPlatform, _timeOnConveyorBelt;

    private sealed class BlockerItemData
    {
        public int CollidersCount;
    }

    public bool IsPlayerInMud => _playersBlockers.ContainsKey(Kind.Mud);
    public bool IsPlayerOnIce => _playersBlockers.ContainsKey(Kind.Ice);
    public bool IsPlayerOnMovingPlatform => _playersBlockers.ContainsKey(Kind.MovingPlatform);
    public bool IsPlayerOnConveyorBelt => _playersBlockers.ContainsKey(Kind.ConveyorBelt);
    public bool IsPlayerOnSurface => _playersBlockers.ContainsKey(Kind.Main);
    public bool IsDebuffActive => _state?.ActivePowers.Values.Any(power => power.Value) == true;

    public bool IsItemOnIce(HoleGameItemView item) => IsItemOn(Kind.Ice, item);
    public bool IsItemInMud(HoleGameItemView item) => IsItemOn(Kind.Mud, item);

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _inBlockersRangeItems.Clear();
        _playersBlockers.Clear();
        _state = state;
        _timeInMud = 0;
        _timeOnIce = 0;
        _timeOnMovingPlatform = 0;
        _timeOnConveyorBelt = 0;
        _signals.Listen<HoleGameModularSurfaceTriggerEnterSignal>(OnSurfaceItemTriggerEnter);
        _signals.Listen<HoleGameModularSurfaceTriggerExitSignal>(OnSurfaceItemTriggerExist);
        _signals.Listen<HoleGameItemSpawnedSignal>(ForgetFormerItem);
        // Null and empty differ: with an empty list of groups, DecorateInteractions still reports
        // the debuff flag, with null it doesn't.
        _groupsDictionary = layout.ModularSurfaceData?.SurfacesBlockers is { } groups ? ByKind(groups) : null;
    }

    public void DeinitializeLevel()
    {
        _signals.End();
        _state = null;
    }

    /// <summary>Time counts only while the level's clock runs.</summary>
    public void Tick()
    {
        if (!timerController.IsTimerActive.Value)
            return;
        var seconds = GameHost.Current.Clock.Delta;
        // The kinds count separately, so a hole on mud and ice at once adds the same seconds to
        // both.
        _timeInMud += IsPlayerInMud ? seconds : 0;
        _timeOnIce += IsPlayerOnIce ? seconds : 0;
        _timeOnMovingPlatform += IsPlayerOnMovingPlatform ? seconds : 0;
        _timeOnConveyorBelt += IsPlayerOnConveyorBelt ? seconds : 0;
    }

    private static OrderedDictionary<Kind, List<ModularSurfaceSelectedData>> ByKind(List<ModularSurfaceSelectedData> groups)
    {
        var byKind = new OrderedDictionary<Kind, List<ModularSurfaceSelectedData>>();
        // Other methods rely on this filter when they read SelectedCells without a null check. Mud
        // with 3 cells, ice with none and mud with 2 give a single key, mud, with two groups.
        foreach (var group in groups.Where(group => group.SelectedCells is { Count: > 0 }))
        {
            if (!byKind.TryGetValue(group.Type, out var list))
                byKind.Add(group.Type, list = []);
            list.Add(group);
        }
        return byKind;
    }

    private bool IsItemOn(Kind kind, HoleGameItemView item) => _inBlockersRangeItems.GetValueOrDefault(kind)?.ContainsKey(item) == true;

    private void OnSurfaceItemTriggerEnter(HoleGameModularSurfaceTriggerPayload payload)
    {
        // Whatever isn't on the prop layer is taken for the hole.
        if (payload.Collider.Layer != BoardLayers.HoleGameProp)
        {
            // Stored before the signal, so its listeners already see the kind as present. Entering
            // two mud pieces gives 1 and then 2, and only the 1 is signalled.
            var count = _playersBlockers[payload.SurfaceType] = _playersBlockers.GetValueOrDefault(payload.SurfaceType) + 1;
            if (count == 1)
                SignalBus.Get<HoleGameModularSurfaceEnterSignal>().Invoke(payload.SurfaceType);
        }
        else if (HoleGameItemView.Of(payload.Collider) is { } item)
            AddItemToBlockersRange(item, payload.SurfaceType);
    }

    private void OnSurfaceItemTriggerExist(HoleGameModularSurfaceTriggerPayload payload)
    {
        if (payload.Collider.Layer == BoardLayers.HoleGameProp)
        {
            if (HoleGameItemView.Of(payload.Collider) is { } item)
                RemoveItemFromBlockersRange(item, payload.SurfaceType);
            return;
        }
        // An exit whose enter wasn't counted, or was cleared by StartLevel, is ignored.
        if (!_playersBlockers.TryGetValue(payload.SurfaceType, out var count))
            return;
        _playersBlockers[payload.SurfaceType] = count - 1;
        if (count > 1)
            return;
        // Remove the kind before the signal: its listeners may ask which kinds are left.
        _playersBlockers.Remove(payload.SurfaceType);
        SignalBus.Get<HoleGameModularSurfaceExitSignal>().Invoke(payload.SurfaceType);
    }

    /// <summary>
    /// Removes the former item of a view that is used again. An item that goes out of sight doesn't report that it leaves its ground.
    /// </summary>
    private void ForgetFormerItem(HoleGameItemView view)
    {
        // A count left over from the former item would add to the new one's, whose last exit then
        // wouldn't bring it to 0.
        foreach (var items in _inBlockersRangeItems.Values)
            items.Remove(view);
    }

    private void AddItemToBlockersRange(HoleGameItemView item, Kind kind)
    {
        if (!_inBlockersRangeItems.TryGetValue(kind, out var items))
            _inBlockersRangeItems.Add(kind, items = []);
        // Only the first collider on a kind sets the material; further ones just raise the count.
        // When an item comes onto a second kind, that kind's material replaces the first.
        if (!items.TryGetValue(item, out var data))
        {
            items.Add(item, data = new BlockerItemData());
            item.SetPhysicMaterial(MaterialOf(kind));
        }
        data.CollidersCount++;
    }

    private void RemoveItemFromBlockersRange(HoleGameItemView item, Kind kind)
    {
        // The decrement stands last in the condition, so it runs only for a known item. With two
        // colliders, the first exit leaves 1 and returns, and the second reaches 0 and clears the
        // material.
        if (_inBlockersRangeItems.GetValueOrDefault(kind) is not { } items || !items.TryGetValue(item, out var data) || --data.CollidersCount > 0)
            return;
        items.Remove(item);
        item.SetPhysicMaterial(null);
    }

    /// <summary>
    /// Null for a kind without a config, which is the same value that an item gets when it leaves a
    /// kind.
    /// </summary>
    private PhysicMaterial? MaterialOf(Kind kind) => config.GetModularSurfaceItemsConfig(kind)?.PhysicMaterial;
}
