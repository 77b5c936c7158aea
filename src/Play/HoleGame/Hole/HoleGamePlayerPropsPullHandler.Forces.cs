using Nelvora.Core.Maths;
using Nelvora.Engine;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerPropsPullHandler
{
    private const float WeakestPull = 0.01f;

    /// <summary>
    /// In radii of the hole: how near the middle of a thing on its rim is, and how near it is seen if the thing seems to be over the hole.
    /// </summary>
    private const float OnRim = 1.1f, SeenInside = 0.9f;

    private void ApplyForces(HoleGameItemView item, PullItemData data)
    {
        if (IsMagnetOn && !item.ShouldIgnoreMagnet)
        {
            Drag(item, data);
            return;
        }
        if (_isReverseMagnetActive)
            Repel(data);
        if (_isPlayerInTheCorner && MathUtility.IsItemInCorner(_cachedCenterPosition, data.Body.Position, _cachedCornerAngles))
            Drag(item, data);
        else
            Pull(item, data);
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

    private static bool StandsOnGround(Bounds box) => box.Min.Y < 0.25f * box.Size.Y;

    private void Drag(HoleGameItemView item, PullItemData data)
    {
        if (_ignoreLargeItems && !CanItemFitThroughHole(item))
            return;
        var way = Flat(_cachedCenterPosition - data.Body.Position);
        var distance = way.Length();
        if (distance >= _magnetPullItemsRadius || data.WorldBounds.Min.Y > MagnetMaxHeight)
            return;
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
