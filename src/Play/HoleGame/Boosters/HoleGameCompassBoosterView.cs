/*
 * Keeps two separate lists of pooled pointers: one for the booster, and one for targets that
 * arrive by signal. Construct has to run first; OnLevelStarted then stores the level's view and
 * state and subscribes, and from there the signals drive the work. Switching the booster on
 * collects the open goal items, sorts them by distance from the hole and takes a pointer from the
 * pool for the nearest. Swallowing an item that has a pointer, or opening a chest, rebuilds the
 * booster's list. OnLevelUnloaded ends the subscriptions and empties both lists.
 */
using Core.ObjectPool;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Sounds;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// While the compass works, points to the nearest goals. At any time, also points to targets that other code has set.
/// </summary>
public sealed partial class HoleGameCompassBoosterView : Component, IAfterFrame
{
    private const int DefaultMaxTargets = 10;
    private const string Pool = "HoleGamePool";
    /// <summary>
    /// A pointer for an outside target starts at 2.4 times its size and shrinks to 1 within 1.2
    /// seconds.
    /// </summary>
    private const float NewsSize = 2.4f, NewsSeconds = 1.2f;

    private readonly Listeners _signals = new();
    private readonly SceneObject _compassItemsHolder;
    /// <summary>
    /// Indices into the level's items, collected on activation and again after a chest opens. Items
    /// swallowed since then stay in it, so readers have to check Consumed again.
    /// </summary>
    private readonly List<int> _allGoalItems = [];
    /// <summary>
    /// The ids that count as goals at present. It is empty while the booster is off, which also
    /// keeps OnItemConsumed from doing anything then.
    /// </summary>
    private readonly HashSet<string> _unifiedGoalIds = [];
    /// <summary>
    /// The booster's pointers are replaced as a whole whenever the targets change. External ones
    /// stay until their id is removed or the level is unloaded, whatever the booster does.
    /// </summary>
    private readonly List<(IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer)> _boosterItems = new(DefaultMaxTargets),
        _externalItems = [];
    private IHoleGameConfiguration _holeGameConfiguration = null!;
    private IObjectPool _objectPool = null!;
    private IHoleGameBoosterController _boosterController = null!;
    private IHoleGameGoalBlockersController _goalBlockersController = null!;
    private HoleGameLevelView? _levelView;
    private HoleGameLevelState? _levelState;
    private int _maxTargets = DefaultMaxTargets;

    public HoleGameCompassBoosterView() => _compassItemsHolder = Group(0, 0).Stays().With(this);

    [Inject]
    public void Construct(
        IHoleGameConfiguration holeGameConfiguration, IObjectPool objectPool, IHoleGameBoosterController boosterController,
        IHoleGameGoalBlockersController goalBlockersController) =>
        (_holeGameConfiguration, _objectPool, _boosterController, _goalBlockersController) =
        (holeGameConfiguration, objectPool, boosterController, goalBlockersController);

    public void OnLevelStarted(HoleGameLevelView levelView, HoleGameLevelState levelState)
    {
        _levelView = levelView;
        _levelState = levelState;
        _maxTargets = (int)_boosterController.GetBoosterValue(BoosterType.Compass, "compassMaxIndicators", (long)DefaultMaxTargets);
        _signals.Listen<HoleGameBoosterActivationStateUpdateSignal>(OnBoosterStateChanged, BoosterType.Compass);
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
        _signals.Listen<AddExternalCompassItemSignal>(AddExternalCompassItem);
        _signals.Listen<RemoveExternalCompassItemSignal>(RemoveExternalCompassItem);
        _signals.Listen<ChestBlockerCompletedAnimationSignal>(OnChestOpened);
    }

    /// <summary>
    /// Ends the subscriptions before the view and the state become null, since the handlers use
    /// both without a check. OnDestroy comes here too, possibly after a normal unload, and then
    /// finds the lists already empty.
    /// </summary>
    public void OnLevelUnloaded()
    {
        _signals.End();
        DeactivateBooster();
        Return(_externalItems);
        _levelView = null;
        _levelState = null;
    }

