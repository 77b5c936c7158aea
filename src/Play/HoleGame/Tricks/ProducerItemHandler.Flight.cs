/*
 * Moves thrown items along a computed path and brings them down. Launch creates an item, takes its
 * body out of the physics and puts a record in the in-flight list; ProcessInFlightItems advances
 * the records and passes finished ones to LandItem. There an ordinary item goes back to the
 * physics with the speed of its flight, while a grenade drops until it touches something and then
 * explodes. The record carries the pooled indicator and trail, which go back to their pools on
 * landing or in Deinitialize.
 */
using Modules.ContentBlocks.Runtime;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>A thrown item on its way.</summary>
public record struct InFlightItem(
    HoleGameItemView ItemView, Vector3 SpawnPosition, Vector3 LandingPosition, float ElapsedTime, float FlightDuration, float ArcAmplitude,
    float StraightPhaseRatio, Vector3 StraightPhaseEndPosition, SceneObject? ActiveIndicator, SceneObject? ActiveTrail, string ProducerItemId)
{
    /// <summary>The flight may begin with a straight part, which is followed by the arc.</summary>
    public readonly Vector3 Position
    {
        get
        {
            var (share, ratio) = (ElapsedTime / FlightDuration, StraightPhaseRatio);
            if (ratio > 0 && share < ratio)
                return Vector3.Lerp(SpawnPosition, StraightPhaseEndPosition, Math.Clamp(share / ratio, 0, 1));
            // Rescales the rest of the flight to 0..1. With a ratio of 0.25, a share of 0.625
            // gives 0.375 / 0.75 = 0.5. A ratio of 1 leaves no room for an arc, so the value is 1
            // and nothing is divided by zero.
            var arc = ratio < 1 ? (share - ratio) / (1 - ratio) : 1;
            // The added height is 0 at both ends, which joins the arc to the straight part, and
            // greatest at arc 0.5, where it is a quarter of ArcAmplitude: 1 for an amplitude of 4.
            return Vector3.Lerp(StraightPhaseEndPosition, LandingPosition, Math.Clamp(arc, 0, 1)) + Vector3.UnitY * (ArcAmplitude * arc * (1 - arc));
        }
    }
}

public sealed partial class ProducerItemHandler
{
    private const string GrenadeExplodeScenarioKey = "Explode";

    private readonly List<InFlightItem> _inFlightItems = [];

    public void ProcessInFlightItems()
    {
        // Runs backwards because RemoveAt shifts the later entries. Each entry is a struct copy,
        // so its new time counts only once it is written back.
        for (var i = _inFlightItems.Count - 1; i >= 0; i--)
        {
            var item = _inFlightItems[i];
            item.ElapsedTime += GameHost.Current.Clock.Delta;
            if (item.ElapsedTime < item.FlightDuration)
            {
                item.ItemView.Body.MovePosition(item.Position);
                _inFlightItems[i] = item;
                continue;
            }
            _inFlightItems.RemoveAt(i);
            LandItem(item).Forget();
        }
    }

    public void Deinitialize()
    {
        // Has to come before the controller is cleared, since CleanupFlightState reaches the items
        // view through it.
        foreach (var item in _inFlightItems)
        {
            ProducerUtils.ReturnIndicator(objectPool, item.ActiveIndicator, item.ProducerItemId);
            ProducerUtils.ReturnTrail(objectPool, item.ActiveTrail, item.ProducerItemId);
            CleanupFlightState(item.ItemView, Vector3.Zero);
        }
        _inFlightItems.Clear();
        _holeGameController = null;
        _surfaceView = null;
        _allProducibleItemIds = [];
    }

    private void Launch(string itemId, Vector3 from, Vector3 landing, ProducerDynamicItemsRules rules, string producerItemId, SceneObject? indicator)
    {
        var view = _holeGameController!
            .CreateExternalItem(itemId, from, Quaternion.Identity, 1, isDynamicItem: true, isInLevelReward: false, isInFlight: true);
        // The physics must not push the item or let it collide while ProcessInFlightItems sets its
        // place.
        view.Body.Kind = BodyKind.Kinematic;
        view.Body.DetectCollisions = false;
        ItemsView?.SetItemFlightExempt(view.ItemIndex, true);
        var path = ProducerUtils.TrajectoryCalculate(from, landing, rules);
        _inFlightItems.Add(new InFlightItem(
            view, from, landing, ElapsedTime: 0, path.FlightDuration, path.ArcAmplitude, path.StraightPhaseRatio, path.StraightPhaseEndPosition,
            indicator, TryAttachTrail(view, rules, producerItemId), producerItemId));
    }

