using System.Numerics;
using System.Runtime.InteropServices;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// Points the way to the nearest of the very last goals while none of them is in sight. This works without the
/// booster, and the way leads around the water.
/// </summary>
public sealed partial class HoleGameCompassBoosterView
{
    private const float SecondsBetweenLooks = 0.25f;

    /// <summary>These pointers appear without a request, so they are larger to be noticed.</summary>
    private const float SizeOfLast = 1.3f;

    /// <summary>The distance from the rim to the pointer's middle, as a share of the screen's width.</summary>
    private const float BeyondRim = 0.1f;

    private readonly List<(IHoleGameCompassItemDataHandler Target, HoleGameCompassItemView Pointer)> _lastItems = [];
    private readonly List<Vector3> _lastPlaces = [];
    private LandMap? _land;
    private (int Target, Vector3 Corner) _way;
    private double _nextLook;
    private IReadOnlyList<int> _last = [];

    private void PointToLast(IReadOnlyList<int> items)
    {
        _last = items;
        Return(_lastItems);
        // A pointer to something that is still too large for the hole would only distract from things that fit.
        foreach (var index in Soonest(items))
            Point(
                _lastItems, new HoleGameCompassBoosterItemDataHandler(_levelView!, index), index,
                _holeGameConfiguration.GetConfig(_levelState!.Items[index].Id)?.Thumbnail);
        foreach (var (_, pointer) in _lastItems)
            pointer.Transform.LocalScale = new Vector3(SizeOfLast);
        _nextLook = 0;
    }

    private void PlaceLast(Rect bounds)
    {
        if (_lastItems.Count == 0)
            return;
        // The booster already points to them while it works.
        var isSought = _boosterItems.Count == 0;
        foreach (var (target, _) in _lastItems)
            isSought &= !IsInSight(target.GetTargetPosition(), bounds);
        if (isSought && GameHost.Current.Clock.Now >= _nextLook)
            LookForWay();
        for (var i = 0; i < _lastItems.Count; i++)
        {
            var pointer = _lastItems[i].Pointer;
            pointer.SceneObject.Active = isSought && i == _way.Target;
            if (pointer.SceneObject.Active)
                PointAlongWay(pointer, bounds);
        }
    }

    private void LookForWay()
    {
        _nextLook = GameHost.Current.Clock.Now + SecondsBetweenLooks;
        var player = _levelView!.PlayerView;
        var hole = player.PlayerPosition with { Y = 0 };
        _lastPlaces.Clear();
        foreach (var (target, _) in _lastItems)
            _lastPlaces.Add(target.GetTargetPosition() with { Y = 0 });
        _land?.OpenGates();
        if (_land?.TowardNearest(hole, CollectionsMarshal.AsSpan(_lastPlaces), player.HoleRadius) is { } way)
            _way = (way.Target, way.Place);
        else
        {
            // There is no way if all of them are behind a closed gate, for example.
            var nearest = _lastPlaces.MinBy(place => Vector3.DistanceSquared(place, hole));
            _way = (_lastPlaces.IndexOf(nearest), nearest);
        }
    }

    /// <summary>Places the pointer just beyond the hole's rim, where the player looks, or at the border of the screen if that is nearer.</summary>
    private void PointAlongWay(HoleGameCompassItemView pointer, Rect bounds)
    {
        var (hole, camera, radius) = (_levelView!.PlayerView.PlayerPosition with { Y = 0 }, _levelView.Camera, _levelView.PlayerView.HoleRadius);
        var from = camera.ToScreen(hole);
        // The beginning of the way is never behind the camera, and leads in the same direction.
        var way = camera.ToScreen(Vector3.Lerp(hole, _way.Corner, 0.1f)) - from;
        var (border, rim) = (FollowToBorder(from, way, bounds), camera.ToScreen(hole + Vector3.UnitX * radius).X - from.X);
        var reach = rim + BeyondRim * camera.Upright.Screen.X;
        PlaceAtBorder(pointer, way, from + (border - from) * MathF.Min(reach / MathF.Max(Vector2.Distance(border, from), TooShort), 1));
    }

    private bool IsInSight(Vector3 position, Rect bounds) => IsAhead(position) && bounds.Contains(_levelView!.Camera.ToScreen(position));
}