    protected override void OnDestroy() => OnLevelUnloaded();

    private void OnBoosterStateChanged(HoleGameBoosterActivationStateUpdateData data)
    {
        if (data.IsActive)
        {
            CalculateAllGoalItems();
            InitializeCompassItems();
            SoundManager.Instance?.PlaySoundFx(SoundFxType.HiddenRotate, 0, isLooping: false);
        }
        else
            DeactivateBooster();
    }

    /// <summary>
    /// Joins the goals of the blockers with those of the level, then keeps the index of each item
    /// that has such an id and isn't swallowed yet. Level goals that are null are replaced by an
    /// empty set in the state itself.
    /// </summary>
    private void CalculateAllGoalItems()
    {
        _allGoalItems.Clear();
        _unifiedGoalIds.Clear();
        _unifiedGoalIds.UnionWith(_goalBlockersController.GoalTypesHashSet);
        _unifiedGoalIds.UnionWith((_levelState!.Goals ??= []).Keys);
        foreach (var (index, item) in _levelState.Items)
        {
            if (!item.Consumed && _unifiedGoalIds.Contains(item.Id))
                _allGoalItems.Add(index);
        }
    }

    /// <summary>
    /// Adds to _boosterItems without emptying it, so a caller that rebuilds must return the old
    /// pointers first, as PointAnew does.
    /// </summary>
    private void InitializeCompassItems()
    {
        var hole = _levelView!.PlayerView.PlayerPosition;
        // Squared distances give the same order as real ones and save the root. The query runs in
        // the loop below, so it sees the items as they are at that moment.
        var open = _allGoalItems.Where(index => !_levelState!.Items[index].Consumed)
            .OrderBy(index => Vector3.DistanceSquared(_levelView.ItemsView.GetItemCenterByIndex(index), hole));
        foreach (var index in open.Take(_maxTargets))
            Point(
                _boosterItems, new HoleGameCompassBoosterItemDataHandler(_levelView, index), index,
                _holeGameConfiguration.GetConfig(_levelState!.Items[index].Id)?.Thumbnail);
        // Chests come on top of the limit: with 10 items in reach of a limit of 10 and a chest
        // that holds 3 goal items, 13 pointers appear.
        AddUnopenedChestItemsToCompass();
    }

    private void AddUnopenedChestItemsToCompass()
    {
        foreach (var (groupId, chest) in _goalBlockersController.GetAllChestGroups() ?? [])
        {
            var place = GetChestPosition(groupId);
            // A completed chest keeps its pointers until its animation has been shown. A place
            // within 0.00001 of the origin means that no spawn point was found, so there is
            // nothing to point to.
            if (chest is { IsCompleted: true, AnimationShown: true } || place.LengthSquared() < 1e-10f)
                continue;
            foreach (var content in chest.ChestContents ?? [])
            {
                if (!_unifiedGoalIds.Contains(content.ItemId) || _holeGameConfiguration.GetConfig(content.ItemId) is not { } config)
                    continue;
                // Each unit gets its own pointer at the same place. An amount of 3 in group 7
                // gives the ids (Chest, 7, 0) to (Chest, 7, 2).
                for (var i = 0; i < content.Amount; i++)
                    Point(
                        _boosterItems,
                        new HoleGameCompassExternalItemDataHandler((HoleGameBlockerType.Chest, groupId, i), place, shouldShowCursor: true),
                        0, config.Thumbnail);
            }
        }
    }

    /// <summary>Returns the world's origin for a chest without a place.</summary>
    private Vector3 GetChestPosition(int groupId) => _levelView!.SurfaceView.ModularSurfaceView.BlockerGroupsViews
        .GetValueOrDefault(ModularSurfaceType.Chest)?.GetValueOrDefault(groupId)?.OfType<HoleGameChestItemView>()
        .FirstOrDefault(static chest => chest.SpawnPoint != null)?.SpawnPoint!.Position ?? Vector3.Zero;

