/*
 * Waits for a chest's opening animation to complete, then creates its contents as dynamic items
 * that leap out and land around it. OnChestOpened starts SpawnChestContentsAsync, which creates
 * the items in batches and starts a Leap for each, while MonitorVelocityAsync limits the speed of
 * those already listed. These tasks share a list of item indices and one cancellation token per
 * level, which DeinitializeLevel cancels. Recovery is blocked from the first item until some
 * seconds after the last was created.
 */
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Lets the contents of an opened chest jump out of it.</summary>
public sealed class HoleGameChestController(
    IHoleGameGoalBlockersController goalBlockersController, Lazy<IHoleGameConfiguration> configuration,
    IHoleGameRecoveryController recoveryController, ITimeBaseLevelTimerController timerController, ILogger logger) : IHoleGameService, IDisposable
{
    private const float ScaleAnimationDuration = 0.9f, MaxVelocity = 5, MonitorDuration = 3, RecoveryBlockDuration = 3, InitialScale = 0.01f;
    private const int ItemsPerFrameBatch = 10;

    /// <summary>Items leap out of the chest one by one, but quickly enough that the last one is out before the chest disappears.</summary>
    private const float BetweenLeaps = 0.025f, LongestWait = 0.9f, LeapSeconds = 0.42f, LeapHeight = 3.6f, Nearest = 2.4f, Farthest = 5.4f;

    private readonly Listeners _signals = new();
    private HoleGameLevelState? _levelState;
    private HoleGameModularSurfaceView? _surfaceView;
    private IHoleGameController? _holeGameController;
    /// <summary>
    /// Exists only during a level whose layout has surface blockers; OnChestOpened takes null as a
    /// sign to do nothing.
    /// </summary>
    private CancellationTokenSource? _levelCancellationTokenSource;

    /// <summary>
    /// The loops below add this once per frame, so they rely on it being the time of one frame, not
    /// a running total.
    /// </summary>
    private float Played => timerController.SecondsPlayed;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        _holeGameController = holeGameController;
        if (layout.ModularSurfaceData?.SurfacesBlockers == null)
            return;
        _signals.Listen<GoalBlockerShowCompletedAnimationSignal>(OnChestOpened);
        _signals.Listen<HoleGameLevelStartedSignal>(OnLevelStarted);
        EndSpawns();
        _levelCancellationTokenSource = new CancellationTokenSource();
    }

    public void DeinitializeLevel()
    {
        _holeGameController = null;
        _surfaceView = null;
        _levelState = null;
        _signals.End();
        EndSpawns();
    }

    public void Dispose() => _levelCancellationTokenSource?.Dispose();

    private void EndSpawns()
    {
        // Cancelling comes before disposing, because a disposed source can't be cancelled any
        // more. With no source, nothing happens.
        _levelCancellationTokenSource?.Cancel();
        _levelCancellationTokenSource?.Dispose();
        _levelCancellationTokenSource = null;
    }

    /// <summary>
    /// StartLevel is too early for this, since the services start before the level view is created.
    /// </summary>
    private void OnLevelStarted(HoleGameLevelState state) => _surfaceView = _holeGameController?.LevelView?.SurfaceView.ModularSurfaceView;

    private void OnChestOpened(HoleGameBlockerType blockerType, int groupId)
    {
        // The token is taken once, so the spawning stays bound to this level even if another one
        // starts meanwhile.
        if (blockerType != HoleGameBlockerType.Chest || _levelCancellationTokenSource is not { Token: var token }
            || goalBlockersController.GetGoalBlockerGroupData(blockerType, groupId)?.ChestContents is not { } contents)
            return;
        var place = GetChestPosition(groupId);
        _holeGameController?.LevelView?.PlayerView.Glance(place);
        SpawnChestContentsAsync(contents, place, token).Forget();
    }

    /// <summary>
    /// Takes the first chest view of the group that has a spawn point. If the surface, the group or
    /// the point is missing, the items leap from the origin.
    /// </summary>
    private Vector3 GetChestPosition(int groupId) =>
        _surfaceView?.BlockerGroupsViews.GetValueOrDefault(ModularSurfaceType.Chest)?.GetValueOrDefault(groupId)
            ?.OfType<HoleGameChestItemView>().FirstOrDefault(chest => chest.SpawnPoint != null)?.SpawnPoint?.Position ?? Vector3.Zero;

    private async Task SpawnChestContentsAsync(List<ChestContentItemData> contents, Vector3 chestPosition, CancellationToken token)
    {
        if (_levelState == null || contents.Count == 0)
            return;
        // A level that broke off now would come back with its items in mid-air.
        recoveryController.SetRecoveryBlock(true);
        try
        {
            var monitoredItems = new List<int>();
            // Starts with an empty list that fills up while it runs, so its 3 seconds count from
            // here, not from each item's landing.
            MonitorVelocityAsync(monitoredItems, token).Forget();
            // 20 items keep the usual 0.025 s, and the last waits 19 * 0.025 = 0.475 s. For 60
            // items the gap shrinks to 0.9 / 60 = 0.015 s, and the last waits 0.885 s. If all
            // amounts are 0, the division gives infinity and the usual gap is taken.
            var (spawned, between) = (0, MathF.Min(BetweenLeaps, LongestWait / contents.Sum(static content => content.Amount)));
            foreach (var itemId in contents.SelectMany(content => Enumerable.Repeat(content.ItemId, content.Amount)))
            {
                TrySpawnItem(itemId, chestPosition, monitoredItems, between * spawned, token);
                // Spreads the creation over frames: 25 items come as 10, 10 and 5. Items that
                // failed count too.
                if (++spawned % ItemsPerFrameBatch == 0)
                    await Wait.NextFrame(token);
            }
            // All items have been tried by now, but late ones may still be waiting for their leap.
            SignalBus.Get<ChestBlockerCompletedAnimationSignal>().Invoke();
            // The last item lands at most about 0.9 + 0.42 = 1.32 s of play after its creation, so
            // 3 s also leave it time to settle.
            for (var passed = 0f; passed < RecoveryBlockDuration; passed += Played)
                await Wait.NextFrame(token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"failed to spawn chestContents, {error}", "chestBlocker");
        }
        finally
        {
            // Runs after success, error and cancellation alike, so that a level ending midway
            // doesn't leave recovery blocked.
            recoveryController.SetRecoveryBlock(false);
        }
    }

    /// <summary>An item that can't be shown must not keep the others in the chest.</summary>
    private void TrySpawnItem(string itemId, Vector3 spawnPosition, List<int> monitoredItems, float wait, CancellationToken token)
    {
        try
        {
            SpawnItemWithAnimation(itemId, spawnPosition, monitoredItems, wait, token);
        }
        catch (Exception error)
        {
            logger.Error($"{itemId} stays in its chest: {error}", "chestBlocker");
        }
    }

    private void SpawnItemWithAnimation(string itemId, Vector3 spawnPosition, List<int> monitoredItems, float wait, CancellationToken token)
    {
        if (!configuration.Value.TryGetConfig(itemId, out var config) || _holeGameController is not { } level)
            return;
        var isReward = config?.InLevelRewardCapability is { Enabled: true };
        var view = level.CreateExternalItem(itemId, spawnPosition, Quaternion.Identity, 1, isDynamicItem: true, isReward, isInFlight: false);
        // The count is read before the item joins the list, so the first one gets number 0.
        Leap(view, LandingOf(monitoredItems.Count, spawnPosition), wait, token).Forget();
        monitoredItems.Add(view.ItemIndex);
    }

    /// <summary>
    /// Returns the place where an item lands. Each has its own direction, and some leap farther than others, so that
    /// they lie around the chest, not on a heap.
    /// </summary>
    private Vector3 LandingOf(int number, Vector3 chest)
    {
        const float goldenAngle = 2.39996f, goldenShare = 0.618034f;
        var (sin, cos) = MathF.SinCos(number * goldenAngle);
        // Each number turns by about 137.5 degrees and shifts the distance by 0.618 of the range,
        // wrapping at 1. Number 0 lands 2.4 away, number 1 at 2.4 + 3 * 0.618 = 4.25 and number 2
        // at 3.11.
        var way = new Vector3(sin, 0, cos) * float.Lerp(Nearest, Farthest, number * goldenShare % 1);
        var (ground, place) = (chest with { Y = 0.1f }, chest with { Y = 0.1f } + way);
        // Without a surface view the place counts as valid. An invalid one is pulled in to 1.2
        // from the chest in the same direction; the length is at least 2.4, so the division is
        // sound.
        return _surfaceView?.IsValidPosition(place) != false ? place : ground + way * (Nearest / 2 / way.Length());
    }

    /// <summary>Lets an item leap in an arc, with nothing in its way. It bounces where it lands.</summary>
    private async Task Leap(HoleGameItemView view, Vector3 landing, float wait, CancellationToken token)
    {
        // The index and the items view are kept from the start, because the final block needs them
        // even if the level has been removed by then.
        var (index, from, body, items) = (view.ItemIndex, view.Transform.Position, view.Body, _holeGameController?.LevelView?.ItemsView);
        var swelling = view.Appear(InitialScale, ScaleAnimationDuration, wait);
        body.Kind = BodyKind.Kinematic;
        body.DetectCollisions = false;
        items?.SetItemFlightExempt(index, true);
        try
        {
            // Time starts below zero, so the item stays at its starting point until its wait is
            // over. Swallowing or removing it ends the loop early.
            for (var passed = -wait; passed < LeapSeconds && IsStill(); passed += Played)
            {
                swelling.IsPaused = !timerController.IsTimerActive.Value;
                var share = MathF.Max(passed, 0) / LeapSeconds;
                // The factor 4 * share * (1 - share) is 0 at both ends and 1 halfway, so the item
                // rises 2.7 above the straight line at a quarter of the way and 3.6 at the middle.
                body.MovePosition(Vector3.Lerp(from, landing, share) + Vector3.UnitY * (LeapHeight * 4 * share * (1 - share)));
                await Wait.NextFrame(token);
            }
        }
        finally
        {
            // If the view is gone or shows another item, its body must not be touched; the flight
            // exemption is lifted either way.
            if (IsStill())
            {
                body.Kind = BodyKind.Dynamic;
                body.DetectCollisions = true;
                body.Velocity = Vector3.UnitY * 2;
            }
            swelling.IsPaused = false;
            items?.SetItemFlightExempt(index, false);
        }

        bool IsStill() => view.Alive() && view is { IsInitialized: true, Consumed: false } && view.ItemIndex == index;
    }

    /// <summary>The new items push each other apart. Their speed is limited, so that none is shot across the board.</summary>
    private async Task MonitorVelocityAsync(List<int> monitoredItems, CancellationToken token)
    {
        for (var passed = 0f; passed < MonitorDuration && _holeGameController?.LevelView?.ItemsView is { } itemsView; passed += Played)
        {
            // There is no await inside this loop, so the spawning can't add to the list between
            // two of its steps on the same thread.
            foreach (var index in monitoredItems)
            {
                if (itemsView.GetSpawnedItem(index) is not { IsInitialized: true, IsPhysicsActive: true, Body: var body })
                    continue;
                // Keeps the direction and cuts the length: (6, 8, 0) becomes (3, 4, 0). A speed
                // above the limit can't be zero, so it can be normalized.
                if (body.Velocity.Length() > MaxVelocity)
                    body.Velocity = Vector3.Normalize(body.Velocity) * MaxVelocity;
                if (body.AngularVelocity.Length() > MaxVelocity)
                    body.AngularVelocity = Vector3.Normalize(body.AngularVelocity) * MaxVelocity;
            }
            await Wait.NextFrame(token);
        }
    }
}
