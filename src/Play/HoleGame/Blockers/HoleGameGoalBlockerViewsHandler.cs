/*
 * Ties the pieces of gates and chests to their groups and decides when a finished group opens.
 * Pieces are registered through AddBlockerView first; then Initialize picks one indicator per
 * group and listens for completed groups. A completed group opens at once if its indicator is in
 * view. Otherwise it waits in _completedBlockers with a compass pointer to it, and EachFrame looks
 * again at intervals. ShowCompleted plays the pieces' scenarios and then announces the opening,
 * which makes the indicator leave and the pointer go.
 */
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Signals;
using Group = (Modules.HoleGame.Runtime.Data.HoleGameBlockerType Type, int Id);

namespace Modules.HoleGame.Runtime.Blockers;

/// <summary>Gives each group of blockers one counter, and opens the group only when the player can see it.</summary>
public sealed class HoleGameGoalBlockerViewsHandler : Component, IEachFrame
{
    private readonly Listeners _signals = new();
    /// <summary>
    /// Keeps the order in which groups were added, which decides the piece that
    /// GetBlockerIndicatorView returns.
    /// </summary>
    private readonly OrderedDictionary<Group, List<HoleGameGoalBlockerView>> _goalBlockerViews = [];
    private readonly Dictionary<Group, HoleGameGoalBlockerIndicatorView> _indicatorViews = [];

    /// <summary>Completed groups that wait until the player can see them.</summary>
    private readonly List<Group> _completedBlockers = [];
    private IHoleGameGoalBlockersController _goalBlockersController = null!;
    private BoardCamera? _camera;
    private int _framesWaited;

    /// <summary>A counter at the very edge of the picture can't be seen well, so its box is made smaller by this much.</summary>
    public float CameraViewBuffer { get; init; } = 5;
    public int CheckIntervalInFrames { get; init; } = 5;

    [Inject]
    public void Construct(IHoleGameGoalBlockersController goalBlockersController) => _goalBlockersController = goalBlockersController;

    public void AddBlockerView(HoleGameGoalBlockerView view, HoleGameBlockerType blockerType, int blockerGroupId)
    {
        if (!_goalBlockerViews.TryGetValue((blockerType, blockerGroupId), out var views))
            _goalBlockerViews.Add((blockerType, blockerGroupId), views = []);
        views.Add(view);
        // A piece of a group that was already seen open is hidden at once, so its scenario need
        // not play again.
        if (DataOf((blockerType, blockerGroupId)) is { IsCompleted: true, AnimationShown: true })
            view.SceneObject.Active = false;
    }

    /// <summary>
    /// Needs the pieces to be added first, because the groups are walked just once here. A group
    /// added later gets no indicator, and IsInView is then false for it.
    /// </summary>
    public void Initialize(BoardCamera camera)
    {
        _camera = camera;
        foreach (var (group, views) in _goalBlockerViews)
        {
            // The first piece with an indicator serves the whole group. Groups without an
            // indicator or data, or already seen open, are skipped.
            if (views.Find(view => view.BlockerIndicatorView != null) is not { BlockerIndicatorView: { } indicator } view
                || DataOf(group) is not { } data || data is { IsCompleted: true, AnimationShown: true })
                continue;
            // Takes out the turn about the upright axis, so that the sign faces the same way
            // however its gate stands.
            if (view.BlockerIndicatorPivot is { Transform: var pivot })
                pivot.Rotation = Angles.Turn(Angles.Of(pivot.Rotation) with { Y = 0 });
            indicator.Initialize(data);
            _indicatorViews.Add(group, indicator);
        }
        _signals.Listen<GoalBlockerProgressCompletedSignal>(OnCompleted);
    }

    /// <summary>Called when the floor is removed.</summary>
    public void Dispose()
    {
        _goalBlockerViews.Clear();
        _completedBlockers.Clear();
        // Some indicators may already be destroyed. OnDestroy runs this method too, and a second
        // run finds the collections empty.
        foreach (var indicator in _indicatorViews.Values.Where(indicator => indicator.Alive()))
            indicator.SceneObject.Destroy();
        _indicatorViews.Clear();
        _signals.End();
    }

    /// <summary>
    /// Returns the piece that carries the indicator, not the indicator itself, from the first added
    /// group of this type that has one, or null.
    /// </summary>
    public HoleGameGoalBlockerView? GetBlockerIndicatorView(HoleGameBlockerType blockerType)
    {
        foreach (var (group, views) in _goalBlockerViews)
        {
            if (group.Type == blockerType && views.Find(view => view.BlockerIndicatorView != null) is { } found)
                return found;
        }
        return null;
    }

    public void EachFrame()
    {
        // Frames count only while a group waits. With an interval of 5, every fifth such frame
        // looks at the groups.
        if (_completedBlockers.Count == 0 || ++_framesWaited % CheckIntervalInFrames != 0)
            return;
        // Going backwards, a removal doesn't shift the entries still to be checked. The entry is
        // removed before the opening starts, so that a later check can't start it again.
        for (var i = _completedBlockers.Count - 1; i >= 0; i--)
        {
            var group = _completedBlockers[i];
            if (!IsInView(group))
                continue;
            _completedBlockers.RemoveAt(i);
            ShowCompleted(group).Forget();
        }
    }

    protected override void OnDestroy() => Dispose();

    private HoleGameGoalBlockerGroupData? DataOf(Group group) => _goalBlockersController.GetGoalBlockerGroupData(group.Type, group.Id);

    private void OnCompleted(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        var group = (blockerType, blockerGroupId);
        // The pieces stop nudging right away, even if the group opens much later.
        foreach (var view in _goalBlockerViews.GetValueOrDefault(group) ?? [])
            view.SetBlockerCompleted();
        if (IsInView(group))
        {
            ShowCompleted(group).Forget();
            return;
        }
        // The view test and the compass both need the indicator's place, so a group without one is
        // not queued.
        if (!_indicatorViews.TryGetValue(group, out var indicator) || DataOf(group) is not { } data)
            return;
        _completedBlockers.Add(group);
        SignalBus.Get<AddExternalCompassItemSignal>().Invoke(
            indicator.Transform.Position, indicator.BlockerTargetSprite ?? data.BlockerTargetSprite, group);
    }

    private async Task ShowCompleted(Group group)
    {
        // All pieces start together, and the wait lasts until the slowest piece that asks to be
        // waited for is done. This component may be gone by then, so it is checked before anything
        // is announced.
        await Task.WhenAll((_goalBlockerViews.GetValueOrDefault(group) ?? []).ConvertAll(view => view.ShowCompletedProgressAnimation()));
        if (!this.Alive())
            return;
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(group.Type, group.Id);
        if (_indicatorViews.TryGetValue(group, out var indicator))
            SignalBus.Get<RemoveExternalCompassItemSignal>().Invoke(indicator.Transform.Position, group);
    }

    private bool IsInView(Group group)
    {
        // Without a camera, as before Initialize, or without an indicator there is nothing to
        // test, and the group counts as out of sight.
        if (_camera is not { } camera || !_indicatorViews.TryGetValue(group, out var indicator))
            return false;
        var bounds = indicator.GetViewBounds();
        return new Frustum(camera.ViewProjection).Sees(bounds with { Size = bounds.Size - new Vector3(CameraViewBuffer) });
    }
}
