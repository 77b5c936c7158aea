using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;

namespace Modules.HoleGame.Runtime.View;

public sealed partial class HoleGameCompassBoosterView
{
    private const float TooShort = 1e-5f;

    /// <summary>Times the radius of the hole.</summary>
    private const float AtRim = 1.8f;

    /// <summary>So much of the screen's width or height is kept free of pointers: other things stand there.</summary>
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
        PlaceLast(screen, bounds);
    }

    private void Place(HoleGameCompassItemView pointer, IHoleGameCompassItemDataHandler target, Vector2 screen, Rect bounds)
    {
        var (camera, position) = (_levelView!.Camera, target.GetTargetPosition());
        // What falls into the hole already has been found, and at its rim the player takes aim: nothing may lie over it there.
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

    private void PlaceAtBorder(HoleGameCompassItemView pointer, Vector2 way, Vector2 place)
    {
        pointer.SetCursorState(false);
        // At rest its tip points down.
        pointer.SetRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X) + MathF.PI / 2));
        pointer.Transform.Position = OnCanvas(place);
    }

    /// <summary>Where the way from the middle to a point crosses the border.</summary>
    public static Vector2 CalculateClampedScreenPoint(Vector2 point, Rect bounds)
    {
        var way = point - bounds.Center;
        if (way.Length() <= TooShort)
            return Vector2.Clamp(point, bounds.Min, bounds.Max);
        var room = bounds.Size / 2 / Vector2.Abs(way);
        return bounds.Center + way * MathF.Min(room.X, room.Y);
    }

    /// <summary>Where a way that begins anywhere leaves the border; what begins outside and leads away stays beside its begin.</summary>
    public static Vector2 FollowToBorder(Vector2 from, Vector2 way, Rect bounds)
    {
        if (way.Length() <= TooShort)
            return Vector2.Clamp(from, bounds.Min, bounds.Max);
        var room = (bounds.Center + new Vector2(MathF.CopySign(bounds.Size.X, way.X), MathF.CopySign(bounds.Size.Y, way.Y)) / 2 - from) / way;
        // Along an axis that the way doesn't follow, it never ends.
        var length = MathF.Min(way.X == 0 ? float.MaxValue : room.X, way.Y == 0 ? float.MaxValue : room.Y);
        return Vector2.Clamp(from + way * MathF.Max(length, 0), bounds.Min, bounds.Max);
    }

    private bool IsAtRim(Vector3 position) =>
        Vector2.Distance(new(position.X, position.Z), new(_levelView!.PlayerView.PlayerPosition.X, _levelView.PlayerView.PlayerPosition.Z)) < _levelView.PlayerView.HoleRadius * AtRim;

    private bool IsAhead(Vector3 position) => Vector3.Dot(position - _levelView!.Camera.Position, _levelView.Camera.Forward) > 0;

    private Vector3 OnCanvas(Vector2 screen) =>
        GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(screen) with { Z = Transform.Position.Z };
}