    /// <summary>Points to the next nearest item if the swallowed one had a pointer.</summary>
    private void OnItemConsumed(int itemIndex, string itemId)
    {
        // Swallowing a goal item without a pointer doesn't change which ones are nearest enough to
        // be shown, so the rebuild is spared. With 14 open goals and a limit of 10, swallowing a
        // shown one leaves 13, of which the nearest 10 are pointed to.
        if (!_unifiedGoalIds.Contains(itemId) || !_boosterItems.Exists(item => item.Pointer.TargetIndex == itemIndex))
            return;
        PointAnew();
    }

    private void PointAnew()
    {
        Return(_boosterItems);
        InitializeCompassItems();
    }

    private void OnChestOpened()
    {
        if (_levelState is not { CompassBoosterActive.Value: true })
            return;
        // The items are collected anew, not just sorted again, so that those added to the level
        // since the activation are found as well.
        CalculateAllGoalItems();
        PointAnew();
    }

    /// <summary>Points to something that has just changed out of sight. The pointer comes in large, since the player is looking elsewhere.</summary>
    private void AddExternalCompassItem(Vector3 targetPosition, Sprite? thumbnail, (HoleGameBlockerType, int) id)
    {
        var before = _externalItems.Count;
        Point(_externalItems, new HoleGameCompassExternalItemDataHandler(id, targetPosition, shouldShowCursor: false), 0, thumbnail);
        // Without the comparison of counts, an empty pool would make this animate an older
        // pointer, or fail on an empty list.
        if (_externalItems.Count > before)
            _ = _externalItems[^1].Pointer.Transform.ScaleTo(1, NewsSeconds).From(new Vector3(NewsSize)).Ease(Ease.InOutCubic);
    }

    private void RemoveExternalCompassItem(Vector3 targetPosition, (HoleGameBlockerType, int) id)
    {
        // The id alone decides; the position isn't compared. If an id was added twice, one call
        // removes the earlier pointer.
        var index = _externalItems.FindIndex(item => item.Target.Id.Equals(id));
        if (index < 0)
            return;
        _objectPool.Return(Pool, _externalItems[index].Pointer.SceneObject);
        _externalItems.RemoveAt(index);
    }

    private void Point(
        List<(IHoleGameCompassItemDataHandler, HoleGameCompassItemView)> items,
        IHoleGameCompassItemDataHandler target, int index, Sprite? thumbnail)
    {
        // Adds nothing when the pool has no pointer to give, so the lists hold no null entries.
        if (GetCompassItemFromPool(index, thumbnail) is { } pointer)
            items.Add((target, pointer));
    }

    private HoleGameCompassItemView? GetCompassItemFromPool(int selectedItem, Sprite? thumbnail)
    {
        if (_objectPool.Get<SceneObject>(Pool, "CompassUITarget")?.Get<HoleGameCompassItemView>() is not { } pointer)
            return null;
        _compassItemsHolder.Add(pointer.SceneObject);
        // A pointer can come back to the pool before its entrance has ended, so its size is set
        // afresh.
        pointer.Transform.LocalScale = Vector3.One;
        pointer.Initialize(selectedItem, thumbnail);
        return pointer;
    }

    private void DeactivateBooster()
    {
        Return(_boosterItems);
        _allGoalItems.Clear();
        _unifiedGoalIds.Clear();
    }

    private void Return<T>(List<(T Target, HoleGameCompassItemView Pointer)> items)
    {
        foreach (var (_, pointer) in items)
        {
            // Pointers that are already destroyed are dropped and not handed back. The list is
            // cleared in either case, so that no pointer goes to the pool twice.
            if (pointer.Alive())
                _objectPool.Return(Pool, pointer.SceneObject);
        }
        items.Clear();
    }
}
