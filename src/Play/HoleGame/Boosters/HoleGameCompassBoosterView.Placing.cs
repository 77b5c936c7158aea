/*
 * Places the compass pointers on the screen after each frame. AfterFrame works out the free area
 * once and hands each booster and external target to Place, which puts the pointer over a visible
 * target or, through PlaceAtBorder, at the edge of that area, turned toward the target. The
 * arithmetic is in screen points with Y going up, and OnCanvas converts the result at the end.
 */
using Nelvora.Engine;

namespace Modules.HoleGame.Runtime.View;

public sealed partial class HoleGameCompassBoosterView
{
    private const float TooShort = 1e-5f;

    /// <summary>How much of the screen's width or height is kept free of pointers, in percent, because other things are there.</summary>
    public float _screenMarginPercentX { get; set; } = 9;
    public float _screenMarginPercentBottomY { get; set; } = 15;
    public float _screenMarginPercentTopY { get; set; } = 19;

    public void AfterFrame()
    {
        if (_levelView == null || _boosterItems.Count + _externalItems.Count == 0)
            return;
        var screen = _levelView.Camera.Screen;
        // A screen of 1000 by 2000 with the default margins leaves 90 to 910 across and 300 to
        // 1620 upward.
        var margin = new Vector2(_screenMarginPercentX, _screenMarginPercentBottomY) / 100 * screen;
        var bounds = Rect.Between(margin, new Vector2(screen.X - margin.X, screen.Y * (1 - _screenMarginPercentTopY / 100)));
        foreach (var (target, pointer) in _boosterItems)
            Place(pointer, target, screen, bounds);
        foreach (var (target, pointer) in _externalItems)
            Place(pointer, target, screen, bounds);
    }

    private void Place(HoleGameCompassItemView pointer, IHoleGameCompassItemDataHandler target, Vector2 screen, Rect bounds)
    {
        var (camera, position) = (_levelView!.Camera, target.GetTargetPosition());
        var (place, isAhead) = (camera.ToScreen(position), IsAhead(position));
        if (isAhead && bounds.Contains(place) && target.ShouldShowCursor)
        {
            pointer.Transform.Position = OnCanvas(place);
            pointer.SetRotation(Quaternion.Identity);
            pointer.SetCursorState(true);
            return;
        }
        // A point behind the camera is projected mirrored through the middle, so it is mirrored
        // back. A visible target that allows no cursor also gets here and is pushed out to the
        // border.
        place = isAhead ? place : screen - place;
        PlaceAtBorder(pointer, place - screen / 2, CalculateClampedScreenPoint(place, bounds));
    }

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
        // Near the middle there is no direction to follow, and the division below would have no
        // usable result.
        if (way.Length() <= TooShort)
            return Vector2.Clamp(point, bounds.Min, bounds.Max);
        // The side reached first decides. With half sizes 410 and 660 and a way of (820, 330), the
        // shares are 0.5 and 2, so the point lies half the way out, at (410, 165) from the middle.
        // A zero component gives infinity and loses.
        var room = bounds.Size / 2 / Vector2.Abs(way);
        return bounds.Center + way * MathF.Min(room.X, room.Y);
    }

    private bool IsAhead(Vector3 position) => Vector3.Dot(position - _levelView!.Camera.Position, _levelView.Camera.Forward) > 0;

    /// <summary>
    /// Keeps this view's own depth, so that the conversion moves pointers only across the canvas.
    /// </summary>
    private Vector3 OnCanvas(Vector2 screen) =>
        GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(screen) with { Z = Transform.Position.Z };
}
