using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// Points the way to the nearest thing of each kind that is still missing while none of them is in sight. This works without the
/// booster, and the ways lead around the water.
/// </summary>
public sealed partial class HoleGameCompassBoosterView
{
    private const float SecondsBetweenLooks = 0.25f;

    /// <summary>These pointers appear without a request, so they are larger to be noticed.</summary>
    private const float SizeOfLast = 1.3f;

    /// <summary>The distance from the rim to the pointer's middle, as a share of the screen's width.</summary>
    private const float BeyondRim = 0.1f;

    private readonly List<(MissingKind Target, HoleGameCompassItemView Pointer)> _lastItems = [];
    private LandMap? _land;
    private double _nextLook;
    private IReadOnlyList<int> _last = [];

    private void PointToLast(IReadOnlyList<int> items)
    {
        _last = items;
        Return(_lastItems);
        // A pointer to something that is still too large for the hole would only distract from things that fit. All that a bonus level
        // asks for is one kind.
        var kinds = Soonest(items).GroupBy(index => _levelState!.IsBonusLevel ? "" : _levelState.Items[index].Id);
        foreach (var kind in kinds.OrderByDescending(static kind => kind.Count()))
        {
            var nearest = kind.First();
            if (GetCompassItemFromPool(nearest, _holeGameConfiguration.GetConfig(_levelState!.Items[nearest].Id)?.Thumbnail) is not { } pointer)
                continue;
            pointer.Transform.LocalScale = new Vector3(SizeOfLast);
            _lastItems.Add((new([.. kind.Take(_maxTargets)]), pointer));
        }
        _nextLook = 0;
    }

    private void PlaceLast(Rect bounds)
    {
        if (_lastItems.Count == 0)
            return;
        // The booster already points to them while it works.
        var isSought = _boosterItems.Count == 0;
        foreach (var (kind, _) in _lastItems)
            isSought &= !kind.Things.Exists(index => IsInSight(_levelView!.ItemsView.GetItemCenterByIndex(index), bounds));
        if (isSought && GameHost.Current.Clock.Now >= _nextLook)
            LookForWays();
        for (var i = 0; i < _lastItems.Count; i++)
        {
            var (kind, pointer) = _lastItems[i];
            pointer.SceneObject.Active = isSought && kind.Corner != null;
            if (!pointer.SceneObject.Active)
                continue;
            PointAlongWay(pointer, kind.Corner!.Value, bounds);
            // Whoever goes where most things are sees where the way to the others turns off.
            pointer.SceneObject.Active = !_lastItems.Take(i).Any(other => other.Pointer.SceneObject.Active && other.Pointer.Overlaps(pointer));
        }
    }

    private void LookForWays()
    {
        _nextLook = GameHost.Current.Clock.Now + SecondsBetweenLooks;
        var player = _levelView!.PlayerView;
        var hole = player.PlayerPosition with { Y = 0 };
        _land?.OpenGates();
        foreach (var (kind, _) in _lastItems)
            kind.Corner = _land?.TowardNearest(hole, PlacesOf(kind), player.HoleRadius)?.Place;
        // There is no way if all of them are behind a closed gate, for example.
        if (_lastItems.TrueForAll(static kind => kind.Target.Corner == null))
            _lastItems.ForEach(kind => kind.Target.Corner = PlacesOf(kind.Target).MinBy(place => Vector3.DistanceSquared(place, hole)));
    }

    /// <summary>Places the pointer just beyond the hole's rim, where the player looks, or at the border of the screen if that is nearer.</summary>
    private void PointAlongWay(HoleGameCompassItemView pointer, Vector3 corner, Rect bounds)
    {
        var (hole, camera, radius) = (_levelView!.PlayerView.PlayerPosition with { Y = 0 }, _levelView.Camera, _levelView.PlayerView.HoleRadius);
        var from = camera.ToScreen(hole);
        // The beginning of the way is never behind the camera, and leads in the same direction.
        var way = camera.ToScreen(Vector3.Lerp(hole, corner, 0.1f)) - from;
        var (border, rim) = (FollowToBorder(from, way, bounds), camera.ToScreen(hole + Vector3.UnitX * radius).X - from.X);
        var reach = rim + BeyondRim * camera.Upright.Screen.X;
        PlaceAtBorder(pointer, way, from + (border - from) * MathF.Min(reach / MathF.Max(Vector2.Distance(border, from), TooShort), 1));
    }

    private Vector3[] PlacesOf(MissingKind kind) =>
        [.. kind.Things.Select(index => _levelView!.ItemsView.GetItemCenterByIndex(index) with { Y = 0 })];

    private bool IsInSight(Vector3 position, Rect bounds) => IsAhead(position) && bounds.Contains(_levelView!.Camera.ToScreen(position));

    /// <summary>The nearest things of a kind, and the first corner of the way to them. It is null if there is no way.</summary>
    private sealed class MissingKind(List<int> things)
    {
        public List<int> Things => things;
        public Vector3? Corner { get; set; }
    }
}