    private SceneObject? TryAttachTrail(HoleGameItemView view, ProducerDynamicItemsRules rules, string producerItemId)
    {
        if (rules.TrailPrefab == null
            || objectPool.Get<SceneObject>(
                ProducerDynamicItemsRules.GetTrailPoolContext(producerItemId), ProducerDynamicItemsRules.TrailElementId) is not { } trail)
            return null;
        // Placed before it gets its parent, because keepPlace holds it where it is at that moment.
        trail.Transform.Position = ItemsView!.GetItemCenterByIndex(view.ItemIndex);
        trail.Transform.Rotation = Quaternion.Identity;
        trail.SetParent(view.SceneObject, keepPlace: true);
        return trail;
    }

    private async Task LandItem(InFlightItem item)
    {
        // Copied, because the field gets another token when the next level starts, while this
        // landing may still be waiting.
        var token = _levelToken;
        if (token.IsCancellationRequested)
            return;
        item.ItemView.Body.MovePosition(item.LandingPosition);
        ProducerUtils.ReturnTrail(objectPool, item.ActiveTrail, item.ProducerItemId);
        // Other items keep the speed they have at the end of the path. A level throw of 4 units
        // along x in 1 s with an amplitude of about 4.9 gives (4, -4.9, 0). Without a straight
        // phase this is exactly the slope of Position at arc 1.
        if (configuration.GetConfig(item.ItemView.ItemId!)?.ProducerCapability?.IsGrenade == true)
            WaitForSurfaceContactAndExplode(item.ItemView).Forget();
        else
            CleanupFlightState(
                item.ItemView,
                (item.LandingPosition - item.SpawnPosition) / item.FlightDuration - Vector3.UnitY * (item.ArcAmplitude / item.FlightDuration));
        try
        {
            await ProducerUtils.PlayIndicatorHideScenarioAsync(item.ActiveIndicator, token);
        }
        finally
        {
            ProducerUtils.ReturnIndicator(objectPool, item.ActiveIndicator, item.ProducerItemId);
        }
    }

    /// <summary>Gives the item back to the physics.</summary>
    private void CleanupFlightState(HoleGameItemView view, Vector3 velocity)
    {
        if (view is { IsInitialized: true })
            Release(view, velocity);
        ItemsView?.SetItemFlightExempt(view.ItemIndex, false);
    }

    private static void Release(HoleGameItemView view, Vector3 velocity)
    {
        view.Body.Kind = BodyKind.Dynamic;
        view.Body.DetectCollisions = true;
        view.Body.Velocity = velocity;
        view.Body.AngularVelocity = Vector3.Zero;
    }

    private async Task WaitForSurfaceContactAndExplode(HoleGameItemView view)
    {
        var (token, index, hasTouched) = (_levelToken, view.ItemIndex, false);
        // Without a holder there is no contact to wait for, and the grenade explodes at once.
        if (view.DynamicItemHolder is { } holder)
        {
            Release(view, Vector3.Zero);
            void Touch() => hasTouched = true;
            holder.OnAnySurfaceContact += Touch;
            try
            {
                await Wait.Until(() => hasTouched || HasGone(view, index), token);
            }
            finally
            {
                holder.OnAnySurfaceContact -= Touch;
            }
        }
        if (!HasGone(view, index))
            await ExplodeGrenade(view, token);
    }

    /// <summary>True if the item has gone. The view of a swallowed one soon belongs to another item.</summary>
    private static bool HasGone(HoleGameItemView view, int index) => !view.Alive() || view.Consumed || !view.IsInitialized || view.ItemIndex != index;

    /// <summary>Lets a grenade explode. Near the hole it costs the level; elsewhere it is only gone.</summary>
    private async Task ExplodeGrenade(HoleGameItemView view, CancellationToken token)
    {
        if (ItemsView is not { } itemsView)
            return;
        // The hit is decided before the explosion is played, so a hole that moves during the
        // scenario changes nothing.
        var (index, isHit) = (view.ItemIndex, IsNearHole(view.Transform.Position, configService.ProducerSettings.ExplosionRadius));
        await view.PlayScenarioAsync(GrenadeExplodeScenarioKey, token);
        if (token.IsCancellationRequested || HasGone(view, index))
            return;
        view.SceneObject.Active = false;
        // Registered before the item is consumed, so that the result is already there when the
        // consumption is handled.
        bombExemptionProvider.RegisterGrenadeConsume(index, isHit);
        itemsView.ConsumeItemManually(index);
    }
}
