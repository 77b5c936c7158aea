using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Modules.HoleGame.Runtime.View;

public sealed partial class HoleGameCompassBoosterView
{
    private const float TooShort = 1e-5f;

    /// <summary>In radii of the hole: nearer things count as being at its rim.</summary>
    private const float AtRim = 1.8f;
    private const float Together = ModularSurfaceConst.UnitSize * 0.6f;

    /// <summary>How much of the screen's width or height is kept free of pointers, in percent, because other things are there.</summary>
    public float _screenMarginPercentX { get; set; } = 9;
    public float _screenMarginPercentBottomY { get; set; } = 15;
    public float _screenMarginPercentTopY { get; set; } = 19;

    public void AfterFrame()
    {
        if (_levelView == null || _boosterItems.Count + _externalItems.Count + _lastItems.Count == 0)
            return;
        var screen = _levelView.Camera.Screen;
        var margin = new Vector2(_screenMarginPercentX, _screenMarginPercentBottomY) / 100 * screen;
        var bounds = Rect.Between(margin, new Vector2(screen.X - margin.X, screen.Y * (1 - _screenMarginPercentTopY / 100)));
        foreach (var (target, pointer) in _boosterItems)
            Place(pointer, target, screen, bounds);
        foreach (var (target, pointer) in _externalItems)
            Place(pointer, target, screen, bounds);
        Gather(_boosterItems);
        Gather(_externalItems);
        PlaceLast(bounds);
    }

    private void Place(HoleGameCompassItemView pointer, IHoleGameCompassItemDataHandler target, Vector2 screen, Rect bounds)
    {
        var (camera, position) = (_levelView!.Camera, target.GetTargetPosition());
        // A thing that falls into the hole has been found, and at the hole's rim the player takes aim, so no pointer may cover either.
        pointer.SceneObject.Active = position.Y >= 0 && !(target.ShouldShowCursor && IsAtRim(position));
        if (!pointer.SceneObject.Active)
            return;
        var (place, isAhead) = (camera.ToScreen(position), IsAhead(position));
        if (isAhead && bounds.Contains(place) && target.ShouldShowCursor)
        {
            pointer.Transform.Position = OnCanvas(place);
            pointer.SetRotation(Quaternion.Identity);
            pointer.SetCursorState(true);
            return;
        }
        place = isAhead ? place : screen - place;
        PlaceAtBorder(pointer, place - screen / 2, CalculateClampedScreenPoint(place, bounds));
    }

    /// <summary>
    /// Uses one pointer for things that lie together or in the same direction, since several would hide the things or each other. While some things
    /// of a kind are in sight, no pointer at the border shows the way to the rest: it would lie on what the player is looking for.
    /// </summary>
    private static void Gather(List<(IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer)> items)
    {
        Span<int> counts = stackalloc int[items.Count];
        for (var i = 0; i < items.Count; i++)
        {
            if (!items[i].Pointer.SceneObject.Active)
                continue;
            counts[i] = 1;
            for (var first = 0; first < i; first++)
            {
                if (counts[first] == 0 || !IsTogether(items[first], items[i]))
                    continue;
                (counts[i], counts[first]) = (0, counts[first] + 1);
                var (leader, other) = (items[first].Pointer.Transform, items[i].Pointer.Transform.Position);
                if (items[first].Pointer.IsInCursorMode)
                    leader.Position = leader.Position with
                    {
                        X = float.Lerp(leader.Position.X, other.X, 1f / counts[first]),
                        Y = MathF.Max(leader.Position.Y, other.Y),
                    };
                break;
            }
        }
        for (var i = 0; i < items.Count; i++)
            items[i].Pointer.Count = items[i].Pointer.IsInCursorMode || !IsInSight(items, items[i].Pointer.Thumbnail) ? counts[i] : 0;
    }

    private static bool IsInSight(List<(IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer)> items, Sprite? kind) =>
        kind != null && items.Exists(item => item.Pointer.SceneObject.Active && item.Pointer.IsInCursorMode && item.Pointer.Thumbnail == kind);

    private static bool IsTogether(
        (IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer) one,
        (IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer) other) =>
        one.Pointer.IsInCursorMode == other.Pointer.IsInCursorMode
        && (one.Pointer.IsInCursorMode
            ? Vector3.Distance(one.Target.GetTargetPosition(), other.Target.GetTargetPosition()) < Together
            : one.Pointer.Thumbnail == other.Pointer.Thumbnail && one.Pointer.Overlaps(other.Pointer));

    private void PlaceAtBorder(HoleGameCompassItemView pointer, Vector2 way, Vector2 place)
    {
        pointer.SetCursorState(false);
        // Without a rotation, its tip points down.
        pointer.SetRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X) + MathF.PI / 2));
        pointer.Transform.Position = OnCanvas(place);
    }

    /// <summary>Returns where the way from the middle to a point crosses the border.</summary>
    public static Vector2 CalculateClampedScreenPoint(Vector2 point, Rect bounds)
    {
        var way = point - bounds.Center;
        if (way.Length() <= TooShort)
            return Vector2.Clamp(point, bounds.Min, bounds.Max);
        var room = bounds.Size / 2 / Vector2.Abs(way);
        return bounds.Center + way * MathF.Min(room.X, room.Y);
    }

    /// <summary>Returns where a line leaves the border. A line that starts outside and leads away stays at the border next to its start.</summary>
    public static Vector2 FollowToBorder(Vector2 from, Vector2 way, Rect bounds)
    {
        if (way.Length() <= TooShort)
            return Vector2.Clamp(from, bounds.Min, bounds.Max);
        var room = (bounds.Center + new Vector2(MathF.CopySign(bounds.Size.X, way.X), MathF.CopySign(bounds.Size.Y, way.Y)) / 2 - from) / way;
        // If the way doesn't move along an axis, it never reaches a border on that axis.
        var length = MathF.Min(way.X == 0 ? float.MaxValue : room.X, way.Y == 0 ? float.MaxValue : room.Y);
        return Vector2.Clamp(from + way * MathF.Max(length, 0), bounds.Min, bounds.Max);
    }

    private bool IsAtRim(Vector3 position) =>
        Vector2.Distance(new(position.X, position.Z), new(_levelView!.PlayerView.PlayerPosition.X, _levelView.PlayerView.PlayerPosition.Z))
        < _levelView.PlayerView.HoleRadius * AtRim;

    private bool IsAhead(Vector3 position) => Vector3.Dot(position - _levelView!.Camera.Position, _levelView.Camera.Forward) > 0;

    private Vector3 OnCanvas(Vector2 screen) =>
        GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(screen) with { Z = Transform.Position.Z };
}
