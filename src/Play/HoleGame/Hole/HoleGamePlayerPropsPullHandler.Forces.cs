using System.Numerics;
using Nelvora.Core.Maths;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerPropsPullHandler
{
    private const float WeakestPull = 0.01f;

    /// <summary>In radii of the hole: how fast a thing slides off it, and how wide one is that the rim bears on all sides.</summary>
    private const float SlidingSpeed = 8, WidthOverRim = 1.8f;

    /// <summary>How far beyond the rim a thing that doesn't fit comes to rest, as a share of its own width.</summary>
    private const float Beyond = 0.3f;

    /// <summary>A thing that has leant for LongestLean seconds slides in. LeaningSpeed is in radii of the hole per second.</summary>
    private const float LongestLean = 0.4f, LeaningSpeed = 0.6f;

    /// <summary>
    /// In radii of the hole: how near the middle of a thing on its rim is, and how near it is seen if the thing seems to be over the hole.
    /// </summary>
    private const float OnRim = 1.1f, SeenInside = 0.9f;

    /// <summary>In radii of the hole: from how far away the magnet also gets what stands on the other shore.</summary>
    private const float OverWater = 2;

    /// <summary>Below this share of full input, the hole counts as standing still.</summary>
    private const float Moving = 0.1f;

    /// <summary>How long the hole must rest below what waits for that, and how far it may still move in each step.</summary>
    private const float LongEnough = 0.6f, Still = 0.01f;

    private void ApplyForces(HoleGameItemView item, PullItemData data)
    {
        if (item.WaitsForRest)
        {
            WaitForRest(item, data);
            return;
        }
        if (!CanItemFitThroughHole(item))
            SlideToRim(item, data);
        else if (MaySlideIn(item))
            SlideIn(data);
        if (IsMagnetOn && !item.ShouldIgnoreMagnet && !(IsFeasting && PlaysTrick(item)))
        {
            Drag(item, data);
            return;
        }
        if (_isReverseMagnetActive)
            Repel(data);
        if (_isPlayerInTheCorner
            && ConfigOf(item)?.IsHarmful != true
            && MathUtility.IsItemInCorner(_cachedCenterPosition, data.Body.Position, _cachedCornerAngles))
            Drag(item, data);
        else
            Pull(item, data);
    }

    private void WaitForRest(HoleGameItemView item, PullItemData data)
    {
        var isBelow = Flat(data.WorldBounds.Center - _cachedCenterPosition).Length() < OnRim * _holeRadius;
        data.SecondsOfRest = isBelow && _isAtRest ? data.SecondsOfRest + GameHost.Current.Part<PhysicsWorld>().FixedStep : 0;
        item.WaitsForRest = data.SecondsOfRest < LongEnough;
    }

    /// <summary>
    /// True if the thing stands on the rim, or the player sees its middle over the hole. Since the camera looks from the front, a tall thing that
    /// stands in front of the hole covers it, and the player thinks that the hole has passed below the thing.
    /// </summary>
    public bool SeemsOverHole(HoleGameItemView item)
    {
        var box = item.GetWorldBounds();
        if (!MaySlideIn(item) || !StandsOnGround(box))
            return false;
        var (middle, eye) = (box.Center, CameraFollow.UsualOffset);
        var seen = middle - eye * (middle.Y / eye.Y);
        return Flat(middle - _cachedCenterPosition).Length() < OnRim * _holeRadius
            || Flat(seen - _cachedCenterPosition).Length() < SeenInside * _holeRadius;
    }

    /// <summary>True if a thing at the rim may slide in. Harmful things are left alone, so that standing beside them is safe.</summary>
    private bool MaySlideIn(HoleGameItemView item) =>
        !_isReverseMagnetActive && item is { ShouldIgnoreMagnet: false, HasMovementBehavior: false } && ConfigOf(item)?.IsHarmful != true;

    /// <summary>
    /// True if the item plays a trick on the hole. During its celebration, the hole doesn't attract such items: shrinking would spoil it.
    /// </summary>
    private bool PlaysTrick(HoleGameItemView item) => ConfigOf(item)?.powerCapability is { Enabled: true };

    private HoleGameItemConfig? ConfigOf(HoleGameItemView item) => item.ItemId is { } id ? _configuration.GetConfig(id) : null;

    /// <summary>Pulls an item straight down. Falling items are led by the hole itself.</summary>
    private void Pull(HoleGameItemView item, PullItemData data)
    {
        var share = Math.Clamp(ForceApplicationAnimationCurve.Evaluate(data.InRangeTimeCounter), 0, 1);
        var strength = ((_pullStrength - WeakestPull) * share + WeakestPull) * item.PullGravitationMultiplier;
        var falloff = 1 - MathF.Min(data.CachedDistance / _holeRadius, 1);
        data.Body.AddForce(new Vector3(0, -strength * falloff, 0), PullForceMode);
        if (_holeRadius - data.CachedDistance >= MinPullDistance)
            data.InRangeTimeCounter += GameHost.Current.Part<PhysicsWorld>().FixedStep;
    }

    /// <summary>A thing that has leant over the rim for a moment looks as if it had to fall, so it does.</summary>
    private void SlideIn(PullItemData data)
    {
        var way = Flat(_cachedCenterPosition - data.WorldBounds.Center);
        data.SecondsAtRim = way.Length() > _holeRadius ? data.SecondsAtRim + GameHost.Current.Part<PhysicsWorld>().FixedStep : 0;
        if (data.SecondsAtRim > LongestLean)
            Lead(data.Body, BodyPoses.Direction(way) * (LeaningSpeed * _holeRadius));
    }

    /// <summary>
    /// Moves a thing to the rim that is narrower than the hole, but doesn't fit. Nothing bears it where it is, and on the rim it comes to rest.
    /// </summary>
    private void SlideToRim(HoleGameItemView item, PullItemData data)
    {
        var (size, way) = (data.WorldBounds.Size, Flat(data.WorldBounds.Center - _cachedCenterPosition));
        var width = (size.X + size.Z) / 2;
        var left = _holeRadius + Beyond * width - way.Length();
        if (left <= 0 || width >= WidthOverRim * _holeRadius || item.HasMovementBehavior || !StandsAlone(data.WorldBounds))
            return;
        // Things that it meets on its way would fling it off.
        data.Body.Velocity = data.Body.Velocity with { X = 0, Z = 0 };
        Lead(data.Body, WayOff(way) * MathF.Min(SlidingSpeed * _holeRadius, left * 16));
    }

    /// <summary>
    /// Returns the way to the nearest part of the rim. A moving hole parts things to its sides, instead of pushing them along or taking them with it.
    /// </summary>
    private Vector3 WayOff(Vector3 way)
    {
        var asked = playerMovement.MovementAmount;
        if (asked.Length() < Moving)
            return BodyPoses.Direction(way);
        var across = BodyPoses.Direction(new Vector3(asked.Y, 0, -asked.X));
        return Vector3.Dot(way, across) < 0 ? -across : across;
    }

    /// <summary>True if nothing lies on the thing, and it stands on the ground. A pile stands until the hole takes something out of it.</summary>
    private bool StandsAlone(Bounds box)
    {
        var area = GroundArea.Of(box);
        foreach (var other in _inRangeItems.Values)
        {
            if (other.WorldBounds.Min.Y > box.Center.Y && GroundArea.Of(other.WorldBounds).Overlaps(area))
                return false;
        }
        return StandsOnGround(box);
    }

    private static bool StandsOnGround(Bounds box) => box.Min.Y < 0.25f * box.Size.Y;

    private void Drag(HoleGameItemView item, PullItemData data)
    {
        if (_ignoreLargeItems && !CanItemFitThroughHole(item))
            return;
        var way = Flat(_cachedCenterPosition - data.Body.Position);
        var distance = way.Length();
        if (distance >= _magnetPullItemsRadius || data.WorldBounds.Min.Y > MagnetMaxHeight)
            return;
        if (distance < OverWater * _holeRadius && CanItemFitThroughHole(item))
            item.LeaveShore();
        var speed = distance > 0.01f ? (1 - distance / _magnetPullItemsRadius) * MagnetBoosterPullStrength * item.PullGravitationMultiplier : 0;
        if (distance < _downwardFunnelRadius)
        {
            data.Body.AddForce(new Vector3(0, -FunnelSuctionForce * item.PullGravitationMultiplier, 0), PullForceMode);
            speed *= distance / _downwardFunnelRadius;
        }
        Lead(data.Body, BodyPoses.Direction(way) * MathF.Min(speed, MagnetMaxPullSpeed));
    }

    private void Repel(PullItemData data)
    {
        var way = Flat(_cachedCenterPosition - data.Body.Position);
        if (way.Length() < _reverseMagnetItemsRadius && data.WorldBounds.Min.Y <= MagnetMaxHeight)
            Lead(data.Body, -BodyPoses.Direction(way) * _reverseMagnetPullStrength);
    }

    /// <summary>Moves a body without pushing it, so that it stays where it is let go.</summary>
    private static void Lead(Body body, Vector3 velocity) => body.MoveBy(velocity * GameHost.Current.Part<PhysicsWorld>().FixedStep);
}
