using System.Numerics;
using Nelvora.Engine;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The very last goals are pointed to without the booster: those in sight, or else the nearest.</summary>
public sealed partial class HoleGameCompassBoosterView
{
    private readonly List<(IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer)> _lastItems = [];

    private void PointToLast(IReadOnlyList<int> items)
    {
        Return(_lastItems);
        foreach (var index in items)
            Point(_lastItems, new HoleGameCompassBoosterItemDataHandler(_levelView!, index), index, _holeGameConfiguration.GetConfig(_levelState!.Items[index].Id)?.Thumbnail);
    }

    private void PlaceLast(Vector2 screen, Rect bounds)
    {
        var (hole, nearest, isAnyInSight) = (_levelView!.PlayerView.PlayerPosition, float.MaxValue, false);
        foreach (var (target, _) in _lastItems)
        {
            nearest = MathF.Min(nearest, Vector3.DistanceSquared(target.GetTargetPosition(), hole));
            isAnyInSight |= IsInSight(target.GetTargetPosition(), bounds);
        }
        foreach (var (target, pointer) in _lastItems)
        {
            var place = target.GetTargetPosition();
            // While the booster works, it points to them.
            pointer.SceneObject.Active = _boosterItems.Count == 0 && (isAnyInSight ? IsInSight(place, bounds) : Vector3.DistanceSquared(place, hole) <= nearest);
            if (pointer.SceneObject.Active)
                Place(pointer, target, screen, bounds);
        }
    }

    private bool IsInSight(Vector3 position, Rect bounds) => IsAhead(position) && bounds.Contains(_levelView!.Camera.ToScreen(position));
}
